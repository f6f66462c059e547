/*
 * Checks the player's recipes from three sides: the counters of new ones, the lists by kind of
 * item, and the crafting itself. Recipes arrive through Player.Receive, and a mark stays until it
 * is cleared. For crafting, the test pays in exactly what the recipe asks, takes away one thing
 * according to the case, and then expects the check and the execution to give the same code.
 */
using Category = Quorlane.Records.dg.item.category.Index;
using static Quorlane.Records.Const;

namespace Quorlane.Tests;

/// <summary>Tests which recipes the player knows, which of them are new, and which items the player can craft.</summary>
public sealed class RecipeTests : GameDataTest
{
    /// <summary>
    /// Puts the counters into one line: weapons, fighter weapons, armour, accessories, potions,
    /// all. Fighter weapons are already among the weapons, so "1 1 1 1 1 4" adds up as 1 + 1 + 1 +
    /// 1.
    /// </summary>
    string News
    {
        get
        {
            var news = Data.ReadSynthItemRecipeAttentionNumber();
            int fighters = news.newIconWeaponClassCount[(int)dg.xclass.Index.FIGHTER];
            return $"{news.newIconWeaponCount} {fighters} {news.newIconArmorCount} {news.newIconAccessoryCount} {news.newIconPotionCount} {news.newIconAllCount}";
        }
    }

    [Fact]
    public void New_recipes_are_marked_until_the_player_has_looked()
    {
        Assert.Equal("0 0 1 1 1 3", News);
        Assert.False(Data.IsAcquiringItemRecipe(dg.item.kind.Index.FIGHTER_ARMS));
        Player.Receive(new(Rules.RewardSort.Recipe, "FIGHTER_ARMS_02_00"));
        Assert.True(Data.IsAcquiringItemRecipe(dg.item.kind.Index.FIGHTER_ARMS));
        Assert.Equal("1 1 1 1 1 4", News);
        Restart();
        Data.ClearSynthItemRecileNewIconFlag((int)Key<dg.item.Index>("FIGHTER_ARMS_02_00"));
        // A recipe that the player already knows must not be marked as new again.
        Player.Receive(new(Rules.RewardSort.Recipe, "FIGHTER_ARMS_02_00"));
        Assert.Equal("0 0 1 1 1 3", News);
        // The cleared mark must also be gone from the save.
        Restart();
        Assert.Equal("0 0 1 1 1 3", News);
    }

    /// <summary>
    /// Expected names in list order, joined by spaces; an empty text means an empty list. The
    /// armour category called with true gives three names, where the plain armour list gives one.
    /// </summary>
    public static TheoryData<string, Func<Client.GameData, List<KorvoSynthItemIndexParameter>>> Lists => new()
    {
        { "耐熱エプロン 遅刻寸前の指輪 大いやしの薬", data => data.GetSynthItemRecipeIndexListAll(false) },
        { "耐熱エプロン 門衛の外套 よそゆきの服", data => data.GetSynthItemRecipeIndexListItemCategory(Category.ARMOR, true, dg.xclass.Index.NONE) },
        { "真鍮の大剣 弁守り団の剣", data => data.GetSynthItemRecipeIndexListItemCategory(Category.ARMS, true, dg.xclass.Index.FIGHTER) },
        { "", data => data.GetSynthItemRecipeIndexListArms(dg.xclass.Index.FIGHTER) },
        { "耐熱エプロン", data => data.GetSynthItemRecipeIndexListArmor() },
        { "遅刻寸前の指輪", data => data.GetSynthItemRecipeIndexListRing() },
        { "大いやしの薬", data => data.GetSynthItemRecipeIndexListExpendables() },
    };

    [Theory]
    [MemberData(nameof(Lists))]
    public void Recipes_are_listed_by_what_they_make(string names, Func<Client.GameData, List<KorvoSynthItemIndexParameter>> read)
    {
        var recipes = read(Data);
        Assert.Equal(names, string.Join(' ', recipes.Select(recipe => KorvoV8.GetStringByKorvoCharArray(recipe.name))));
        // Looking up each name by its index must agree with the name that the list itself carries.
        Assert.Equal(names, string.Join(' ', recipes.Select(recipe => Data.GetRecipeNameByItemIndex((dg.item.Index)recipe.index))));
    }

    [Theory]
    [InlineData("", ResultCode.NoError)]
    [InlineData("unknown", ResultCode.SynthItemError_LockRecipe)]
    [InlineData("no such recipe", ResultCode.SynthItemError_LockRecipe)]
    [InlineData("no room", ResultCode.SynthItemError_ItemWarehouseFull)]
    [InlineData("no material", ResultCode.SynthItemError_LessMaterial)]
    [InlineData("no junk", ResultCode.SynthItemError_ShortGarbage)]
    [InlineData("poor", ResultCode.SynthItemError_ShortMoney)]
    public void An_item_is_made_for_the_price_that_its_recipe_tells(string hindrance, ResultCode code)
    {
        // Key 77 has no recipe and gives the same code as a recipe that the player has not
        // learned. The price is still read from the armour's recipe, so the rest of the setup
        // works in that case too.
        int key = hindrance == "no such recipe" ? 77 : (int)Key<dg.item.Index>("ARMOR_02_00");
        var recipe = Data.GetSynthItemRecipeDataInfo((xd.SynthItemRecipe.Index)Key<dg.item.Index>("ARMOR_02_00"));
        if (hindrance == "unknown") Player.Purse.Recipes.Clear();
        // Fills the remaining places with potions, so not one is left for the new armour.
        if (hindrance == "no room") Player.Receive(new(Rules.RewardSort.Item, "POTION_HEAL_1", Player.FreeRoomForItems));
        // The purse holds the exact price, so success must leave zero of both, and one less is
        // enough for a refusal.
        Player.Purse.Money[0] = (int)recipe.vellinCount;
        Player.Purse.Money[1] = (int)recipe.garbageCount;
        if (hindrance == "poor") Player.Purse.Money[0]--;
        if (hindrance == "no junk") Player.Purse.Money[1]--;
        // Unused places in the recipe have index 0 and are skipped.
        if (hindrance != "no material")
            foreach (var (material, count) in recipe.materialIndex.Zip(recipe.materialCount).Where(part => part.First != 0)) Data.SetHomeItem(material, (ushort)count);
        // Taken after the whole setup. The check must not change the save in any case, and the
        // execution only when it succeeds.
        string before = Saved;
        Assert.Equal(code, Data.CheckCreateSynthItem(key));
        Assert.Equal(before, Saved);
        Assert.Equal(code, Data.ExecuteCreateSynthItem(key));
        if (code != ResultCode.NoError) Assert.Equal(before, Saved);
        else Assert.Equal((0, 0, 1), (Player.Purse.Money[0], Player.Purse.Money[1], Player.Items.Count(item => item.Code == "ARMOR_02_00")));
    }
}
