/*
 * Checks what the client's GameData tells about a new player, what it caches, and how it behaves
 * when the core or the server refuses something. Some tests use the real core, while others
 * replace the answer to single messages through Answers, so that they can count requests or return
 * broken and extreme data. Tests with dialogs start an action, let some frames pass until the
 * dialog exists, close it with an answer and let more frames pass before they look at the result.
 */
using Quorlane.BackendService;
using Quorlane.Client;
using Quorlane.Client.Graphics;
using Quorlane.Client.Hub;
using Quorlane.Client.Items;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;
using Quorlane.GameCore;
using GameData = Quorlane.Client.GameData;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests the data of a new player that the client keeps, and the messages after the game core has refused a request.</summary>
public sealed class GameDataTests : GameDataTest
{
    static string Join<T>(IEnumerable<T> values) => string.Join(' ', values);

    /// <summary>
    /// The readings are delegates because this table is built before the constructor has started a
    /// game. Bags are numbered from 0, so number 7 is the eighth and number 8 does not exist. The
    /// party's text ends with a space because the empty third place is listed too. The helpers'
    /// numbers run from 0x7FFFFFF0 to 0x7FFFFFFF, with -1 counted among them and 0x7FFFFFE0 left
    /// out.
    /// </summary>
    public static TheoryData<string, Func<object?>, object?> Readings => new()
    {
        { "the party", () => Join(Data.GetPartyUnitCurrent()!.GetMemberPartyList(false).Select(member => member.Name)), "ミナト・アオキ アカリ・ヒナタ " },
        { "money", () => Data.GetMoney(), 500 },
        { "bags", () => Data.GetItemBagSet(7)!.Name, "バッグ8" },
        { "no ninth bag", () => Data.GetItemBagSet(8), null },
        { "nobody by this number", () => Data.GetPartyStatusFromUniqueId(0), null },
        { "items that are counted together", () => Data.GetItemWarehouse().Where(item => item.Name == "おにぎり").Select(item => item.Count).First(), 2 },
        { "the weapon's wearer", () => WearerOf(dg.item.category.Index.ARMS), "ミナト・アオキ" },
        { "potions have no wearer", () => WearerOf(dg.item.category.Index.POTION), null },
        { "the story begins", () => (int)Data.GetSenarilDungeonIndexList()[0], Const.DungeonIndex.DFIRST },
        { "a copy asks for what it can give", () => Data.ReadDungeonBonus((dg.dungeon.Index)Const.DungeonIndex.D01051).param[2, 0], 44u },
        { "the story has no copies", () => Data.GetSenarilDungeonIndexList().Contains((dg.dungeon.Index)Const.DungeonIndex.D01050), false },
        { "no name yet", () => Data.TestString(""), true },
        { "a name", () => Data.TestString("ミナト・A 2世!?"), true },
        { "a name with mark-up", () => Data.TestString("ミナト<b"), false },
        { "a name that would part a message", () => Data.TestString("ミナ|ト"), false },
        { "a name with a sign", () => Data.TestString("\uF701"), false },
        { "a class", () => Data.GetClassName(dg.xclass.Index.FIGHTER), "剣士" },
        { "a terrain", () => Data.GetTerrainName(dg.terrain.Index.CITY), "水路の街" },
        { "a number", () => Data.GetNumberText(5, GameData.COLOR_TYPE.NOT_CHANGE), "5" },
        { "a better number", () => Data.GetNumberText(5, GameData.COLOR_TYPE.UP), "<color=#0B6E68>5</color>" },
        { "too few", () => Data.GetNumberTextMaterial(1, 3, GameData.COLOR_TYPE.DOWN, GameData.COLOR_TYPE.NORMAL), "<color=#B8302A>1</color>/3" },
        { "no effect by this number", () => Data.GetSKillTreeViewEffectCategoryName((xd.ClassLevel.ViewEffect)21), "" },
        { "no effect on event points", () => Data.GetBoostIndexString(0), "" },
        { "more event points", () => Data.GetBoostIndexString(DungeonBoost.EffectIndex.BOOST_EVENT_POINT), "イベントポイント" },
        { "no premium currency yet", () => Data.GetMagicStone(), 0 },
        { "tuning", () => Data.GetReadProbabilityValue(dg.probability.Index.MAX_LEVEL).count > 0, true },
        { "helpers", () => Join(new[] { 0x7FFFFFF0, 0x7FFFFFFF, -1, 0x7FFFFFE0 }.Select(Data.IsSuketto)), "True True True False" },
    };

