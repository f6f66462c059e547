using System.Globalization;
using Quorlane.Rules;

namespace Quorlane.BackendService.Lotteries;

/// <summary>
/// The drum of a lottery with 10,000 lots. Each draw takes one lot and puts it back. The game's guide shows the number of lots as a percentage with two
/// decimals, so the shown chances are exact.
/// </summary>
sealed class Drum
{
    public const int Size = 10_000;

    /// <summary>How many lots a featured character has for each lot of another character of the same rarity.</summary>
    const int Favour = 3;

    static readonly Lazy<ILookup<string, Row>> rows = new(() => TableReader.Read<Row>("server/drums").ToLookup(row => row.Drum));

    /// <summary>Fills the drum of a lottery.</summary>
    /// <param name="name">The name of the drum in content/tables/server/drums.tsv.</param>
    /// <param name="surely">The lowest rarity in the drum. The lots of lower rarities are given to this rarity.</param>
    public Drum(string name, Lottery lottery, int surely = 0)
    {
        Name = $"{lottery.Id}_{(surely > 0 ? "fixed" : "all")}";
        var kept = rows.Value[name].Where(row => row.Rarity >= surely).OrderByDescending(row => row.Rarity).ToArray();
        kept[^1] = kept[^1] with { Lots = Size - kept[..^1].Sum(row => row.Lots) };
        Lots = [.. kept.SelectMany(row => Share(row, lottery.PickupCreatures))];
    }

    /// <summary>The name by which the game asks for the content of the drum.</summary>
    public string Name { get; }
    public IReadOnlyList<Lot> Lots { get; }

    public Lot Draw()
    {
        int at = Fate.DrawLot(Size);
        return Lots.First(lot => (at -= lot.Count) < 0);
    }

    /// <summary>Returns a number of lots as a percentage of the drum.</summary>
    public static string Percent(int lots, int decimals) => (100m * lots / Size).ToString($"F{decimals}", CultureInfo.InvariantCulture) + "%";

    /// <summary>Distributes the lots of a rarity among its characters. Lots that are left over go to the first characters, one each.</summary>
    static IEnumerable<Lot> Share(Row row, string[] featured)
    {
        int[] parts = Array.ConvertAll(row.Who, who => featured.Contains(who) ? Favour : 1);
        int whole = parts.Sum(), rest = row.Lots - parts.Sum(part => row.Lots * part / whole);
        return row.Who.Select((who, at) => new Lot(new(RewardSort.Character, who), row.Rarity, row.Lots * parts[at] / whole + (at < rest ? 1 : 0)));
    }

    sealed record Row(string Drum, int Rarity, int Lots, string[] Who);
}

/// <summary>A prize in a drum.</summary>
/// <param name="Count">The number of lots in the drum that win this prize.</param>
sealed record Lot(Award Gives, int Rarity, int Count);
