using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The base class of all ways to improve a weapon or armour. The item must not be in a dungeon at the time.</summary>
abstract class ItemChange(Player player, int id) : Change(player)
{
    protected static MasterTables Tables => MasterTables.Shared;

    /// <summary>The item as it is now; null if the player has no such item, or if this version of the game does not know it.</summary>
    public OwnedItem? Before { get; } = FindKnownItem(player, id);

    static OwnedItem? FindKnownItem(Player player, int id)
    {
        var item = player.Items.Find(id);
        return item != null && GameTables.Shared.Items.Find(item.Code) != null ? item : null;
    }

    protected dg.item.DataInfo Row => field ??= Tables.Row<dg.item.DataInfo>(Before!.Code);

    public Rates Rates => Rates.Of(Row.Rarity);

    /// <summary>The materials with which this kind of item is enhanced; null for rings and consumables, which cannot be enhanced.</summary>
    protected xd.ItemEnhanceMaterialTable.DataInfo? Materials =>
        Before == null ? null : Tables.Row<xd.ItemEnhanceMaterialTable.DataInfo>(Tables.Row<dg.item.kind.DataInfo>(Row.Kind)!.EnhanceType);

    /// <summary>The reason why the item itself cannot be improved further; NoError if it can. Other members check the price.</summary>
    public virtual ResultCode State
    {
        get
        {
            if (Before == null) return ResultCode.ItemEnhanceLevelError_LostItem;
            if (Materials == null) return ResultCode.ItemEnhanceLevelError_InvalidItem;
            return IsAtLimit ? LimitCode : ResultCode.NoError;
        }
    }

    protected abstract bool IsAtLimit { get; }
    protected virtual ResultCode LimitCode => ResultCode.ItemEnhanceLevelError_LimitLevel;

    protected virtual ResultCode AwayCode => ResultCode.ItemEnhanceLevelError_InvalidItem;

    protected override ResultCode Hindrance
    {
        get
        {
            var state = State;
            if (state != ResultCode.NoError) return state;
            return Player.IsAway(Before!) ? AwayCode : ResultCode.NoError;
        }
    }

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors =>
        (ResultCode.ItemEnhanceLevelError_LessMaterial, ResultCode.ItemEnhanceLevelError_LessMoney, default);
}
