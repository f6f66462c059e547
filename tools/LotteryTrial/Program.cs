using Quorlane.BackendService;
using Quorlane.BackendService.Lotteries;
using Quorlane.BackendService.Shop;

// Draws from every lottery as players do, and shows the results beside the odds that the game's guide tells players. Run it from the root of the project.
int draws = args is [var told] && int.TryParse(told, out int number) ? number : 1_000_000;

foreach (var drum in Product.All.SelectMany(product => product.Lots?.Drums ?? []).DistinctBy(drum => drum.Name))
{
    var drawn = new Dictionary<Lot, int>();
    for (int i = 0; i < draws; i++)
    {
        var lot = drum.Draw();
        drawn[lot] = drawn.GetValueOrDefault(lot) + 1;
    }

    // Returns how far the results of a lot are from its odds, in standard deviations.
    double Deviation(Lot lot)
    {
        double expected = (double)draws * lot.Count / Drum.Size;
        return Math.Abs(drawn.GetValueOrDefault(lot) - expected) / Math.Sqrt(expected * (1 - (double)lot.Count / Drum.Size));
    }
    // With correct odds, chance exceeds this limit only once in more than ten thousand lots.
    const double MaxDeviation = 4;

    Console.WriteLine($"{drum.Name}");
    foreach (var lot in drum.Lots)
        Console.WriteLine($"  {lot.Gives.What,-16} {lot.Rarity}  guide {Drum.Percent(lot.Count, 2),7}"
            + $"  drawn {100.0 * drawn.GetValueOrDefault(lot) / draws,7:F3}%{(Deviation(lot) > MaxDeviation ? "  too far from the guide" : "")}");
}

// A box has a fixed number of each lot instead of odds. All of them must be drawn, and no others.
using var data = new Database(":memory:");
data.Run("INSERT INTO players (id, created, updated) VALUES (1, 0, 0)");
foreach (var product in Product.All.Where(product => product.Lots is BoxLots))
{
    var box = ((BoxLots)product.Lots!).BoxOf(data, 1);
    for (; ; box.OpenNext())
    {
        var segments = box.SegmentsOf(box.Round);
        var drawn = box.Draw(segments.Sum(segment => segment.Lots)).CountBy(gift => gift).ToDictionary();
        Console.WriteLine($"{product.Name}, box {box.Round}");
        foreach (var segment in segments) Console.WriteLine($"  {segment.Gives.What,-20} guide {segment.Lots,3}  drawn {drawn.GetValueOrDefault(segment.Gives),3}");
        if (box.Round == box.MaxRound) break;
    }
}