    /// <summary>
    /// Asks with the number of the first character's weapon, whatever the category. The same number
    /// under POTION must find nobody, because the category is part of the question.
    /// </summary>
    static string? WearerOf(dg.item.category.Index category) => Data.GetPartyStatusFromItemXid(category, Roster[0].GetItemXidArray()[0])?.Name;

    /// <summary>
    /// The name of the case is on both sides of the comparison only so that a failure shows which
    /// reading was wrong.
    /// </summary>
    [Theory]
    [MemberData(nameof(Readings))]
    public void A_new_player_s_things_are_at_hand(string what, Func<object?> read, object? expected) => Assert.Equal((what, expected), (what, read()));

    [Fact]
    public void A_character_changes_its_weapon()
    {
        var hero = Roster[0];
        int weapon = hero.GetItemXidArray()[0], attack = hero.GetAllPhysicalAttack();
        Assert.True(Data.RemoveItemEquip(hero.GetUniqueId(), ItemEquipMethod.RightHand, true));
        // Roster is read again after each change, since it builds a new array from the warehouse
        // and hero may still show the old state.
        Assert.True(Roster[0].GetAllPhysicalAttack() < attack);
        Assert.Null(Roster[0].GetItemObjectArray()[0]);
        Assert.True(Data.SetItemEquip(weapon, hero.GetUniqueId(), true));
        Assert.Equal(attack, Roster[0].GetAllPhysicalAttack());
        // No character has the number 12345, so the weapon cannot be put on and the answer is
        // false.
        Assert.False(Data.SetItemEquip(weapon, 12345, false));
    }

    [Fact]
    public void A_party_that_the_core_refuses_keeps_its_members()
    {
        var party = Data.GetPartyUnit(0)!;
        int first = party.GetMemberUniqueId(0);
        // This changes only the client's party. The core learns of it through FeedbackToNative and
        // refuses it with a dialog, and UpdateFromNative then brings the core's member back.
        party.SetMemberUniqueId(0, 12345);
        party.FeedbackToNative();
        Frames(2);
        Assert.NotNull(Scenes.FindComponent<CommonDialog>());
        party.UpdateFromNative();
        Assert.Equal(first, party.GetMemberUniqueId(0));
    }

    /// <summary>
    /// Codes without a text of their own, such as the unknown 9999, get the general title. Two
    /// different codes for missing partners share one title.
    /// </summary>
    [Theory]
    [InlineData(ResultCode.PartyLimitterError_LessFeedParty, "相手が足りません")]
    [InlineData(ResultCode.PartyLimitterError_InvalidFeedParty, "相手が足りません")]
    [InlineData(ResultCode.PartyAwakeError_NotOnGround, "学園にいません")]
    [InlineData(ResultCode.EnterDungeonError_ReservedFufure, "できませんでした")]
    [InlineData((ResultCode)9999, "できませんでした")]
    public void The_player_hears_why_something_is_refused(ResultCode code, string title)
    {
        Data.ShowDialogMessageWindowForResultCode(code);
        Frames(2);
        Assert.Equal(title, Scenes.FindComponent<CommonDialog>()!.m_textTitleText.Text);
    }

