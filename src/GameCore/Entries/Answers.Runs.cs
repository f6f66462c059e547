using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Answers messages from the run screen: what the player does, and what the screen reads about the run.
sealed partial class Answers
{
    Play? Play => core.Runs.Play;

    public int WriteItemMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoItemMenuResult>()));
    public int WriteDoreoMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoDoreoMenuResult>()));
    public int WriteSkillShotMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoSkillShotMenuResult>()));
    public int WriteSelectPartyTargetMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoSelectPartyTargetMenuResult>()));

    /// <summary>Keeps the player's answer to a question, and gives it to the run. There can be questions without a run.</summary>
    public int WriteYesNoMenuResult(in Message message)
    {
        var answer = message.Read<KorvoYesNoMenuResult>();
        core.YesNo = answer.status;
        return Play == null ? 0 : Taken(Play.Answer(answer));
    }

    public int WriteMainMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoMainMenuResult>()));
    public int WriteRideItemMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoRideItemMenuResult>()));
    public int WriteStatusMenuResult(in Message message) => Taken(Play?.Answer(message.Read<KorvoStatusMenuResult>()));

    public int ChangeLeaderInDungeon(in Message message) => Taken(Play?.Lead(message.P0));
    public int StatusViewInDungeon(in Message message) => Taken(Play?.ShowStatus(message.P0));
    public int SwitchScrambleMove(in Message message) => Taken(Play?.SwitchCommand());
    public int ModifyItemNoUseAutoFlag(in Message message) => Taken(Play?.Keep(message.P0, message.P1 != 0));

    /// <summary>Sets what the player may do in the present lesson.</summary>
    public int WriteDungeonInputChai(in Message message)
    {
        if (Play != null) Play.Controls.Lesson = new(message.Read<KorvoDungeonInputChaiParameter>());
        return 0;
    }

    /// <summary>Marks a being on the floor after the player has tapped its place in the order of turns.</summary>
    public int PointupPlayerInDungeon(in Message message)
    {
        core.RunScreen.Director.PointAt(message.P0);
        return 0;
    }

    public int ReadDungeonLogMessage(in Message message) => message.Answer(Play?.Log.Read() ?? new());

    /// <summary>Returns a character's values in the run. If the character is not in the run, returns its values at home.</summary>
    public int ReadCreatureAttrInDungeon(in Message message)
    {
        var home = Told<KorvoCreatureAttrParameterInDungeon>(Player.Find(message.P0));
        return message.Answer(Play?.Subject(message.P0) is { } being ? StatusView.Complete(home, Play.Run, being, core.Runs.Ticket!.Lender) : home);
    }

    public int ReadSukettoCreatureAttrInDungeon(in Message message) => ReadCreatureAttrInDungeon(message);

    public int ReadDungeonResultView(in Message message) =>
        message.Answer(core.Runs.Found is { } found ? DispatchView.Of(found) : Play == null ? new() : AccountView.Complete(ResultView.Of(Play.Run), core.Runs, Player));
    public int ReadDungeonDeathPenalty(in Message message) => message.Answer(core.Runs.Found is { } found ? DispatchView.FindsOf(found) : Play == null ? new() : LossView.Of(Play.Run));

    public int ReadDungeonResultCode(in Message message) => core.Runs.ResultCode;

    public int DeleteDungeonLocalStorageFile(in Message message)
    {
        const int All = 99;
        for (int party = 0; party < Const.GameData.UnitMax; party++)
            if (message.P0 == party || message.P0 == All) core.Runs.Revoke(party);
        return 0;
    }

    /// <summary>Returns how an item looks and is called as long as the party has not identified it; null if the party knows the item, or no run is in progress.</summary>
    Guise? GuiseOf(int item) => Play is { Run: { Ending: null } run, TellsOfHome: false } && Tables.Of<dg.item.DataInfo>().CodeOf((uint)item) is { } code
        && GameTables.Shared.Items.Find(code) is { } type ? run.Guises.Of(type) : null;

    static int Taken(bool? taken) => taken == true ? 0 : InvalidIndex;
}
