using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>A weapon or armour grows. It may be worn meanwhile, but not in a dungeon.</summary>
abstract class ItemChange(Player player, int id) : Change(player)
{
    protected static MasterTables Tables => MasterTables.Shared;

    /// <summary>The item as it is; none when there is no such item.</summary>
    public OwnedItem? Before { get; } = player.Items.Find(id) is { } item && GameTables.Shared.Items.Find(item.Code) != null ? item : null;

    protected dg.item.DataInfo Row => field ??= Tables.Row<dg.item.DataInfo>(Before!.Code);

    public Rates Rates => Rates.Of(Row.Rarity);

    /// <summary>Rings and consumables have no materials to grow by.</summary>
    protected xd.ItemEnhanceMaterialTable.DataInfo? Materials =>
        Before == null ? null : Tables.Row<xd.ItemEnhanceMaterialTable.DataInfo>(Tables.Row<dg.item.kind.DataInfo>(Row.Kind)!.EnhanceType);

    /// <summary>Whether the item can grow in this way, whatever it takes and wherever it is.</summary>
    public virtual ResultCode State => Before == null ? ResultCode.ItemEnhanceLevelError_LostItem
        : Materials == null ? ResultCode.ItemEnhanceLevelError_InvalidItem
        : IsAtLimit ? LimitCode : ResultCode.NoError;

    protected abstract bool IsAtLimit { get; }
    protected virtual ResultCode LimitCode => ResultCode.ItemEnhanceLevelError_LimitLevel;

    protected virtual ResultCode AwayCode => ResultCode.ItemEnhanceLevelError_InvalidItem;

    protected override ResultCode Hindrance => State is var state and not ResultCode.NoError ? state : Player.IsAway(Before!) ? AwayCode : ResultCode.NoError;

    protected override (ResultCode, ResultCode, ResultCode) Debts =>
        (ResultCode.ItemEnhanceLevelError_LessMaterial, ResultCode.ItemEnhanceLevelError_LessMoney, default);
}
