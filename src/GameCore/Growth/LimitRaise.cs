using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using static Quorlane.Records.Const.CrystalClassificationType;
using Crystal = Quorlane.Records.xd.CrystalClassification.DataInfo;

namespace Quorlane.GameCore.Growth;

/// <summary>The raising of an item's level limit. This uses up a crystal that has grown at least as high as the new limit.</summary>
sealed class LimitRaise(Player player, int id, int crystal = 0) : ItemChange(player, id)
{
    /// <summary>The type of crystal for each <see cref="dg.item.kind.enhanceType"/>.</summary>
    static readonly int[] types = [0, ZANGEKI, DAGEKI, MAGEKI, SHAGEKI, BOUGU];

    /// <summary>The crystal that is used up; null if the player has no such crystal.</summary>
    public OwnedItem? Crystal { get; } = player.Items.Find(crystal);

    public OwnedItem? After => Before == null ? null
        : Before with { Limit = Math.Max(Before.Limit, Math.Min(Before.Limit + OwnedItem.FirstLimit, Rates.ItemLimit)) };

    protected override bool IsAtLimit => Before!.Limit >= Rates.ItemLimit;

    public override Price Price => Materials == null ? new() : new(Rates.LimitMoney)
    {
        Materials = [.. from material in Materials.itemIndex.Zip(Rates.LimitMaterials)
                        where material.Second > 0
                        select (Tables.Of<dg.item.DataInfo>().CodeOf(material.First)!, material.Second)],
    };

    /// <summary>All crystals of the player that are good enough to raise the limit of this item.</summary>
    public IEnumerable<OwnedItem> Crystals => State == ResultCode.NoError ? Player.Stored.Where(item => !item.IsLocked && item.Count >= After!.Limit && Fits(item)) : [];

    bool Fits(OwnedItem item) => Tables.Key(typeof(dg.item.Index), item.Code) is { } key && Tables.Row<Crystal>(key) is { } row
        && (row.type == ALL || row.type == types[Tables.Row<dg.item.kind.DataInfo>(Row.Kind)!.EnhanceType]);

    protected override ResultCode Hindrance => base.Hindrance is var state and not ResultCode.NoError ? state
        : Crystal == null || !Crystals.Contains(Crystal) ? ResultCode.ItemEnhanceLevelError_LessMaterial : ResultCode.NoError;

    protected override void Apply()
    {
        Player.Items.Remove(Crystal!);
        Player.Items.Replace(After!);
    }
}
