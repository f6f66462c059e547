using System.Reflection;

namespace Quorlane.Tests;

/// <summary>Tests values that the rows of master tables calculate from their fields.</summary>
public class RecordsTablesTests
{
    /// <summary>Each value is read from a word of its own. Only as many bits count as its type has.</summary>
    [Fact]
    public void Values_keep_their_own_width()
    {
        uint[] words = new uint[34];
        words[0] = 0x7521D792;
        foreach (var (i, word) in new uint[] { 7, 8, 9, uint.MaxValue, uint.MaxValue, uint.MaxValue, 0x18000, 0x18000 }.Index()) words[i + 1] = word;
        words[13] = 0xFFFF;
        words[14] = 0x80;
        words[15] = 0x1FF;
        words[16] = 'a';
        words[31] = 'z';

        var row = new Records.korvotest.DataInfo();
        Assert.Equal(32, row.ImportFromKorvoV8Stream(words, 0));
        Assert.Equal((7u, 8u, 9u), (row.Index, row.Dirty, row.MessageId));
        Assert.Equal((131072f, -1, uint.MaxValue, short.MinValue, 32768), (row.FloatValue, row.Int32Value, row.Uint32Value, row.Int16Value, row.Uint16Value));
        Assert.Equal((-1, -128, 255, 'a', 'z'), (row.Int16Array[4], row.Int8Value, row.Uint8Value, (char)row.StringValue[0], (char)row.StringValue[15]));
    }

    /// <summary>Rows, and what their methods and properties return. Results of 0, false and none are left out.</summary>
    public static TheoryData<IKorvo, string> Answers => new()
    {
        { new xd.DungeonJCost.DataInfo { countAndEnableFlag = 0x80000005, areaIndex = 1 }, "GetCount 5, GetDifficulty DIFFICULTY_MODE_NORMAL" },
        { new xd.DungeonJCost.DataInfo { countAndEnableFlag = 0x00010000, data0 = 12 },
            "IsEnable True, GetAreaDifficulty Normal, HasCondition True, GetDifficulty DIFFICULTY_MODE_NORMAL" },
        { new xd.DungeonJCost.DataInfo { modeAndRightLevel = 0xFFFF008F, explaId = 1 },
            "GetMode 143, GetRightLevel 32767, HasCondition True, GetDifficulty DIFFICULTY_MODE_NORMAL" },
        { new xd.DungeonJCost.DataInfo { data0 = 0x0238290F }, "GetAreaDifficulty Hard, GetClassMode Fighter, GetMemberCount GreaterEqualThree_3, " +
            "GetSukettoNGFlag True, HasCondition True, GetDifficulty DIFFICULTY_MODE_HARD" },
        { new xd.DungeonJCost.DataInfo { data0 = 0x0100005B, data1 = 0x05423301 }, "GetAreaDifficulty VeryHard, GetTZFlag True, GetEquipAwakeFlag True, " +
            "GetEquipMode Weapon_GreaterEqual_Rarity3, GetEquipLevel Weapon_GreaterEqual_20, GetClassRank 5, HasCondition True, " +
            "GetDifficulty DIFFICULTY_MODE_VERYHARD" },
        { new xd.MissionGroup.DataInfo { categoryAndPageIndex = 0xFFFF8008 }, "getCategory Bingo, GetPageIndex 32767" },
        { new xd.MissionItem.DataInfo { parentIndexAndSortKey = 0x812C8007, rewardTypeAndCount = 0x80038002, rewardLevelAndDailyFlagAndBingoRow = 0x3F018005 },
            "GetParentIndex 7, GetSortKey 300, GetRewardType 2, GetRewardCount 3, GetRewardLevel 5, GetDailyFlag True, GetBingoRow 15" },
        { new xd.NoticeEvent.DataInfo { priorityAndCount = 0x80028001, dialogIndexAndCategory = 0x80048003, type = 0xFFFF8005 },
            "GetPriority 1, GetCount 2, GetDialogIndex 3, GetCategory 4, GetDataType 5" },
        { new xd.Help.DataInfo { enableFlagAndTypeAndNumber = 0x80 }, "getEnableFlag True" },
        { new xd.Help.DataInfo { enableFlagAndTypeAndNumber = 0x80030200 }, "getType 2, getNumber 3" },
        { new xd.WantedPerson.DataInfo { cost5andKey = 0x000CFFFF }, "Key 12" },
        { new xd.HomeItem.DataInfo { effectIndexAndIngotStatus = 0x03020001, viewIndexAndViewKeyAndFlags = uint.MaxValue }, "GetEffectIndex 1, " +
            "GetIngotStatus 2, GetUpperItemMode 3, GetViewIndex 65535, GetViewKey 4095, GetExMetalMode 3, GetListViewFlag True" },
        { new xd.HomeItem.DataInfo { viewIndexAndViewKeyAndFlags = 0x80000000 }, "" },
        { new xd.XTitle.DataInfo { _level = 200, _sortId = 40000 }, "GetLevel 72, GetSortId 7232" },
        { new xd.CrystalClassification.DataInfo { tzIndex = 3 }, "Terrain FOREST" },
        { new xd.ClassLevel.DataInfo { viewEffectAndValue = 0x27420003, vellinAndHideFlag = 0x00FFFFFF, bitIndexAndXpAndYpAndChildCount = 0x01020325 },
            "GetViewEffect AddHp, GetViewValue 50, GetVellin 65535, GetBitIndex 5, GetYp 2" },
        { new xd.ClassLevel.DataInfo { viewEffectAndValue = 0x27060000, vellinAndHideFlag = 0x01000000 }, "GetViewValue -10, IsHidden True" },
        { new xd.PartyExplanation.DataInfo { birthday = 0xFF0C1FFF, oldAndBlood = 0x0004270E }, "GetBirthMonth 12, GetBirthDay 31, GetAge 9998, GetBloodType AB" },
        { new dg.dungeon.DataInfo(), "Difficulty DIFFICULTY_MODE_NORMAL, DifficultyName なし" },
        { new dg.dungeon.DataInfo { Index = 1, Terrain = 2, BossSymbol = 1144, Flags = 0x10, Stamina = 9, DifficultyMode = 3 }, "DungeonIndex 1, TerrainIndex CITY, " +
            "BossCreatureIndex MAX, IsDummy True, GetUseStamina 9, Difficulty DIFFICULTY_MODE_VERYHARD, DifficultyNumber 2, DifficultyName 超ハード" },
    };

