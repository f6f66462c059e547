namespace Quorlane.Tests;

/// <summary>Tests methods of single records that do not belong to their serialisation.</summary>
public class RecordsTests
{
    [Theory]
    [InlineData(1, "itemIndex 1234, itemCount 3, itemLevel 2")]
    [InlineData(2, "creatureIndex 1234, creatureLevel 2, creatureCount 3")]
    [InlineData(3, "recipeIndex 1234, recipeMoney 3")]
    [InlineData(4, "magicCount 3")]
    [InlineData(7, "")]
    [InlineData(8, "")]
    [InlineData(9, "xtitleIndex 1234")]
    public void A_reward_is_made_from_the_data_of_a_row(byte type, string filled)
    {
        var reward = KorvoRewardParameter.FromData(type, 1234, 3, 2, 77)!;
        var numbers = typeof(KorvoRewardParameter).GetFields().Where(field => field is { IsStatic: false, FieldType.IsArray: false });
        Assert.Equal(filled, string.Join(", ", numbers.Select(field => $"{field.Name} {field.GetValue(reward)}").Where(text => !text.EndsWith(" 0"))));
    }

    [Fact]
    public void Warehouse_space_is_no_reward_of_a_row()
    {
        Assert.Null(KorvoRewardParameter.FromData(0, 1234, 3, 2, 77));
        foreach (byte type in (byte[])[5, 6, 10, 255])
            Assert.Equal($"unkonwn type {type}", Assert.ThrowsAny<Exception>(() => KorvoRewardParameter.FromData(type, 1, 1, 1, 0)).Message);
    }

    [Fact]
    public void The_first_entry_of_a_floor_tells_its_reward()
    {
        var rewards = new KorvoDungeonFloorStageRewardResult();
        foreach (var (i, (floor, type)) in new[] { (5, 1), (5, 2), (7, 0), (7, 1) }.Index())
        {
            rewards.floor[i] = (short)floor;
            rewards.rewardType[i] = (byte)type;
            rewards.rewardIndex[i] = (uint)i + 10;
        }
        Assert.Equal(10u, rewards.RewardByFloorNum(5)?.itemIndex);
        Assert.Null(rewards.RewardByFloorNum(7));
        Assert.Null(rewards.RewardByFloorNum(65536 + 5));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(123456789, 0x3FFFFFFFFFFFFFFF)]
    public void Scores_travel_scrambled(long total, long ofBase)
    {
        var result = new KorvoDungeonResultViewParameter();
        result.SetScores(total, ofBase);
        Assert.Equal((total, ofBase), (result.GetScore64bit(), result.GetScoreBase64bit()));
        Assert.NotEqual((total, ofBase), (result.score64bit, result.scoreBase64bit));
    }

    [Fact]
    public void Maps_show_boosts_of_areas()
    {
        var hidden = Enum.GetValues<DungeonBoost.EffectIndex>().Where(effect => !KorvoBoostExecuteResult.IsBoostEffectForArea(effect));
        Assert.Equal([0, 0x0E9A4400, 0x294C0200, 0x40D9D96C, 0x764FE735], hidden.Select(effect => (int)effect));
        Assert.True(KorvoBoostExecuteResult.IsBoostEffectForArea((DungeonBoost.EffectIndex)1));
    }

    [Fact]
    public void A_tag_holds_99_letters() =>
        Assert.Equal(new string('x', 99), KorvoV8.GetStringByKorvoCharArray(new KorvoXStringTag("n", new string('x', 150)).str));

    [Fact]
    public void A_long_text_in_a_message_keeps_its_end()
    {
        KorvoXStringTag tag = ("n", new string('x', 150) + "end");
        Assert.Equal(new string('x', 96) + "end", KorvoV8.GetStringByKorvoCharArray(tag.str));
    }

    [Fact]
    public void Messages_are_known_by_the_hash_of_their_names()
    {
        Assert.All(Enum.GetValues<KorvoConst.MsgV8>()[1..], message => Assert.Equal(SymbolHash.Of($"{message}"), (uint)message));
        Assert.All(Enum.GetValues<KorvoConst.MsgJSON>()[1..], message => Assert.Equal(SymbolHash.Of($"{message}"), (uint)message));
    }

    [Fact]
    public void Rows_are_known_by_the_checksum_of_their_names()
    {
        string[] renamed = ["BANKNOTE_1", "QUELLAN_ARMS_01_00", "OD_BREAK_BOSS", "OD_BREAK_PARTY", "TOBBIT_1", "TOBBIT_2", "DEFAULT_HERO", "DEFAULT_HERO_EX",
            "TUTORIAL_STARTER_MEMBER_1", "TUTORIAL_STARTER_MEMBER_2", "DFIRST"];
        var rows = typeof(Const).GetNestedTypes().Where(type => type.Name.EndsWith("Index") && !type.IsEnum).SelectMany(type => type.GetFields()).ToList();
        Assert.All(rows.Where(row => !renamed.Contains(row.Name)), row => Assert.Equal(Crc32.Of(row.Name) & 0xFFFFFF, Convert.ToUInt32(row.GetValue(null))));
    }

    [Theory]
    [InlineData("2016-01-01 00:00:00", 0x10010100, "2016-01-01 00:00:00")]
    [InlineData("2024-03-05 10:29:59", 0x18030514, "2024-03-05 10:00:00")]
    [InlineData("2024-03-05 10:30:00", 0x18030515, "2024-03-05 10:30:00")]
    [InlineData("2024-03-05 23:59:58", 0x1803052F, "2024-03-05 23:30:00")]
    [InlineData("2099-12-31 23:59:59", 0x630C1F30, "2099-12-31 23:59:59")]
    public void A_date_is_a_number_that_tells_half_hours(string time, int number, string told)
    {
        Assert.Equal(number, ABS_UTIL.GetQelDateTime(DateTime.Parse(time)));
        Assert.Equal(DateTime.Parse(told), ABS_UTIL.QelDateTimeToSystem((uint)number));
    }

    [Fact]
    public void What_is_no_date_is_0()
    {
        Assert.Equal(0, ABS_UTIL.GetQelDateTime(2015, 12, 31));
        Assert.Equal(0, ABS_UTIL.GetQelDateTime(2100, 1, 1));
        Assert.Equal(0, ABS_UTIL.GetQelDateTime(2024, 1, 1, 0, 0, 62));
        Assert.Equal("invalid Qel Date 268501297", Assert.ThrowsAny<Exception>(() => ABS_UTIL.QelDateTimeToSystem(0x10010131)).Message);
        Assert.Equal(new DateTime(2000, 1, 1), ABS_UTIL.QelDateTimeToSystem(ABS_UTIL.EmptyQelDate));
    }
}
