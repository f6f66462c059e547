/*
 * Goes through the tables of equipment, recipes and classes, performs the matching operation for
 * the rows and expects the result 0. The constructor fills the purse to its limits first, so a
 * failure points to the tables or the rules and not to missing means.
 */
using Quorlane.GameCore;
using Quorlane.GameCore.Data;

namespace Quorlane.Tests;

/// <summary>Tests that a player can craft and improve everything in the tables, if the costs are paid.</summary>
public sealed class WholeWorkshopTests : GameDataTest
{
    static MasterTables Tables => MasterTables.Shared;

    public WholeWorkshopTests()
    {
        foreach (var material in Tables.Rows<xd.HomeItem.DataInfo>())
            Player.Purse.Materials[Tables.Of<xd.HomeItem.DataInfo>().CodeOf(material.index)!] = GameCore.Player.MaxMaterials;
        Player.AddMoney(MoneySlot.Money, GameCore.Player.MaxMoney);
        Player.AddMoney(MoneySlot.Junk, GameCore.Player.MaxMoney);
    }

    [Fact]
    public void All_equipment_grows_breaks_its_limit_and_awakens()
    {
        // The crystals keep this id and the equipment counts up from the next one, so the two
        // never share an id.
        const int crystal = 900_000;
        int gear = crystal;
        foreach (var row in Tables.Rows<dg.item.DataInfo>().Where(row => Tables.Row<dg.item.kind.DataInfo>(row.Kind)!.EnhanceType != 0))
        {
            string code = Tables.Of<dg.item.DataInfo>().CodeOf(row.Index)!;
            Player.Items.Add(new() { Id = ++gear, Code = code });
            Player.Items.Add(new() { Id = crystal, Code = "CRYSTAL_OF_ALL", Count = 50 });
            // The operands run from left to right: the item grows, breaks its limit and then
            // awakens. The code is compared with itself only to name the item when a result is not
            // 0.
            Assert.Equal((code, 0, 0, 0), (code, Data.ExecuteItemEnhanceLevelEx(gear).result, Data.ExecuteItemEnhanceMaxLevel(gear, crystal).result,
                Data.ExecuteAwakeItemInfo(gear, dg.terrain.Index.FOREST).result));
        }
    }

    [Fact]
    public void All_recipes_can_be_made()
    {
        foreach (var recipe in Tables.Rows<xd.SynthItemRecipe.DataInfo>())
        {
            string code = Tables.Of<xd.SynthItemRecipe.DataInfo>().CodeOf(recipe.index)!;
            Player.Purse.Recipes.Add(code);
            Assert.Equal((code, 0), (code, (int)Data.ExecuteCreateSynthItem((int)recipe.index)));
        }
    }

    [Fact]
    public void All_classes_can_be_learnt_in_their_order()
    {
        // Levels are learnt in the order of their bits, because a level may need the ones before
        // it. Hidden steps are left out.
        foreach (var step in Tables.Rows<xd.ClassLevel.DataInfo>().Where(step => !step.IsHidden()).OrderBy(step => step.GetBitIndex()))
            Assert.Equal((step.classIndex, step.GetBitIndex(), 0), (step.classIndex, step.GetBitIndex(), Data.ModifyClassLevel((xd.ClassLevel.Index)step.index).result));
    }
}
