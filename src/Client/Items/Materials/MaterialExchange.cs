namespace Quorlane.Client.Items;

/// <summary>How much of a material becomes the grade above, or the grade below. It grows by one of the upper grade at a time.</summary>
public sealed class MaterialExchange(SozaiItemWindow.ItemViewListDataInfo material, bool isUpward)
{
    /// <summary>The store holds no more of one material.</summary>
    public const int c_MaxNum = 9999;

    public static bool CanGoUp(SozaiItemWindow.ItemViewListDataInfo material) => material.upKorvo_ != null && material.upperCount_ > 0 && material.count_ >= material.upperCount_;
    public static bool CanGoDown(SozaiItemWindow.ItemViewListDataInfo material) => material.lowKorvo_ != null && material.count_ > 0;

    public bool IsUpward => isUpward;
    public KorvoHomeItemViewListResult Upper { get; } = isUpward ? material.upKorvo_! : material.korvo_;
    public KorvoHomeItemViewListResult Lower { get; } = isUpward ? material.korvo_ : material.lowKorvo_!;
    /// <summary>How many of the lower grade one of the upper grade stands for.</summary>
    public int Rate { get; } = isUpward ? material.upperCount_ : material.lowerCount_;
    public int UpperCount { get; private set; } = 1;
    public int LowerCount => UpperCount * Rate;

    /// <summary>How many are given away.</summary>
    public int Given => isUpward ? LowerCount : UpperCount;

    /// <summary>As much as there is enough for.</summary>
    public int Most => isUpward ? Lower.count / Rate : Upper.count;

    public (int Upper, int Lower) After => isUpward ? (Upper.count + UpperCount, Lower.count - LowerCount) : (Upper.count - UpperCount, Lower.count + LowerCount);

    /// <summary>What goes beyond the room is lost.</summary>
    public bool IsTooMuch => After is (> c_MaxNum, _) or (_, > c_MaxNum);

    public void Choose(int count) => UpperCount = Math.Max(1, Math.Min(count, Most));

    /// <summary>Stays as it is where there would be too few, or no room.</summary>
    public void Change(int by)
    {
        UpperCount += by;
        if (UpperCount < 1 || After is not (>= 0 and <= c_MaxNum, >= 0 and <= c_MaxNum)) UpperCount -= by;
    }
}
