/*
 * Checks how one sword awakens and gains levels, asking for a forecast first and then carrying out
 * the change. The constructor gives the player the sword and a fixed purse, and the expected
 * prices and remainders are worked out from these amounts. Refusal cases alter that state through
 * a delegate and then compare the saved game before and after. Where the price does not matter, a
 * test writes terrain and skill straight into the item. The last test walks the master tables,
 * whose skill chains awakening depends on.
 */
using Quorlane.GameCore;
using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>Tests how equipment awakens to terrains, and how it gains levels for junk points.</summary>
public sealed class ItemGrowthTests : GameDataTest
{
    const int Sword = 2000;

    /// <summary>
    /// Looked up again at each use, so after a restart the tests read the item that the player
    /// holds then, not an old object.
    /// </summary>
    static OwnedItem Item => Player.Items.Find(Sword)!;

    public ItemGrowthTests()
    {
        Player.Items.Add(new() { Id = Sword, Code = "FIGHTER_ARMS_01_00", Level = 3 });
        Player.Purse.Money[0] = 100_000;
        Player.Purse.Money[1] = 100;
        foreach (string wood in new[] { "ELEMENT_WOOD", "ELEMENT_AMBER", "ELEMENT_HEARTWOOD" }) Player.Purse.Materials[wood] = 100;
    }

    /// <summary>
    /// The delegates run inside the test, not when this table is built, so they change the player
    /// of that test. The last three rows leave the player one short of the first price: 3 of 4
    /// wood, 4 of 5 junk, 999 of 1000 money.
    /// </summary>
    public static TheoryData<string, Action, int, dg.terrain.Index, ResultCode> Hindrances => new()
    {
        { "unknown", () => { }, 77, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_LostItem },
        { "a ring", () => Item.Code = "RING_HP_1", Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_NotAwakeItem },
        { "away", PackAndGo, Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_InvalidItem },
        { "complete", () => Awaken("forest", "seal_edge_5"), Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_LimitLevel },
        { "no terrain", () => { }, Sword, dg.terrain.Index.NONE, ResultCode.ItemEnhanceAwakeError_InvalidTZ },
        { "at home elsewhere", () => Awaken("city", "seal_edge_1"), Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_InvalidTZ },
        { "no material", () => Player.Purse.Materials["ELEMENT_WOOD"] = 3, Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_LessMaterial },
        { "no junk", () => Player.Purse.Money[1] = 4, Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_LessGarbage },
        { "poor", () => Player.Purse.Money[0] = 999, Sword, dg.terrain.Index.FOREST, ResultCode.ItemEnhanceAwakeError_LessMoney },
    };

    /// <summary>
    /// Writes the awakened state directly, without payment or checks. The skill code carries the
    /// level, so "seal_edge_5" stands at the end of its chain.
    /// </summary>
    static void Awaken(string terrain, string skill)
    {
        Item.AwakeTerrain = terrain;
        Item.AwakeSkill = skill;
    }

    /// <summary>
    /// Puts the sword into the bag of a party that is inside a dungeon. The item stays in the
    /// player's list, so the refusal must come from the party's state.
    /// </summary>
    static void PackAndGo()
    {
        var party = Player.Parties.All[5];
        party.Status = PartyUnitPlayingStatus.InDungeonPlay;
        party.Bag = [new(Sword, Item.Code, false)];
    }

    [Theory, MemberData(nameof(Hindrances))]
    public void Equipment_does_not_awaken(string _, Action hinder, int id, dg.terrain.Index terrain, ResultCode code)
    {
        hinder();
        // Taken after the hindrance, so the comparison shows only what the two calls did. A
        // refused execution must leave the save as untouched as a mere check.
        string before = Saved;
        Assert.Equal((int)code, Data.GetCheckAwakeItemInfo(id, terrain).result);
        Assert.Equal((int)code, Data.ExecuteAwakeItemInfo(id, terrain).result);
        Assert.Equal(before, Saved);
    }

