/*
 * Guards the shop, gacha, banner and config tables in two ways. Some tests read the tables that
 * are already loaded and compare their keys with game data, sheets and pictures. Others call Store
 * to put in small made-up tables and check how rows and settings are read. Both go through the one
 * SkMasterData instance, so a test must call Store before the getters that depend on it.
 */
using System.Text.Json;
using Quorlane.BackendService.Shop;
using Quorlane.Client;
using Quorlane.Client.Backend;

namespace Quorlane.Tests;

/// <summary>Tests the server's own tables, as the game reads them.</summary>
public sealed class MasterDataTests : GameDataTest
{
    static SkMasterData Tables => SkMasterData.Instance;

    /// <summary>
    /// Wraps the rows in the nesting that the parser expects: master, table name, data. Property
    /// names of the anonymous objects become column names, and values keep their JSON type, which
    /// lets tests mix 3 with "3". Storing one table leaves the others empty, as the GetShopDaily
    /// check below relies on.
    /// </summary>
    static void Store(string table, params object[] rows) => Tables.Store(new(JsonSerializer.SerializeToNode(new
    {
        master = new Dictionary<string, object> { [table] = new { data = rows } }, BRENNIK_CURRENT_MASTER_REVISION = 7,
    })));

    [Fact]
    public void Everything_that_the_server_offers_exists()
    {
        // A MessageId of 0 counts as a key that has no entry in the game data.
        Assert.All(Tables.GetShopDaily(), good => Assert.NotEqual(0u, good.ItemDateInfo.MessageId));
        Assert.All(Tables.GetShopSupport(), good => Assert.NotEqual(0u, good.ItemDateInfo.MessageId));
        Assert.All(Tables.GetShopEvent(), good =>
        {
            Assert.True(Data.GetWorldAreaDataInfo((world.area.Index)int.Parse(good.AreaSymbol)).IsEvent);
            // The label is a key into one of two tables, and the type decides whether it names a
            // creature or an item.
            int key = int.Parse(good.Label);
            Assert.NotEqual(0u, good.Type == SkMasterData.CMstShopEvent.Character
                ? Data.ReadCreatureDataInfo((dg.creature.Index)key).MessageId : Data.ReadItemDataInfo((dg.item.Index)key).MessageId);
        });
        Assert.All(Tables.GetGachaCtrl(), gacha =>
        {
            // OfType drops the banners that are null, so int.Parse sees only those that are set.
            Assert.All(gacha.PickupCreatures.Concat(new[] { gacha.CharaBanner1, gacha.CharaBanner2, gacha.CharaBanner3 }.OfType<string>().Select(int.Parse)),
                key => Assert.NotEqual(0u, Data.ReadCreatureDataInfo((dg.creature.Index)key).MessageId));
            if (gacha.DungeonClearRestriction != 0) Assert.NotEqual(0u, Data.ReadDungeonDataInfo((dg.dungeon.Index)gacha.DungeonClearRestriction).MessageId);
            // The comparison works in both directions: a gacha with an event area needs all four
            // values, and one without an area must not have the full set.
            Assert.Equal(gacha.EventArea != 0, gacha is { VcType: 301 or 302, SinglePrice: > 0, VcAchievementKey.Length: > 0, VcDefaultAmount: > 0 });
        });
        Assert.All(Tables.GetHomeBanner(), banner => Assert.NotNull(Tables.GetGachaCtrl(banner.Id)));
        // Reads the field names by reflection, so a new key without a line in the config sheet
        // fails here with no change to the test.
        Assert.All(typeof(SkMasterData.CONFIG_KEYS).GetFields(), key => Assert.Contains(key.Name, new Sheet("server/config").Lines.Select(line => line.Code)));
        // Thumbnails are stored without their folder, so "icon/" goes in front before the lookup;
        // the other two columns hold full names.
        foreach (string picture in Tables.GetHomeBanner().Select(banner => banner.HomeBanner)
            .Concat(Tables.GetShopBanner().Select(banner => banner.BannerPath)).Concat(Tables.GetShopPayCtrl().Select(row => $"icon/{row.Thumbnail}")))
            Assert.NotNull(Engine.Bundles.Find<Engine.Sprite>(picture));
    }

    [Fact]
    public void Every_line_up_can_be_drawn()
    {
        // Only categories with a weight above 0 count. If a shelf lists 6 goods and weights just
        // categories 1 and 5, those two together need at least 6 goods on sale now.
        foreach (var shelf in Tables.GetShopDailyCtrl())
            Assert.True(new[] { (1, shelf.BasicWeight), (2, shelf.MaterialWeight), (3, shelf.CharaWeight), (5, shelf.RareWaight) }
                .Where(category => category.Item2 > 0).Sum(category => Tables.GetShopDailyForCreateShopList(shelf.DisplayLabel, category.Item1, GameNow).Count) >= shelf.ListCount);
    }

