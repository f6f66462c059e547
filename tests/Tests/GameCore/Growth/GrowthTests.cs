/*
 * Sends growth requests to the game core as messages and checks fusion, breaking of items,
 * enhancement, limit breaks, awakening and the exchange of materials. Most tests follow one
 * pattern: prepare the player, save the game as a string, ask for a forecast that must change
 * nothing, execute, and compare the result with the forecast and with the player. The tables of
 * refusals hold a name, an action that spoils one condition, and the expected code. The action
 * runs after the preparation, so it can override it.
 */
using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests the costs and the results of growth. If the game core refuses a request, nothing may change.</summary>
public sealed class GrowthTests : GameDataTest
{
    /// <summary>
    /// Learner and Teacher are ids of characters, Thing and Crystal ids of items. Only the learner
    /// exists from the start; each test adds the others it needs.
    /// </summary>
    const int Learner = 1000, Teacher = 1001, Thing = 2000, Crystal = 2001, Unknown = 77, Rich = 1_000_000;

    /// <summary>
    /// These properties search again at each use, so they show the present state. They yield null
    /// once the id is gone, for example after a case has changed the learner's id to Unknown.
    /// </summary>
    static OwnedCharacter Haruka => Player.Characters.Find(Learner)!;
    static OwnedCharacter Polka => Player.Characters.Find(Teacher)!;
    static OwnedItem Item => Player.Items.Find(Thing)!;
    static OwnedItem Stone => Player.Items.Find(Crystal)!;

    /// <summary>
    /// The learner starts without experience, rank or breaks, so the gains in the tests can be read
    /// directly from its fields.
    /// </summary>
    public GrowthTests()
    {
        Player.Purse.Money[0] = Rich;
        Player.Characters.Add(new() { Id = Learner, Code = "haruka" });
    }

    /// <summary>
    /// The meaning of the returned number depends on the message: mostly a result code, but for
    /// ReadItemEnhanceEnableLevel a level. Details are written into the object passed as load.
    /// </summary>
    static int Send(MsgV8 message, object? load = null, int p0 = 0, int p1 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, load, p0, p1);

    static void SetMoney(int money) => Player.Purse.Money[0] = money;

    /// <summary>
    /// Membership and status are both set, because a member of a waiting party and one in a dungeon
    /// are different cases. The learner is refused here for being away.
    /// </summary>
    static void SendAway(int member)
    {
        Player.Parties.All[5].Members[0] = member;
        Player.Parties.All[5].Status = PartyUnitPlayingStatus.InDungeonPlay;
    }

    /// <summary>
    /// Only the bag of the party names the item. It stays in the player's list, so the request
    /// finds it and refuses it for another reason than a lost item.
    /// </summary>
    static void PackAndGo(OwnedItem item)
    {
        Player.Parties.All[5].Status = PartyUnitPlayingStatus.InDungeonPlay;
        Player.Parties.All[5].Bag = [new(item.Id, item.Code, false)];
    }

    static OwnedCharacter Join(int id, string code = "polka")
    {
        var character = new OwnedCharacter { Id = id, Code = code };
        Player.Characters.Add(character);
        return character;
    }

    /// <summary>
    /// The request itself does not bring the result back; a second message reads it, so no other
    /// fusion may come between the two. Slots of feedXID that are not filled stay 0, and more feeds
    /// than the array holds would make CopyTo throw.
    /// </summary>
    static KorvoSynthPartyResult Fuse(MsgV8 message, params uint[] feeds)
    {
        var wish = new KorvoSynthPartyParameter { sourceXID = Learner };
        feeds.CopyTo(wish.feedXID, 0);
        Send(message, wish);
        var result = new KorvoSynthPartyResult();
        Send(MsgV8.ReadSynthPartyResult, result);
        return result;
    }

