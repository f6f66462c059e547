using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>Equipment awakens to a terrain and gains a skill by chance. Whoever repeats it for the same terrain raises the skill.</summary>
/// <param name="terrain">The key of the terrain.</param>
sealed class ItemAwakening(Player player, int id, uint terrain) : ItemChange(player, id)
{
    /// <param name="Materials">By their grades.</param>
    /// <param name="Stronger">How many levels more the item is worth at home.</param>
    sealed record Step(int[] Materials, int Junk, int Money, int Stronger);

    static readonly Step[] steps = TableReader.Read<Step>("seal-costs");

    /// <summary>What the skill was before; none while the item has not awakened.</summary>
    Skill? Skill => GameTables.Shared.Skills.Find(Before!.AwakeSkill);

    /// <summary>As it will be. The first skill is unknown until then.</summary>
    public OwnedItem? After => Before == null ? null : Before with
    {
        AwakeTerrain = Tables.Of<dg.terrain.DataInfo>().CodeOf(terrain) ?? "", AwakeSkill = (Skill?.NextLevel ?? Skill)?.Code ?? "",
    };

    public int NewLevel => Before == null ? 0 : Math.Min(LevelOf(Before) + 1, steps.Length);

    public override ResultCode State =>
        Before == null ? ResultCode.ItemEnhanceAwakeError_LostItem
        : SealOf(Row) == null ? ResultCode.ItemEnhanceAwakeError_NotAwakeItem
        : IsAtLimit ? ResultCode.ItemEnhanceAwakeError_LimitLevel : ResultCode.NoError;

    protected override bool IsAtLimit => Skill is { NextLevel: null };

    protected override ResultCode AwayCode => ResultCode.ItemEnhanceAwakeError_InvalidItem;

    protected override ResultCode Hindrance =>
        base.Hindrance is var state and not ResultCode.NoError ? state : CanGoTo(terrain) ? ResultCode.NoError : ResultCode.ItemEnhanceAwakeError_InvalidTZ;

    protected override (ResultCode, ResultCode, ResultCode) Debts =>
        (ResultCode.ItemEnhanceAwakeError_LessMaterial, ResultCode.ItemEnhanceAwakeError_LessMoney, ResultCode.ItemEnhanceAwakeError_LessGarbage);

    /// <summary>Each terrain has materials. An awakened item stays with its own.</summary>
    public bool CanGoTo(uint terrain) => Before != null && MaterialsOf(terrain).Any()
        && (Before.AwakeTerrain == "" || Tables.Key<dg.terrain.Index>(Before.AwakeTerrain) == terrain);

    public override Price Price
    {
        get
        {
            if (State != ResultCode.NoError || !CanGoTo(terrain)) return new();
            var step = steps[NewLevel - 1];
            return new(step.Money * Row.Rarity, step.Junk * Row.Rarity)
            {
                Materials = [.. from material in MaterialsOf(terrain).Zip(step.Materials)
                                where material.Second > 0
                                select (material.First, material.Second * Row.Rarity)],
            };
        }
    }

    protected override void Apply()
    {
        var after = After!;
        if (after.AwakeSkill == "") after.AwakeSkill = Draw(SealOf(Row)!);
        Player.Items.Replace(after);
    }

    /// <summary>How far an item has awakened; 0 if it has not. It begins with a skill that nobody knows before.</summary>
    public static int LevelOf(OwnedItem item) =>
        item.AwakeTerrain == "" ? 0 : item.AwakeSkill == "" ? 1 : Tables.Row<dg.skill.DataInfo>(item.AwakeSkill).Level;

    /// <summary>The level that an awakened item is worth where it is at home. That is how players see it.</summary>
    public static int LevelAtHome(OwnedItem item) => item.Level + (LevelOf(item) is > 0 and var level ? steps[level - 1].Stronger : 0);

    /// <summary>The level that equipment is worth in a terrain. Some has one of its own, until it awakens to another; by awakening to that one it gains more.</summary>
    public static int LevelIn(Terrain? terrain, OwnedItem item) => terrain == null || item.AwakeTerrain != "" && item.AwakeTerrain != terrain.Code ? item.Level
        : LevelAtHome(item) + (GameTables.Shared.Items.Find(item.Code)?.Home == terrain ? 1 : 0);

    /// <summary>Whether an item can have become what it is said to be.</summary>
    public static bool IsPossible(OwnedItem item)
    {
        if (item.AwakeTerrain == "" && item.AwakeSkill == "") return true;
        var row = Tables.Row<dg.item.DataInfo>(item.Code);
        return Tables.Key<dg.terrain.Index>(item.AwakeTerrain) is not 0 and var terrain && MaterialsOf(terrain).Any()
            && SealOf(row)?.skillIndex.Any(first => WithNextLevels(first).Contains(item.AwakeSkill)) == true;
    }

    static IEnumerable<string> WithNextLevels(uint first)
    {
        var skill = GameTables.Shared.Skills.Find(Tables.Of<dg.skill.DataInfo>().CodeOf(first) ?? "");
        for (; skill != null; skill = skill.NextLevel) yield return skill.Code;
    }

    static xd.ItemEnhanceAwakeSeal.DataInfo? SealOf(dg.item.DataInfo item) =>
        Tables.Row<xd.ItemEnhanceAwakeSeal.DataInfo>(item.EnhanceAwakeSkillTable);

    /// <summary>The materials of a terrain, by their grades. Nothing is at home in the other world.</summary>
    static IEnumerable<string> MaterialsOf(uint terrain)
    {
        string code = Tables.Of<dg.terrain.DataInfo>().CodeOf(terrain) ?? "";
        if (terrain == (uint)dg.terrain.Index.ANOTHER || !Enum.TryParse(code, ignoreCase: true, out xd.HomeItem.ViewKey line)) return [];
        return from material in Tables.Rows<xd.HomeItem.DataInfo>()
               where material.GetViewKey() == (int)line
               orderby material.GetIngotStatus()
               select Tables.Of<dg.item.DataInfo>().CodeOf(material.index)!;
    }

    static string Draw(xd.ItemEnhanceAwakeSeal.DataInfo seal)
    {
        int slot = 0, left = Fate.Dice().Next(Enumerable.Range(0, seal.skillIndex.Length).Sum(seal.GetWeight));
        while ((left -= seal.GetWeight(slot)) >= 0) slot++;
        return Tables.Of<dg.skill.DataInfo>().CodeOf(seal.skillIndex[slot])!;
    }
}
