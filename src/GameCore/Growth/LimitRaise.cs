using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;
using static Quorlane.Records.Const.CrystalClassificationType;
using Crystal = Quorlane.Records.xd.CrystalClassification.DataInfo;

namespace Quorlane.GameCore.Growth;

/// <summary>Raises the level limit of an item. This uses up a crystal whose size is at least the new limit.</summary>
sealed class LimitRaise(Player player, int id, int crystal = 0) : ItemChange(player, id)
{
    /// <summary>For each <see cref="dg.item.kind.enhanceType"/>, the type of crystal that fits it.</summary>
    static readonly int[] types = [0, ZANGEKI, DAGEKI, MAGEKI, SHAGEKI, BOUGU];

    /// <summary>The crystal that is used up; null if the player has no such crystal.</summary>
    public OwnedItem? Crystal { get; } = player.Items.Find(crystal);

    public OwnedItem? After => Before == null ? null : Before with
    {
        Limit = Math.Max(Before.Limit, Math.Min(Before.Limit + OwnedItem.FirstLimit, Rates.ItemLimit)),
    };

    protected override bool IsAtLimit => Before!.Limit >= Rates.ItemLimit;

    public override Price Price => Materials == null ? new() : new(Rates.LimitMoney)
    {
        Materials = [.. from material in Materials.itemIndex.Zip(Rates.LimitMaterials, (index, count) => (Index: index, Count: count))
                        where material.Count > 0
                        select (Tables.Of<dg.item.DataInfo>().CodeOf(material.Index)!, material.Count)],
    };

    /// <summary>All crystals of the player that have grown enough to raise the limit of this item.</summary>
    public IEnumerable<OwnedItem> Crystals
    {
        get
        {
            if (State != ResultCode.NoError) return [];
            return Player.Stored.Where(item => !item.IsLocked && item.Count >= After!.Limit && IsCrystalForItem(item));
        }
    }

    /// <summary>Returns whether an item of the player is a crystal that fits the kind of equipment whose limit is raised.</summary>
    bool IsCrystalForItem(OwnedItem item)
    {
        if (Tables.Key(typeof(dg.item.Index), item.Code) is not { } key || Tables.Row<Crystal>(key) is not { } crystalRow) return false;
        return crystalRow.type == ALL || crystalRow.type == types[Tables.Row<dg.item.kind.DataInfo>(Row.Kind)!.EnhanceType];
    }

    protected override ResultCode Hindrance
    {
        get
        {
            var hindrance = base.Hindrance;
            if (hindrance != ResultCode.NoError) return hindrance;
            return Crystal == null || !Crystals.Contains(Crystal) ? ResultCode.ItemEnhanceLevelError_LessMaterial : ResultCode.NoError;
        }
    }

    protected override void Apply()
    {
        Player.Items.Remove(Crystal!);
        Player.Items.Replace(After!);
    }
}