    /// <summary>
    /// An answer of 1 agrees and 0 declines. Agreeing turns 20 stamina into 40 and three potions
    /// into two; declining or a refusal by the server leaves 20 and 3.
    /// </summary>
    [Theory]
    [InlineData(false, 1, true)]
    [InlineData(true, 1, true)]
    [InlineData(true, 0, false)]
    [InlineData(true, 1, false, true)]
    public void A_potion_is_only_drunk_when_the_player_agrees(bool isForDungeon, int answer, bool isDrunk, bool isRefused = false)
    {
        var potion = new Item();
        potion.ReadBaseParameterByIndex(Const.ItemIndex.STAMINA_POTION_01);
        Data.SetHomeItem((uint)potion.Id, 3);
        UiaData.Instance.Player.Begin(20);
        var drunk = Data.ExcuteItemStaminaPotion(potion, isForDungeon);
        Frames(2);
        var dialog = Scenes.FindComponent<CommonDialog>()!;
        var counts = Scenes.FindComponent<CommonDialogHomeItem>()!;
        Assert.Equal(("しゃっきり茶", "3", "2"), (counts.effectText.Text, counts.beforeItemNum.Text, counts.afterItemNum.Text));
        Assert.Equal(isForDungeon, dialog.m_textTitleText.Text == "スタミナ不足");
        // Refuses only once the count has dropped below 3, that is, after the client has taken the
        // potion away. The final count of 3 therefore shows that it was given back.
        if (isRefused) Requests.Running!.TestHook = _ => { if (Data.GetHomeItemNum(potion.Id) < 3) throw new RefusedException("UNSUPPORTED_API_CALLED"); };
        dialog.Close(answer);
        Frames(30);
        // Both success and refusal bring up a second dialog, which has to be closed before the
        // action comes to its end. Declining brings up none.
        if (isDrunk || isRefused) Scenes.FindComponent<CommonDialog>()!.Close(0);
        Frames(30);
        Assert.Equal((isDrunk, isDrunk ? 40 : 20, isDrunk ? 2 : 3), (drunk.Value, Data.GetStamina(), Data.GetHomeItemNum(potion.Id)));
    }

    [Fact]
    public void A_potion_is_kept_when_there_would_be_too_much_stamina()
    {
        var potion = new Item();
        potion.ReadBaseParameterByIndex(Const.ItemIndex.STAMINA_POTION_01);
        Data.SetHomeItem((uint)potion.Id, 3);
        // The player starts with so much stamina that even agreeing to drink ends with false, and
        // neither the stamina nor the count changes.
        UiaData.Instance.Player.Begin(500);
        var drunk = Data.ExcuteItemStaminaPotion(potion, false);
        Frames(2);
        Scenes.FindComponent<CommonDialog>()!.Close(1);
        Frames(30);
        Assert.Equal((true, false, 500, 3), (drunk.IsResolved, drunk.Value, Data.GetStamina(), Data.GetHomeItemNum(potion.Id)));
    }

    /// <summary>
    /// Before the time, leaving costs one item if the player agrees. After it, agreeing frees the
    /// character and the count stays at 3. When the server refuses, the item comes back and the
    /// character remains in hospital.
    /// </summary>
    [Theory]
    [InlineData(1, true, true)]
    [InlineData(0, true, false)]
    [InlineData(1, false, false)]
    [InlineData(1, true, false, true)]
    public void Leaving_hospital_takes_an_item_only_before_the_time(int answer, bool isEarly, bool takesItem, bool isRefused = false)
    {
        EntryPoints.Core.Player.Characters.First().HospitalUntil = (int)new DateTimeOffset(Fate.UtcNow).AddHours(isEarly ? 5 : -5).ToUnixTimeSeconds();
        // The hospital time was set in the core directly, so the client's copy has to be read
        // again before Roster can show it.
        Data.UpdatePartyWarehouse(true);
        var item = new Item();
        item.ReadBaseParameterByIndex(Const.ItemIndex.STAMINA_POTION_01);
        Data.SetHomeItem((uint)item.Id, 3);
        var left = Data.ExcuteLeavingHospital(new() { item_ = item, beforeNum_ = 3, afterNum_ = 2, useNum_ = 1 }, Roster[0]);
        Frames(2);
        if (isRefused) Requests.Running!.TestHook = _ => { if (Data.GetHomeItemNum(item.Id) < 3) throw new RefusedException("UNSUPPORTED_API_CALLED"); };
        Scenes.FindComponent<CommonDialog>()!.Close(answer);
        Frames(30);
        if (isRefused) Scenes.FindComponent<CommonDialog>()!.Close(0);
        Frames(30);
        Assert.Equal((true, takesItem, takesItem ? 2 : 3), (left.IsResolved, left.Value, Data.GetHomeItemNum(item.Id)));
        Assert.Equal(isEarly && !takesItem, Roster[0].IsInHospital());
    }

