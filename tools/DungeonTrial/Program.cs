using Quorlane.DungeonTrial;
using Quorlane.GameCore.Rules;

var tables = GameTables.From("content/tables");
foreach (string problem in tables.Problems) Console.WriteLine(problem);
var dungeon = tables.Dungeons[args.ElementAtOrDefault(0) ?? "D11001"];
var run = new Run(tables, Parties.For(tables, dungeon, ulong.Parse(args.ElementAtOrDefault(1) ?? "1")));
Console.WriteLine(Screen.Draw(run, true));
