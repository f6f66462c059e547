using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>An item can reach higher levels, for which another of its sort is used up.</summary>
sealed class LimitRaise(Player player, int id, int other = 0) : ItemChange(player, id)
{
    readonly OwnedItem? crystal = player.Items.Find(other);

    public OwnedItem? After => Before == null ? null
        : Before with { Limit = Math.Max(Before.Limit, Math.Min(Before.Limit + OwnedItem.FirstLimit, Rates.ItemLimit)) };

    protected override bool IsAtLimit => Before!.Limit >= Rates.ItemLimit;

    public override Price Price => Materials == null ? new() : new(Rates.LimitMoney);

    /// <summary>The items that can be used up for it.</summary>
    public IEnumerable<OwnedItem> Crystals
    {
        get
        {
            if (State != ResultCode.NoError) return [];
            var inUse = Player.ItemsInUse;
            return Player.Items.Where(item => item.Code == Before!.Code && item.Id != Before.Id && !item.IsLocked && !inUse.Contains(item.Id));
        }
    }

    protected override ResultCode Hindrance => State is var state and not ResultCode.NoError ? state
        : crystal == null || !Crystals.Contains(crystal) ? ResultCode.ItemEnhanceLevelError_LessMaterial : ResultCode.NoError;

    protected override void Apply()
    {
        Player.Items.Remove(crystal!);
        Player.Items.Replace(After!);
    }
}
