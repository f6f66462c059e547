using System.Diagnostics;

namespace Quorlane.PlayerTrial;

/// <summary>One player, whose game is killed again and again. What was acknowledged must be there afterwards, and nothing twice.</summary>
public sealed class Life : IDisposable
{
    /// <summary>One death in so many comes while the game starts, or in a dungeon.</summary>
    const int StartDeaths = 4, OutDeaths = 3;

    /// <summary>Nobody stays in a dungeon for longer than this part of what the start took.</summary>
    const int PlayPart = 4;

    readonly string folder = Directory.CreateTempSubdirectory("quorlane-trial").FullName;
    readonly Random random = new();

    /// <summary>The money at the beginning.</summary>
    int? purse;

    /// <summary>The party was in a dungeon when the game ended.</summary>
    bool wasOut;

    /// <summary>The last steps that were asked for and acknowledged, the time in the dungeon, and how long a start takes.</summary>
    int asked, kept, turn, startTime = 3000;

    /// <summary>The materials that there were then.</summary>
    string? askedMaterials, keptMaterials;

    public int Deaths { get; private set; }
    public int Kept { get; private set; }
    public int Turns { get; private set; }
    public List<string> Problems { get; } = [];

    /// <param name="wasHereBefore">There are settings of an older game, which held everything.</param>
    public Life(bool wasHereBefore)
    {
        if (!wasHereBefore) return;
        using var old = Start("old", folder);
        purse = int.Parse(old.StandardOutput.ReadToEnd().Split(' ')[1]);
    }

    public void LiveAndDie()
    {
        bool isOnTheWay = random.Next(OutDeaths) == 0;
        using var game = Start(isOnTheWay ? "out" : "play", folder);
        var clock = Stopwatch.StartNew();
        using var death = new Timer(_ => game.Kill());
        if (random.Next(StartDeaths) == 0) death.Change(random.Next(startTime), Timeout.Infinite);
        while (game.StandardOutput.ReadLine() is { } line)
        {
            string[] words = line.Split(' ');
            if (words[0] == "found")
            {
                startTime = (int)clock.ElapsedMilliseconds;
                Compare(int.Parse(words[1]), int.Parse(words[2]), int.Parse(words[3]), bool.Parse(words[4]), int.Parse(words[5]), words[6]);
                // A busy machine needs longer for a save, as for everything.
                death.Change(random.Next(isOnTheWay ? startTime * 2 : startTime), Timeout.Infinite);
            }
            else if (words[0] == "asked")
            {
                asked = int.Parse(words[1]);
                askedMaterials = words[2];
            }
            else if (words[0] == "kept")
            {
                kept = int.Parse(words[1]);
                keptMaterials = askedMaterials;
                Kept++;
            }
            else if (words[0] == "turn")
            {
                turn = int.Parse(words[1]);
                Turns++;
                wasOut = true;
                if (isOnTheWay) death.Change(random.Next(startTime / PlayPart), Timeout.Infinite);
                isOnTheWay = false;
            }
            else
            {
                // It may never get any further.
                Problems.Add($"Death {Deaths}: {line}");
                game.Kill();
            }
        }
        game.WaitForExit();
        Deaths++;
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);

    static Process Start(params string[] arguments) =>
        Process.Start(new ProcessStartInfo("dotnet", [typeof(Life).Assembly.Location, .. arguments]) { RedirectStandardOutput = true })!;

    /// <summary>A save that nobody acknowledged may have happened all the same, but only as a whole.</summary>
    void Compare(int money, int tokens, int steps, bool isOut, int now, string materials)
    {
        purse ??= money;
        if (money - purse != steps || tokens != steps || steps < kept || steps > asked)
            Problems.Add($"Death {Deaths}: {kept} steps were saved and {asked} requested, but the data has {steps} steps, money of {money - purse} and {tokens} items.");
        if (materials != (steps == asked ? askedMaterials : keptMaterials) && keptMaterials != null)
            Problems.Add($"Death {Deaths}: the materials should be {keptMaterials} or {askedMaterials}, but are {materials}.");
        if (wasOut && !isOut) Problems.Add($"Death {Deaths}: the party that was in a dungeon is at home.");
        if (now < turn) Problems.Add($"Death {Deaths}: the run went back from turn {turn} to turn {now}.");
        asked = steps;
        kept = steps;
        turn = now;
        askedMaterials = materials;
        keptMaterials = materials;
    }
}
