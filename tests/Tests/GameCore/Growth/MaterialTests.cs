/*
 * Checks the materials that are kept as plain counts in the purse, and the view rows built from
 * them. Counts go in and out through the Data calls, and the tests read them back as numbers, as
 * the list of materials or as view rows. The helpers turn item codes into the keys that those
 * calls expect. A last test moves the calendar to see what the home shows on a given day.
 */
using System.Text;
using Quorlane.Engine;
using Quorlane.Rules;
using Quorlane.TestScenes;

namespace Quorlane.Tests;

/// <summary>Tests the materials that are counted at home, as their windows show them.</summary>
public sealed class MaterialTests : GameDataTest
{
    const string Gear = "ELEMENT_GEAR";
    const int Usual = 9;

    static dg.item.Index Item(string code) => (dg.item.Index)Key<dg.item.Index>(code);
    static KorvoHomeItemSet Set(string code, ushort count) => new() { index = (uint)Item(code), count = count };
    /// <summary>
    /// Throws unless exactly one row belongs to the code, so a missing or doubled row fails the
    /// test as well.
    /// </summary>
    KorvoHomeItemViewListResult View(string code) => Data.GetHomeItemViewList().Single(row => row.itemIndex == (uint)Item(code));
    bool IsNew(string code) => Data.GetHomeItemListNewState([View(code)])[0];

    [Fact]
    public void Counts_are_set_added_to_and_taken_away()
    {
        Player.Purse.Materials.Clear();
        // This overload sets a count, while the one with a dictionary adds: 5 and then 2 make 7.
        // The 60,000 keys stop at the maximum. The sword and the unknown index 77 are passed over,
        // so only two entries remain.
        Data.SetHomeItem((uint)Item(Gear), 5);
        KorvoHomeItemSet[] more = [Set(Gear, 2), Set("UNLOCK_KEY", 60_000), Set("FIGHTER_ARMS_01_00", 1), new() { index = 77, count = 1 }];
        Data.SetHomeItem(more.ToDictionary(item => item.index, item => item.count));
        Restart();
        Assert.Equal((7, GameCore.Player.MaxMaterials), (Data.GetHomeItemNum(Item(Gear)), Data.GetHomeItemNum(Item("UNLOCK_KEY"))));
        Assert.Equal(2, Data.GetHomeItemList().Count);
        // Taking away more than there is removes the entry instead of going below zero. Wood,
        // which the player does not have, and index 77 change nothing.
        Data.DeleteHomeItem([Set(Gear, 3), Set("UNLOCK_KEY", 60_000), Set("ELEMENT_WOOD", 1), new() { index = 77, count = 1 }]);
        Assert.Equal((4, 1), (Data.GetHomeItemNum(Item(Gear)), Data.GetHomeItemList().Count));
        Data.SetHomeItem((uint)Item(Gear), 0);
        Assert.Empty(Data.GetHomeItemList());
    }

    /// <summary>The windows split the list into rows only by position. So each grade must have the same number of materials.</summary>
    [Theory]
    [InlineData(dg.item.homeItemKind.HOME_ITEM_KIND_METAL, 5)]
    [InlineData(dg.item.homeItemKind.HOME_ITEM_KIND_ELEMENT, 6)]
    [InlineData(dg.item.homeItemKind.HOME_ITEM_KIND_MATERIAL, 7)]
    public void Each_line_has_the_same_grades(dg.item.homeItemKind kind, int lines)
    {
        var rows = Data.GetHomeItemViewList().Where(row => row.homeItemKind == (byte)kind && row.exMetalMode == 0).ToArray();
        // With five metals, rows 1 to 5 must share one grade and have five different view keys,
        // and so on. An incomplete last chunk fails too, because it has too few keys.
        foreach (var grade in rows.Chunk(lines))
        {
            Assert.Single(grade.Select(row => row.ingotStatus).Distinct());
            Assert.Equal(lines, grade.Select(row => Data.ReadHomeItemDataInfo((xd.HomeItem.Index)row.itemIndex).GetViewKey()).Distinct().Count());
        }
        // The name lies in a byte array padded with zeros, which must go before the picture can be
        // found.
        var pictures = rows.Select(row => "icon/Ui_Item_" + Encoding.ASCII.GetString(row.thumbnail).TrimEnd('\0'));
        Assert.All(pictures, picture => Assert.NotNull(Bundles.Find<Sprite>(picture)));
    }

    [Fact]
    public void A_material_shows_the_way_to_the_next_grade()
    {
        // Without the gear in the books, neither gear nor steel shows a way up. Receiving gears
        // opens it for both, but star stays closed until steel has been made.
        Player.Books.Items.Remove(Gear);
        Assert.Equal((0, 0), (View(Gear).upperItemMode, View("ELEMENT_STEEL").upperItemMode));
        Player.Receive(new(RewardSort.Item, Gear, 3));
        Assert.Equal((2, 2, 0), (View(Gear).upperItemMode, View("ELEMENT_STEEL").upperItemMode, View("ELEMENT_STAR").upperItemMode));
        Assert.Equal(0, Data.SetUpperOrLowerHomeItem(Item(Gear), 3, 0));
        Assert.Equal((1, true), (View("ELEMENT_STAR").upperItemMode, IsNew("ELEMENT_STEEL")));
        Data.ClearItemBookNewIconFlag();
        Assert.False(IsNew("ELEMENT_STEEL"));
    }

    [Theory]
    [InlineData("2027-06-03", true)]
    [InlineData("2018-06-03", false)]
    public void The_home_has_a_look_and_news_for_its_time(string day, bool isOn)
    {
        // The day must be set before the calls, because their answers depend on it.
        SetDay.Begin(day);
        Assert.Equal(isOn, Data.GetHomeArrangeEnableList().Exists(home => home.Priority == Usual));
        Assert.Equal(isOn, Data.GetActiveHomeBannerArray().Length > 0);
        Assert.Equal(isOn, Data.GetActiveBoostData().Length > 0);
    }
}
