/*
 * Picks one trial by the first argument and turns its outcome into the exit code. The kills trial
 * works across processes: Kill plays through several Life objects, and each starts this program
 * again as "old", "play" or "out" and reads what it prints. Trials that report lines pass them to
 * PrintAll, and those that need a folder get a temporary one from RunInNewFolder.
 */
using Quorlane.PlayerTrial;

const int DeathsInALife = 25;

// Falls back to 100 when the second argument is missing or not a number. Trials with another
// default check args.Length themselves.
int count = args.Length > 1 && int.TryParse(args[1], out int number) ? number : 100;
switch (args)
{
    // The trials start this program again with the commands of the next three cases.
    case ["old", var folder]:
        // Life splits this line at the space and parses the second word as the player's first
        // money, so the format must stay.
        Console.WriteLine($"left {new Game(folder).LeaveOldSettings()}");
        return 0;
    case ["play" or "out", var folder]:
        new Victim(new(folder)).Run(setsOut: args[0] == "out");
        return 0;
    case ["fill", var folder]:
        return new FullDisk(new(folder), folder).Try().Any() ? 1 : 0;

    case ["kills", ..]:
        return PrintAll(Kill(count));
    case [var kind, ..] when Damage.Kinds.Contains(kind):
        // PrintAll must run inside the lambda, because it reads all lines before the folder is
        // deleted.
        return RunInNewFolder(folder => PrintAll(new Damage(new(folder), folder).Try(kind, count)));
    case ["full", ..]:
        return RunInNewFolder(FullDisk.Begin);
    case ["taps", ..]:
        return RunInNewFolder(folder => PrintAll(new Fingers(new(folder), seed: args.Length > 2 ? int.Parse(args[2]) : 1).Try(args.Length > 1 ? count : 10_000)));
    case ["strolls", ..]:
        return PrintAll(new Strolls(seed: args.Length > 2 ? int.Parse(args[2]) : 1).Try(args.Length > 1 ? count : 200_000));
    case ["memory", ..]:
        return RunInNewFolder(folder => new LongPlay(new(folder)).Try(args.Length > 1 ? count : 60) ? 0 : 1);
    default:
        Console.WriteLine("""
            Plays the game without a display, and looks for lost data and other faults.
            PlayerTrial kills [100]   kills the game at this many random moments, also in dungeons
            PlayerTrial bits [100]    starts the game this many times with one wrong bit in its database; with "heads", the bit is in the header of a page
            PlayerTrial pages [100]   does the same with an empty or misplaced page, or a database that ends too early
            PlayerTrial journal [100] and journal-pages do the same in the journal of a game that was killed
            PlayerTrial full          starts and plays the game on a full disk
            PlayerTrial taps [10000]  taps foes, items and the ground in dungeons this many times, and lists taps without an answer
            PlayerTrial strolls [200000]  taps, holds and presses this many times in runs without a display, and lists walks that went in circles or wasted a turn
            PlayerTrial memory [60]   lets the game play by itself for this many minutes of game time, and checks that it needs no more memory than after ten
            """);
        return 1;
}

static IEnumerable<string> Kill(int deaths)
{
    int saves = 0, turns = 0, problems = 0;
    for (int killsLeft = deaths; killsLeft > 0;)
    {
        // Lives alternate between players with and without old settings. With 100 deaths, 100 / 25
        // = 4 is even and gives old settings, then 75 / 25 = 3 gives none.
        using var life = new Life(wasHereBefore: killsLeft / DeathsInALife % 2 == 0);
        for (int i = 0; i < DeathsInALife && killsLeft > 0; i++, killsLeft--) life.PlayUntilKilled();
        saves += life.Saves;
        turns += life.Turns;
        problems += life.Problems.Count;
        foreach (string problem in life.Problems) yield return problem;
        // Goes to the error stream, so that progress does not mix with the results.
        Console.Error.WriteLine($"{deaths - killsLeft} kills so far");
    }
    yield return $"{deaths} kills, {saves} saves, {turns} turns, {problems} problems";
}

// Prints the lines, and returns the exit code of the program. The last line has the figures, and every line before it is a problem.
static int PrintAll(IEnumerable<string> lines)
{
    int count = 0;
    foreach (string line in lines)
    {
        Console.WriteLine(line);
        count++;
    }
    // No lines at all also give 1, since even a faultless trial must print its figures.
    return count == 1 ? 0 : 1;
}

static int RunInNewFolder(Func<string, int> trial)
{
    string folder = Directory.CreateTempSubdirectory("quorlane-trial").FullName;
    // The folder goes away even if the trial throws.
    try { return trial(folder); }
    finally { Directory.Delete(folder, recursive: true); }
}
