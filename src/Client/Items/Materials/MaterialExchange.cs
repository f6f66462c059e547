namespace Quorlane.Client.Items;

/// <summary>An exchange of a material for its higher or lower grade. The quantity is counted in pieces of the higher grade.</summary>
public sealed class MaterialExchange(SozaiItemWindow.ItemViewListDataInfo material, bool isUpward)
{
    /// <summary>The highest number of pieces that the player can have of one material.</summary>
    public const int MaxOwned = 9999;

    public static bool CanGoUp(SozaiItemWindow.ItemViewListDataInfo material)
    {
        bool hasHigherGrade = material.upKorvo_ != null && material.upperCount_ > 0;
        return hasHigherGrade && material.count_ >= material.upperCount_;
    }

    public static bool CanGoDown(SozaiItemWindow.ItemViewListDataInfo material) => material.lowKorvo_ != null && material.count_ > 0;

    public bool IsUpward => isUpward;
    public KorvoHomeItemViewListResult Upper { get; } = isUpward ? material.upKorvo_! : material.korvo_;
    public KorvoHomeItemViewListResult Lower { get; } = isUpward ? material.korvo_ : material.lowKorvo_!;
    /// <summary>How many pieces of the lower grade equal one piece of the higher grade.</summary>
    public int Rate { get; } = isUpward ? material.upperCount_ : material.lowerCount_;
    /// <summary>How many pieces of the higher grade are exchanged.</summary>
    public int UpperCount { get; private set; } = 1;
    /// <summary>How many pieces of the lower grade are exchanged.</summary>
    public int LowerCount => UpperCount * Rate;

    /// <summary>The direction of the exchange as the game core expects it: 0 for the higher grade, 1 for the lower grade.</summary>
    public int Direction => isUpward ? 0 : 1;

    /// <summary>How many pieces the player gives away.</summary>
    public int GivenCount => isUpward ? LowerCount : UpperCount;

    /// <summary>The highest value of <see cref="UpperCount"/> for which the player has enough pieces.</summary>
    public int MaxUpperCount => isUpward ? Lower.count / Rate : Upper.count;

    /// <summary>How many pieces of both grades the player would have after the exchange.</summary>
    public (int Upper, int Lower) CountsAfter => isUpward ? (Upper.count + UpperCount, Lower.count - LowerCount) : (Upper.count - UpperCount, Lower.count + LowerCount);

    /// <summary>Whether the player would get more pieces than he can keep. The surplus would be lost.</summary>
    public bool ExceedsLimit => CountsAfter.Upper > MaxOwned || CountsAfter.Lower > MaxOwned;

    public void Choose(int count) => UpperCount = Math.Max(1, Math.Min(count, MaxUpperCount));

    /// <summary>
    /// Changes how many pieces of the higher grade are exchanged. Does nothing if the player does not have enough pieces for this, or could not keep all that
    /// he would get.
    /// </summary>
    public void Change(int by)
    {
        UpperCount += by;
        bool isPossible = UpperCount >= 1 && IsPossible(CountsAfter.Upper) && IsPossible(CountsAfter.Lower);
        if (!isPossible) UpperCount -= by;
    }

    static bool IsPossible(int count) => count is >= 0 and <= MaxOwned;
}
