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

    /// <summary>The leader steps onto the thing ahead and leaves it there.</summary>
    public static void StepOntoItem() => Send(MsgV8.WriteRideItemMenuResult, 1871, new KorvoRideItemMenuResult { result = 2 });

    public static void ChangeLeader(uint member) => Send(MsgV8.ChangeLeaderInDungeon, 122, (int)member);

    /// <summary>Companions keep their hands off what is kept.</summary>
    public static void KeepItem(uint item, bool isKept) => Send(MsgV8.ModifyItemNoUseAutoFlag, 11765, (int)item, isKept ? 1 : 0);
}
