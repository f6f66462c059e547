using System.Numerics;
using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.Client.Story;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.Records;
using Quorlane.Rules;
using Quorlane.TestScenes;
using static Quorlane.PlayerTrial.Game;
using Grid = Quorlane.GameCore.Presentation.Grid;
using Screen = Quorlane.Engine.Screen;

namespace Quorlane.PlayerTrial;

/// <summary>
/// Taps foes, friends, items and the ground in dungeons at random moments, with the small movements of real fingers. Each tap must have an answer that the
/// player can see.
/// </summary>
sealed class Fingers(Game game, int seed)
{
    /// <summary>Seconds that a player waits for an answer while the party has nothing else to do.</summary>
    const float Patience = 0.7f;
    /// <summary>Seconds to wait after closing the bag, so that it has disappeared.</summary>
    const float CloseTime = 0.4f;
    const int Stamina = 500;

    readonly Random dice = new(seed);
    readonly List<Event> events = [];
    readonly Dictionary<string, int> counts = [];

    static DungeonMain? Screen => GameData.Instance.dungeon;
    static Play Play => EntryPoints.Core.Runs.Play!;
    static bool IsReady => Screen is { IsInputEnable: true, IsFloorPlayable_: true } && !ScreenLocker.IsModaled && !EntryPoints.Core.Runs.IsOver && Homecomer.OpenDialog == null;

    /// <returns>A line for each tap that had no answer or led in circles, and then a line with the figures.</returns>
    public IEnumerable<string> Try(int taps)
    {
        game.Start();
        FramesUntil(Newcomer.TryEnterGame);
        Newcomer.KnowStory();
        TestScenes.Player.TakeOverInput();
        for (int tapsSoFar = 0; tapsSoFar < taps;)
        {
            if (Screen == null) EnterDungeon();
            FramesUntil(() =>
            {
                HealParty();
                if (!IsReady) Homecomer.CloseNextScreen();
                return IsReady || GroundMain.Instance is { CurrentFrame: not null } && !ScreenLocker.IsLocked;
            });
            if (Screen == null) continue;
            if (Screen.isOpenItemMenu_)
            {
                Screen.OnItemCloseButton();
                for (int i = 0; i < CloseTime / FrameTime; i++) ShowFrame();
            }
            // Take the stairs from time to time, because random taps hardly ever reach them.
            if (dice.Next(100) == 0)
            {
                Homecomer.LeaveFloor(ItemKind.Stairs);
                FramesUntil(() => Screen is not { IsFloorPlayable_: true } || EntryPoints.Core.Runs.IsOver);
                continue;
            }
            if (dice.Next(4) == 0) SummonFoe(Play.Run);
            ShowFrame();
            if (!IsReady || ChooseTarget() is not var (what, at)) continue;
            string? answer = Tap(at);
            if (answer == null) yield return $"tap {tapsSoFar}, {what}: {Describe(at)}";
            else if (GoesInCircles()) yield return $"tap {tapsSoFar}, {what}, in circles: {Describe(at)}";
            string key = $"{what}: {answer ?? "nothing"}";
            counts[key] = counts.GetValueOrDefault(key) + 1;
            tapsSoFar++;
            if (tapsSoFar % 100 == 0) Console.Error.WriteLine($"{tapsSoFar} taps so far");
        }
        yield return string.Join("; ", counts.OrderBy(count => count.Key).Select(count => $"{count.Key} {count.Value}"));
    }

    /// <summary>Summons a monster near the party if none is visible.</summary>
    static void SummonFoe(Run run)
    {
        if (run.Floor.Beings.Exists(being => being.Side == Side.Monsters && run.Sees(being))) return;
        run.SummonNear(run.Guided.At, null, 1);
        Play.Do(new(Act.Wait));
    }

