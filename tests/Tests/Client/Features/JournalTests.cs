using System.Text.Json;
using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Backend.Access;
using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Presents;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Shell;
using Quorlane.GameCore;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;
using static Quorlane.Records.NativeLoggerConst;
using GameData = Quorlane.Client.GameData;

namespace Quorlane.Tests;

/// <summary>Tests the journal, which records how the game is played.</summary>
public sealed class JournalTests : GameDataTest
{
    const uint Rice = 77, Herb = 78;

    readonly Recorder journal = new();

    static UiaData Online => UiaData.Instance;

    public JournalTests() => Online.sk = journal;

    /// <summary>Receives the entries of the journal instead of the service.</summary>
    sealed class Recorder : SkIF
    {
        public List<UsageLog[]> Calls { get; } = [];
        public UsageLog[] Logs => [.. Calls.SelectMany(call => call)];

        /// <summary>Returns the name of each entry, with the values of the given keys. Leaves out keys that an entry does not have.</summary>
        public string[] Told(params string[] keys) => [.. Logs.Select(log =>
            string.Join(' ', [log.EventId, .. keys.Select(key => JsonNode.Parse(log.Json)![key]).OfType<JsonNode>().Select(value => value.ToJsonString())]))];

        protected override void Send(string request, object arguments, SkAccessBase access) =>
            Calls.Add(JsonSerializer.SerializeToNode(arguments)!["logs"].Deserialize<UsageLog[]>()!);
    }

    static KorvoShopGoodsParameter Goods(short type, uint index = 5, short count = 1) => new() { type = type, index = index, count = count, price = 30 };

    static UiaCacheInventory Drawn(params KorvoShopGoodsParameter[] goods)
    {
        var drawn = new UiaCacheInventory();
        drawn.Records.AddRange(goods.Select(one => new UiaCacheInventory.CInventory(new()) { KorvoShopGoodsParam = one, Result = new() { creatureLevel = 4 } }));
        return drawn;
    }

    public static TheoryData<string, Action<UiaData>, string[]> Told => new()
    {
        { "before_page_id after_page_id", data => data.SendLogTransitionPage("quorlane-12024328:///menu/ShopTop", "quorlane-12024328:///menu/GachaTop?a=1"),
            ["TRANSITION_PAGE \"ShopTop\" \"GachaTop\""] },
        { "after_page_id", data => data.SendLogTransitionPage("", "quorlane-12024328:///menu/DispatchDungeonSelect"), [] },
        { "after_page_id", data => data.SendLogTransitionPage("", "quorlane-12024328:///menu/Bingo/SchoolTop"), [] },
        { "after_page_id", data => data.SendLogTransitionPage("", "menu/CharacterList"), [] },
        { "is_create guild_id", data => data.SendLogGuildCreate(9), ["GUILD_CREATE 9", "GUILD_JOIN true 9"] },
        { "step label version", data => data.SendLogTutotiralStep(TUTORIAL_STEP.PARTY_EDIT_FINISH), ["TUTORIAL_STEP 14 \"PARTY_EDIT_FINISH\" 1"] },
        { "resource_id resource_num", data => data.SendLogPlayerData((101u, 3)), ["PLAYER_DATA", "GET_LOGIN_BONUS 101 3"] },
        { "questionId", data => data.SendLogUserQuestionnarire(), [] },
        {
            "resource_type resource_id resource_num unique_ids chara_level route_id",
            data => data.SendLogMissionClear(3, new() { creatureIndex = (uint)Const.CreatureIndex.PRIEST_04_01, creatureCount = 2, magicRequestID = 5, itemCount = 50 }),
            [$"CLEAR_MISSION 2 {Const.CreatureIndex.PRIEST_04_01} 2", "CHARACTER_GET 1 4", "CHARACTER_GET 1 4", "CLEAR_MISSION 5 0 50"]
        },
        {
            "result_type result_id gacha_order",
            data => data.SendLogRollBoxGacha(1, 2, 3, 0, 0, Drawn(Goods(KorvoShopGoodsParameter.Type_Item, Const.ItemIndex.MONEY_EN), Goods(KorvoShopGoodsParameter.Type_Magic))),
            [$"ROLL_BOX_GACHA 3 {Const.ItemIndex.MONEY_EN} 1", "ROLL_BOX_GACHA 0 0 2"]
        },
        {
            "gacha_id resource_id resource_amount chara_level roll_num route_id", data => data.SendLogPayment(
                new(SkJsonNode.Parse("""{"id":8,"group_key":4,"price":50,"label":3}""")), 2,
                Drawn(Goods(KorvoShopGoodsParameter.Type_Creature, (uint)Const.CreatureIndex.PRIEST_04_01)), 1),
            ["ROLL_GACHA 4 101 100 4 1", "CHARACTER_GET 4 2"]
        },
        { "resource_type resource_id is_lump", data => data.SendLogGetPresent(Drawn(Goods(KorvoShopGoodsParameter.Type_Magic)).Records), ["GET_PRESENT 5 0 0"] },
        {
            "is_lump", data => data.SendLogGetPresent(Drawn(Goods(KorvoShopGoodsParameter.Type_Item), Goods(KorvoShopGoodsParameter.Type_Item)).Records),
            ["GET_PRESENT 1", "GET_PRESENT 1"]
        },
        {
            "resource_id resource_num unique_ids use_resource use_resource_num after_kozeni route_id", data =>
            {
                var recipe = new xd.SynthItemRecipe.DataInfo { itemIndex = 9, vellinCount = 10 };
                recipe.materialIndex[0] = Rice;
                recipe.materialCount[0] = 2;
                recipe.materialIndex[2] = Herb;
                recipe.materialCount[2] = 1;
                data.SendLogItemCraft(recipe, 100, 7);
            },
            ["ITEM_CRAFT 9 [77,78] [2,1] 90", "ITEM_GET 9 1 11", "ITEM_LOST 77 2 [0] 11", "ITEM_LOST 78 1 [0] 11"]
        },
        {
            "before_garakuta after_garakuta",
            data => data.SendLogItemDisassembly([new(), new(), new(), new()], [new() { garbageCount = 5 }, new(), new() { garbageCount = 2 }], 10),
            ["ITEM_DISASSEMBLY 10 15", "ITEM_DISASSEMBLY 15 15", "ITEM_DISASSEMBLY 15 17"]
        },
    };

