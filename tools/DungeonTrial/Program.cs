/*
 * Turns the command line into one of the program's jobs and prints what comes back. The options
 * and the party are read first, then the tables are loaded and their problems printed before a job
 * starts. Recording and the showing of a single run write their own output and return at once. The
 * other jobs yield lines of text, which one loop prints at the end. If no job fits the arguments,
 * that loop prints the usage and the exit code is 1.
 */
using Quorlane.DungeonTrial;
using Quorlane.GameCore.Data;
using Quorlane.Records;
using Quorlane.Rules;

const string Usage = """
    Plays dungeons without a display. Run it from the root of the project.

    One dungeon, or all:
      DungeonTrial DUNGEON|all [--runs 200]     plays automatically and reports how far the parties came, what went wrong and what defeated them
      DungeonTrial DUNGEON --watch SEED         shows one run turn by turn
      DungeonTrial DUNGEON --play SEED          lets you play: a command such as "Step East", or nothing for what automatic play would do
      DungeonTrial DUNGEON --people             shows how far a party comes with each of the characters, and which skills they use
      --party minato,kuroe,sen,haruka plays with other characters; the fourth is a helper.

    The game as players know it; the accounts own only what they have earned:
      DungeonTrial --story [--accounts 24]      plays through the story, and shows how many accounts clear each dungeon beside the aims in aims-story.tsv
                   [--until D11053]             stops after this dungeon, which takes less time
      DungeonTrial --days 30 [--accounts 24]    shows growth and money day by day beside the aims in aims-money.tsv, materials that pile up or are missing, when
                                                areas open by night, what each place pays, and what is new on each day
                   [--leave FOLDER]             saves one of the accounts there, so that you can play on with it: FOLDER is the game's folder "Quorlane" in your application data

    The tables as a whole:
      DungeonTrial --classes                    lists weapons, recipes and lessons of each class, and the dungeons that are closed to it
      DungeonTrial --monsters                   lists the monsters that are new in each dungeon of the story, and the share that was in the one before
      DungeonTrial --conditions [--runs 200]    shows how often the conditions of each dungeon are met

      DungeonTrial --record                     records anew the runs that the tests replay; needed after a change of the rules
    """;

// Returns the argument after the name; null if the name is absent or stands last.
string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at ? args.ElementAtOrDefault(at + 1) : null;
// A missing or unreadable number gives the usual one: "--runs many" still means 200 runs.
int Number(string name, int usual) => int.TryParse(Option(name), out int told) ? told : usual;

string[] party = Option("--party")?.Split(',') ?? ["minato", "akari", "haruka", "gantetsu"];
int runs = Number("--runs", 200), accounts = Number("--accounts", 24);
// Adds the chosen party to the arguments. The tables stay a parameter because Shelf.Fill passes a
// set of its own.
Setup Prepare(GameTables tables, Dungeon dungeon, ulong seed) => Parties.For(tables, dungeon, seed, party);

var tables = GameTables.Shared;
foreach (string problem in tables.Problems) Console.WriteLine(problem);
var dungeon = tables.Dungeons.Find(args.FirstOrDefault(""));
if (args is ["--record"])
{
    Shelf.Fill("tests/Tests/Rules/Runs", Sheet.Text, Prepare);
    return 0;
}
if (dungeon != null && args is [_, "--watch" or "--play", var seed])
{
    var show = new Show(tables, Prepare(tables, dungeon, ulong.Parse(seed)));
    if (args[1] == "--watch") show.Watch();
    else show.Play();
    return 0;
}
// The order of cases matters: (null, _) takes whatever is left without a dungeon, so the cases
// below it can rely on having one.
IEnumerable<string>? report = (dungeon, args) switch
{
    (null, ["all", ..]) => tables.Dungeons.Select(Play),
    (null, ["--story", ..]) => StoryTrial.Of(accounts, tables.Dungeons.Find(Option("--until") ?? "")),
    (null, ["--days", ..]) => MonthTrial.Of(Number("--days", 30), accounts, Option("--leave")),
    (null, ["--classes"]) => Surveys.Classes(),
    (null, ["--monsters"]) => Surveys.Monsters(),
    (null, ["--conditions", ..]) => Surveys.Conditions(runs, party),
    (null, _) => null,
    (_, [_, "--people", ..]) => Surveys.People(dungeon, runs),
    _ => [Play(dungeon)],
};
// The reports for "all" are made while this loop reads them, so each dungeon's result appears
// before the next dungeon is played.
foreach (string line in report ?? [Usage]) Console.WriteLine(line);
return report == null ? 1 : 0;

// The run begins inside the inner function, so that an error while preparing it becomes the
// complaint of that seed and the other seeds still count.
string Play(Dungeon dungeon) => Report.Of(dungeon, Accounts.Play(runs, seed => Playthrough.Of(seed, () => Run.Begin(tables, Prepare(tables, dungeon, seed)))));
