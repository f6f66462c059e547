using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The player's decisions during a run. The game core waits for most of them.
public sealed partial class GameData
{
    public static void AnswerYesNo(bool isYes, int callSite) =>
        Send(MsgV8.WriteYesNoMenuResult, callSite, new KorvoYesNoMenuResult { status = isYes ? YesNoMenuResultCode.Yes : YesNoMenuResultCode.No });

    /// <summary>Tells the game core what the player has chosen in the run's main menu.</summary>
    /// <param name="result">One of <see cref="MainMenuResult"/>.</param>
    public static void AnswerMainMenu(int result) => Send(MsgV8.WriteMainMenuResult, callSite: 111, new KorvoMainMenuResult { result = result });

    public static void AnswerItemMenu(uint method, uint item) =>
        Send(MsgV8.WriteItemMenuResult, callSite: 112, new KorvoItemMenuResult { method = (int)method, itemXID = item });

    public static void AnswerSkillMenu(int result, uint skill) =>
        Send(MsgV8.WriteSkillShotMenuResult, callSite: 118, new KorvoSkillShotMenuResult { result = result, shotSkillIndex = skill });

    public static void AnswerTarget(uint member) =>
        Send(MsgV8.WriteSelectPartyTargetMenuResult, callSite: 1430, new KorvoSelectPartyTargetMenuResult { result = 1, XID = member });

    /// <summary>Tells the game core which items the player has chosen in a menu. An empty array means that the player has cancelled.</summary>
    public static void AnswerDoreoMenu(uint[] items)
    {
        var answer = new KorvoDoreoMenuResult { result = (byte)(items.Length > 0 ? DoreoMenuResult.Select : DoreoMenuResult.Cancel) };
        items.CopyTo(answer.xid, 0);
        // The callSite only tells the game core which code has sent the message.
        Send(MsgV8.WriteDoreoMenuResult, callSite: 1429, answer);
    }

    /// <summary>Tells the game core that the player has closed the dialog with a character's state.</summary>
    public static void AnswerStatusMenu() =>
        Send(MsgV8.WriteStatusMenuResult, callSite: 140, new KorvoStatusMenuResult { result = KorvoStatusMenuResultCode.Ok });

    /// <summary>Tells the game core the player's decision whether the leader steps onto the item ahead without picking it up.</summary>
    public static void AnswerRide(bool rides)
    {
        const byte StayBack = 1, StepOn = 2;
        int callSite = rides ? 131 : 132;
        Send(MsgV8.WriteRideItemMenuResult, callSite, new KorvoRideItemMenuResult { result = rides ? StepOn : StayBack });
    }

    public static void ChangeLeader(uint member) => Send(MsgV8.ChangeLeaderInDungeon, callSite: 122, (int)member);

    /// <summary>Changes the leader while the bag or the skill menu is open.</summary>
    public static void ChangeLeaderInMenu(uint member, bool isBagOpen)
    {
        // Each callSite is a number that only tells the game core which code has sent the message.
        if (isBagOpen)
        {
            const int ChangeLeader = (int)KorvoItemMenuParameterConstant.MethodIndex_LeaderChange;
            Send(MsgV8.WriteItemMenuResult, callSite: 11106, new KorvoItemMenuResult { method = ChangeLeader, leaderChangeXID = member });
        }
        else
        {
            var answer = new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.LeaderChange, leaderChangeXID = member };
            Send(MsgV8.WriteSkillShotMenuResult, callSite: 12310, answer);
        }
    }

    /// <summary>Asks the game core to show the state of a party member.</summary>
    public static void ShowStatus(uint member) => Send(MsgV8.StatusViewInDungeon, callSite: 121, (int)member);

    /// <summary>Switches whether all members of the party take orders from the player, or only the leader.</summary>
    public static void SwitchCommand() => Send(MsgV8.SwitchScrambleMove, callSite: 11106);

    /// <summary>Restricts the player's actions during a lesson. A record with default values allows everything again.</summary>
    public void RestrictInput(KorvoDungeonInputChaiParameter limits) => Send(MsgV8.WriteDungeonInputChai, callSite: 9340, limits);

    /// <summary>Sets the zoom of the camera during runs.</summary>
    /// <param name="zoom">0 to 100.</param>
    public void WriteDungeonCameraZoom(int zoom) => Send(MsgV8.WriteDungeonCameraZoom, callSite: 8440, zoom);

    /// <summary>The index of the set of party options that the player has chosen. The companions act according to these options.</summary>
    public static int PartyPreset
    {
        get => Instance.ReadGameOptionPage();
        set
        {
            Instance.WriteGameOptionPage(value);
            GameOption.Instance.Refresh();
        }
    }

    /// <summary>Sets whether companions must leave an item in the bag unused.</summary>
    public static void KeepItem(uint item, bool isKept) => Send(MsgV8.ModifyItemNoUseAutoFlag, callSite: 11765, (int)item, isKept ? 1 : 0);
}