    [Theory, MemberData(nameof(Told))]
    public void Entries_tell_what_happened(string keys, Action<UiaData> happening, string[] entries)
    {
        happening(Online);
        Assert.Equal(entries, journal.Told(keys.Split(' ')));
    }

    [Fact]
    public void Sold_items_are_told_by_kinds_with_the_money_growing()
    {
        var items = Data.GetItemWarehouse().ToLookup(item => item.Id).OrderByDescending(kind => kind.Count()).Take(2).Select(kind => kind.ToArray()).ToArray();
        Online.SendLogItemSell([items[0][0], items[1][0], items[0][1]], [new() { dstItemIndex = Rice, dstItemCount = 2 }], 100);
        var told = journal.Logs.Select(log => JsonNode.Parse(log.Json)!).ToArray();
        Assert.Equal(["ITEM_SELL", "ITEM_LOST", "ITEM_SELL", "ITEM_LOST", "ITEM_GET"], journal.Logs.Select(log => log.EventId));
        Assert.Equal((2, 100, 2), ((int)told[0]["resource_num"]!, (int)told[0]["before_kozeni"]!, told[1]["unique_ids"]!.AsArray().Count));
        Assert.Equal((int)told[0]["after_kozeni"]!, (int)told[2]["before_kozeni"]!);
    }

    [Fact]
    public void A_limit_break_of_something_rare_tells_four_materials_and_the_crystal()
    {
        const int sword = 90001, crystal = 90002;
        Player.Items.Add(new() { Id = sword, Code = "FIGHTER_ARMS_03_00" });
        Player.Items.Add(new() { Id = crystal, Code = "CRYSTAL_OF_EDGES", Count = 50 });
        Player.AddMoney(MoneySlot.Money, 1_000_000);
        foreach (string material in new[] { "ELEMENT_GEAR", "ELEMENT_STEEL", "CRYSTAL_RED", "ELEMENT_STAR" }) Player.Purse.Materials[material] = 99;
        var change = Data.ExecuteItemEnhanceMaxLevel(sword, crystal);
        Online.SendLogItemLimitBreak(change, (dg.item.Index)Key<dg.item.Index>("FIGHTER_ARMS_03_00"), 0, 0, (dg.item.Index)Key<dg.item.Index>("CRYSTAL_OF_EDGES"));
        Assert.Equal((0, 6), (change.result, journal.Logs.Length));
    }

    /// <summary>Other programs read these entries by their keys and in this order.</summary>
    [Fact]
    public void A_party_is_told_in_49_keys_and_the_player_in_51()
    {
        GameOption.CreateInstance();
        var party = Roster.Append(Roster[0]).ToArray();
        Online.SendLogDeckChange(4, party[..2], party);
        Online.SendLogDeckChange(4, party, [.. party[..2], new()]);
        Assert.Empty(journal.Calls);
        Online.SendLogDeckChange(4, party, party);
        var deck = JsonNode.Parse(journal.Logs[0].Json)!.AsObject();
        Assert.Equal((49, "deck_id before_chara1 before_chara1_weapon"), (deck.Count, string.Join(' ', deck.Select(key => key.Key).Take(3))));
        Assert.Equal((uint)party[2].GetCreatureIndex(), (uint)deck["after_chara3"]!);

        Online.SendLogPlayerData();
        var common = JsonNode.Parse(journal.Logs[1].Json)!["common"]!.AsObject();
        Assert.Equal((51, "req_id", "fps"), (common.Count, common.First().Key, common.Last().Key));
        Assert.Equal(Data.GetMoney(), (int)common["kozeni"]!);
        GameOption.DeleteInstance();
        Assert.Matches(@"^\d+_\d{14}_0$", (string?)common["req_id"]);
    }

