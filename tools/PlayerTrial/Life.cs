using System.Diagnostics;

namespace Quorlane.PlayerTrial;

/// <summary>One player whose game is killed again and again. Everything that was reported as saved must still be there afterwards, and only once.</summary>
public sealed class Life : IDisposable
{
    /// <summary>One of this many kills comes while the game starts, and one of this many comes in a dungeon.</summary>
    const int StartDeaths = 4, OutDeaths = 3;

    /// <summary>After the first turn in a dungeon, the game is killed within a part of the time that its start took. This is the divisor.</summary>
    const int PlayPart = 4;

    readonly string folder = Directory.CreateTempSubdirectory("quorlane-trial").FullName;
    readonly Random random = new();

    /// <summary>The money at the beginning; null until the game has started for the first time.</summary>
    int? firstMoney;

    /// <summary>Whether the party has entered a dungeon. It must still be there after each start.</summary>
    bool hasEnteredDungeon;

    /// <summary>
    /// The last step that the game began to save, the last step that it has saved, the last turn in the dungeon, and how many milliseconds a start takes.
    /// </summary>
    int lastRequested, lastSaved, lastTurn, startTime = 3000;

    /// <summary>The materials at the last step that the game began to save, and at the last step that it has saved.</summary>
    string? requestedMaterials, savedMaterials;

    public int Deaths { get; private set; }
    public int Saves { get; private set; }
    public int Turns { get; private set; }
    public List<string> Problems { get; } = [];

    /// <param name="wasHereBefore">Whether the player has settings of an old version of the game, which contained all data.</param>
    public Life(bool wasHereBefore)
    {
        if (!wasHereBefore) return;
        using var old = Start("old", folder);
        firstMoney = int.Parse(old.StandardOutput.ReadToEnd().Split(' ')[1]);
    }

    public void PlayUntilKilled()
    {
        bool isWaitingForDungeon = random.Next(OutDeaths) == 0;
        using var game = Start(isWaitingForDungeon ? "out" : "play", folder);
        var clock = Stopwatch.StartNew();
        using var killTimer = new Timer(_ => game.Kill());
        if (random.Next(StartDeaths) == 0) killTimer.Change(random.Next(startTime), Timeout.Infinite);
        while (game.StandardOutput.ReadLine() is { } line)
        {
            string[] words = line.Split(' ');
            if (words[0] == "found")
            {
                startTime = (int)clock.ElapsedMilliseconds;
                CheckFoundData(int.Parse(words[1]), int.Parse(words[2]), int.Parse(words[3]), bool.Parse(words[4]), int.Parse(words[5]), words[6]);
                // Wait longer on a busy machine, which also needs longer to save.
                killTimer.Change(random.Next(isWaitingForDungeon ? startTime * 2 : startTime), Timeout.Infinite);
            }
            else if (words[0] == "asked")
            {
                lastRequested = int.Parse(words[1]);
                requestedMaterials = words[2];
            }
            else if (words[0] == "kept")
            {
                lastSaved = int.Parse(words[1]);
                savedMaterials = requestedMaterials;
                Saves++;
            }
            else if (words[0] == "turn")
            {
                lastTurn = int.Parse(words[1]);
                Turns++;
                hasEnteredDungeon = true;
                if (isWaitingForDungeon) killTimer.Change(random.Next(startTime / PlayPart), Timeout.Infinite);
                isWaitingForDungeon = false;
            }
            else
            {
                // Kill the game after an error, because it may never continue.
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

    /// <summary>Checks the data that the game has found at its start. A save that was not confirmed may have taken place, but only as a whole.</summary>
    void CheckFoundData(int money, int tokens, int steps, bool isOut, int turn, string materials)
    {
        firstMoney ??= money;
        // Money and items count the steps too, so a difference means that only a part was saved.
        bool isWhole = money - firstMoney == steps && tokens == steps;
        bool isExpectedStep = steps >= lastSaved && steps <= lastRequested;
        if (!isWhole || !isExpectedStep)
            Problems.Add($"Death {Deaths}: {lastSaved} steps were saved and {lastRequested} requested, "
                + $"but the data has {steps} steps, money of {money - firstMoney} and {tokens} items.");
        string? expectedMaterials = steps == lastRequested ? requestedMaterials : savedMaterials;
        if (savedMaterials != null && materials != expectedMaterials)
            Problems.Add($"Death {Deaths}: the materials should be {savedMaterials} or {requestedMaterials}, but are {materials}.");
        if (hasEnteredDungeon && !isOut) Problems.Add($"Death {Deaths}: the party that was in a dungeon is at home.");
        if (turn < lastTurn) Problems.Add($"Death {Deaths}: the run went back from turn {lastTurn} to turn {turn}.");
        lastRequested = steps;
        lastSaved = steps;
        lastTurn = turn;
        requestedMaterials = materials;
        savedMaterials = materials;
    }
}
