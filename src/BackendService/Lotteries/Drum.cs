using System.Globalization;
using Quorlane.Rules;

namespace Quorlane.BackendService.Lotteries;

/// <summary>A drum with a fixed number of lots, from which a lottery draws. Each draw takes one lot and puts it back.</summary>
sealed class Drum
{
    /// <summary>10,000 lots, because the game shows chances in percent with two decimals.</summary>
    public const int Size = 10_000;

    /// <summary>A featured character gets this many times the lots of any other character in the same row of the table.</summary>
    const int SharesOfFeatured = 3;

    static readonly Lazy<ILookup<string, Row>> rowsByDrum = new(() => TableReader.Read<Row>("server/drums").ToLookup(row => row.Drum));

    /// <summary>Creates a drum from its rows in server/drums.tsv. Each row lists characters of one rarity.</summary>
    /// <param name="drumKey">The name in the column "drum" of the table.</param>
    /// <param name="lowestRarity">Leaves out all characters of a lower rarity, and gives their lots to this rarity; 0 for all characters.</param>
    public Drum(string drumKey, Lottery lottery, int lowestRarity = 0)
    {
        bool hasAllRarities = lowestRarity == 0;
        // The game asks for the content of the drum by this name.
        Name = $"{lottery.Id}_{(hasAllRarities ? "all" : "fixed")}";
        // Find the rows of the table with this key. Each row tells the total number of lots for the characters that it lists.
        var rowsByRarity = rowsByDrum.Value[drumKey].Where(row => row.Rarity >= lowestRarity).OrderByDescending(row => row.Rarity).ToArray();
        // Give all lots that are left to the last row, which has the lowest rarity, so that each drum has the same number of lots.
        int lotsOfHigherRarities = rowsByRarity[..^1].Sum(row => row.Lots);
        rowsByRarity[^1] = rowsByRarity[^1] with { Lots = Size - lotsOfHigherRarities };
        Lots = [.. rowsByRarity.SelectMany(row => DivideAmongCharacters(row, featured: lottery.PickupCreatures))];
    }

    /// <summary>The name by which the game asks for the content of the drum.</summary>
    public string Name { get; }
    public IReadOnlyList<Lot> Lots { get; }

    public Lot Draw()
    {
        int drawn = Fate.DrawLot(Size);
        int lotsPassed = 0;
        foreach (var lot in Lots)
        {
            lotsPassed += lot.Count;
            if (drawn < lotsPassed) return lot;
        }
        throw new InvalidOperationException($"The drum {Name} has fewer than {Size} lots.");
    }

    /// <summary>Returns a number of lots as a percentage of the drum.</summary>
    public static string Percent(int lots, int decimals) => (100m * lots / Size).ToString($"F{decimals}", CultureInfo.InvariantCulture) + "%";

    /// <summary>Distributes the lots of a row among its characters. Lots that are left over go to the first characters, one each.</summary>
    static IEnumerable<Lot> DivideAmongCharacters(Row row, string[] featured)
    {
        int[] shares = Array.ConvertAll(row.Who, character => featured.Contains(character) ? SharesOfFeatured : 1);
        int allShares = shares.Sum();
        int[] counts = Array.ConvertAll(shares, share => row.Lots * share / allShares);
        // The division above rounds down, so some lots can be left over.
        int lotsLeftOver = row.Lots - counts.Sum();
        for (int i = 0; i < lotsLeftOver; i++) counts[i]++;
        return row.Who.Select((character, i) => new Lot(new(RewardSort.Character, character), row.Rarity, counts[i]));
    }

    sealed record Row(string Drum, int Rarity, int Lots, string[] Who);
}

/// <summary>All lots of a drum that win the same prize.</summary>
/// <param name="Gives">The prize.</param>
/// <param name="Count">How many lots of the drum win this prize.</param>
sealed record Lot(Award Gives, int Rarity, int Count);