    [Fact]
    public void An_awakened_item_has_a_skill_that_grows_to_its_end()
    {
        var check = Data.GetCheckAwakeItemInfo(Sword, dg.terrain.Index.FOREST);
        Assert.Equal((0, 1000, 5, 4u, 1), (check.result, check.vellinCount, check.garbageCount, check.materialCount[0], check.newUpperLevel));
        // One entry for each terrain index: 1 to 6 are open to an item that has not awakened yet,
        // 0 and 7 are not.
        Assert.Equal([0, 1, 1, 1, 1, 1, 1, 0], check.tzResult);
        Assert.Equal((true, false), (IsIn(Data.ReadItemEnhanceLevelAwakeXIDList(1)), IsIn(Data.ReadItemEnhanceSkillLevelXIDList(1))));

        // The first pass awakens the sword and the next four raise its skill. So the sword leaves
        // the awakening list at once, and stays in the skill list until level 5.
        for (int level = 1; level <= 5; level++)
        {
            uint forecast = Data.GetCheckAwakeItemInfo(Sword, dg.terrain.Index.FOREST).newUpperSkill;
            var done = Data.ExecuteAwakeItemInfo(Sword, dg.terrain.Index.FOREST);
            Assert.Equal((0, level, (int)dg.terrain.Index.FOREST), (done.result, done.newUpperLevel, done.newTz));
            Assert.Equal(level, Data.GetSkillDataInfo((dg.skill.Index)done.newUpperSkill).Level);
            // From the second level on, the forecast must name exactly the skill that the player
            // gets. For the first awakening the test does not demand this.
            if (level > 1) Assert.Equal(forecast, done.newUpperSkill);
            // The screen shows the values that the item has in a forest. They grow with the first, the third and the fifth level.
            Assert.Equal(level % 2 == 1, done.newPAttack > done.nowPAttack);
            Assert.Equal(done.newPAttack, Data.GetItemDetailParameter(Sword).pAttackPoint);
            Assert.Equal((false, level < 5), (IsIn(Data.ReadItemEnhanceLevelAwakeXIDList(1)), IsIn(Data.ReadItemEnhanceSkillLevelXIDList(1))));
        }
        // Of 100 each, the five passes take 40, 10 and 3 materials. They also take 30,000 money
        // and 80 junk, though the first pass cost only 1000 and 5, so later levels cost more.
        Assert.Equal([60, 90, 97], new[] { "ELEMENT_WOOD", "ELEMENT_AMBER", "ELEMENT_HEARTWOOD" }.Select(wood => Player.Purse.Materials[wood]));
        Assert.Equal((70_000, 20), (Player.Purse.Money[0], Player.Purse.Money[1]));

        // The awakening must come back from the save, not only from memory.
        Restart();
        var detail = Data.GetItemDetailParameter(Sword);
        Assert.Equal((5, 3, Key<dg.skill.Index>(Item.AwakeSkill)), (detail.upperLevel, detail.awakeTZ, detail.upperSkill));
        Assert.Equal((byte)dg.terrain.Index.FOREST, Data.GetItemAttrParam(Sword).tz);

        bool IsIn(List<KorvoItemEnhanceXID> list) => list.Exists(item => item.itemXID == Sword);
    }

