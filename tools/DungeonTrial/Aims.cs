using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>The aims for the balance of the game. The reports of trials show them beside the results.</summary>
static class Aims
{
    /// <summary>For each dungeon of the story, how many percent of the accounts should clear it at the first try.</summary>
    public static Dictionary<string, int> Story { get; } = Read("aims-story").ToDictionary(line => line.Code, line => int.Parse(line.Cells[1]));

    public static Stage[] Money { get; } = [.. from line in Read("aims-money") let cells = Array.ConvertAll(line.Cells, int.Parse)
        select new Stage(cells[0], cells[1], cells[2], cells[3], cells[4])];

    /// <param name="From">The first day, counted from 1.</param>
    /// <param name="To">The last day.</param>
    /// <param name="Earned">The money that players should earn on each of these days.</param>
    /// <param name="Spent">The money that they should spend on each of these days.</param>
    /// <param name="Left">The money that they should have on the evening of the last day.</param>
    public sealed record Stage(int From, int To, int Earned, int Spent, int Left);

    static IReadOnlyList<Sheet.Line> Read(string name) => new Sheet(name, File.ReadAllText($"tools/DungeonTrial/{name}.tsv")).Lines;

    /// <summary>Returns "easy" or "hard" if the difference between the wins and the aim is too large for mere chance; otherwise an empty text.</summary>
    /// <param name="won">How many percent of the accounts have won.</param>
    public static string Judge(int won, int aim, int accounts) => Math.Abs(won - aim) <= 2 * Math.Sqrt(aim * (100.0 - aim) / accounts) ? "" : won > aim ? "easy" : "hard";
}
