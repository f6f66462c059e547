using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>Plays a player who returns from a run: ends the run and taps through all results.</summary>
static class Homecomer
{
    /// <summary>The open dialog; null if none is open. Searches all objects, because `CommonDialog.Instance` may also return a closed dialog.</summary>
    public static CommonDialog? OpenDialog => Scenes.AllObjects().Where(at => at.IsAlive).Select(at => at.Get<CommonDialog>())
        .FirstOrDefault(dialog => dialog?.m_objectCtrl != null);

    /// <summary>Ends the current run with the given outcome.</summary>
    public static void EndRun(Outcome outcome)
    {
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        if (outcome == Outcome.Dead)
        {
            foreach (var member in run.Party.Members.ToArray()) member.Hurt(member.Hp, null);
            run.TakeEvents();
            play.Do(new(Act.Answer, Question.No));
            return;
        }
        if (outcome == Outcome.Clear && !run.IsLastFloor) run.EnterFloor(run.Dungeon.Floors);
        LeaveFloor(outcome == Outcome.Portal ? ItemKind.Portal : ItemKind.Stairs);
    }

    /// <summary>Places stairs or a portal under the leader, and leaves the floor by them.</summary>
    public static void LeaveFloor(ItemKind way)
    {
        var play = EntryPoints.Core.Runs.Play!;
        var run = play.Run;
        var at = play.Run.Party.Leader.At;
        if (run.Floor.ItemAt(at) is { } other) run.Floor.Remove(other);
        run.Place(run.NewItem(GameTables.Shared.Items.First(type => type.Kind == way)), at);
        run.TakeEvents();
        play.Do(new(Act.Leave));
        play.Do(new(Act.Answer, Question.Yes));
    }

    /// <summary>Closes or taps the story, dialog or result that the game currently shows on the way home.</summary>
    public static void CloseNextScreen()
    {
        if (DramaLogManager.Current is { IsDramaStarted: true }) Scenes.FindComponent<DramaLogTouch>()?.Tap();
        else if (Scenes.FindComponent<GuideDialog>() is { } guide) guide.Close(0);
        else if (Scenes.FindComponent<LoginBonus2>() is { } card) card.Close();
        else if (Scenes.FindComponent<DialogSchoolRankUp>() is { } news) news.OnNext();
        else if (OpenDialog is { } dialog)
        {
            if (!ScreenLocker.IsLocked) dialog.Close(0);
        }
        else if (Scenes.FindComponent<DungeonResultManager>() is { } results)
        {
            results.Hurry();
            results.OnClickNextButton();
        }
    }
}