    /// <summary>
    /// A teacher passes on a basic lesson and half of its own experience: polka gives 300, and with
    /// 1000 experience 300 + 500 = 800. The lesson of practice_3 stays 3000 even with 20000
    /// experience. Only the same character raises the rank, by the teacher's rank plus one, so rank
    /// 1 gives 2.
    /// </summary>
    [Theory]
    [InlineData("polka", 0, 0, 300, 0)]
    [InlineData("polka", 1000, 0, 800, 0)]
    [InlineData("haruka", 0, 1, 300, 2)]
    [InlineData("ririka", 0, 0, 600, 0)]
    [InlineData("practice_3", 0, 0, 3000, 0)]
    [InlineData("practice_3", 20000, 0, 3000, 0)]
    public void Fusion_does_what_it_forecast(string code, int experience, int rank, int lesson, int ranks)
    {
        var teacher = Join(1001, code);
        teacher.Experience = experience;
        teacher.Rank = rank;
        string before = Saved;
        var forecast = Fuse(MsgV8.CheckSynthParty, 1001);
        Assert.Equal(before, Saved);
        // A forecast leaves hitMode at 0, so its experience is the plain lesson.
        Assert.Equal((0u, 40, lesson, ranks, 0), (forecast.result, forecast.needVellin, forecast.toExp, forecast.toSynthRank, forecast.hitMode));
        Assert.True(forecast.toLevel > forecast.fromLevel && forecast.toHp > forecast.fromHp);
        // A skill is named only if the rank rises.
        Assert.Equal(ranks > 0, forecast.getRankSkill != 0);

        var done = Fuse(MsgV8.ExecuteSynthParty, 1001);
        Assert.Equal((0u, forecast.toSynthRank), (done.result, done.toSynthRank));
        // Whether the fusion hits is known only after it is done, so both outcomes are accepted. A
        // hit gives half as much again, for example 450 instead of 300.
        Assert.Equal(done.hitMode > 0 ? lesson * 3 / 2 : lesson, done.toExp);
        Assert.Equal((done.toExp, ranks, Rich - 40), (Haruka.Experience, Haruka.Rank, Player.Purse.Money[0]));
        Assert.Null(Player.Characters.Find(1001));

        // The teacher was used up, so repeating the request must fail and must not take the 40
        // again.
        string after = Saved;
        Assert.Equal((uint)ResultCode.SynthPartyError_NoFeed, Fuse(MsgV8.ExecuteSynthParty, 1001).result);
        Assert.Equal(after, Saved);
    }

    /// <summary>
    /// The actions are stored as lambdas because the table is built apart from the tests, while the
    /// player they change is set up anew for each case. The poor player has 39, one less than the
    /// price of 40.
    /// </summary>
    public static TheoryData<string, Action, uint[], ResultCode> FusionRefusals => new()
    {
        { "nobody", () => { }, [], ResultCode.SynthPartyError_NoFeed },
        { "unknown", () => { }, [Teacher, Unknown], ResultCode.SynthPartyError_NoFeed },
        { "twice", () => { }, [Teacher, Teacher], ResultCode.SynthPartyError_NoFeed },
        { "itself", () => { }, [Teacher, Learner], ResultCode.SynthPartyError_NoFeed },
        { "locked", () => Polka.IsLocked = true, [Teacher], ResultCode.SynthPartyError_Locked },
        { "in a party", () => Player.Parties.All[5].Members[1] = Teacher, [Teacher], ResultCode.SynthPartyError_BadUnitStatus },
        { "in hospital", () => Polka.HospitalUntil = 1, [Teacher], ResultCode.SynthPartyError_BadUnitStatus },
        { "learner away", () => SendAway(Learner), [Teacher], ResultCode.SynthPartyError_BadUnitStatus },
        { "learned all", () => Haruka.Experience = int.MaxValue / 2, [Teacher], ResultCode.SynthPartyError_Limit },
        { "no room for gear", FillWarehouse, [Teacher], ResultCode.SynthPartyError_ItemWarehouseFull },
        { "only a teacher", () => Haruka.Code = "practice_3", [Teacher], ResultCode.SynthPartyError_Limit },
        { "poor", () => SetMoney(39), [Teacher], ResultCode.SynthPartyError_ShortMoney },
    };