    /// <summary>
    /// An empty text means that the call must not throw: whether a dungeon may be entered is a
    /// question, and a failure number is a valid answer to it. The other calls have to succeed and
    /// therefore throw with the text given here.
    /// </summary>
    public static TheoryData<MsgV8, Action, string> Refusals => new()
    {
        { MsgV8.ReadDungeonDataInfo, () => Data.GetDungeonDataInfo(0), "Invalid dungeonIndex == 0" },
        { MsgV8.EnterDungeon, () => Enter(new string('k', 20)), "EdiAPI.EnterDungeon failed, result = 4321" },
        { MsgV8.EnterDungeon, () => Enter("short"), "The key of a run has 20 characters, not 5." },
        { MsgV8.IsEnterDungeon_ByJCost, () => Data.IsEnterDungeonByJCost((dg.dungeon.Index)1, 0, false), "" },
        { MsgV8.GiftRewardByIndex, () => Data.GiftRewardByIndex((dg.reward.Index)1), "EdiAPI.GiftRewardByIndex failed, result = 4321" },
        { MsgV8.GiftShopGoods, () => Data.SendGiftShopGoods([], 0), "MsgV8.GiftShopGoods failed, result = 4321" },
        { MsgV8.ExitDungeon_Emergency, () => Data.ExitDungeon_Emergency(), "unknown error" },
        { MsgV8.WriteDungeonBoostItem, () => Data.WriteDungeonBoostItem(0, new dg.item.Index[5]), "invalid item size, size=5" },
        { MsgV8.ReadGameOption, () => Data.ReadGameOption(), "EdiAPI.ReadGameOption failed, result = 4321" },
    };

    static void Enter(string key) => Data.EnterDungeon((dg.dungeon.Index)1, 0, key, 0, 1, false, false, false);

    [Theory]
    [MemberData(nameof(Refusals))]
    public void What_must_not_fail_says_so(MsgV8 message, Action call, string error)
    {
        Answers[message] = (in Message sent) =>
        {
            // Messages that return records get an empty one before the failure number, so the
            // caller finds something well formed to read and the number alone decides what
            // happens.
            if (MessageTable.Find(message)!.Returned is { } records) records.Write(sent.Shared, 0, records.CreateEmpty());
            return 4321;
        };
        Assert.Equal(error, Record.Exception(call)?.Message ?? "");
    }

    [Fact]
    public void A_packed_item_that_is_gone_gives_its_place_to_another_of_its_kind()
    {
        var rice = Data.GetItemWarehouse().First(item => item.Name == "おにぎり");
        var bag = Data.GetCurrentItemBagSet();
        bag.Clear();
        // 9001 and 9002 are numbers of items the player does not own, set around a rice ball that
        // does exist.
        bag.AddItem(9001, (uint)rice.Id, 0);
        bag.AddItem(rice.XId, (uint)rice.Id, 1);
        bag.AddItem(9002, (uint)rice.Id, 0);
        var others = Data.GetItemWarehouse().Where(item => item.Id == rice.Id && item != rice).Select(item => item.XId).ToArray();
        // Called for its effect: reading the current bag replaces the items that are gone.
        Data.GetCurrentItemBagSet();
        // The first gap takes the first other rice ball and the last gap the second, so none is
        // packed twice. Where there are too few, the missing number stays: with one other, the
        // first gap is filled and 9002 remains.
        Assert.Equal([.. others.Append(9001u).Take(1), rice.XId, others.ElementAtOrDefault(1) is > 0 and var third ? third : 9002u], bag.Select(item => item.XId));
    }

    [Fact]
    public void What_is_cached_is_asked_for_once()
    {
        int asked = 0;
        // The answer grows with each request, so the amount itself tells how often the core was
        // asked.
        Answers[MsgV8.ReadMoney] = (in Message message) => message.Answer(new KorvoMoneyParameter { value = ++asked });
        Answers[MsgV8.AddMoney] = (in Message message) => message.Answer(new KorvoMoneyParameter { value = 70 + message.Argument1 });
        Answers[MsgV8.ReadLastDungeonPartyUnit] = (in Message _) => ++asked;
        // The values are read from left to right. The first request gives 1, which is then cached;
        // GetMoneyForLog asks again, gets 2 and renews the cache for the last reading.
        Assert.Equal((1, 1, 2, 2), (Data.GetMoney(), Data.GetMoney(), Data.GetMoneyForLog(), Data.GetMoney()));
        Data.AddMoney(-5);
        // The core's answer to AddMoney, 70 - 5 = 65, replaces the cached amount without another
        // ReadMoney. The party number is asked for once, giving 3, and then serves all three
        // readings. Setting a new number later leaves the old one at 3.
        Assert.Equal((65, 3, 3, 3), (Data.GetMoney(), Data.currentPrisetNo, Data.currentPrisetNo, Data.oldPrisetNo));
        Data.currentPrisetNo = 4;
        Assert.Equal((4, 3), (Data.currentPrisetNo, Data.oldPrisetNo));
    }

