using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Stories;
using Quorlane.Records;
using Quorlane.Rules;
using Quorlane.TestScenes;
using Occasion = Quorlane.GameCore.Stories.Occasion;

namespace Quorlane.Tests;

/// <summary>Tests what happens if the program ends during a story. At the next start, this story must begin again, but not the stories before it.</summary>
public sealed class CutOffStoryTests : GameTest
{
    /// <summary>The first dungeon of a new player.</summary>
    const string Dungeon = "D01050";

    static readonly StoryEvent[] stories = [new("enter", Occasion.Enter, Dungeon), new("floor", Occasion.Floor, Dungeon, 1),
        new("boss", Occasion.Boss, Dungeon), new("clear", Occasion.Clear, Dungeon)];

    readonly Scripts before = Scripts.Shared;
    readonly IReadOnlyCollection<StoryEvent> storiesBefore = StoryEvent.Shared;
    string told = "";

    public CutOffStoryTests()
    {
        StoryEvent.Shared = stories;
        Scripts.Shared = new([.. before.All, .. stories.Select(story => new Script(story.Scene,
            $"function {story.Scene}_start() print('{story.Scene}') Wait(ScriptBind_Task():Sleep_(TimeSec(1))) print('{story.Scene}!') end",
            [new GameCore.Stories.Scene(story.Scene, Curtain.Black)]))]);
        Log.Written += Hear;
    }

    public override void Dispose()
    {
        Log.Written -= Hear;
        Scripts.Shared = before;
        StoryEvent.Shared = storiesBefore;
        base.Dispose();
    }

    void Hear(LogLevel level, string text)
    {
        const string Says = "A script says: ";
        if (text.StartsWith(Says)) told += " " + text[Says.Length..];
    }

    [Fact]
    public void It_comes_again_when_the_game_does()
    {
        EnterHub();
        DungeonEntering.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001, 0, null, -1, false, new() { RentalCheck = true });
        FramesUntil(() => told.EndsWith(" enter"));
        RestartGame();
        FramesUntil(() => told.EndsWith(" floor"));
        RestartGame();
        FramesUntil(() => told.EndsWith(" floor!") && IsPlayable());
        RestartGame();
        FramesUntil(IsPlayable);
        var play = EntryPoints.Core.Runs.Play!;
        var beside = Directions.All.Select(way => play.Run.Party.Leader.At.Step(way)).First(play.Run.Floor.CanHoldItem);
        play.Run.Spawn(GameTables.Shared.Species.First(one => one.Boss), 1, beside)!.FallAsleep();
        play.Do(new(Act.Wait));
        FramesUntil(() => told.EndsWith(" boss"));
        RestartGame();
        FramesUntil(() => told.EndsWith(" boss!") && IsPlayable());
        // From now on, a touch on a button must not count as a touch on the floor.
        Assert.False(GameSystem.Instance.bTouched_);
        // End the run before the player has seen anything of the last step.
        Homecomer.EndRun(Outcome.Clear);
        RestartGame();
        FramesUntil(() => told.EndsWith(" clear!"));
        BringHome();
        Assert.Equal(" enter enter enter! floor floor floor! boss boss boss! clear clear!", told);
    }

    /// <summary>Returns whether the player can continue the run. Closes all hints first.</summary>
    static bool IsPlayable()
    {
        HintManager.Current?.AllOpenFlag();
        Dialogs.LastOrDefault()?.Close(0);
        return GameData.Instance.dungeon is { IsFloorPlayable_: true } && !EntryPoints.Core.RunScreen.Director.IsBusy;
    }

    /// <summary>Ends the program at once, and starts it again.</summary>
    static void RestartGame()
    {
        GameLoop.Reset();
        EntryPoints.Core = new();
        EnterHub();
    }
}
