using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using static Quorlane.Records.Const.CrystalClassificationType;
using Crystal = Quorlane.Records.xd.CrystalClassification.DataInfo;

namespace Quorlane.GameCore.Growth;

/// <summary>An item can reach higher levels, for which a crystal is used up that has grown as high.</summary>
sealed class LimitRaise(Player player, int id, int crystal = 0) : ItemChange(player, id)
{
    /// <summary>The crystals for each <see cref="dg.item.kind.enhanceType"/>.</summary>
    static readonly int[] types = [0, ZANGEKI, DAGEKI, MAGEKI, SHAGEKI, BOUGU];

    /// <summary>What is used up.</summary>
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

    /// <summary>What the player has that can be used up for it.</summary>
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
