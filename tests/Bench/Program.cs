using Quorlane.Bench;
using Quorlane.Engine;
using Quorlane.TestScenes;

// Bench [WORD ...]: measures everything, or what has one of the words in its name.
if (args is [PlainWindow.Option])
{
    PlainWindow.ShowOnce();
    return 0;
}
Log.Written += (level, text) => { if (level == LogLevel.Error) Console.Error.WriteLine(text); };
if (!Window.Open("Quorlane", (int)Screen.CanvasSize.Y))
{
    Console.Error.WriteLine("The benchmarks need a display, and none was found.");
    return 1;
}
ScenePlayer.Prepare();
if (args is [WayIn.Option])
{
    WayIn.Go();
    return 0;
}
Measure[] all =
[
    new("a frame with 60 interface rows", InterfaceMeasures.Rows) { MostTimes = 1.3 },
    new("a frame with 200 moving texts", InterfaceMeasures.MovingTexts) { MostTimes = 1.3 },
    new("a frame of scrolling through characters", HubMeasures.Thumbnails) { MostTimes = 1.3 },
    new("a frame of a lit room with ten figures", WorldMeasures.Room) { MostMilliseconds = 33 },
    new("a frame of the home room with its party", HomeMeasures.Room) { MostTimes = 1.3 },
    new("opening a screen of the hub", HubMeasures.Opening) { MostMilliseconds = 100, Rounds = 20 },
    new("going back from there", HubMeasures.Returning) { MostMilliseconds = 50, Rounds = 20 },
    new("coming home to the room", HubMeasures.ComingHome) { MostMilliseconds = 100, Rounds = 20 },
    new("opening the map", HubMeasures.OpeningMap) { MostMilliseconds = 150, Rounds = 20 },
    new("opening the shop", HubMeasures.OpeningShop) { MostMilliseconds = 100, Rounds = 20 },
    new("a frame of a run with forty figures", RunMeasures.Drawn) { MostTimes = 1.5 },
    new("the same without drawing", RunMeasures.Undrawn) { MostMilliseconds = 5 },
    new("a frame of a cut-scene", CutsceneMeasures.Drawn) { MostTimes = 1.5, Rounds = 20 },
    new("from its request to its first picture", CutsceneMeasures.Beginning) { MostMilliseconds = 150, Rounds = 10 },
    new("a frame of a story", StoryMeasures.Drawn) { MostTimes = 1.3 },
    new("from its event to the open curtain", StoryMeasures.Beginning) { MostMilliseconds = 200, Rounds = 10 },
    new("a frame of ten cards that fly", LotteryMeasures.Drawn) { MostTimes = 1.5 },
    new("from a tap on the lottery to its film", LotteryMeasures.Answering) { MostMilliseconds = 100, Rounds = 10 },
    new("opening a list of 300 prizes", LotteryMeasures.Guiding) { MostMilliseconds = 100, Rounds = 20 },
    new("a second of ten sounds", SoundMeasures.Mixing) { MostMilliseconds = 80 },
    new("ten thousand messages to the game core", CoreMeasures.Messages) { MostMilliseconds = 20 },
    new("a thousand steps of the idle game core", GameMeasures.IdleSteps) { MostMilliseconds = 100 },
    new("all that the game reads at its start", GameMeasures.FirstReads) { MostMilliseconds = 200, Rounds = 10 },
    new("a roster of 700 characters", GameMeasures.Roster) { MostMilliseconds = 5 },
    new("opening a list of 1500 things", ItemMeasures.Opening) { MostMilliseconds = 100, Rounds = 20 },
    new("sorting a list of 1500 things", ItemMeasures.Sorting) { MostMilliseconds = 20 },
    new("a frame of that list while it scrolls", ItemMeasures.Scrolling) { MostTimes = 1.3 },
    new("opening a list of 300 friends", FriendMeasures.Opening) { MostMilliseconds = 100, Rounds = 20 },
    new("sorting a list of 300 friends", FriendMeasures.Sorting) { MostMilliseconds = 20 },
    new("a frame of scrolling through friends", FriendMeasures.Scrolling) { MostTimes = 1.3 },
    new("a thousand calls of a script", GameMeasures.ScriptCalls) { MostMilliseconds = 20 },
    new("a thousand formatted texts", GameMeasures.FormattedTexts) { MostMilliseconds = 5 },
    new("a save of one changed section", SaveMeasures.OneSection) { MostMilliseconds = 10 },
    new("a save of all that a player can have", SaveMeasures.Everything) { MostMilliseconds = 100 },
    new("a hundred dungeon turns among 30 monsters", DungeonMeasures.Crowded) { MostMilliseconds = 10 },
    new("a hundred dungeon turns told to the client", DungeonMeasures.Telling) { MostMilliseconds = 20 },
    new("ten dungeon floors", DungeonMeasures.Building) { MostMilliseconds = 20 },
    new("a dungeon floor with 340 parts", FloorMeasures.Laying) { MostMilliseconds = 100, Rounds = 20 },
    new("from the start to the first picture", ProgramMeasures.Start) { MostTimes = 2, MostMilliseconds = 2000, Rounds = 9 },
    new("from the touched title to the game", BootMeasures.FromTitle) { MostMilliseconds = 2000, Rounds = 5 },
    new("checking a thousand files against their sums", AssetMeasures.Checking) { MostTimes = 1.25, Rounds = 5 },
    new("building the game with one changed layout", ProgramMeasures.Build) { MostMilliseconds = 2000, Rounds = 3 },
];
Measure.PrintHead();
return all.Where(m => IsWanted(m.Name)).Count(measure => !measure.Run()) + WayIn.All.Where(m => IsWanted(m.Name)).Count(measure => !measure.Run());

bool IsWanted(string name) => args.Length == 0 || args.Any(name.Contains);
