using Quorlane.GameCore.Data;
using Quorlane.GameCore.Rules;

namespace Quorlane.Tests;

/// <summary>What is counted at home, as the windows of materials show it.</summary>
public sealed class MaterialTests : EconomyTest
{
    const string Gear = "ELEMENT_GEAR";

    static dg.item.Index Item(string code) => (dg.item.Index)Key<dg.item.Index>(code);
    KorvoHomeItemViewListResult View(string code) => Data.GetHomeItemViewList().Single(row => row.itemIndex == (uint)Item(code));
    bool IsNew(string code) => Data.GetHomeItemListNewState([View(code)])[0];

    [Fact]
    public void Counts_are_set_added_to_and_taken_away()
    {
        Player.Purse.Materials.Clear();
        Data.SetHomeItem((uint)Item(Gear), 5);
        Data.SetHomeItem(new Dictionary<uint, ushort> { [(uint)Item(Gear)] = 2, [(uint)Item("UNLOCK_KEY")] = 60_000, [77] = 1, [(uint)Item("FIGHTER_ARMS_01_00")] = 1 });
        Restart();
        Assert.Equal((7, GameCore.Player.MostMaterials, 0), (Data.GetHomeItemNum(Item(Gear)), Data.GetHomeItemNum(Item("UNLOCK_KEY")), Data.GetHomeItemNum(Item("ELEMENT_WOOD"))));
        Data.DeleteHomeItem([new() { index = (uint)Item(Gear), count = 3 }, new() { index = (uint)Item("UNLOCK_KEY"), count = 60_000 }, new() { index = 77, count = 1 }]);
        Assert.Equal((4, 1), (Data.GetHomeItemNum(Item(Gear)), Data.GetHomeItemList().Count));
        Data.SetHomeItem((uint)Item(Gear), 0);
        Assert.Empty(Data.GetHomeItemList());
    }

    /// <summary>The windows cut the list by position alone.</summary>
    [Theory]
    [InlineData(dg.item.homeItemKind.HOME_ITEM_KIND_METAL, 5)]
    [InlineData(dg.item.homeItemKind.HOME_ITEM_KIND_ELEMENT, 6)]
    [InlineData(dg.item.homeItemKind.HOME_ITEM_KIND_MATERIAL, 7)]
    public void Each_line_has_the_same_grades(dg.item.homeItemKind kind, int lines)
    {
        var rows = Data.GetHomeItemViewList().Where(row => row.homeItemKind == (byte)kind && row.exMetalMode == 0).ToArray();
        foreach (var grade in rows.Chunk(lines))
        {
            Assert.Single(grade.Select(row => row.ingotStatus).Distinct());
            Assert.Equal(lines, grade.Select(row => Data.ReadHomeItemDataInfo((xd.HomeItem.Index)row.itemIndex).GetViewKey()).Distinct().Count());
        }
        Assert.All(rows, row => Assert.NotNull(Engine.Bundles.Find<Engine.Sprite>($"icon/Ui_Item_{System.Text.Encoding.ASCII.GetString(row.thumbnail).TrimEnd((char)0)}")));
    }

    [Fact]
    public void A_material_shows_the_way_to_the_next_grade()
    {
        Player.Books.Items.Remove(Gear);
        Assert.Equal((0, 0), (View(Gear).upperItemMode, View("ELEMENT_STEEL").upperItemMode));
        Player.Receive(new(RewardSort.Item, Gear, 3));
        Assert.Equal((2, 2, 0), (View(Gear).upperItemMode, View("ELEMENT_STEEL").upperItemMode, View("ELEMENT_STAR").upperItemMode));
        Assert.Equal(0, Data.SetUpperOrLowerHomeItem(Item(Gear), 3, 0));
        Assert.Equal((1, true), (View("ELEMENT_STAR").upperItemMode, IsNew("ELEMENT_STEEL")));
        Data.ClearItemBookNewIconFlag();
        Assert.False(IsNew("ELEMENT_STEEL"));
    }
}
