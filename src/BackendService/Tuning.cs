using Quorlane.Records;

namespace Quorlane.BackendService;

/// <summary>Numbers that balance the game, as content/tables/tuning.tsv has them.</summary>
static class Tuning
{
    static readonly Lazy<Dictionary<string, string>> rows = new(() => new Sheet("tuning").Lines.ToDictionary(line => line.Code, line => line.Cells[1]));

    /// <param name="at">Which of the row's numbers; beyond the last one it is the last.</param>
    public static int Find(string name, int at = 0)
    {
        string[] numbers = rows.Value[name].Split(' ');
        return int.Parse(numbers[Math.Min(at, numbers.Length - 1)]);
    }
}
