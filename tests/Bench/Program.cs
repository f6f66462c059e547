/*
 * Runs a table of measurements in the game's window and returns the number that failed as the exit
 * code. Two single-argument modes serve child processes instead: ProgramMeasures.Start launches
 * this program with PlainWindow.Option, and WayIn launches a build of it with WayIn.Option and
 * reads what it prints. The normal path opens the window, prepares the test scenes, prints the
 * head, and runs the wanted Measure rows, then the wanted WayIn rows. The Measure rows run in one
 * process, so static state that one leaves behind is there for the next.
 */
using Quorlane.Bench;
using Quorlane.Engine;
using Quorlane.TestScenes;

// Usage: Bench [WORD ...]. Runs all measurements, or those whose names contain one of the words.
if (args is [PlainWindow.Option])
{
    // This has to come before Window.Open: the whole run of this process is timed as the plain
    // counterpart of the game's start, so it must not load the game as well.
    PlainWindow.ShowOnce();
    return 0;
}
// Subscribed before the window opens, so that errors from opening it are shown too. They go to
// standard error because the parent of a WayIn run parses standard output.
Log.Written += (level, text) => { if (level == LogLevel.Error) Console.Error.WriteLine(text); };
if (!Window.Open("Quorlane", (int)Screen.CanvasSize.Y))
{
    Console.Error.WriteLine("The benchmarks need a display, and none was found.");
    return 1;
}
ScenePlayer.Prepare();
if (args is [WayIn.Option])
{
    // Needs the open window and the prepared scenes, so this mode is handled only here. Its output
    // is one name, a tab and a number per line.
    WayIn.MeasureWay();
    return 0;
}
// A row only refers to its preparing method, which Measure.Run calls, so an unwanted row costs
// nothing. Passing either limit marks a row as over: with MaxTimes = 1.3 and a plain median of 10
// ms, the game may take 13 ms. Each round runs both actions, so the build with Rounds = 3 builds
// seven times: once to prepare and six times in its rounds.
Measure[] all =
[
    new("a frame with 60 interface rows", InterfaceMeasures.Rows) { MaxTimes = 1.3 },
    new("a frame with 200 moving texts", InterfaceMeasures.MovingTexts) { MaxTimes = 1.3 },
    new("a frame of scrolling through characters", HubMeasures.Thumbnails) { MaxTimes = 1.3 },
    new("a frame of a lit room with ten figures", WorldMeasures.Room) { MaxMilliseconds = 33 },
    new("a frame of the home room with its party", HomeMeasures.Room) { MaxTimes = 1.3 },
    new("opening a screen of the hub", HubMeasures.Opening) { MaxMilliseconds = 100, Rounds = 20 },
    new("going back from there", HubMeasures.Returning) { MaxMilliseconds = 50, Rounds = 20 },
    new("coming home to the room", HubMeasures.ComingHome) { MaxMilliseconds = 100, Rounds = 20 },
    new("opening the map", HubMeasures.OpeningMap) { MaxMilliseconds = 150, Rounds = 20 },
    new("opening the shop", HubMeasures.OpeningShop) { MaxMilliseconds = 100, Rounds = 20 },
    new("a frame of a run with forty figures", RunMeasures.Drawn) { MaxTimes = 1.5 },
    new("the same without drawing", RunMeasures.Undrawn) { MaxMilliseconds = 5 },
    new("a frame of a cut-scene", CutsceneMeasures.Drawn) { MaxTimes = 1.5, Rounds = 20 },
    new("from its request to its first picture", CutsceneMeasures.Beginning) { MaxMilliseconds = 150, Rounds = 10 },
    new("a frame of a story", StoryMeasures.Drawn) { MaxTimes = 1.3 },
    new("from its event to the open curtain", StoryMeasures.Beginning) { MaxMilliseconds = 200, Rounds = 10 },
    new("a frame of ten cards that fly", LotteryMeasures.Drawn) { MaxTimes = 1.5 },
    new("from a tap on the lottery to its film", LotteryMeasures.Answering) { MaxMilliseconds = 100, Rounds = 10 },
    new("opening a list of 300 prizes", LotteryMeasures.Guiding) { MaxMilliseconds = 100, Rounds = 20 },
    new("a second of ten sounds", SoundMeasures.Mixing) { MaxMilliseconds = 80 },
    new("ten thousand messages to the game core", CoreMeasures.Messages) { MaxMilliseconds = 20 },
    new("a thousand steps of the idle game core", GameMeasures.IdleSteps) { MaxMilliseconds = 100 },
    new("all that the game reads at its start", GameMeasures.FirstReads) { MaxMilliseconds = 200, Rounds = 10 },
    new("a roster of 700 characters", GameMeasures.Roster) { MaxMilliseconds = 5 },
    new("opening a list of 1500 things", ItemMeasures.Opening) { MaxMilliseconds = 100, Rounds = 20 },
    new("sorting a list of 1500 things", ItemMeasures.Sorting) { MaxMilliseconds = 20 },
    new("a frame of that list while it scrolls", ItemMeasures.Scrolling) { MaxTimes = 1.3 },
    new("opening a list of 300 friends", FriendMeasures.Opening) { MaxMilliseconds = 100, Rounds = 20 },
    new("sorting a list of 300 friends", FriendMeasures.Sorting) { MaxMilliseconds = 20 },
    new("a frame of scrolling through friends", FriendMeasures.Scrolling) { MaxTimes = 1.3 },
    new("a thousand calls of a script", GameMeasures.ScriptCalls) { MaxMilliseconds = 20 },
    new("a thousand formatted texts", GameMeasures.FormattedTexts) { MaxMilliseconds = 5 },
    new("a save of one changed section", SaveMeasures.OneSection) { MaxMilliseconds = 10 },
    new("a save of all that a player can have", SaveMeasures.Everything) { MaxMilliseconds = 100 },
    new("a hundred dungeon turns among 30 monsters", DungeonMeasures.Crowded) { MaxMilliseconds = 10 },
    new("a hundred dungeon turns told to the client", DungeonMeasures.Telling) { MaxMilliseconds = 20 },
    new("ten dungeon floors", DungeonMeasures.Building) { MaxMilliseconds = 20 },
    new("a dungeon floor with 340 parts", FloorMeasures.Laying) { MaxMilliseconds = 100, Rounds = 20 },
    new("from the start to the first picture", ProgramMeasures.Start) { MaxTimes = 2, MaxMilliseconds = 2000, Rounds = 9 },
    new("from the touched title to the game", BootMeasures.FromTitle) { MaxMilliseconds = 2000, Rounds = 5 },
    new("checking a thousand files against their sums", AssetMeasures.Checking) { MaxTimes = 1.25, Rounds = 5 },
    new("building the game with one changed layout", ProgramMeasures.Build) { MaxMilliseconds = 2000, Rounds = 3 },
];
Measure.PrintHead();
// A row counts as failed if it threw an exception or, for WayIn, if its value was not reported. A
// row that is over its limit still counts as run, so it leaves the exit code alone.
return all.Where(m => IsWanted(m.Name)).Count(measure => !measure.Run()) + WayIn.All.Where(m => IsWanted(m.Name)).Count(measure => !measure.Run());

// The match is case-sensitive and one matching word is enough: "shop" picks only "opening the
// shop", while "shop map" as two words picks the map as well.
bool IsWanted(string name) => args.Length == 0 || args.Any(name.Contains);