    /// <summary>An awakened item gives its skill to the character who wears it. In its own terrain, the item is stronger.</summary>
    [Fact]
    public void An_awakened_item_makes_stronger()
    {
        var akari = Player.Characters.First(character => character.Code == "akari");
        Player.Wear(akari, Item);
        // Read after the sword is put on, so the later gain comes from the awakening alone and not
        // from the weapon itself.
        int before = Data.GetCreatureAttrParameterOnGround(akari.Id).pAttackS;
        Awaken("forest", "seal_edge_5");
        Assert.True(Data.GetCreatureAttrParameterOnGround(akari.Id).pAttackS > before);

        var greatsword = new OwnedItem { Code = "FIGHTER_ARMS_02_00", Level = 3 };
        // A level 3 greatsword that has not awakened counts as level 4 in the city and as 3 in the
        // forest.
        Assert.Equal((4, 3), (ItemAwakening.LevelIn(GameTables.Shared.Terrains["city"], greatsword), ItemAwakening.LevelIn(GameTables.Shared.Terrains["forest"], greatsword)));
        // The sword, awakened to the forest with a skill of level 5, counts as 6 there, three
        // above its own level, and gets nothing in the city.
        Assert.Equal((3, 6), (ItemAwakening.LevelIn(GameTables.Shared.Terrains["city"], Item), ItemAwakening.LevelIn(GameTables.Shared.Terrains["forest"], Item)));
        var asked = new KorvoItemProductParameter
        {
            itemIndex = Key<dg.item.Index>(Item.Code), itemLevel = 3, itemTZ = 3, itemUpperSkill = Key<dg.skill.Index>("seal_edge_5"),
        };
        var there = Data.GetItemProductParameterCore(asked);
        // The first answer was read with no dungeon terrain set. Now the dungeon has the item's
        // own terrain, which must raise the attack but leave the pure value alone.
        asked.dungeonTZ = asked.itemTZ;
        var home = Data.GetItemProductParameterCore(asked);
        Assert.True(home.pAttack > there.pAttack);
        Assert.Equal(there.pAttackPure, home.pAttackPure);
    }

    /// <summary>
    /// From level 3, one level costs 8 junk and two cost 18, so 17 junk is one too few for two.
    /// Level 5 is the highest, so three more levels are refused, and so are zero and negative
    /// requests, with the same code.
    /// </summary>
    [Theory]
    [InlineData(1, 100, ResultCode.NoError, 4, 92)]
    [InlineData(2, 100, ResultCode.NoError, 5, 82)]
    [InlineData(3, 100, ResultCode.LevelupItemError_LimitLevel, 3, 100)]
    [InlineData(2, 17, ResultCode.LevelupItemError_ShortGarbage, 3, 17)]
    [InlineData(0, 100, ResultCode.LevelupItemError_LimitLevel, 3, 100)]
    [InlineData(-1, 100, ResultCode.LevelupItemError_LimitLevel, 3, 100)]
    public void Junk_raises_levels_too(int more, int junk, ResultCode code, int level, int left)
    {
        Player.Purse.Money[1] = junk;
        string before = Saved;
        var check = Data.GetCheckLevelupItemInfo(Sword, more);
        Assert.Equal(before, Saved);
        Assert.Equal(((int)code, 3, junk), (check.result, check.beforeLevel, check.beforeGarbageCount));
        // The maximum depends on the junk at hand and not on the levels asked for: 100 junk
        // reaches level 5 with 82 left, 17 junk reaches level 4 with 9 left.
        Assert.Equal(junk > 17 ? (5, 82) : (4, 9), (check.maxAfterLevel, check.maxAfterGarbageCount));
        Assert.Equal((int)code, Data.ExecuteLevelupItem(Sword, more).result);
        Assert.Equal((level, left), (Item.Level, Player.Purse.Money[1]));
    }

    /// <summary>Every skill that an item can get by awakening must have five levels.</summary>
    [Fact]
    public void All_seals_hold_skills_of_five_levels()
    {
        // A zero in the skill list ends the entries of a seal.
        foreach (var seal in MasterTables.Shared.Rows<xd.ItemEnhanceAwakeSeal.DataInfo>())
            for (int slot = 0; seal.skillIndex[slot] != 0; slot++)
            {
                var skill = GameTables.Shared.Skills[MasterTables.Shared.Of<dg.skill.DataInfo>().CodeOf(seal.skillIndex[slot])!];
                // Follows the chain one level at a time. A chain that is too short fails inside
                // the loop, and one that is too long fails at the null check after it.
                for (int level = 1; level <= 5; level++, skill = skill.NextLevel)
                    Assert.Equal(level, Data.GetSkillDataInfo((dg.skill.Index)Key<dg.skill.Index>(skill!.Code)).Level);
                Assert.Null(skill);
                Assert.True(seal.GetWeight(slot) > 0);
            }
    }
}
