using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// What the player decides during a run. The game core waits for most of it.
public sealed partial class GameData
{
    public static void AnswerYesNo(bool isYes, int from) =>
        Send(MsgV8.WriteYesNoMenuResult, from, new KorvoYesNoMenuResult { status = isYes ? YesNoMenuResultCode.Yes : YesNoMenuResultCode.No });

    /// <summary>One of <see cref="MainMenuResult"/>.</summary>
    public static void AnswerMainMenu(int result) => Send(MsgV8.WriteMainMenuResult, 111, new KorvoMainMenuResult { result = result });

    public static void AnswerItemMenu(uint method, uint item) =>
        Send(MsgV8.WriteItemMenuResult, 112, new KorvoItemMenuResult { method = (int)method, itemXID = item });

    public static void AnswerSkillMenu(int result, uint skill) =>
        Send(MsgV8.WriteSkillShotMenuResult, 118, new KorvoSkillShotMenuResult { result = result, shotSkillIndex = skill });

    public static void AnswerTarget(uint member) =>
        Send(MsgV8.WriteSelectPartyTargetMenuResult, 1430, new KorvoSelectPartyTargetMenuResult { result = 1, XID = member });

    /// <summary>With no items the player has put it off.</summary>
    public static void AnswerDoreoMenu(uint[] items)
    {
        var answer = new KorvoDoreoMenuResult { result = (byte)(items.Length > 0 ? DoreoMenuResult.Select : DoreoMenuResult.Cancel) };
        items.CopyTo(answer.xid, 0);
        Send(MsgV8.WriteDoreoMenuResult, 1429, answer);
    }

    /// <summary>The player has seen how somebody is.</summary>
    public static void AnswerStatusMenu() => Send(MsgV8.WriteStatusMenuResult, 140, new KorvoStatusMenuResult { result = KorvoStatusMenuResultCode.Ok });

    /// <summary>The leader steps onto the thing ahead and leaves it there, or does not.</summary>
    public static void AnswerRide(bool rides) =>
        Send(MsgV8.WriteRideItemMenuResult, rides ? 131 : 132, new KorvoRideItemMenuResult { result = (byte)(rides ? 2 : 1) });

    public static void ChangeLeader(uint member) => Send(MsgV8.ChangeLeaderInDungeon, 122, (int)member);

    /// <summary>Another member is to lead while the bag or the skills are open. Their content then comes anew, with whoever leads.</summary>
    public static void ChangeLeaderInMenu(uint member, bool isBag)
    {
        if (isBag)
            Send(MsgV8.WriteItemMenuResult, 11106, new KorvoItemMenuResult { method = (int)KorvoItemMenuParameterConstant.MethodIndex_LeaderChange, leaderChangeXID = member });
        else Send(MsgV8.WriteSkillShotMenuResult, 12310, new KorvoSkillShotMenuResult { result = SkillShotMenuResultCode.LeaderChange, leaderChangeXID = member });
    }

    /// <summary>Has the game core open the state of a member.</summary>
    public static void ShowStatus(uint member) => Send(MsgV8.StatusViewInDungeon, 121, (int)member);

    /// <summary>Each member gets orders of its own, or follows the leader again.</summary>
    public static void SwitchCommand() => Send(MsgV8.SwitchScrambleMove, 11106);

    /// <summary>Has the run take only what a lesson is about; everything again with an empty record.</summary>
    public void RestrictInput(KorvoDungeonInputChaiParameter limits) => Send(MsgV8.WriteDungeonInputChai, 9340, limits);

    /// <param name="zoom">How near the party is seen, from 0 to 100.</param>
    public void WriteDungeonCameraZoom(int zoom) => Send(MsgV8.WriteDungeonCameraZoom, 8440, zoom);

    /// <summary>Which page of wishes the party acts by, from 0 on.</summary>
    public static int PartyPreset
    {
        get => Instance.ReadGameOptionPage();
        set
        {
            Instance.WriteGameOptionPage(value);
            GameOption.Instance.Refresh();
        }
    }

    /// <summary>Companions keep their hands off what is kept.</summary>
    public static void KeepItem(uint item, bool isKept) => Send(MsgV8.ModifyItemNoUseAutoFlag, 11765, (int)item, isKept ? 1 : 0);
}
