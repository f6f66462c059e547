using Quorlane.PlayerTrial;

const int DeathsInALife = 25;

if (args is ["old", var before])
{
    new Play(before).LeaveOldSettings();
    return 0;
}
if (args is ["play" or "out", var folder])
{
    new Play(folder).Run(setsOut: args[0] == "out");
    return 0;
}
if (args is not ([] or [_]) || !int.TryParse(args.FirstOrDefault() ?? "100", out int deaths))
{
    Console.WriteLine("""
        PlayerTrial [100]   starts the game without a display, plays, saves and kills it so many times, and looks for what was lost or came twice
        """);
    return 1;
}
int saves = 0;
var problems = new List<string>();
while (deaths > 0)
{
    using var life = new Life(wasHereBefore: deaths / DeathsInALife % 2 == 0);
    for (int i = 0; i < DeathsInALife && deaths > 0; i++, deaths--) life.LiveAndDie();
    saves += life.Kept;
    problems.AddRange(life.Problems);
}
foreach (string problem in problems) Console.WriteLine(problem);
Console.WriteLine($"{saves} saves, {problems.Count} problems");
return problems.Count == 0 ? 0 : 1;