    /// <summary>The shop must not sell goods for less than players get for them, and must not sell money.</summary>
    [Fact]
    public void Goods_cost_what_they_are_worth()
    {
        // With a Price[1] of 50 and an amount of 3, the price may lie between 150 and 600, both
        // included.
        Assert.All(Tables.GetShopDaily(), good => Assert.InRange(good.Price, good.ItemDateInfo.Price[1] * good.Amount, 4 * good.ItemDateInfo.Price[1] * good.Amount));
        Assert.DoesNotContain(Tables.GetShopDaily(), good => good.ItemDateInfo.Index == Key<dg.item.Index>("BANKNOTE_1"));
        // The game uses this setting to decide whether to offer a refill. So it must be equal to the real price.
        Assert.Equal(Product.All.Single(product => product.Label == SkConst.EPaymentLabel.STAMINA).Price,
            Tables.GetConfigInt(SkMasterData.CONFIG_KEYS.STAMINA_RECOVER_VESTREL_PRICE));
    }

    static DateTime GameNow => Client.GameData.GetNow();

    [Fact]
    public void Settings_have_an_answer_for_everything()
    {
        Store("config", new { key = "A", value = 1 }, new { key = "A", value = 2 }, new { key = "list", value = " a, b ,,c " }, new { key = "none" },
            new { key = "flag", value = true }, new { key = "word", value = "12a" }, new { key = "part", value = 1.5 });
        // The first of two rows with the same key wins, and keys are case-sensitive. Text that is
        // no whole number, such as "12a" or 1.5, reads as 0 and doesn't throw.
        Assert.Equal(("1", 1, "", 0, 0, 0),
            (Tables.GetConfig("A"), Tables.GetConfigInt("A"), Tables.GetConfig("a"), Tables.GetConfigInt("a"), Tables.GetConfigInt("word"), Tables.GetConfigInt("part")));
        // A key without a value gives null, unlike an unknown key, which gives an empty string.
        Assert.Equal((null, 0, false, "True", true),
            (Tables.GetConfig("none"), Tables.GetConfigInt("none"), Tables.GetConfigBool("none"), Tables.GetConfig("flag"), Tables.GetConfigBool("flag")));
        // Entries are trimmed but empty ones stay. An unknown key therefore gives one empty entry,
        // while a key without a value gives no entries.
        Assert.Equal(["a", "b", "", "c"], Tables.GetConfigList("list"));
        Assert.Equal([""], Tables.GetConfigList("missing"));
        Assert.Empty(Tables.GetConfigList("none"));
    }

    [Fact]
    public void Rows_are_read_anew_each_time_and_fail_together()
    {
        Store("gacha_ctrl", new { id = 3, pickup_creatures = "101, 102,x,,103", event_area = 5, redrawable = "true" },
            new { id = "3", pickup_creatures = 101, event_area = 5, price = "12" });
        var all = Tables.GetGachaCtrl();
        // Spaces are ignored, and parts that are no number, here "x" and the blank, are skipped. A
        // bare number makes a list of one.
        Assert.Equal([101, 102, 103], all[0].PickupCreatures);
        Assert.Equal([101], all[1].PickupCreatures);
        Assert.Equal((true, null, 12), (all[0].Redrawable, all[0].VcAchievementKey, all[1].SinglePrice));
        // Clearing the returned list must not touch the stored table, so the next call still
        // counts 2 rows.
        all.Clear();
        Assert.Equal((2, 3, 0, true, false), (Tables.GetGachaCtrl().Count, Tables.GetTargetGachaId((world.area.Index)5),
            Tables.GetTargetGachaId((world.area.Index)6), Tables.HasBoxGacha(0), Tables.HasBoxGacha(301)));
        Assert.Empty(Tables.GetShopDaily());

        Store("shop_event", new { id = 1, area_symbol = 12, opened_at = "2026-01-01 00:00:00", closed_at = "2026-01-02 12:00:00" });
        var members = Tables.GetShopEvent()[0].ToDictionary();
        // The dictionary uses "areaSymbol" for area_symbol but keeps closed_at as it is, and the
        // number 12 comes out as text.
        Assert.Equal(("12", "2026-01-02 12:00:00", false), (members["areaSymbol"], members["closed_at"], members.ContainsKey("area_symbol")));
        // The first row has a closing date without a time and the second has no closing date. The
        // whole call must throw instead of returning part of the list.
        Store("shop_event", new { id = 1, opened_at = "2026-01-01 00:00:00", closed_at = "2026-01-02" }, new { id = 2, opened_at = "2026-01-01" });
        Assert.ThrowsAny<Exception>(Tables.GetShopEvent);
        // Row ids are stricter than settings: 1.5 throws here, while GetConfigInt turns it into 0.
        Store("gacha_ctrl", new { id = 1.5 });
        Assert.Throws<FormatException>(Tables.GetGachaCtrl);
    }

    /// <summary>
    /// CreateInstance gives the default of the property's type, so a number left at 0 fails. The
    /// properties are static, hence the null target.
    /// </summary>
    [Fact]
    public void Each_number_of_the_balance_has_a_value() =>
        Assert.All(typeof(SkProbability).GetProperties(), number => Assert.NotEqual(Activator.CreateInstance(number.PropertyType), number.GetValue(null)));
}