    /// <summary>
    /// The teacher wears the armour before the warehouse is filled, so the loop counts the free
    /// room in that state and ends at 0. The fusion would take the wearer away and leave its gear
    /// without a place. The ids from 3000 on do not collide with Thing or Crystal.
    /// </summary>
    static void FillWarehouse()
    {
        Player.Items.Add(new() { Id = Thing, Code = "ARMOR_01_00" });
        Polka.Gear[1] = Thing;
        for (int id = 3000; Player.FreeRoomForItems > 0; id++) Player.Items.Add(new() { Id = id, Code = "STONE_PEBBLE" });
    }

    [Theory, MemberData(nameof(FusionRefusals))]
    public void Fusion_is_refused(string _, Action hinder, uint[] feeds, ResultCode code)
    {
        Join(Teacher);
        hinder();
        string before = Saved;
        // Checking and executing must give the same code, so a client that has seen the check is
        // not surprised later.
        Assert.Equal(((uint)code, (uint)code), (Fuse(MsgV8.CheckSynthParty, feeds).result, Fuse(MsgV8.ExecuteSynthParty, feeds).result));
        Assert.Equal(before, Saved);
    }

    /// <summary>
    /// Reaching both limits has a code of its own, instead of the code of whichever limit is tested
    /// first. Here the answer is the returned number, and no result object is read.
    /// </summary>
    [Theory]
    [InlineData(77, 0, 0, ResultCode.CheckSynthPartyLiteError_InvalidXID)]
    [InlineData(Learner, 0, 0, ResultCode.NoError)]
    [InlineData(Learner, 0, 5, ResultCode.CheckSynthPartyLiteError_MaxRank)]
    [InlineData(Learner, int.MaxValue / 2, 0, ResultCode.CheckSynthPartyLiteError_MaxLevel)]
    [InlineData(Learner, int.MaxValue / 2, 5, ResultCode.CheckSynthPartyLiteError_MaxLevelAndMaxRank)]
    public void Learning_ends(uint who, int experience, int rank, ResultCode code)
    {
        Haruka.Experience = experience;
        Haruka.Rank = rank;
        Assert.Equal((int)code, Send(MsgV8.CheckSynthPartyLite, new KorvoSynthPartyParameter { sourceXID = who }));
    }

    /// <summary>
    /// The whole stack is broken at once: 20 crystals bring 80 money and 2 junk, and afterwards the
    /// id is no longer found.
    /// </summary>
    [Theory]
    [InlineData("CRYSTAL_OF_AIM", 20, 80, 2, "")]
    [InlineData("FIGHTER_ARMS_01_00", 1, 100, 2, "")]
    [InlineData("ARMOR_03_00", 1, 750, 20, "ELEMENT_CLOTH 3, ELEMENT_STEEL 1")]
    public void Items_are_broken_for_what_was_forecast(string item, int count, int money, int junk, string materials)
    {
        Player.Items.Add(new() { Id = 2000, Code = item, Count = count });
        // The purse is emptied so that the list of materials at the end contains nothing but the
        // gain.
        Player.Purse.Materials.Clear();
        var forecast = new KorvoItemBreakForecastResult();
        var result = new KorvoItemBreakResult();
        string before = Saved;
        Assert.Equal(0, Send(MsgV8.ForecastItemBreak, forecast, 2000));
        Assert.Equal(before, Saved);
        Assert.Equal(0, Send(MsgV8.ExecuteItemBreak, result, 2000));
        Assert.Equal((money, junk), (forecast.vellinCount, forecast.garbageCount));
        Assert.Equal((money, junk), (result.vellinCount, result.garbageCount));
        Assert.Equal((Rich + money, junk), (Player.Purse.Money[0], Player.Purse.Money[1]));
        // The result may have more places than the forecast, so only its first four are compared.
        Assert.Equal(forecast.bonusItemIndex, result.bonusItemIndex[..4]);
        Assert.Equal(materials, string.Join(", ", Player.Purse.Materials.Select(material => $"{material.Key} {material.Value}")));
        // The item is gone after the first time. A second request must report it as lost and must
        // not pay again.
        Assert.Equal((int)ResultCode.ItemBreakError_LostItem, Send(MsgV8.ExecuteItemBreak, new KorvoItemBreakResult(), 2000));
        Assert.Equal(Rich + money, Player.Purse.Money[0]);
    }

