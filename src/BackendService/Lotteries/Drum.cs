using System.Globalization;
using Quorlane.Rules;

namespace Quorlane.BackendService.Lotteries;

/// <summary>
/// 10,000 lots, of which a draw takes one and puts it back. The guide tells how many there are of each, so its hundredths of a percent are what is drawn with.
/// </summary>
sealed class Drum
{
    public const int Size = 10_000;

    /// <summary>Whoever is featured has so many times the lots of others of the same rarity.</summary>
    const int Favour = 3;

    static readonly Lazy<ILookup<string, Row>> rows = new(() => TableReader.Read<Row>("server/drums").ToLookup(row => row.Drum));

    /// <param name="name">What content/tables/server/drums.tsv calls it.</param>
    /// <param name="surely">The lowest rarity in it; its lots take the place of all lower ones.</param>
    public Drum(string name, Lottery lottery, int surely = 0)
    {
        Name = $"{lottery.Id}_{(surely > 0 ? "fixed" : "all")}";
        var kept = rows.Value[name].Where(row => row.Rarity >= surely).OrderByDescending(row => row.Rarity).ToArray();
        kept[^1] = kept[^1] with { Lots = Size - kept[..^1].Sum(row => row.Lots) };
        Lots = [.. kept.SelectMany(row => Share(row, lottery.PickupCreatures))];
    }

    /// <summary>By it the game asks what can be drawn.</summary>
    public string Name { get; }
    public IReadOnlyList<Lot> Lots { get; }

    public Lot Draw()
    {
        int at = Fate.DrawLot(Size);
        return Lots.First(lot => (at -= lot.Count) < 0);
    }

    /// <summary>A number of lots as a share of the drum.</summary>
    public static string Percent(int lots, int decimals) => (100m * lots / Size).ToString($"F{decimals}", CultureInfo.InvariantCulture) + "%";

    /// <summary>What does not divide evenly goes to the first of them, lot by lot.</summary>
    static IEnumerable<Lot> Share(Row row, string[] featured)
    {
        int[] parts = Array.ConvertAll(row.Who, who => featured.Contains(who) ? Favour : 1);
        int whole = parts.Sum(), rest = row.Lots - parts.Sum(part => row.Lots * part / whole);
        return row.Who.Select((who, at) => new Lot(new(RewardSort.Character, who), row.Rarity, row.Lots * parts[at] / whole + (at < rest ? 1 : 0)));
    }

    sealed record Row(string Drum, int Rarity, int Lots, string[] Who);
}

/// <param name="Count">How many there are of it in the drum.</param>
sealed record Lot(Award Gives, int Rarity, int Count);