    [Theory]
    [MemberData(nameof(Answers))]
    public void Rows_take_their_words_apart(IKorvo row, string answers)
    {
        var questions = row.GetType().GetMethods(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly)
            .Where(method => method.GetParameters().Length == 0 && method.Name != nameof(IKorvo.GetMagic));
        Assert.Equal(answers, string.Join(", ", questions.Select(method => (Name: method.Name.Replace("get_", ""), Answer: method.Invoke(row, null)!))
            .Where(found => found.Answer is string || !found.Answer.Equals(Activator.CreateInstance(found.Answer.GetType())))
            .Select(found => $"{found.Name} {found.Answer}")));
    }

    [Fact]
    public void Values_find_their_place_beside_others()
    {
        var mission = new xd.MissionItem.DataInfo { rewardLevelAndDailyFlagAndBingoRow = uint.MaxValue };
        mission.SetRewardLevel(5);
        mission.SetDailyFlag(false);
        mission.SetBingoRow(10);
        Assert.Throws<ArgumentOutOfRangeException>(() => mission.SetBingoRow(16));
        Assert.Throws<ArgumentOutOfRangeException>(() => mission.SetRewardLevel(-1));
        Assert.Equal(0xFAFE8005, mission.rewardLevelAndDailyFlagAndBingoRow);

        var skills = new xd.ItemEnhanceAwakeSeal.DataInfo();
        skills.SetWeight(31, 10000);
        skills.SetRank(31, 3);
        skills.SetSort(31, 9);
        Assert.Equal(0x09032710u, skills.weightAndRankAndSort[31]);
        Assert.Equal((10000, 3, 9), (skills.GetWeight(31), skills.GetRank(31), skills.GetSort(31)));

        var lesson = new xd.ClassLevel.DataInfo();
        lesson.SetViewEffect(xd.ClassLevel.ViewEffect.MultiExp);
        lesson.SetViewValue(-10);
        Assert.Equal((0x2706000Cu, -10), (lesson.viewEffectAndValue, lesson.GetViewValue()));
    }

    [Fact]
    public void An_unknown_difficulty_is_an_error() =>
        Assert.Equal("invalid value 14", Assert.ThrowsAny<Exception>(() => new xd.DungeonJCost.DataInfo { data0 = 14 }.GetDifficulty()).Message);

    [Theory]
    [InlineData(Const.DungeonIndex.D01050, Const.DungeonIndex.D11001, true)]
    [InlineData(Const.DungeonIndex.D01051, Const.DungeonIndex.D11002, true)]
    [InlineData(Const.DungeonIndex.D01052, Const.DungeonIndex.D11003, true)]
    [InlineData(Const.DungeonIndex.D01052, Const.DungeonIndex.D01051, false)]
    [InlineData(Const.DungeonIndex.D01200, Const.DungeonIndex.D01200, true)]
    public void Dungeons_of_the_opening_are_those_of_the_story(int one, int other, bool same) =>
        Assert.Equal(same, dg.dungeon.DataInfo.IsSameIndex((dg.dungeon.Index)one, (dg.dungeon.Index)other));

    [Theory]
    [InlineData("", "")]
    [InlineData("D11001", "D11001")]
    [InlineData("D11001_EX", "D11001_E")]
    public void A_label_holds_as_much_as_it_has_room_for(string text, string kept)
    {
        var row = new dg.dungeon.DataInfo { LabelSymbol = { Text = "????????" } };
        row.LabelSymbol.Text = text;
        Assert.Equal(kept, row.LabelSymbol.Text);
    }

    [Theory]
    [InlineData(typeof(dg.dungeon.bonus.Index), 0xFFFFFF)]
    [InlineData(typeof(dg.reward.Index), 0xFFFFFF)]
    [InlineData(typeof(dg.probability.Index), 0xFFFFFF)]
    [InlineData(typeof(dg.voice.set.Index), 0x7FFFFFFF)]
    public void Named_rows_are_known_by_the_checksum_of_their_names(Type keys, uint mask)
    {
        string[] others = ["NONE", "MAX", "TUTORIAL_STARTER_MEMBER_1", "TUTORIAL_STARTER_MEMBER_2"];
        Assert.All(Enum.GetNames(keys).Except(others), name => Assert.Equal(Crc32.Of(name) & mask, Convert.ToUInt32(Enum.Parse(keys, name))));
    }
}
