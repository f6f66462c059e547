using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Answers messages from the run screen: what the player does, and what the screen reads about the run.
sealed partial class Answers
{
    Play? Play => core.Runs.Play;

    public int WriteItemMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoItemMenuResult>()));
    public int WriteDoreoMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoDoreoMenuResult>()));
    public int WriteSkillShotMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoSkillShotMenuResult>()));
    public int WriteSelectPartyTargetMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoSelectPartyTargetMenuResult>()));

    /// <summary>Keeps the player's answer to a question, and passes it on to the run. Questions can also come when there is no run.</summary>
    public int WriteYesNoMenuResult(in Message message)
    {
        var answer = message.Read<KorvoYesNoMenuResult>();
        core.YesNo = answer.status;
        return Play == null ? 0 : CodeFor(Play.Answer(answer));
    }

    public int WriteMainMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoMainMenuResult>()));
    public int WriteRideItemMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoRideItemMenuResult>()));
    public int WriteStatusMenuResult(in Message message) => CodeFor(Play?.Answer(message.Read<KorvoStatusMenuResult>()));

    public int ChangeLeaderInDungeon(in Message message) => CodeFor(Play?.Lead(message.Argument0));
    public int StatusViewInDungeon(in Message message) => CodeFor(Play?.ShowStatus(message.Argument0));
    public int SwitchScrambleMove(in Message message) => CodeFor(Play?.ToggleOrdersForAll());
    public int ModifyItemNoUseAutoFlag(in Message message) => CodeFor(Play?.Keep(item: message.Argument0, keeps: message.Argument1 != 0));

    /// <summary>Sets what the player may do in the current lesson.</summary>
    public int WriteDungeonInputChai(in Message message)
    {
        if (Play != null) Play.Controls.Lesson = new(message.Read<KorvoDungeonInputChaiParameter>());
        return 0;
    }

    /// <summary>Marks a being on the floor. Called when the player has tapped the being in the display of the next turns.</summary>
    public int PointupPlayerInDungeon(in Message message)
    {
        core.RunScreen.Director.PointAt(message.Argument0);
        return 0;
    }

    public int ReadDungeonLogMessage(in Message message) => message.Answer(Play?.Log.Read() ?? new());

    /// <summary>Answers with a character's values in the run. If the character is not in the run, answers with its values at home.</summary>
    public int ReadCreatureAttrInDungeon(in Message message)
    {
        var valuesAtHome = RecordOf<KorvoCreatureAttrParameterInDungeon>(Player.Find(message.Argument0));
        if (Play?.FindMemberOrShownBeing(message.Argument0) is not { } being) return message.Answer(valuesAtHome);
        return message.Answer(StatusView.Complete(valuesAtHome, Play.Run, being, core.Runs.Ticket!.HelperOwner));
    }

    public int ReadSukettoCreatureAttrInDungeon(in Message message) => ReadCreatureAttrInDungeon(message);

    /// <summary>Answers with the result of the last dispatch or of the last run, whichever ended later.</summary>
    public int ReadDungeonResultView(in Message message)
    {
        if (core.Runs.LastDispatch is { } found) return message.Answer(DispatchView.Of(found));
        return message.Answer(Play == null ? new() : AccountView.AddPlayerData(ResultView.Of(Play.Run), core.Runs, Player));
    }

    /// <summary>Answers with a list of items: after a dispatch, those that the party has found; after a run, those that it has lost.</summary>
    public int ReadDungeonDeathPenalty(in Message message)
    {
        if (core.Runs.LastDispatch is { } found) return message.Answer(DispatchView.FindsOf(found));
        return message.Answer(Play == null ? new() : LossView.Of(Play.Run));
    }

    public int ReadDungeonResultCode(in Message message) => core.Runs.ResultCode;

    public int DeleteDungeonLocalStorageFile(in Message message)
    {
        const int All = 99;
        int wantedParty = message.Argument0;
        for (int party = 0; party < Const.GameData.UnitMax; party++)
            if (wantedParty == All || wantedParty == party) core.Runs.Revoke(party);
        return 0;
    }

    /// <summary>Returns the icon and the name of an item that the party has not identified yet; null if the client must show the real icon and name.</summary>
    Guise? GuiseOf(int item)
    {
        var run = Play?.Run;
        bool isRunInProgress = run != null && run.Ending == null;
        // Show the real names if no run is in progress, or if the menu can contain items from outside the run, such as rewards.
        if (!isRunInProgress || Play!.CanMenuShowItemsOutsideRun) return null;
        string? code = Tables.Of<dg.item.DataInfo>().CodeOf((uint)item);
        var type = code != null ? GameTables.Shared.Items.Find(code) : null;
        // A guise is the icon and the name under which an unidentified item appears.
        return type != null ? run!.Guises.GuiseOf(type) : null;
    }

    /// <param name="wasAccepted">Whether the run has accepted the player's choice; null if there is no run.</param>
    static int CodeFor(bool? wasAccepted) => wasAccepted == true ? 0 : InvalidIndex;
}
