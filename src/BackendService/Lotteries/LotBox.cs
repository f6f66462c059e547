using Quorlane.Rules;

namespace Quorlane.BackendService.Lotteries;

/// <summary>The box of one player in a lottery. Each of its lots can be drawn only once.</summary>
sealed class LotBox(Database data, int player, int product, int lottery)
{
    static readonly Lazy<Segment[]> segments = new(() => TableReader.Read<Segment>("server/boxes"));

    public int Round => data.Find<int?>("SELECT round FROM lot_boxes WHERE player = ?1 AND product = ?2", player, product) ?? 1;
    public int MaxRound => segments.Value.Where(segment => segment.Lottery == lottery).Max(segment => segment.Round);

    public Segment[] SegmentsOf(int round) => [.. segments.Value.Where(segment => segment.Lottery == lottery && segment.Round == round)];

    /// <summary>Returns how many lots with the prize of this segment are still in the player's box.</summary>
    public int CountLotsLeft(Segment segment) =>
        segment.Lots - data.Find<int>("SELECT count FROM lots_drawn WHERE player = ?1 AND product = ?2 AND segment = ?3", player, product, segment.Id);

    /// <summary>Draws lots and returns their prizes. Refuses the request if the box has too few lots.</summary>
    public List<Award> Draw(int quantity)
    {
        var lotsLeft = SegmentsOf(Round).SelectMany(segment => Enumerable.Repeat(segment, CountLotsLeft(segment))).ToList();
        if (quantity > lotsLeft.Count) throw new RefusedException("EXCEEDED_PRODUCT_QUANTITY_LIMIT");
        var prizes = new List<Award>(quantity);
        while (prizes.Count < quantity)
        {
            int drawnIndex = Fate.DrawLot(lotsLeft.Count);
            var drawnLot = lotsLeft[drawnIndex];
            data.Run("INSERT INTO lots_drawn VALUES (?1, ?2, ?3, 1) ON CONFLICT DO UPDATE SET count = count + 1", player, product, drawnLot.Id);
            prizes.Add(drawnLot.Gives);
            lotsLeft.RemoveAt(drawnIndex);
        }
        return prizes;
    }

    /// <summary>Opens the player's next box. Refuses if lots are left, so that a request sent twice opens only one box.</summary>
    public void OpenNext()
    {
        int round = Round;
        bool hasLotsLeft = SegmentsOf(round).Any(segment => CountLotsLeft(segment) > 0);
        if (round == MaxRound || hasLotsLeft) throw new RefusedException("ILLEGAL_ARGUMENT");
        data.Run("INSERT INTO lot_boxes VALUES (?1, ?2, ?3) ON CONFLICT DO UPDATE SET round = excluded.round", player, product, round + 1);
    }
}

/// <summary>All lots of a box that win the same prize.</summary>
/// <param name="Id">The ID under which the database counts drawn lots. It must never change.</param>
sealed record Segment(int Id, int Lottery, int Round, int Lots, Award Gives);
