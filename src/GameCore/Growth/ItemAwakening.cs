using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>Awakens an item for one terrain, where it becomes stronger. The item also gains a skill, whose level rises with each later awakening.</summary>
sealed class ItemAwakening(Player player, int id, uint terrain) : ItemChange(player, id)
{
    /// <param name="Materials">The number of pieces of each grade of material, from the lowest on. All prices still get multiplied by the rarity.</param>
    /// <param name="Stronger">By how many levels the item is stronger in the terrain for which it has awakened.</param>
    sealed record Step(int[] Materials, int Junk, int Money, int Stronger);

    static readonly Step[] steps = TableReader.Read<Step>("seal-costs");

    /// <summary>The skill that the item has now; null if it has not awakened yet.</summary>
    Skill? Skill => GameTables.Shared.Skills.Find(Before!.AwakeSkill);

    /// <summary>The item after the awakening; null if there is no item. Its first skill is still empty, because it is drawn later.</summary>
    public OwnedItem? After => Before == null ? null : Before with
    {
        AwakeTerrain = Tables.Of<dg.terrain.DataInfo>().CodeOf(terrain) ?? "", AwakeSkill = (Skill?.NextLevel ?? Skill)?.Code ?? "",
    };

    public int NewLevel => Before == null ? 0 : Math.Min(AwakeningLevelOf(Before) + 1, steps.Length);

    public override ResultCode State
    {
        get
        {
            if (Before == null) return ResultCode.ItemEnhanceAwakeError_LostItem;
            if (SealOf(Row) == null) return ResultCode.ItemEnhanceAwakeError_NotAwakeItem;
            return IsAtLimit ? ResultCode.ItemEnhanceAwakeError_LimitLevel : ResultCode.NoError;
        }
    }

    protected override bool IsAtLimit => Skill is { NextLevel: null };

    protected override ResultCode AwayCode => ResultCode.ItemEnhanceAwakeError_InvalidItem;

    protected override ResultCode Hindrance
    {
        get
        {
            var hindrance = base.Hindrance;
            if (hindrance != ResultCode.NoError) return hindrance;
            return CanAwakenTo(terrain) ? ResultCode.NoError : ResultCode.ItemEnhanceAwakeError_InvalidTZ;
        }
    }

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors =>
        (ResultCode.ItemEnhanceAwakeError_LessMaterial, ResultCode.ItemEnhanceAwakeError_LessMoney, ResultCode.ItemEnhanceAwakeError_LessGarbage);

    /// <summary>Returns whether the item can awaken for a terrain. An item that has awakened can only continue with the same terrain.</summary>
    public bool CanAwakenTo(uint terrain)
    {
        if (Before == null || !MaterialsOf(terrain).Any()) return false;
        return Before.AwakeTerrain == "" || Tables.Key<dg.terrain.Index>(Before.AwakeTerrain) == terrain;
    }

    public override Price Price
    {
        get
        {
            if (State != ResultCode.NoError || !CanAwakenTo(terrain)) return new();
            var step = steps[NewLevel - 1];
            // Multiply each price from the table by the item's rarity, because rare items cost more.
            return new(step.Money * Row.Rarity, step.Junk * Row.Rarity)
            {
                Materials = [.. from material in MaterialsOf(terrain).Zip(step.Materials, (code, count) => (Code: code, Count: count))
                                where material.Count > 0
                                select (material.Code, material.Count * Row.Rarity)],
            };
        }
    }

    protected override void Apply()
    {
        var after = After!;
        if (after.AwakeSkill == "") after.AwakeSkill = DrawSkill(SealOf(Row)!);
        Player.Items.Replace(after);
    }

    /// <summary>Returns the level of an item's awakening; 0 if the item has not awakened.</summary>
    public static int AwakeningLevelOf(OwnedItem item)
    {
        if (item.AwakeTerrain == "") return 0;
        // The preview of an item's first awakening has no skill yet. Its level is 1.
        return item.AwakeSkill == "" ? 1 : Tables.Row<dg.skill.DataInfo>(item.AwakeSkill).Level;
    }