    [Fact]
    public void Broken_data_does_little_harm()
    {
        // No bag has the number 99, so the stored choice falls back to the first bag.
        KeyValueStore.Shared.Set("SavedCurrentBagNo", 99);
        Assert.Equal(0, Data.currentBagNo);

        Answers[MsgV8.ReadDungeonJCostIndexList] = (in Message message) => { message.Words[0] = 11; message.Words[1] = 12; return 2; };
        Answers[MsgV8.ReadDungeonJCostDataInfo] = (in Message message) =>
        {
            // Row 11 carries a value that is not valid and row 12 a valid one. The bad row must be
            // dropped with one error, without losing the other.
            var row = new xd.DungeonJCost.DataInfo { index = (uint)message.Argument0, data0 = message.Argument0 == 11 ? 99u : 0 };
            row.SetEnable(true);
            return message.Answer(row);
        };
        Data.InitWorldCache();
        Assert.Equal(12, (int)Data.GetJCostSummary().Single().DungeonIndex);
        Assert.Contains("invalid value 99", TakeErrors().Single());
    }

    [Fact]
    public void Materials_are_added_up_to_what_fits_and_marked_where_they_stand()
    {
        KorvoHomeItemSet[] written = [];
        // 65000 + 1000 would be 66000, more than a ushort holds, so the count stops at 65535. Kind
        // 5 is not stored yet and starts from nothing, and kind 4, with a count of 0, is not
        // written.
        Answers[MsgV8.ReadHomeItem] = (in Message message) => message.AnswerList<KorvoHomeItemSet>([new() { index = 3, count = 65000 }, new() { index = 4 }]);
        Answers[MsgV8.WriteHomeItem] = (in Message message) => { written = message.ReadList<KorvoHomeItemSet>()!; return 0; };
        Data.SetHomeItem(new Dictionary<uint, ushort> { [3] = 1000, [5] = 7 });
        Assert.Equal("3:65535 5:7", Join(written.Select(item => $"{item.index}:{item.count}")));

        // The core is asked about kinds 3 and 5 only, because the middle entry is empty. The mark
        // in its second word must therefore be carried to the third place of the list.
        Answers[MsgV8.ReadItemBookState] = (in Message message) => { message.Words[1] = GameData.NEW_BALLOON_MASK; return 0; };
        Assert.Equal([false, false, true], Data.GetHomeItemListNewState([new() { itemIndex = 3 }, new(), new() { itemIndex = 5 }]));
    }

    [Fact]
    public void Guests_come_by_their_importance_without_broken_ones()
    {
        // Lower numbers come first, so the guests stand as 2, 4, 1. Guest 3 would lead with 0, but
        // its JSON is broken and it is left out with an error. The name of guest 4 is an escaped
        // quotation mark, which must not count as broken.
        Answers[MsgV8.ReadAdministerGuest] = (in Message message) => message.AnswerList<KorvoAdministerGuestResult>(
            [Guest(1, 3, "{}"), Guest(2, 1, "{}"), Guest(3, 0, "{"), Guest(4, 2, """{"name":"\""}""")]);
        Assert.Equal([2, 4, 1], Data.GetAdministerGuestList((dg.dungeon.Index)1, 3).Select(guest => guest.PlayerId));
        Assert.StartsWith("Guest 3 cannot be shown", TakeErrors().Single());

        static KorvoAdministerGuestResult Guest(int id, short priority, string character)
        {
            var guest = new KorvoAdministerGuestResult { xid = id, priority = priority, countDay = 1 };
            character.CopyTo(guest.json);
            return guest;
        }
    }