    /// <summary>The log contains the start of a run with two boost items, and two lines that cannot be read.</summary>
    [Fact]
    public void Ten_lines_of_a_run_go_at_a_time()
    {
        var log = EntryPoints.Core.PlayLog;
        log.Add(Mode.START_DUNGEON, [1, Key<dg.dungeon.Index>("D11001"), 0, 0, 0, 0, Rice, 0, Herb, 0, .. Enumerable.Repeat<object>(3, 84)]);
        log.Add(Mode.TRAP, 1, 2, 3, 4, 1, 6);
        for (int i = 0; i < 8; i++) log.Add(Mode.GET_ITEM, 1, 2, Rice, 1, 1, 0, 9);
        log.Add(16, 1, 2, 3);
        log.Add(Mode.BEAT_ENEMY, 1, 2);
        Online.SendLogInDungeon();
        Assert.Equal([10, 2], journal.Calls.Select(call => call.Length));
        Assert.Equal(["D_DUNGEON_START [77,78]", "ITEM_LOST", "ITEM_LOST", "D_TRAP"], journal.Told("boost_item").Take(4));
        Assert.False(JsonNode.Parse(journal.Logs[3].Json)!.AsObject().ContainsKey("common_compact"));
        Online.SendLogInDungeon();
        Assert.Equal(2, journal.Calls.Count);
    }

    [Theory]
    [InlineData(Const.DungeonIndex.D01050, "5 7 10")]
    [InlineData(Const.DungeonIndex.D01051, "15 17 19")]
    public void Steps_of_the_first_dungeons_are_counted(int dungeon, string steps)
    {
        var log = EntryPoints.Core.PlayLog;
        log.Add(Mode.START_DUNGEON, 1, dungeon);
        log.Add(Mode.STAGE_CHANGE, 1, 2, 3);
        log.Add(Mode.GET_ITEM, 1);
        log.Add(Mode.END_DUNGEON, 1, 0, 1);
        Online.SendLogInDungeonForTutorial(default);
        Assert.Equal(steps.Split(' ').Select(step => $"TUTORIAL_STEP {step}"), journal.Told("step"));
    }

    [Fact]
    public void A_dispatch_is_told_with_the_party_and_what_it_found()
    {
        var dungeon = (dg.dungeon.Index)Key<dg.dungeon.Index>("D11001");
        var area = (world.area.Index)Key<world.area.Index>("SCHOOL");
        Assert.Equal(-1, GroundDispatchUtil.GetDispatchRemainTime());
        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, area, 0));
        Assert.NotEqual(Const.ResultCode.NoError, GroundDispatchUtil.EnterDungeon(dungeon, area, 0));
        var unit = Data.GetPartyUnit(0)!;
        var row = Data.GetDungeonDataInfo(dungeon);
        Assert.Equal((Const.PartyUnitPlayingStatus.Delivery, row.DeliveryMinute), (unit.PlayingStatus, GroundDispatchUtil.GetDispatchRemainTime() / 60));
        var start = GroundDispatchUtil.GetScheduledEndTime(row, unit).AddMinutes(-row.DeliveryMinute);
        Assert.True(GameData.GetNow() - start < TimeSpan.FromMinutes(1));
        // The result is up to two minutes too large, because the seconds of the passed time are added and not subtracted.
        foreach (var (passed, left) in new[] { (620, (row.DeliveryMinute - 10) * 60 + 20), (row.DeliveryMinute * 60 - 1, 119), (row.DeliveryMinute * 60, 0) })
            Assert.Equal(left, GroundDispatchUtil.CalcRemainingTimeAsSeconds(row, unit, start.AddSeconds(passed)));

        Assert.Equal(Const.ResultCode.NoError, GroundDispatchUtil.QuitDungeon(0, isCancel: false));
        Assert.Equal(Const.PartyUnitPlayingStatus.OnGround, unit.PlayingStatus);
        var view = GroundDispatchUtil.ReadDungeonResultView();
        var found = GroundDispatchUtil.GetNormalRewardItems(GroundDispatchUtil.ReadDungeonDeathPenalty())!;
        Assert.NotNull(GroundDispatchUtil.GetEveryClearRewardItem(view));
        Assert.All(found, item => Assert.Equal(Data.GetItemNameFromItemIndex((dg.item.Index)item.itemIndex), GameData.KorvoCharToString(item.itemName)));

        Online.SendLogInDungeon();
        var ends = JsonNode.Parse(journal.Logs[1].Json)!;
        Assert.Equal(["D_DISPATCH_START", "D_DISPATCH_END"], journal.Logs.Select(log => log.EventId));
        Assert.Equal((82, (uint)Roster.First(one => one.GetUniqueId() == unit.GetMemberUniqueId(0)).GetCreatureIndex()),
            (ends["battle_deck"]!.AsObject().Count, (uint)ends["battle_deck"]!["chara1_id"]!));
        Assert.Equal(view.carryVellinCount, (int)ends["get_kozeni"]!);
    }
}