    static void EnterDungeon()
    {
        var news = News.Read().AsPromise();
        FramesUntil(() => news.IsSettled);
        UiaData.Instance.Player.PlayerMain.Stamina = new(Stamina);
        DungeonEntering.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001, 0, null, -1, false, new());
        FramesUntil(() => Screen is { IsInputEnable: true });
        // Mark all hints as seen. A hint that opens during a tap would look like the answer to it.
        HintManager.Instance.AllOpenFlag();
    }

    /// <summary>Heals and feeds the party, so that the run does not end early.</summary>
    static void HealParty()
    {
        if (Screen == null || EntryPoints.Core.Runs.Play is not { } play) return;
        foreach (var member in play.Run.Party.Living)
        {
            member.Heal(int.MaxValue / 2);
            member.Feed(int.MaxValue / 2);
        }
    }

    /// <summary>Chooses something visible, and a point on it. Returns null if the point is covered, for example by a button.</summary>
    (string What, Vector2 At)? ChooseTarget()
    {
        var (what, place) = ChoosePlace();
        var at = MainCamera.Instance.OnCanvas(place);
        return Canvas.Hit(at)?.Name == "TouchScreenForGame" ? (what, at) : null;
    }

    (string What, Vector3 Place) ChoosePlace()
    {
        var run = Play.Run;
        var beings = run.Floor.Beings.Where(being => being != run.Guided && run.Sees(being)).ToArray();
        var things = run.Floor.Items.Where(item => item.IsSeen).ToArray();
        int choice = dice.Next(10);
        if (choice < 5 && beings.Length > 0)
        {
            var being = dice.GetItems(beings, 1)[0];
            string what = being.Side == Side.Monsters ? "foes" : "friends";
            return (what, EntryPoints.Core.RunScreen.Director.PlaceOf(being) + new Vector3(0, dice.NextSingle() * 0.7f, 0));
        }
        if (choice < 7 && things.Length > 0) return ("things", Grid.PositionOf(dice.GetItems(things, 1)[0].At) + new Vector3(0, 0.1f, 0));
        return ("the ground", Grid.PositionOf(run.Guided.At) + new Vector3(dice.Next(-30, 31) / 10f, 0, dice.Next(-40, 41) / 10f));
    }

    /// <summary>Taps a point. Returns the answer that the player sees; null if there is none.</summary>
    string? Tap(Vector2 at)
    {
        var leader = Play.Run.Guided;
        var slip = new Vector2(dice.Next(-15, 16), dice.Next(-15, 16));
        int frames = dice.Next(1, 10), quietFrames = 0;
        // A tap during a close-up ends the close-up, which is the answer.
        bool isCloseUp = CutsceneSystem.Instance.IsPlaying() || Scenes.FindComponent<CutIn>() != null;
        string? answer = isCloseUp ? "ends a close-up" : null;
        TestScenes.Player.Press(at);
        for (int i = 0; i < frames; i++)
        {
            ShowFrame();
            TestScenes.Player.Press(at + slip * i / frames);
        }
        TestScenes.Player.Lift();
        RecordEvents();
        bool isUnderway = Play.CurrentWalk is { HasArrived: false };
        while (answer == null && quietFrames < Patience / FrameTime)
        {
            quietFrames++;
            ShowFrame();
            if (EntryPoints.Core.RunScreen.Director.IsBusy) quietFrames = 0;
            // A step or a blow begins with a turn. Min() takes the first answer in the alphabet, so "a step" or "a blow" wins over "only a look".
            answer = events.Select(happened => AnswerIn(happened, leader)).Min() ?? AnswerOnScreen();
        }
        if (answer != null) return answer;
        bool hasStopped = isUnderway && Play.CurrentWalk == null;
        return hasStopped ? "a stop" : null;
    }

    static string? AnswerIn(Event happened, Being leader) => happened switch
    {
        Acted e when e.Who == leader.Id => "a blow",
        Moved e when e.Who == leader.Id => "a step",
        Turned e when e.Who == leader.Id => "only a look",
        Asked => "a question",
        Wounded e when Play.Run.Party.Find(e.Who) != null => "the party is struck",
        _ => null,
    };

    static string? AnswerOnScreen()
    {
        if (Play.Controls.IsRefused) return "a sign";
        if (Play.OpenMenu != null) return "a menu";
        return !IsReady || CutsceneSystem.Instance.IsPlaying() ? "something else comes" : null;
    }

    /// <summary>Follows the party for a moment, or for its whole way. Returns whether it has entered a cell twice.</summary>
    bool GoesInCircles()
    {
        int framesToFollow = dice.Next(2) * dice.Next(1000);
        for (int i = framesToFollow; i >= 0 && Play.CurrentWalk != null; i--) ShowFrame();
        for (int i = dice.Next(12); i > 0; i--) ShowFrame();
        int leader = Play.Run.Guided.Id;
        return events.OfType<Moved>().Where(step => step.Who == leader).GroupBy(step => step.To).Any(cell => cell.Count() > 1);
    }

    static void ShowFrame()
    {
        Window.ShowFrame(FrameTime);
        HealParty();
    }

    void RecordEvents()
    {
        events.Clear();
        var play = Play;
        if (recordedPlay == play) return;
        recordedPlay = play;
        var changed = play.Changed;
        play.Changed = newEvents =>
        {
            changed?.Invoke(newEvents);
            events.AddRange(newEvents);
        };
    }
    Play? recordedPlay;

    string Describe(Vector2 at) => $"{at}, the leader at {Play.Run.Guided.At} looks {Play.Run.Guided.Facing}, "
        + $"the party wants to {Play.CurrentWalk?.Goal.ToString() ?? "go nowhere"}, and what happened is {string.Join(", ", events)}; seed {seed}";
}
