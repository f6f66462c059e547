namespace Quorlane.Client.Items;

/// <summary>An exchange of a material for its higher or lower grade. The quantity is counted in pieces of the higher grade.</summary>
public sealed class MaterialExchange(SozaiItemWindow.ItemViewListDataInfo material, bool playerGetsHigherGrade)
{
    /// <summary>The highest number of pieces that the player can have of one material.</summary>
    public const int MaxOwned = 9999;

    public static bool CanExchangeForHigherGrade(SozaiItemWindow.ItemViewListDataInfo material)
    {
        bool hasHigherGrade = material.upKorvo_ != null && material.upperCount_ > 0;
        return hasHigherGrade && material.count_ >= material.upperCount_;
    }

    public static bool CanExchangeForLowerGrade(SozaiItemWindow.ItemViewListDataInfo material) => material.lowKorvo_ != null && material.count_ > 0;

    public bool PlayerGetsHigherGrade => playerGetsHigherGrade;
    public KorvoHomeItemViewListResult HigherGrade { get; } = playerGetsHigherGrade ? material.upKorvo_! : material.korvo_;
    public KorvoHomeItemViewListResult LowerGrade { get; } = playerGetsHigherGrade ? material.korvo_ : material.lowKorvo_!;
    /// <summary>How many pieces of the lower grade equal one piece of the higher grade.</summary>
    public int Rate { get; } = playerGetsHigherGrade ? material.upperCount_ : material.lowerCount_;
    /// <summary>The number of pieces of the higher grade in this exchange. Depending on the direction, the player gets them or gives them away.</summary>
    public int HigherGradeCount { get; private set; } = 1;
    /// <summary>The number of pieces of the lower grade in this exchange. Depending on the direction, the player gets them or gives them away.</summary>
    public int LowerGradeCount => HigherGradeCount * Rate;

    /// <summary>The direction of the exchange as the game core expects it: 0 for the higher grade, 1 for the lower grade.</summary>
    public int Direction => playerGetsHigherGrade ? 0 : 1;

    /// <summary>How many pieces the player gives away.</summary>
    public int GivenCount => playerGetsHigherGrade ? LowerGradeCount : HigherGradeCount;

    /// <summary>The highest value of <see cref="HigherGradeCount"/> for which the player has enough pieces.</summary>
    public int MaxHigherGradeCount => playerGetsHigherGrade ? LowerGrade.count / Rate : HigherGrade.count;

    /// <summary>How many pieces of both grades the player would have after the exchange.</summary>
    public (int HigherGrade, int LowerGrade) CountsAfter => playerGetsHigherGrade
        ? (HigherGrade.count + HigherGradeCount, LowerGrade.count - LowerGradeCount)
        : (HigherGrade.count - HigherGradeCount, LowerGrade.count + LowerGradeCount);

    /// <summary>Whether the player would get more pieces than he can keep. The surplus would be lost.</summary>
    public bool ExceedsLimit => CountsAfter.HigherGrade > MaxOwned || CountsAfter.LowerGrade > MaxOwned;

    public void Choose(int count) => HigherGradeCount = Math.Max(1, Math.Min(count, MaxHigherGradeCount));

    /// <summary>Changes the number of pieces of the higher grade in this exchange. Does nothing if the player could not make the changed exchange.</summary>
    public void Change(int by)
    {
        HigherGradeCount += by;
        bool isPossible = HigherGradeCount >= 1 && IsPossible(CountsAfter.HigherGrade) && IsPossible(CountsAfter.LowerGrade);
        if (!isPossible) HigherGradeCount -= by;
    }

    static bool IsPossible(int count) => count is >= 0 and <= MaxOwned;
}
