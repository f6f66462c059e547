using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>An item gains levels for junk points alone: for each level as many as so many like items would yield.</summary>
sealed class JunkEnhancement(Player player, int id, int level) : Enhancement(player, id, level)
{
    public override Price Price =>
        After == null || IsAtLimit ? new() : new(Junk: Enumerable.Range(Before!.Level + 1, After.Level - Before.Level).Sum() * Rates.Junk);

    protected override bool IsAtLimit => !IsHigher || base.IsAtLimit;
    protected override ResultCode LimitCode => ResultCode.LevelupItemError_LimitLevel;
    protected override (ResultCode, ResultCode, ResultCode) Debts => (default, default, ResultCode.LevelupItemError_ShortGarbage);
}
