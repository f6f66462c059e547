using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>Exchanges materials for the same kind of material in the next higher or lower grade.</summary>
sealed class Conversion(Player player, uint material, int givenCount, bool isUpward) : Change(player)
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>How many pieces of the lower grade equal one of the higher grade. The number differs between exchanges up and down.</summary>
    readonly int ratio = Tuning.IntOf(Tables.Row<xd.HomeItem.DataInfo>(material)?.GetExMetalMode() > 0
        ? dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT_EX : dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT, isUpward ? 0 : 1);

    string NewMaterial => CodeOf(Neighbour(material, isUpward));
    int NewCount => isUpward ? givenCount / ratio : givenCount * ratio;

    /// <summary>Whether the player can hold only a part of the new materials. The rest is lost.</summary>
    public bool IsTooMuch => Player.CountOf(NewMaterial) + NewCount > Player.MaxMaterials;

    /// <summary>Returns the same kind of material in the next higher or lower grade; 0 if there is no such grade.</summary>
    public static uint Neighbour(uint material, bool isUpward)
    {
        // GetViewKey returns the kind of a material, and GetIngotStatus its grade. Materials without a kind (0) have no grades.
        if (Tables.Row<xd.HomeItem.DataInfo>(material) is not { } row || row.GetViewKey() == 0) return 0;
        int newGrade = row.GetIngotStatus() + (isUpward ? 1 : -1);
        return Tables.Rows<xd.HomeItem.DataInfo>()
            .FirstOrDefault(other => other.GetViewKey() == row.GetViewKey() && other.GetIngotStatus() == newGrade)?.index ?? 0;
    }

    static string CodeOf(uint material) => Tables.Of<dg.item.DataInfo>().CodeOf(material)!;

    public override Price Price => new() { Materials = [(CodeOf(material), givenCount)] };

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors => (ResultCode.UpperOrLowerHomeItemError_ShortCount, default, default);

    protected override ResultCode Hindrance
    {
        get
        {
            if (Tables.Row<xd.HomeItem.DataInfo>(material) is not { } row) return ResultCode.UpperOrLowerHomeItemError_NotHomeItem;
            if (row.GetViewKey() == 0) return ResultCode.UpperOrLowerHomeItemError_NotChangeItem;
            if (givenCount <= 0) return ResultCode.UpperOrLowerHomeItemError_CountZero;
            if (Neighbour(material, isUpward) == 0)
                return isUpward ? ResultCode.UpperOrLowerHomeItemError_NotChangeItemUp : ResultCode.UpperOrLowerHomeItemError_NotChangeItemDown;
            return isUpward && givenCount % ratio != 0 ? ResultCode.UpperOrLowerHomeItemError_IllegalCount : ResultCode.NoError;
        }
    }

    protected override void Apply() => Player.Receive(new(RewardSort.Item, NewMaterial, NewCount));
}