    /// <summary>
    /// ARMOR_03_00 yields 3 ELEMENT_CLOTH, so a purse that already holds the maximum of it cannot
    /// take them, and the item is kept instead of losing the surplus.
    /// </summary>
    public static TheoryData<string, Action, int, ResultCode> BreakRefusals => new()
    {
        { "unknown", () => { }, Unknown, ResultCode.ItemBreakError_LostItem },
        { "locked", () => Item.IsLocked = true, Thing, ResultCode.ItemBreakError_LostItem },
        { "worn", () => Haruka.Gear[1] = Thing, Thing, ResultCode.ItemBreakError_LostItem },
        { "too many materials", () => Player.Purse.Materials["ELEMENT_CLOTH"] = Player.MaxMaterials, Thing, ResultCode.ItemBreakError_HomeItemError },
    };

    [Theory, MemberData(nameof(BreakRefusals))]
    public void Items_are_kept(string _, Action hinder, int id, ResultCode code)
    {
        Player.Items.Add(new() { Id = Thing, Code = "ARMOR_03_00" });
        hinder();
        string before = Saved;
        Assert.Equal((int)code, Send(MsgV8.ForecastItemBreak, new KorvoItemBreakForecastResult(), id));
        Assert.Equal((int)code, Send(MsgV8.ExecuteItemBreak, new KorvoItemBreakResult(), id));
        Assert.Equal(before, Saved);
    }

    /// <summary>
    /// The reachable level depends on the gears: none allows level 3, one allows 4 and two allow 5.
    /// So the steps to 4 and to 5 take one gear each, and going from 1 to 5 needs both, with the
    /// money for all four steps paid together.
    /// </summary>
    [Theory]
    [InlineData(1, 2, 530, 0, 3)]
    [InlineData(3, 4, 1591, 1, 4)]
    [InlineData(1, 5, 5304, 2, 5)]
    public void Equipment_gains_levels_for_what_was_forecast(int from, int to, int money, int gears, int reachable)
    {
        Player.Items.Add(new() { Id = 2000, Code = "FIGHTER_ARMS_01_00", Level = from });
        Player.Purse.Materials["ELEMENT_GEAR"] = gears;
        string before = Saved;
        // The answer is the highest level that can be paid for now, not a result code.
        Assert.Equal(reachable, Send(MsgV8.ReadItemEnhanceEnableLevel, null, 2000));
        var check = new KorvoItemEnhanceLevelExResult();
        var done = new KorvoItemEnhanceLevelExResult();
        Assert.Equal(0, Send(MsgV8.CheckItemEnhanceLevelEx, check, 2000, to));
        Assert.Equal(before, Saved);
        Assert.Equal(0, Send(MsgV8.ExecuteItemEnhanceLevelEx, done, 2000, to));
        // Both answers show the money before the payment, so nowVellinCount is still Rich after
        // the execution.
        foreach (var told in new[] { check, done })
            Assert.Equal((from, to, money, Rich, (uint)gears), (told.nowItemLevel, told.newItemLevel, told.needVellinCount, told.nowVellinCount, told.needMaterialCount[0]));
        Assert.True(check.newPAttack > check.nowPAttack);
        Assert.Equal((to, Rich - money, 0), (Player.Items.Find(2000)!.Level, Player.Purse.Money[0], Player.Purse.Materials["ELEMENT_GEAR"]));
    }

