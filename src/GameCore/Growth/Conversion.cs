using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>Materials become others of their line: several make one of the next grade, one makes some of the grade before.</summary>
/// <param name="given">How many are given away.</param>
sealed class Conversion(Player player, uint material, int given, bool isUpward) : Change(player)
{
    static MasterTables Tables => MasterTables.Shared;

    readonly int ratio = Tuning.Find(Tables.Row<xd.HomeItem.DataInfo>(material)?.GetExMetalMode() > 0
        ? dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT_EX : dg.probability.Index.ITEM_UPPER_AND_LOWER_COUNT, isUpward ? 0 : 1);

    string Gained => CodeOf(Neighbour(material, isUpward));
    int Gain => isUpward ? given / ratio : given * ratio;

    /// <summary>What goes beyond the room is lost.</summary>
    public bool IsTooMuch => Player.Purse.Materials.GetValueOrDefault(Gained) + Gain > Player.MaxMaterials;

    /// <summary>The next grade of a material; 0 at the end of its line.</summary>
    public static uint Neighbour(uint material, bool isUpward)
    {
        if (Tables.Row<xd.HomeItem.DataInfo>(material) is not { } row || row.GetViewKey() == 0) return 0;
        var place = (row.GetViewKey(), row.GetIngotStatus() + (isUpward ? 1 : -1));
        return Tables.Rows<xd.HomeItem.DataInfo>().FirstOrDefault(other => (other.GetViewKey(), other.GetIngotStatus()) == place)?.index ?? 0;
    }

    static string CodeOf(uint material) => Tables.Of<dg.item.DataInfo>().CodeOf(material)!;

    public override Price Price => new() { Materials = [(CodeOf(material), given)] };

    protected override (ResultCode, ResultCode, ResultCode) Debts => (ResultCode.UpperOrLowerHomeItemError_ShortCount, default, default);

    protected override ResultCode Hindrance
    {
        get
        {
            if (Tables.Row<xd.HomeItem.DataInfo>(material) is not { } row) return ResultCode.UpperOrLowerHomeItemError_NotHomeItem;
            if (row.GetViewKey() == 0) return ResultCode.UpperOrLowerHomeItemError_NotChangeItem;
            if (given <= 0) return ResultCode.UpperOrLowerHomeItemError_CountZero;
            if (Neighbour(material, isUpward) == 0)
                return isUpward ? ResultCode.UpperOrLowerHomeItemError_NotChangeItemUp : ResultCode.UpperOrLowerHomeItemError_NotChangeItemDown;
            return isUpward && given % ratio != 0 ? ResultCode.UpperOrLowerHomeItemError_IllegalCount : ResultCode.NoError;
        }
    }

    protected override void Apply() => Player.Receive(new(RewardSort.Item, Gained, Gain));
}