    /// <summary>
    /// The first screen holds from 6 until 18, and the second from 18 through the night until 6,
    /// which is why hour 5 still shows the second one.
    /// </summary>
    [Theory]
    [InlineData(5, "WIZARD")]
    [InlineData(6, "FIGHTER")]
    [InlineData(18, "WIZARD")]
    public void The_home_changes_with_the_time_of_day(int hour, string scene)
    {
        UiaData.Instance.BrennikTimeOffset = (int)(GameData.GetBeginningOfDay().AddHours(hour).AddMinutes(5) - GameData.GetNow()).TotalSeconds;
        var home = new home.arrange.DataInfo();
        home.SwitchTime[0] = 6;
        home.SwitchTime[1] = 18;
        home.HomeScreen[0] = SymbolHash.Of("FIGHTER");
        home.HomeScreen[1] = SymbolHash.Of("WIZARD");
        Assert.Equal(scene, Data.GetNameFromCurrentTime(home));
    }

    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(1, 0, 2, 0)]
    [InlineData(2, 0, 2, 2)]
    public void The_place_of_the_leader_stays_with_an_exchange(int leader, int first, int second, int after)
    {
        // The exchange is made on a copy. The last check shows that the party kept by Data still
        // has its member in the old place.
        var party = Data.GetPartyUnit(0)!.Copy();
        party.LeaderNum = leader;
        int moved = party.GetMemberUniqueId(first);
        // The leader's number belongs to the place and not to the person: if place 0 leads and 0
        // and 1 are exchanged, 0 still leads, now with somebody else in it.
        party.ExchangePartyMember(first, second);
        Assert.Equal((after, moved), (party.LeaderNum, party.GetMemberUniqueId(second)));
        Assert.Equal(moved, Data.GetPartyUnit(0)!.GetMemberUniqueId(first));
    }

    [Theory]
    [InlineData(world.area.Cycle.CYCLE_ALWAYS, "MTWTFSS")]
    [InlineData(world.area.Cycle.CYCLE_WED, "--W--SS")]
    [InlineData(world.area.Cycle.CYCLE_SAT, "-----S-")]
    [InlineData(world.area.Cycle.CYCLE_SUN, "------S")]
    [InlineData(world.area.Cycle.CYCLE_SATSUN, "-----SS")]
    [InlineData((world.area.Cycle)9, "-------")]
    public void Areas_open_on_their_days(world.area.Cycle cycle, string week)
    {
        var area = new world.area.DataInfo { Cycle = (byte)cycle };
        // The letters begin with Monday, but DayOfWeek begins with Sunday as 0. Position 0 thus
        // becomes 1, Monday, and position 6 becomes 7 % 7 = 0, Sunday. A cycle that is not known
        // is closed on all seven days.
        Assert.Equal(week, string.Concat("MTWTFSS".Select((letter, day) => area.IsCycleActive((DayOfWeek)((day + 1) % 7)) ? letter : '-')));
    }

    [Fact]
    public void Bonuses_of_a_class_go_from_the_weakest_on()
    {
        (int Effect, int Value)[] nodes = [(4, -3), (4, -1), (9, 5), (9, 2), (9, 8)];
        Answers[MsgV8.ReadClassLevelIndexList] = (in Message message) =>
        {
            // Indices start at 1, so node i of the array is known to the client as i + 1, and the
            // next answer subtracts 1 again.
            for (int i = 0; i < nodes.Length; i++) message.Words[i] = (uint)i + 1;
            return nodes.Length;
        };
        Answers[MsgV8.ReadClassLevelDataInfo] = (in Message message) =>
        {
            var (effect, value) = nodes[message.Argument0 - 1];
            var node = new xd.ClassLevel.DataInfo { index = (uint)message.Argument0, skillIndex = (uint)effect };
            node.SetViewEffect((xd.ClassLevel.ViewEffect)effect);
            node.SetViewValue(value);
            // The bit equals the index, so the mask 0b1110 selects nodes 1 to 3: effect 4 with -3
            // and -1, and effect 9 with 5.
            node.SetBitIndex(message.Argument0);
            return message.Answer(node);
        };
        Answers[MsgV8.ReadSkillDataInfo] = (in Message message) => message.Answer(new dg.skill.DataInfo { ClassAbilityCategory = (uint)message.Argument0 });
        var bonuses = Data.GetClassViewEffectDict(dg.xclass.Index.FIGHTER, 0b1110, rememberOnly: true);
        // Values of one effect are grouped and go by their size without the sign, so -1 comes
        // before -3. The 2 and 8 of effect 9 are not in the mask and do not appear.
        Assert.Equal("-1 -3, 5", string.Join(", ", bonuses.Values.Select(bonus => Join(bonus.Values))));
        Assert.Equal((3, 5), (Data.GetClassRankAll(dg.xclass.Index.FIGHTER, 0b1110), Data.GetClassRankMax(dg.xclass.Index.FIGHTER)));
    }
}
