using Quorlane.DungeonTrial;
using Quorlane.Rules;

const string Usage = """
    Plays dungeons without a display, from the root of the project.

      DungeonTrial [DUNGEON|all] [--runs 200]   plays by itself and tells how far it came, what went wrong and how fast it was
      DungeonTrial DUNGEON --watch SEED         shows one run turn by turn
      DungeonTrial DUNGEON --play SEED          lets you play: a command such as "Step East", or nothing for what automatic play would do
      DungeonTrial --story ACCOUNTS             goes through the story with new accounts, which have only what they have earned
      DungeonTrial --record                     records the runs that the tests replay, anew after a change of the rules

    --party minato,kuroe,sen,haruka takes other characters along; the fourth is a helper.
    """;

string? Option(string name) => Array.IndexOf(args, name) is >= 0 and var at ? args.ElementAtOrDefault(at + 1) : null;

string Read(string table) => File.ReadAllText($"content/tables/{table}.tsv");

if (Option("--story") is { } accounts)
{
    foreach (var chapter in StoryTrial.Of(int.Parse(accounts))) Console.WriteLine(chapter);
    return 0;
}
var tables = new GameTables(Read);
foreach (string problem in tables.Problems) Console.WriteLine(problem);
var dungeons = tables.Dungeons.Where(dungeon => args.Length == 0 || args[0] is "all" or "--record" || args[0] == dungeon.Code).ToArray();
if (dungeons.Length == 0)
{
    Console.WriteLine(Usage);
    return 1;
}
string[] party = Option("--party")?.Split(',') ?? ["minato", "akari", "haruka"];
Setup Prepare(GameTables tables, Dungeon dungeon, ulong seed) => Parties.For(tables, dungeon, seed, party);

if (args is ["--record"]) Shelf.Fill("tests/Tests/Rules/Runs", Read, Prepare);
else if (Option("--watch") is { } watched) new Show(tables, Prepare(tables, dungeons[0], ulong.Parse(watched))).Watch();
else if (Option("--play") is { } played) new Show(tables, Prepare(tables, dungeons[0], ulong.Parse(played))).Play();
else
    foreach (var dungeon in dungeons)
        Console.WriteLine(Trial.Of(tables, dungeon, seed => Prepare(tables, dungeon, seed), int.Parse(Option("--runs") ?? "200")));
return 0;
