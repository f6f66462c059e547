/*
 * Replaces the game's stories with six small ones, one for each occasion, and checks when they are
 * told during an automatically played run. Each story's script prints its own name, which reaches
 * Hear through the log and becomes a note with the progress symbol and the floor. The stories, the
 * scripts and the log are shared by the whole program, so Dispose must undo each change.
 */
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Native;
using Quorlane.Client.Script;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Stories;
using Quorlane.Records;
using Quorlane.Rules;
using Hand = Quorlane.TestScenes.Player;
using Occasion = Quorlane.GameCore.Stories.Occasion;

namespace Quorlane.Tests;

/// <summary>Tests stories that interrupt a run. Afterwards the run must go on as before.</summary>
public sealed class RunStoryTests : GameTest
{
    const string Dungeon = "D11001";

    static readonly StoryEvent[] stories =
    [
        new("enter", Occasion.Enter, Dungeon), new("second", Occasion.Floor, Dungeon, 2), new("boss", Occasion.Boss, Dungeon), new("kill", Occasion.Kill, Dungeon),
        new("open", Occasion.OpenDungeon, Dungeon), new("clear", Occasion.Clear, Dungeon),
    ];

    /// <summary>
    /// Field initializers run before the constructor body, so these two hold the shared values from
    /// before the replacement.
    /// </summary>
    readonly Scripts before = Scripts.Shared;
    readonly IReadOnlyCollection<StoryEvent> storiesBefore = StoryEvent.Shared;

    public RunStoryTests()
    {
        StoryEvent.Shared = stories;
        // The new scripts are added to the existing ones, so the game can still find its own.
        Scripts.Shared = new([.. before.All, .. stories.Select(story => new Script(story.Scene, $"function {story.Scene}_start() print('{story.Scene}') end",
            [new GameCore.Stories.Scene(story.Scene, Curtain.Black)]))]);
        Log.Written += Hear;
        EnterGame();
        Member[] party = [new(1, GameTables.Shared.Species["minato"], 20), new(2, GameTables.Shared.Species["akari"], 20)];
        EntryPoints.Core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(GameTables.Shared.Dungeons[Dungeon], 3) { Party = party }));
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
        EntryPoints.Core.Options.Value.Write(Const.GameOptionIndex.AutoWalkCancelFlag, 0);
        GameSceneManager.Instance.ExecuteChangeMainScene(GameSceneManager.MainSceneType.DUNGEON);
    }

    public override void Dispose()
    {
        Log.Written -= Hear;
        Scripts.Shared = before;
        StoryEvent.Shared = storiesBefore;
        base.Dispose();
    }

    static Run Run => EntryPoints.Core.Runs.Play!.Run;

    void Hear(LogLevel level, string text)
    {
        const string Says = "A script says: ";
        // A line from the second story becomes, for example, "main_001_00:2:second". Other log
        // lines are ignored.
        if (text.StartsWith(Says)) AddNote($"{Bind.Dungeon_GetProgressSymbol(-1)}:{Run.FloorNumber}:{text[Says.Length..]}");
    }

    /// <summary>
    /// Locks automatic play on in every frame, so that no story can end it. Returns whether the party has left the given floor or the run is over.
    /// </summary>
    static bool TryLeaveFloor(int on)
    {
        Bind.DungeonMenu_SendNativeAutoButtonTouch(2);
        return Run.Ending != null || Run.FloorNumber > on;
    }

    [Fact]
    public void They_come_in_the_order_of_the_run_and_the_last_before_the_chapter_is_over()
    {
        // Waits floor by floor. On floor 1 the wait ends when floor 2 is reached, and an ending of
        // the run ends it on any floor.
        for (int floor = 1; Run.Ending == null && floor <= Run.Dungeon.Floors; floor++) FramesUntil(() => TryLeaveFloor(on: floor));
        FramesUntil(() => !EntryPoints.Core.RunScreen.Director.IsBusy);
        Assert.Equal(Outcome.Clear, Run.Ending);
        string[] told = ["1:enter", "2:second", "3:boss", "3:kill", "3:open", "3:clear"];
        // The old progress symbol must stand before all six notes, even the one for the clear.
        // Only afterwards may the symbol move on to the next chapter.
        Assert.Equal(string.Join(' ', told.Select(scene => "main_001_00:" + scene)), TakeNotes());
        Assert.True(Fader.Instance.IsFadeined(FadeConst.Pattern.TOP));
        FramesUntil(() => Bind.Dungeon_GetProgressSymbol(-1) == "main_002_00");
    }

    [Fact]
    public void Who_reads_on_in_a_story_does_not_take_over_from_automatic_play()
    {
        Hand.TakeOverInput();
        FramesUntil(() =>
        {
            // This condition is checked again and again, so it clicks only while automatic play is
            // not locked.
            if (GameData.Instance.dungeon is { IsInputEnable: true } screen && !screen.IsAutoLocked()) screen.OnClickAutoLockButton();
            return Run.FloorNumber == 2 && ScenarioEventManager.Instance.dramaEvent != null;
        });
        // This touch is meant for the story on display. Automatic play must still be locked when
        // the story is over.
        Hand.Press(default);
        Frames(2);
        Hand.Lift();
        FramesUntil(() => ScenarioEventManager.Instance.dramaEvent == null);
        Assert.True(GameData.Instance.dungeon!.IsAutoLocked());
    }
}
