namespace Quorlane.Client.Items;

/// <summary>A skill that equipment may gain when it awakens.</summary>
/// <param name="Rank">How rare it is; 0 for the usual ones.</param>
public readonly record struct AwakeSkill(dg.skill.Index Index, int Rank)
{
    /// <summary>All that an item may gain, in the order of lists.</summary>
    public static IEnumerable<AwakeSkill> Of(Item item)
    {
        var seal = GameData.Instance.ReadItemEnhanceAwakeSealDataInfo((xd.ItemEnhanceAwakeSeal.Index)GameData.Instance.ReadItemDataInfo(item.Id).EnhanceAwakeSkillTable);
        return from slot in Enumerable.Range(0, seal.skillIndex.Length)
               where seal.skillIndex[slot] != 0
               orderby seal.GetSort(slot)
               select new AwakeSkill((dg.skill.Index)seal.skillIndex[slot], seal.GetRank(slot));
    }
}