    /// <summary>Returns the level that an item has in the terrain for which it has awakened. The game shows this level to players.</summary>
    public static int LevelInAwakeTerrain(OwnedItem item)
    {
        int awakeLevel = AwakeningLevelOf(item);
        return awakeLevel == 0 ? item.Level : item.Level + steps[awakeLevel - 1].Stronger;
    }

    /// <summary>Returns an item's level in a terrain. If the item has awakened for another terrain, it gains no levels here.</summary>
    public static int LevelIn(Terrain? terrain, OwnedItem item)
    {
        if (terrain == null) return item.Level;
        bool isAwakeElsewhere = item.AwakeTerrain != "" && item.AwakeTerrain != terrain.Code;
        if (isAwakeElsewhere) return item.Level;
        bool belongsToTerrain = GameTables.Shared.Items.Find(item.Code)?.Home == terrain;
        return LevelInAwakeTerrain(item) + (belongsToTerrain ? 1 : 0);
    }

    /// <summary>
    /// Returns whether the terrain and the skill that an item has from its awakening are possible in the game. Data of other players may be forged.
    /// </summary>
    public static bool IsPossible(OwnedItem item)
    {
        if (item.AwakeTerrain == "" && item.AwakeSkill == "") return true;
        var row = Tables.Row<dg.item.DataInfo>(item.Code);
        uint terrain = Tables.Key<dg.terrain.Index>(item.AwakeTerrain);
        if (terrain == 0 || !MaterialsOf(terrain).Any()) return false;
        return SealOf(row)?.skillIndex.Any(skill => CodesOfAllLevels(skill).Contains(item.AwakeSkill)) == true;
    }

    static IEnumerable<string> CodesOfAllLevels(uint firstLevel)
    {
        var skill = GameTables.Shared.Skills.Find(Tables.Of<dg.skill.DataInfo>().CodeOf(firstLevel) ?? "");
        for (; skill != null; skill = skill.NextLevel) yield return skill.Code;
    }

    /// <summary>Returns the skills that an item can gain by awakening, with their weights in the draw; null if the item cannot awaken.</summary>
    static xd.ItemEnhanceAwakeSeal.DataInfo? SealOf(dg.item.DataInfo item) =>
        Tables.Row<xd.ItemEnhanceAwakeSeal.DataInfo>(item.EnhanceAwakeSkillTable);

    /// <summary>Returns the materials that belong to a terrain, from the lowest grade on. The terrain ANOTHER has none.</summary>
    static IEnumerable<string> MaterialsOf(uint terrain)
    {
        if (terrain == (uint)dg.terrain.Index.ANOTHER) return [];
        // Find the kind of material by the name of the terrain, because both have the same name.
        string code = Tables.Of<dg.terrain.DataInfo>().CodeOf(terrain) ?? "";
        if (!Enum.TryParse(code, ignoreCase: true, out xd.HomeItem.ViewKey materialKind)) return [];
        // The table calls the grade of a material its ingot status.
        return from material in Tables.Rows<xd.HomeItem.DataInfo>()
               where material.GetViewKey() == (int)materialKind
               orderby material.GetIngotStatus()
               select Tables.Of<dg.item.DataInfo>().CodeOf(material.index)!;
    }

    /// <summary>Draws one of the skills by chance. The probability of each skill is proportional to its weight.</summary>
    static string DrawSkill(xd.ItemEnhanceAwakeSeal.DataInfo seal)
    {
        int totalWeight = Enumerable.Range(0, seal.skillIndex.Length).Sum(seal.GetWeight);
        int drawn = Fate.Dice().Next(totalWeight);
        int slot = 0;
        while (drawn >= seal.GetWeight(slot))
        {
            drawn -= seal.GetWeight(slot);
            slot++;
        }
        return Tables.Of<dg.skill.DataInfo>().CodeOf(seal.skillIndex[slot])!;
    }
}
