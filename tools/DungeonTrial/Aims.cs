using Quorlane.Records;

namespace Quorlane.DungeonTrial;

/// <summary>What the game should be like, beside which trials put what it is.</summary>
static class Aims
{
    /// <summary>How many of a hundred should come through a dungeon at the first try.</summary>
    public static Dictionary<string, int> Story { get; } = Read("aims-story").ToDictionary(line => line.Code, line => int.Parse(line.Cells[1]));

    public static Stage[] Money { get; } = [.. from line in Read("aims-money") let cells = Array.ConvertAll(line.Cells, int.Parse)
        select new Stage(cells[0], cells[1], cells[2], cells[3], cells[4])];

    /// <param name="Earned">On each of these days.</param>
    /// <param name="Left">On the evening of the last one.</param>
    public sealed record Stage(int From, int To, int Earned, int Spent, int Left);

    static IReadOnlyList<Sheet.Line> Read(string name) => new Sheet(name, File.ReadAllText($"tools/DungeonTrial/{name}.tsv")).Lines;

    /// <summary>A sign where so many wins differ from the aim by more than chance alone would explain.</summary>
    /// <param name="won">In percent.</param>
    public static string Judge(int won, int aim, int accounts) => Math.Abs(won - aim) <= 2 * Math.Sqrt(aim * (100.0 - aim) / accounts) ? "" : won > aim ? "easy" : "hard";
}
