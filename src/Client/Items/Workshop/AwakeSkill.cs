namespace Quorlane.Client.Items;

/// <summary>A skill that a piece of equipment can get when it awakens.</summary>
/// <param name="Rank">How rare the skill is, from 0 for a common one.</param>
public readonly record struct AwakeSkill(dg.skill.Index Index, int Rank)
{
    /// <summary>Returns all skills that the item can get, in the order in which lists show them.</summary>
    public static IEnumerable<AwakeSkill> Of(Item item)
    {
        var seal = GameData.Instance.ReadItemEnhanceAwakeSealDataInfo((xd.ItemEnhanceAwakeSeal.Index)GameData.Instance.ReadItemDataInfo(item.Id).EnhanceAwakeSkillTable);
        return from slot in Enumerable.Range(0, seal.skillIndex.Length)
               where seal.skillIndex[slot] != 0
               orderby seal.GetSort(slot)
               select new AwakeSkill((dg.skill.Index)seal.skillIndex[slot], seal.GetRank(slot));
    }
}
