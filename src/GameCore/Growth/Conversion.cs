using Quorlane.GameCore.Data;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>Materials become others: several make one of the next finer sort, one makes some of the next common sort.</summary>
/// <param name="given">How many are given away.</param>
sealed class Conversion(Player player, uint material, int given, bool isUpward) : Change(player)
{
    static MasterTables Tables => MasterTables.Shared;

    readonly int ratio = Tuning.Find(dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT, isUpward ? 0 : 1);

    string Gained => CodeOf(Neighbour(material, isUpward));
    int Sum => Player.Purse.Materials.GetValueOrDefault(Gained) + (isUpward ? given / ratio : given * ratio);

    /// <summary>What goes beyond the room is lost.</summary>
    public bool IsTooMuch => Sum > Player.MostMaterials;

    /// <summary>The next sort of material; 0 at the end.</summary>
    public static uint Neighbour(uint material, bool isUpward)
    {
        var steps = Tables.Rows<xd.ItemEnhanceMaterialChart.DataInfo>();
        return isUpward ? steps.FirstOrDefault(step => step.beforeIndex == material)?.afterIndex ?? 0
            : steps.FirstOrDefault(step => step.afterIndex == material)?.beforeIndex ?? 0;
    }

    static string CodeOf(uint material) => Tables.Of<dg.item.DataInfo>().CodeOf(material)!;

    public override Price Price => new() { Materials = [(CodeOf(material), given)] };

    protected override (ResultCode, ResultCode, ResultCode) Debts => (ResultCode.UpperOrLowerHomeItemError_ShortCount, default, default);

    protected override ResultCode Hindrance
    {
        get
        {
            if (Tables.Row<xd.HomeItem.DataInfo>(material) == null) return ResultCode.UpperOrLowerHomeItemError_NotHomeItem;
            if (given <= 0) return ResultCode.UpperOrLowerHomeItemError_CountZero;
            if (Neighbour(material, isUpward) == 0)
                return isUpward ? ResultCode.UpperOrLowerHomeItemError_NotChangeItemUp : ResultCode.UpperOrLowerHomeItemError_NotChangeItemDown;
            return isUpward && given % ratio != 0 ? ResultCode.UpperOrLowerHomeItemError_IllegalCount : ResultCode.NoError;
        }
    }

    protected override void Apply() => Player.Purse.Materials[Gained] = Math.Min(Sum, Player.MostMaterials);
}
