namespace Quorlane.Client.Features.Gacha;

/// <summary>The table with the cards of a draw, closed or open.</summary>
public sealed class ResultCharaThumbnail : Component
{
    /// <param name="notOpen">The cards only tell how rare they are.</param>
    /// <param name="rarityUpFlag">A bit for each that looks common although it is not.</param>
    /// <param name="zoom">They fall onto the table one after the other.</param>
    [Pending]
    public async Routine SetGachaResult(bool notOpen, int rarityUpFlag, bool zoom)
    {
        Object.Active = true;
        await Wait.NextFrame;
    }

    public void Close() => Object.Active = false;
}
