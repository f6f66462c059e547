using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The enhancement of an item for junk points alone. Level 5, for example, costs what five dismantled items bring.</summary>
sealed class JunkEnhancement(Player player, int id, int level) : Enhancement(player, id, level)
{
    public override Price Price
    {
        get
        {
            if (After == null || IsAtLimit) return new();
            var newLevels = Enumerable.Range(Before!.Level + 1, After.Level - Before.Level);
            return new(Junk: newLevels.Sum() * Rates.Junk);
        }
    }

    protected override bool IsAtLimit => !IsHigher || base.IsAtLimit;
    protected override ResultCode LimitCode => ResultCode.LevelupItemError_LimitLevel;
    protected override (ResultCode, ResultCode, ResultCode) PriceErrors => (default, default, ResultCode.LevelupItemError_ShortGarbage);
}