    /// <summary>
    /// The weapon starts at level 3 with 9 gears, which would be enough for the next step. Each
    /// action therefore removes just one condition, such as the gear that the step to level 4
    /// needs.
    /// </summary>
    public static TheoryData<string, Action, int, ResultCode> EnhancementRefusals => new()
    {
        { "unknown", () => { }, Unknown, ResultCode.ItemEnhanceLevelError_LostItem },
        { "ring", () => Item.Code = "RING_HP_1", Thing, ResultCode.ItemEnhanceLevelError_InvalidItem },
        { "away", () => PackAndGo(Item), Thing, ResultCode.ItemEnhanceLevelError_InvalidItem },
        { "limit", () => Item.Level = 5, Thing, ResultCode.ItemEnhanceLevelError_LimitLevel },
        { "no material", () => Player.Purse.Materials["ELEMENT_GEAR"] = 0, Thing, ResultCode.ItemEnhanceLevelError_LessMaterial },
        { "poor", () => SetMoney(1223), Thing, ResultCode.ItemEnhanceLevelError_LessMoney },
    };

    [Theory, MemberData(nameof(EnhancementRefusals))]
    public void Equipment_stays_as_it_is(string _, Action hinder, int id, ResultCode code)
    {
        Player.Items.Add(new() { Id = Thing, Code = "FIGHTER_ARMS_01_00", Level = 3 });
        Player.Purse.Materials["ELEMENT_GEAR"] = 9;
        hinder();
        string before = Saved;
        var answer = new KorvoItemEnhanceLevelResult();
        // Tuple elements are evaluated from left to right, so the message has filled the answer
        // before its result is read.
        Assert.Equal(((int)code, (int)code), (Send(MsgV8.CheckItemEnhanceLevel, answer, id), answer.result));
        Assert.Equal((int)code, Send(MsgV8.ExecuteItemEnhanceLevel, answer, id));
        Assert.Equal(before, Saved);
    }

    /// <summary>
    /// The armour needs 10 pieces of a fitting crystal, so a stack of 9 fails. CRYSTAL_OF_ALL fits
    /// as well as CRYSTAL_OF_CALM, but CRYSTAL_OF_EDGES does not fit armour.
    /// </summary>
    public static TheoryData<string, Action, int, ResultCode> Crystals => new()
    {
        { "for armour", () => { }, Crystal, ResultCode.NoError },
        { "for all", () => Stone.Code = "CRYSTAL_OF_ALL", Crystal, ResultCode.NoError },
        { "for blades", () => Stone.Code = "CRYSTAL_OF_EDGES", Crystal, ResultCode.ItemEnhanceLevelError_LessMaterial },
        { "small", () => Stone.Count = 9, Crystal, ResultCode.ItemEnhanceLevelError_LessMaterial },
        { "itself", () => { }, Thing, ResultCode.ItemEnhanceLevelError_LessMaterial },
        { "locked", () => Stone.IsLocked = true, Crystal, ResultCode.ItemEnhanceLevelError_LessMaterial },
        { "highest", () => Item.Limit = 10, Crystal, ResultCode.ItemEnhanceLevelError_LimitLevel },
        { "poor", () => SetMoney(999), Crystal, ResultCode.ItemEnhanceLevelError_LessMoney },
    };

