using Quorlane.Client.Native;
using Quorlane.GameCore;
using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>What growth costs and brings, and that a refusal changes nothing.</summary>
public sealed class GrowthTests : CoreTest
{
    const int Learner = 1000, Rich = 1_000_000;

    static Player Player => EntryPoints.Core.Player;

    public GrowthTests()
    {
        Send(MsgV8.InitializeGameData, null, 1);
        Player.Purse.Money[0] = Rich;
        Player.Characters.Add(new() { Id = Learner, Code = "haruka" });
    }

    static int Send(MsgV8 message, object? load = null, int p0 = 0, int p1 = 0) => Bind.KorvoCall_EdiAPI_V8(message, here, load, p0, p1);
    static string Saved => Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, here);

    static OwnedCharacter Join(int id, string code = "polka")
    {
        var character = new OwnedCharacter { Id = id, Code = code };
        Player.Characters.Add(character);
        return character;
    }

    static KorvoSynthPartyResult Fuse(MsgV8 message, params uint[] feeds)
    {
        var wish = new KorvoSynthPartyParameter { sourceXID = Learner };
        feeds.CopyTo(wish.feedXID, 0);
        Send(message, wish);
        var result = new KorvoSynthPartyResult();
        Send(MsgV8.ReadSynthPartyResult, result);
        return result;
    }

    [Theory]
    [InlineData("polka", 0, 0, 300, 0)]
    [InlineData("polka", 1000, 0, 800, 0)]
    [InlineData("haruka", 0, 1, 300, 2)]
    [InlineData("ririka", 0, 0, 600, 0)]
    [InlineData("practice_3", 0, 0, 3000, 0)]
    public void Fusion_does_what_it_forecast(string code, int experience, int rank, int lesson, int ranks)
    {
        var teacher = Join(1001, code);
        (teacher.Experience, teacher.Rank) = (experience, rank);
        string before = Saved;
        var forecast = Fuse(MsgV8.CheckSynthParty, 1001);
        Assert.Equal(before, Saved);
        Assert.Equal((0u, 40, lesson, ranks, 0), (forecast.result, forecast.needVellin, forecast.toExp, forecast.toSynthRank, forecast.hitMode));
        Assert.True(forecast.toLevel > forecast.fromLevel && forecast.toHp > forecast.fromHp);
        Assert.Equal(ranks > 0, forecast.getRankSkill != 0);

        var done = Fuse(MsgV8.ExecuteSynthParty, 1001);
        Assert.Equal((0u, forecast.toSynthRank), (done.result, done.toSynthRank));
        Assert.Equal(done.hitMode > 0 ? lesson * 3 / 2 : lesson, done.toExp);
        Assert.Equal((done.toExp, ranks, Rich - 40), (Player.Characters.Find(Learner)!.Experience, Player.Characters.Find(Learner)!.Rank, Player.Purse.Money[0]));
        Assert.Null(Player.Characters.Find(1001));

        string after = Saved;
        Assert.Equal((uint)ResultCode.SynthPartyError_NoFeed, Fuse(MsgV8.ExecuteSynthParty, 1001).result);
        Assert.Equal(after, Saved);
    }

    [Theory]
    [InlineData("nobody", ResultCode.SynthPartyError_NoFeed)]
    [InlineData("unknown", ResultCode.SynthPartyError_NoFeed)]
    [InlineData("twice", ResultCode.SynthPartyError_NoFeed)]
    [InlineData("itself", ResultCode.SynthPartyError_NoFeed)]
    [InlineData("locked", ResultCode.SynthPartyError_Locked)]
    [InlineData("in a party", ResultCode.SynthPartyError_BadUnitStatus)]
    [InlineData("in hospital", ResultCode.SynthPartyError_BadUnitStatus)]
    [InlineData("learner away", ResultCode.SynthPartyError_BadUnitStatus)]
    [InlineData("learned all", ResultCode.SynthPartyError_Limit)]
    [InlineData("no room for gear", ResultCode.SynthPartyError_ItemWarehouseFull)]
    [InlineData("only a teacher", ResultCode.SynthPartyError_Limit)]
    [InlineData("poor", ResultCode.SynthPartyError_ShortMoney)]
    public void Fusion_is_refused(string reason, ResultCode code)
    {
        var teacher = Join(1001);
        uint[] feeds = reason switch { "nobody" => [], "unknown" => [1001, 77], "twice" => [1001, 1001], "itself" => [1001, Learner], _ => [1001] };
        if (reason == "locked") teacher.IsLocked = true;
        if (reason == "in a party") Player.Parties.All[5].Members[1] = 1001;
        if (reason == "in hospital") teacher.HospitalUntil = 1;
        if (reason == "learner away") (Player.Parties.All[5].Members[0], Player.Parties.All[5].Status) = (Learner, PartyUnitPlayingStatus.InDungeonPlay);
        if (reason == "learned all") Player.Characters.Find(Learner)!.Experience = int.MaxValue / 2;
        if (reason == "only a teacher") Player.Characters.Find(Learner)!.Code = "practice_3";
        if (reason == "poor") Player.Purse.Money[0] = 39;
        if (reason == "no room for gear")
        {
            Player.Items.Add(new() { Id = 2000, Code = "ARMOR_01_00" });
            teacher.Gear[1] = 2000;
            for (int id = 3000; Player.FreeRoomForItems > 0; id++) Player.Items.Add(new() { Id = id, Code = "STONE_PEBBLE" });
        }
        string before = Saved;
        Assert.Equal(((uint)code, (uint)code), (Fuse(MsgV8.CheckSynthParty, feeds).result, Fuse(MsgV8.ExecuteSynthParty, feeds).result));
        Assert.Equal(before, Saved);
    }

    [Theory]
    [InlineData(77, 0, 0, ResultCode.CheckSynthPartyLiteError_InvalidXID)]
    [InlineData(Learner, 0, 0, ResultCode.NoError)]
    [InlineData(Learner, 0, 5, ResultCode.CheckSynthPartyLiteError_MaxRank)]
    [InlineData(Learner, int.MaxValue / 2, 0, ResultCode.CheckSynthPartyLiteError_MaxLevel)]
    [InlineData(Learner, int.MaxValue / 2, 5, ResultCode.CheckSynthPartyLiteError_MaxLevelAndMaxRank)]
    public void Learning_ends(uint who, int experience, int rank, ResultCode code)
    {
        (Player.Characters.Find(Learner)!.Experience, Player.Characters.Find(Learner)!.Rank) = (experience, rank);
        Assert.Equal((int)code, Send(MsgV8.CheckSynthPartyLite, new KorvoSynthPartyParameter { sourceXID = who }));
    }

    [Theory]
    [InlineData("CRYSTAL_OF_AIM", 20, 80, 2, "")]
    [InlineData("FIGHTER_ARMS_01_00", 1, 100, 2, "")]
    [InlineData("ARMOR_03_00", 1, 750, 20, "ELEMENT_CLOTH 3, ELEMENT_STEEL 1")]
    public void Items_are_broken_for_what_was_forecast(string item, int count, int money, int junk, string materials)
    {
        Player.Items.Add(new() { Id = 2000, Code = item, Count = count });
        Player.Purse.Materials.Clear();
        var (forecast, result) = (new KorvoItemBreakForecastResult(), new KorvoItemBreakResult());
        string before = Saved;
        Assert.Equal(0, Send(MsgV8.ForecastItemBreak, forecast, 2000));
        Assert.Equal(before, Saved);
        Assert.Equal(0, Send(MsgV8.ExecuteItemBreak, result, 2000));
        Assert.Equal((money, junk), (forecast.vellinCount, forecast.garbageCount));
        Assert.Equal((money, junk), (result.vellinCount, result.garbageCount));
        Assert.Equal((Rich + money, junk), (Player.Purse.Money[0], Player.Purse.Money[1]));
        Assert.Equal(forecast.bonusItemIndex, result.bonusItemIndex[..4]);
        Assert.Equal(materials, string.Join(", ", Player.Purse.Materials.Select(material => $"{material.Key} {material.Value}")));
        Assert.Equal((int)ResultCode.ItemBreakError_LostItem, Send(MsgV8.ExecuteItemBreak, new KorvoItemBreakResult(), 2000));
        Assert.Equal(Rich + money, Player.Purse.Money[0]);
    }

    [Theory]
    [InlineData("unknown", ResultCode.ItemBreakError_LostItem)]
    [InlineData("locked", ResultCode.ItemBreakError_LostItem)]
    [InlineData("worn", ResultCode.ItemBreakError_LostItem)]
    [InlineData("too many materials", ResultCode.ItemBreakError_HomeItemError)]
    public void Items_are_kept(string reason, ResultCode code)
    {
        Player.Items.Add(new() { Id = 2000, Code = "ARMOR_03_00", IsLocked = reason == "locked" });
        if (reason == "worn") Player.Characters.Find(Learner)!.Gear[1] = 2000;
        if (reason == "too many materials") Player.Purse.Materials["ELEMENT_CLOTH"] = Player.MostMaterials;
        string before = Saved;
        int id = reason == "unknown" ? 77 : 2000;
        Assert.Equal((int)code, Send(MsgV8.ForecastItemBreak, new KorvoItemBreakForecastResult(), id));
        Assert.Equal((int)code, Send(MsgV8.ExecuteItemBreak, new KorvoItemBreakResult(), id));
        Assert.Equal(before, Saved);
    }

    [Theory]
    [InlineData(1, 2, 408, 0, 3)]
    [InlineData(3, 4, 1224, 1, 4)]
    [InlineData(1, 5, 4080, 2, 5)]
    public void Equipment_gains_levels_for_what_was_forecast(int from, int to, int money, int gears, int reachable)
    {
        Player.Items.Add(new() { Id = 2000, Code = "FIGHTER_ARMS_01_00", Level = from });
        Player.Purse.Materials["ELEMENT_GEAR"] = gears;
        string before = Saved;
        Assert.Equal(reachable, Send(MsgV8.ReadItemEnhanceEnableLevel, null, 2000));
        var (check, done) = (new KorvoItemEnhanceLevelExResult(), new KorvoItemEnhanceLevelExResult());
        Assert.Equal(0, Send(MsgV8.CheckItemEnhanceLevelEx, check, 2000, to));
        Assert.Equal(before, Saved);
        Assert.Equal(0, Send(MsgV8.ExecuteItemEnhanceLevelEx, done, 2000, to));
        foreach (var told in new[] { check, done })
            Assert.Equal((from, to, money, Rich, (uint)gears), (told.nowItemLevel, told.newItemLevel, told.needVellinCount, told.nowVellinCount, told.needMaterialCount[0]));
        Assert.True(check.newPAttack > check.nowPAttack);
        Assert.Equal((to, Rich - money, 0), (Player.Items.Find(2000)!.Level, Player.Purse.Money[0], Player.Purse.Materials["ELEMENT_GEAR"]));
    }

    [Theory]
    [InlineData("unknown", ResultCode.ItemEnhanceLevelError_LostItem)]
    [InlineData("ring", ResultCode.ItemEnhanceLevelError_InvalidItem)]
    [InlineData("away", ResultCode.ItemEnhanceLevelError_InvalidItem)]
    [InlineData("limit", ResultCode.ItemEnhanceLevelError_LimitLevel)]
    [InlineData("no material", ResultCode.ItemEnhanceLevelError_LessMaterial)]
    [InlineData("poor", ResultCode.ItemEnhanceLevelError_LessMoney)]
    public void Equipment_stays_as_it_is(string reason, ResultCode code)
    {
        Player.Items.Add(new() { Id = 2000, Code = reason == "ring" ? "RING_HP_1" : "FIGHTER_ARMS_01_00", Level = reason == "limit" ? 5 : 3 });
        Player.Purse.Materials["ELEMENT_GEAR"] = reason == "no material" ? 0 : 9;
        if (reason == "poor") Player.Purse.Money[0] = 1223;
        if (reason == "away") (Player.Parties.All[5].Status, Player.Parties.All[5].Bag) = (PartyUnitPlayingStatus.InDungeonPlay, [new(2000, "FIGHTER_ARMS_01_00", false)]);
        string before = Saved;
        int id = reason == "unknown" ? 77 : 2000;
        var answer = new KorvoItemEnhanceLevelResult();
        Assert.Equal(((int)code, (int)code), (Send(MsgV8.CheckItemEnhanceLevel, answer, id), answer.result));
        Assert.Equal((int)code, Send(MsgV8.ExecuteItemEnhanceLevel, answer, id));
        Assert.Equal(before, Saved);
    }

    [Theory]
    [InlineData("", ResultCode.NoError)]
    [InlineData("for all", ResultCode.NoError)]
    [InlineData("for blades", ResultCode.ItemEnhanceLevelError_LessMaterial)]
    [InlineData("small", ResultCode.ItemEnhanceLevelError_LessMaterial)]
    [InlineData("itself", ResultCode.ItemEnhanceLevelError_LessMaterial)]
    [InlineData("locked", ResultCode.ItemEnhanceLevelError_LessMaterial)]
    [InlineData("highest", ResultCode.ItemEnhanceLevelError_LimitLevel)]
    [InlineData("poor", ResultCode.ItemEnhanceLevelError_LessMoney)]
    public void A_grown_crystal_raises_the_limit(string reason, ResultCode code)
    {
        Player.Items.Add(new() { Id = 2000, Code = "ARMOR_01_00", Limit = reason == "highest" ? 10 : 5 });
        string sort = reason switch { "for all" => "CRYSTAL_OF_ALL", "for blades" => "CRYSTAL_OF_EDGES", _ => "CRYSTAL_OF_CALM" };
        Player.Items.Add(new() { Id = 2001, Code = sort, Count = reason == "small" ? 9 : 10, IsLocked = reason == "locked" });
        if (reason == "poor") Player.Purse.Money[0] = 999;
        int crystal = reason == "itself" ? 2000 : 2001;
        string before = Saved;
        var (list, answer) = (new KorvoItemEnhanceMaxLevelXIDList(), new KorvoItemEnhanceMaxLevelResult());
        Send(MsgV8.ReadItemEnhanceMaxLevelCrystalXIDList, list, 2000);
        Assert.Equal(code is ResultCode.NoError or ResultCode.ItemEnhanceLevelError_LessMoney, list.xid.Contains((uint)crystal));
        Assert.Equal((int)code, Send(MsgV8.CheckItemEnhanceMaxLevel, answer, 2000, crystal));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.ExecuteItemEnhanceMaxLevel, answer, 2000, crystal));
        if (code != ResultCode.NoError) Assert.Equal(before, Saved);
        else Assert.Equal((10, 10, Rich - 1000, null), (answer.newItemMaxLevel, Player.Items.Find(2000)!.Limit, Player.Purse.Money[0], Player.Items.Find(2001)));
    }

    [Theory]
    [InlineData("", ResultCode.NoError)]
    [InlineData("unknown", ResultCode.PartyLimitterError_LostParty)]
    [InlineData("rarest", ResultCode.PartyLimitterError_MaxRarity)]
    [InlineData("learner away", ResultCode.PartyLimitterError_NotOnGround)]
    [InlineData("beginner", ResultCode.PartyLimitterError_NoMaxLevel)]
    [InlineData("nobody", ResultCode.PartyLimitterError_LessFeedParty)]
    [InlineData("itself", ResultCode.PartyLimitterError_InvalidFeedParty)]
    [InlineData("twice", ResultCode.PartyLimitterError_DuplicateFeedParty)]
    [InlineData("too few", ResultCode.PartyLimitterError_WrongCountFeedParty)]
    [InlineData("in a party", ResultCode.PartyLimitterError_BusyFeedParty)]
    [InlineData("locked", ResultCode.PartyLimitterError_FeedPartyLocked)]
    [InlineData("too rare", ResultCode.PartyLimitterError_InvalidRarityFeedParty)]
    [InlineData("poor", ResultCode.PartyLimitterError_ShortMoney)]
    public void Limits_are_broken_by_as_many_as_there_are_stars(string reason, ResultCode code)
    {
        var learner = Player.Characters.Find(Learner)!;
        learner.Experience = reason == "beginner" ? 0 : Rules.Being.ExperienceAt(50);
        if (reason == "rarest") learner.Breaks = 4;
        if (reason == "learner away") (Player.Parties.All[5].Members[0], Player.Parties.All[5].Status) = (Learner, PartyUnitPlayingStatus.InDungeonPlay);
        var teacher = Join(1001);
        Join(1002);
        Join(1003, reason == "too rare" ? "ririka" : "wallbreaker_3");
        teacher.IsLocked = reason == "locked";
        if (reason == "in a party") Player.Parties.All[6].Members[1] = 1001;
        if (reason == "poor") Player.Purse.Money[0] = 4999;
        var wish = new KorvoPartyLimitterParameter { targetXID = reason == "unknown" ? 77u : Learner };
        uint[] feeds = reason switch { "nobody" => [], "itself" => [1001, 1002, Learner], "twice" => [1001, 1002, 1002], "too few" => [1001, 1002], _ => [1001, 1002, 1003] };
        feeds.CopyTo(wish.feedXID, 0);

        string before = Saved;
        var (check, done) = (new KorvoPartyLimitterResult(), new KorvoPartyLimitterResult());
        Assert.Equal((int)code, Send(MsgV8.CheckPartyLimitter, new object[] { wish, check }, 1));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.ExecutePartyLimitter, new object[] { wish, done }));
        Assert.Equal((int)code, done.result);
        if (code != ResultCode.NoError) Assert.Equal(before, Saved);
        else
        {
            foreach (var told in new[] { check, done })
                Assert.Equal((5000, 4, 40, 0), (told.needVellin, told.newRarity, told.newMaxLevel, told.newSynthRank));
            Assert.Equal((1, 0, Rich - 5000), (Player.Characters.Find(Learner)!.Breaks, Player.Characters.Find(Learner)!.Rank, Player.Purse.Money[0]));
            Assert.DoesNotContain(Player.Characters, character => feeds.Contains((uint)character.Id));
        }
    }

    [Theory]
    [InlineData("", ResultCode.NoError)]
    [InlineData("unknown", ResultCode.PartyAwakeError_LostParty)]
    [InlineData("awakened", ResultCode.PartyAwakeError_NoAwakeParty)]
    [InlineData("away", ResultCode.PartyAwakeError_NotOnGround)]
    [InlineData("beginner", ResultCode.PartyAwakeError_LessLevel)]
    [InlineData("early", ResultCode.PartyAwakeError_NotRiseForScenario)]
    [InlineData("too few", ResultCode.PartyAwakeError_LessMaterial)]
    [InlineData("poor", ResultCode.PartyAwakeError_ShortMoney)]
    public void Awakening_makes_another_of_a_character(string reason, ResultCode code)
    {
        var character = Player.Characters.Find(Learner)!;
        if (reason == "awakened") character.Code = "haruka_awake";
        (character.Experience, character.Rank, character.Breaks) = (reason == "beginner" ? 0 : Rules.Being.ExperienceAt(30), 2, 1);
        if (reason != "early") Player.Progress.Dungeons["D11006"] = new() { Clears = 1 };
        if (reason == "away") (Player.Parties.All[5].Members[0], Player.Parties.All[5].Status) = (Learner, PartyUnitPlayingStatus.InDungeonPlay);
        foreach (string material in new[] { "ELEMENT_HEARTWOOD", "ELEMENT_FEATHER_3", "CRYSTAL_GREEN", "BLOOM_GREEN" })
            Player.Purse.Materials[material] = 10;
        if (reason == "too few") Player.Purse.Materials["BLOOM_GREEN"] = 1;
        if (reason == "poor") Player.Purse.Money[0] = 9999;
        var wish = new KorvoPartyAwakeParameter { xid = reason == "unknown" ? 77u : Learner, year = 2026, month = 12, day = 22 };

        string before = Saved;
        var (check, done) = (new KorvoPartyAwakeResult(), new KorvoPartyAwakeResult());
        Assert.Equal((int)code, Send(MsgV8.CheckPartyAwake, new object[] { wish, check }, 1));
        Assert.Equal(before, Saved);
        Assert.Equal((int)code, Send(MsgV8.ExecutePartyAwake, new object[] { wish, done }));
        Assert.Equal((int)code, done.result);
        if (code != ResultCode.NoError)
        {
            Assert.Equal(before, Saved);
            return;
        }
        Assert.Equal((10000, 30, "3 3 10 2"), (check.needVellin, check.needLevel, string.Join(' ', check.materialCount)));
        Assert.True(check.newHp > check.nowHp && check.newSAttack > check.nowSAttack);
        character = Player.Characters.Find(Learner)!;
        Assert.Equal(("haruka_awake", 2, 1), (character.Code, character.Rank, character.Breaks));
        Assert.Equal(Rules.Being.ExperienceAt(30), character.Experience);
        Assert.Equal((Rich - 10000, 7), (Player.Purse.Money[0], Player.Purse.Materials["ELEMENT_HEARTWOOD"]));
        // Those who knew the character before can still teach it.
        Join(1001, "haruka");
        Assert.Equal(3, Fuse(MsgV8.CheckSynthParty, 1001).toSynthRank);
    }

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
        Player.Purse.Materials.Clear();
        (Player.Purse.Materials["ELEMENT_GEAR"], Player.Purse.Materials["ELEMENT_STEEL"]) = (9, steel);
        string before = Saved;
        var wish = new KorvoHomeItemSet { index = GameCore.Data.MasterTables.Shared.Key<dg.item.Index>(material), count = (ushort)count };
        Assert.Equal((int)code, Send(MsgV8.UpperOrLowerHomeItem, wish, isUpward ? 0 : 1));
        if (left == "") Assert.Equal(before, Saved);
        else Assert.Equal(left, string.Join(", ", Player.Purse.Materials.Select(owned => $"{owned.Key} {owned.Value}")));
    }
}