    [Theory, MemberData(nameof(Crystals))]
    public void A_grown_crystal_raises_the_limit(string _, Action change, int crystal, ResultCode code)
    {
        Player.Items.Add(new() { Id = Thing, Code = "ARMOR_01_00" });
        Player.Items.Add(new() { Id = Crystal, Code = "CRYSTAL_OF_CALM", Count = 10 });
        Player.Purse.Materials["ELEMENT_CLOTH"] = 4;
        change();
        string before = Saved;
        var list = new KorvoItemEnhanceMaxLevelXIDList();
        var answer = new KorvoItemEnhanceMaxLevelResult();
        Send(MsgV8.ReadItemEnhanceMaxLevelCrystalXIDList, list, Thing);
        // The list of usable crystals does not look at the money, so the crystal is also expected
        // there when the player is only too poor.
        Assert.Equal(code is ResultCode.NoError or ResultCode.ItemEnhanceLevelError_LessMoney, list.xid.Contains((uint)crystal));
        Assert.Equal((int)code, Send(MsgV8.CheckItemEnhanceMaxLevel, answer, Thing, crystal));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.ExecuteItemEnhanceMaxLevel, answer, Thing, crystal));
        // Success uses up everything that was prepared: 1000 money, the 4 cloths and the stack of
        // 10 crystals, which then no longer exists.
        if (code != ResultCode.NoError) Assert.Equal(before, Saved);
        else Assert.Equal((10, 10, Rich - 1000, 0, null),
            (answer.newItemMaxLevel, Item.Limit, Player.Purse.Money[0], Player.Purse.Materials["ELEMENT_CLOTH"], Player.Items.Find(Crystal)));
    }

    /// <summary>
    /// The learner has three stars and therefore needs exactly three feeds. Two are too few, while
    /// a repeated feed or the learner itself has a code of its own even though the number is right.
    /// </summary>
    public static TheoryData<string, Action, uint[], ResultCode> Breaks => new()
    {
        { "as many as stars", () => { }, [Teacher, 1002, 1003], ResultCode.NoError },
        { "unknown", () => Haruka.Id = Unknown, [Teacher, 1002, 1003], ResultCode.PartyLimitterError_LostParty },
        { "rarest", () => Haruka.Breaks = 4, [Teacher, 1002, 1003], ResultCode.PartyLimitterError_MaxRarity },
        { "learner away", () => SendAway(Learner), [Teacher, 1002, 1003], ResultCode.PartyLimitterError_NotOnGround },
        { "beginner", () => Haruka.Experience = 0, [Teacher, 1002, 1003], ResultCode.PartyLimitterError_NoMaxLevel },
        { "nobody", () => { }, [], ResultCode.PartyLimitterError_LessFeedParty },
        { "itself", () => { }, [Teacher, 1002, Learner], ResultCode.PartyLimitterError_InvalidFeedParty },
        { "twice", () => { }, [Teacher, 1002, 1002], ResultCode.PartyLimitterError_DuplicateFeedParty },
        { "too few", () => { }, [Teacher, 1002], ResultCode.PartyLimitterError_WrongCountFeedParty },
        { "in a party", () => Player.Parties.All[6].Members[1] = Teacher, [Teacher, 1002, 1003], ResultCode.PartyLimitterError_BusyFeedParty },
        { "locked", () => Polka.IsLocked = true, [Teacher, 1002, 1003], ResultCode.PartyLimitterError_FeedPartyLocked },
        { "too rare", () => Polka.Code = "ririka", [Teacher, 1002, 1003], ResultCode.PartyLimitterError_InvalidRarityFeedParty },
        { "poor", () => SetMoney(7999), [Teacher, 1002, 1003], ResultCode.PartyLimitterError_ShortMoney },
    };

    [Theory, MemberData(nameof(Breaks))]
    public void Limits_are_broken_by_as_many_as_there_are_stars(string _, Action change, uint[] feeds, ResultCode code)
    {
        // The experience is set high enough for the maximum level; the case "beginner" takes it
        // away again.
        Haruka.Experience = Rules.Being.ExperienceAt(50);
        Join(Teacher);
        Join(1002);
        // The third feed is another character than the first two, which is allowed as long as its
        // rarity fits.
        Join(1003, "wallbreaker_3");
        change();
        var wish = new KorvoPartyLimitterParameter { targetXID = Learner };
        feeds.CopyTo(wish.feedXID, 0);

        string before = Saved;
        var check = new KorvoPartyLimitterResult();
        var done = new KorvoPartyLimitterResult();
        // The same kind of load is used for both messages: the wish goes in and the answer is
        // filled. The number 1 is passed only with the check.
        Assert.Equal((int)code, Send(MsgV8.CheckPartyLimitter, new object[] { wish, check }, 1));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.ExecutePartyLimitter, new object[] { wish, done }));
        Assert.Equal((int)code, done.result);
        if (code != ResultCode.NoError) Assert.Equal(before, Saved);
        else
        {
            // The forecast and the execution must tell the same: one star more, so 4, a maximum
            // level of 40, and a rank that stays 0, because these feeds do not teach.
            foreach (var told in new[] { check, done })
                Assert.Equal((8000, 4, 40, 0), (told.needVellin, told.newRarity, told.newMaxLevel, told.newSynthRank));
            Assert.Equal((1, 0, Rich - 8000), (Haruka.Breaks, Haruka.Rank, Player.Purse.Money[0]));
            Assert.DoesNotContain(Player.Characters, character => feeds.Contains((uint)character.Id));
        }
    }

    /// <summary>
    /// Each shortage is just below or clearly under what the ready case needs: 9999 of 10000 money,
    /// and 1 of 2 BLOOM_GREEN. The case "early" removes the cleared dungeon that the awakening
    /// depends on.
    /// </summary>
    public static TheoryData<string, Action, uint, ResultCode> Awakenings => new()
    {
        { "ready", () => { }, Learner, ResultCode.NoError },
        { "unknown", () => { }, Unknown, ResultCode.PartyAwakeError_LostParty },
        { "awakened", () => Haruka.Code = "haruka_awake", Learner, ResultCode.PartyAwakeError_NoAwakeParty },
        { "away", () => SendAway(Learner), Learner, ResultCode.PartyAwakeError_NotOnGround },
        { "beginner", () => Haruka.Experience = 0, Learner, ResultCode.PartyAwakeError_LessLevel },
        { "early", () => Player.Progress.Dungeons.Remove("D11006"), Learner, ResultCode.PartyAwakeError_NotRiseForScenario },
        { "too few", () => Player.Purse.Materials["BLOOM_GREEN"] = 1, Learner, ResultCode.PartyAwakeError_LessMaterial },
        { "poor", () => SetMoney(9999), Learner, ResultCode.PartyAwakeError_ShortMoney },
    };

    [Theory, MemberData(nameof(Awakenings))]
    public void Awakening_makes_another_of_a_character(string _, Action change, uint who, ResultCode code)
    {
        // The experience is exactly that of level 30, the required level, so this also tests the
        // lower border.
        Haruka.Experience = Rules.Being.ExperienceAt(30);
        Haruka.Rank = 2;
        Haruka.Breaks = 1;
        Player.Progress.Dungeons["D11006"] = new() { Clears = 1 };
        foreach (string material in new[] { "ELEMENT_HEARTWOOD", "ELEMENT_FEATHER_3", "CRYSTAL_GREEN", "BLOOM_GREEN" })
            Player.Purse.Materials[material] = 10;
        change();
        var wish = new KorvoPartyAwakeParameter { xid = who, year = 2026, month = 12, day = 22 };

        string before = Saved;
        var check = new KorvoPartyAwakeResult();
        var done = new KorvoPartyAwakeResult();
        Assert.Equal((int)code, Send(MsgV8.CheckPartyAwake, new object[] { wish, check }, 1));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.ExecutePartyAwake, new object[] { wish, done }));
        Assert.Equal((int)code, done.result);
        if (code != ResultCode.NoError)
        {
            Assert.Equal(before, Saved);
            return;
        }
        // The counts follow the order of the materials prepared above. Of 10 ELEMENT_HEARTWOOD, 3
        // are taken and 7 remain.
        Assert.Equal((10000, 30, "3 3 10 2"), (check.needVellin, check.needLevel, string.Join(' ', check.materialCount)));
        Assert.True(check.newHp > check.nowHp && check.newSAttack > check.nowSAttack);
        // The character is changed in place: it is still found under the same id and keeps its
        // rank, breaks and experience; only its code is new.
        Assert.Equal(("haruka_awake", 2, 1), (Haruka.Code, Haruka.Rank, Haruka.Breaks));
        Assert.Equal(Rules.Being.ExperienceAt(30), Haruka.Experience);
        Assert.Equal((Rich - 10000, 7), (Player.Purse.Money[0], Player.Purse.Materials["ELEMENT_HEARTWOOD"]));
        // A character of the old form can still teach the awakened one.
        Join(1001, "haruka");
        // The teacher has rank 0 and adds one rank, so 2 becomes 3.
        Assert.Equal(3, Fuse(MsgV8.CheckSynthParty, 1001).toSynthRank);
    }

    /// <summary>
    /// Three gears make one steel upward, so 6 gears leave 3 and bring 2. Downward, one steel gives
    /// one gear. A count of 4 cannot be divided by 3, and 12 is more than the 9 owned. With 9999
    /// steel the code reports a full store, yet the 3 gears are spent. An empty last argument means
    /// that nothing may change.
    /// </summary>
    [Theory]
    [InlineData("ELEMENT_GEAR", 6, true, 0, ResultCode.NoError, "ELEMENT_GEAR 3, ELEMENT_STEEL 2")]
    [InlineData("ELEMENT_GEAR", 3, true, 9999, ResultCode.UpperOrLowerHomeItemError_HomeItemFull, "ELEMENT_GEAR 6, ELEMENT_STEEL 9999")]
    [InlineData("ELEMENT_STEEL", 2, false, 2, ResultCode.NoError, "ELEMENT_GEAR 11, ELEMENT_STEEL 0")]
    [InlineData("ELEMENT_GEAR", 4, true, 0, ResultCode.UpperOrLowerHomeItemError_IllegalCount, "")]
    [InlineData("ELEMENT_GEAR", 12, true, 0, ResultCode.UpperOrLowerHomeItemError_ShortCount, "")]
    [InlineData("ELEMENT_GEAR", 0, true, 0, ResultCode.UpperOrLowerHomeItemError_CountZero, "")]
    [InlineData("ELEMENT_GEAR", 1, false, 0, ResultCode.UpperOrLowerHomeItemError_NotChangeItemDown, "")]
    [InlineData("ELEMENT_STAR", 3, true, 0, ResultCode.UpperOrLowerHomeItemError_NotChangeItemUp, "")]
    [InlineData("POTION_HEAL_1", 3, true, 0, ResultCode.UpperOrLowerHomeItemError_NotHomeItem, "")]
    public void Materials_are_exchanged(string material, int count, bool isUpward, int steel, ResultCode code, string left)
    {
        // The gears are put in before the steel, and the expected texts list them in this order. A
        // material that is used up stays in the list with 0.
        Player.Purse.Materials.Clear();
        Player.Purse.Materials["ELEMENT_GEAR"] = 9;
        Player.Purse.Materials["ELEMENT_STEEL"] = steel;
        string before = Saved;
        var wish = new KorvoHomeItemSet { index = GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(material), count = (ushort)count };
        Assert.Equal((int)code, Send(MsgV8.UpperOrLowerHomeItem, wish, isUpward ? 0 : 1));
        if (left == "") Assert.Equal(before, Saved);
        else Assert.Equal(left, string.Join(", ", Player.Purse.Materials.Select(owned => $"{owned.Key} {owned.Value}")));
    }
}
