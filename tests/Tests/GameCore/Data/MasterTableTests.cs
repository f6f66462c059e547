/*
 * Checks that the messages sent through Bind.KorvoCall_EdiAPI_V8 give the client the same rows,
 * lists and texts as the master tables in MasterTables.Shared. A test hands over an empty row or
 * array with a key, the call fills it and returns a number, and the test compares the result with
 * the table or with known texts. The shared tables supply the keys to read, so most checks follow
 * the data when rows are added. One theory finds its messages by reflection, and others pin down
 * single rows, dates and the handling of short arrays.
 */
using Quorlane.Client.Native;
using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Tests;

/// <summary>Tests the master tables of the game, as the client reads them.</summary>
public sealed class MasterTableTests : CoreTest
{
    static readonly MasterTables tables = MasterTables.Shared;

    [Fact]
    public void Every_page_of_the_help_stands_in_a_list()
    {
        // The array has room for the largest number of pages. The call returns how many it filled,
        // so the checks below look at that many and leave the rest alone.
        var pages = new KorvoHelpParameter[Const.ArrayLimit.HelpIndex];
        int count = Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadHelpParameter, here, pages);
        Assert.InRange(count, 20, pages.Length);
        // A page is a list if its script begins with "LIST_". LIST_TOP is added by hand because it
        // is a valid parent that need not be a page itself.
        var lists = pages.Take(count).Where(page => new string(page.script).StartsWith("LIST_")).Select(page => page.index).Append(Const.StringHash.LIST_TOP);
        Assert.All(pages.Take(count), page => Assert.Contains(page.parent, lists));
        // Distinct drops repeated numbers, so the counts agree only if no two pages share a
        // number.
        Assert.Equal(count, pages.Take(count).Select(page => page.number).Distinct().Count());
    }

    [Fact]
    public void Each_sound_has_a_row_with_its_name()
    {
        // One row object serves all keys, so each call must overwrite the symbol of the sound
        // before.
        var row = new dg.sound.DataInfo();
        // The collection expression runs the query at once and in key order. The order matters,
        // because the names are compared with Texts.Sounds position by position.
        string[] names = [.. tables.Of<dg.sound.DataInfo>().KeysInOrder.Select(key =>
        {
            Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadSoundDataInfo, here, row, (int)key);
            return Quorlane.GameCore.EntryPoints.Core.Texts.Word(KorvoConst.AsciiChannel.Sound, row.SymbolId);
        })];
        Assert.Equal(Quorlane.GameCore.EntryPoints.Core.Texts.Sounds, names);
    }

    /// <summary>Records store the statuses of a being as bytes. So the number of a new status must fit into a byte.</summary>
    [Fact]
    public void The_number_of_a_new_status_fits_into_a_byte()
    {
        // The status is added to a table built anew from the same source, not to the shared table
        // object that other tests read.
        var statuses = new MasterTable(tables.Of<dg.status.DataInfo>().Source);
        statuses.Add("sleepy", "");
        // Both bounds are inclusive. The new key must lie at or above Index.MAX, so that it does
        // not collide with a status of the enum, and must not exceed 255.
        Assert.InRange(statuses.KeyOf("sleepy")!.Value, (uint)dg.status.Index.MAX, byte.MaxValue);
    }

    /// <summary>
    /// Takes the messages whose names end in "DataInfo" and which MessageTable knows. The theory
    /// below relies on this, since it uses the result of Find without a null check.
    /// </summary>
    public static TheoryData<MsgV8> Messages =>
        [.. Enum.GetValues<MsgV8>().Where(message => $"{message}".EndsWith("DataInfo") && MessageTable.Find(message) != null)];

    [Theory, MemberData(nameof(Messages))]
    public void Each_row_comes_by_its_key(MsgV8 message)
    {
        // The row type is the first generic argument of the entry's Returned object, so a new
        // message is tested without a change here.
        var type = MessageTable.Find(message)!.Returned!.GetType().GenericTypeArguments[0];
        // A type without a table gives no keys. Then only the check for an unknown key remains.
        foreach (uint key in tables.Find(type)?.KeysInOrder ?? [])
        {
            var row = Read(key);
            Assert.Equal(key, KeyOf(row));
            // The expected row is built for today's date, because the dates in a row can depend on
            // the day on which it is read. Equivalent compares the members, as the two rows are
            // different objects.
            Assert.Equivalent(tables.Find(type)!.Source.At(tables.Find(type)!.Find(key)!, Quorlane.GameCore.EntryPoints.Core.Clock.Date), row);
        }
        // For a key without a row, the call must leave the new object as its constructor made it.
        Assert.Equivalent(Activator.CreateInstance(type), Read(0x7FFFFFF));

        IKorvo Read(uint key)
        {
            var row = (IKorvo)Activator.CreateInstance(type)!;
            Bind.KorvoCall_EdiAPI_V8(message, here, row, (int)key);
            return row;
        }

        // GetField is case-sensitive and the row types spell the field in two ways, so both are
        // tried. The cast unboxes the value, which works only for a uint or an enum based on uint.
        uint KeyOf(IKorvo row) => (uint)(type.GetField("Index") ?? type.GetField("index"))!.GetValue(row)!;
    }

    /// <summary>Reads a character, a title, a skill and dungeons, and follows their references to other rows and to texts.</summary>
    [Fact]
    public void Rows_lead_to_each_other_and_to_their_texts()
    {
        var hero = new dg.creature.DataInfo();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadCreatureDataInfo, here, hero, Const.CreatureIndex.DEFAULT_HERO);
        Assert.Equal("ミナト", Text(MessageChannel.DatabaseCreatureName, hero.MessageId));
        Assert.Equal((dg.xclass.Index.QUELLAN, dg.terrain.Index.CITY), ((dg.xclass.Index)hero.Xclass, (dg.terrain.Index)hero.Terrain[0]));

        var profile = new xd.PartyExplanation.DataInfo();
        // The profile has the key of the character itself, so no separate reference is needed.
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadPartyExplanationDataInfo, here, profile, (int)hero.Index);
        Assert.StartsWith("弁守りの見習い", Text(MessageChannel.DatabasePartyExplanationString, profile.messageId));
        Assert.StartsWith("弁守りの見習い", Text(MessageChannel.DatabaseCreatureBookExplanation, hero.Index));

        var title = new xd.XTitle.DataInfo();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadXTitleDataInfo, here, title, 1);
        Assert.Equal("Item_Title", Quorlane.GameCore.EntryPoints.Core.Texts.Word(MessageChannel.DatabaseXTitleName, title.thumbnailId));

        var skill = new dg.skill.DataInfo();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadSkillDataInfo, here, skill, (int)hero.DefSkills[0]);
        Assert.Equal(("弁ひらき", 30), (Text(MessageChannel.DatabaseSkillName, skill.MessageId), skill.UseTp));

        var dungeon = new dg.dungeon.DataInfo();
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadDungeonDataInfo, here, dungeon, Const.DungeonIndex.D11001);
        Assert.Equal(((uint)Const.WorldAreaIndex.GAKUEN, "D11001"), (dungeon.AreaId, dungeon.LabelSymbol.Text));
        // The expected count comes from the rules and not from a fixed number, so the test still
        // holds when the dungeon's reward is rebalanced.
        Assert.Equal(((byte)dg.dungeon.RewardType.REWARD_TYPE_ITEM, Rules.GameTables.Shared.Dungeons["D11001"].Every!.Count), (dungeon.RewardEveryType, dungeon.RewardEveryCount));

        // The hero object is reused and holds the boss of the dungeon from here on.
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadCreatureDataInfo, here, hero, (int)dungeon.BossCreatureIndex);
        Assert.Equal("大王ぷるみず", Text(MessageChannel.DatabaseCreatureName, hero.MessageId));

        var explanation = new KorvoExplanationString();
        // RewardEveryData can be read as an item index only because the reward type was found to
        // be an item above.
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadItemExplanationString, here, explanation, (int)dungeon.RewardEveryData);
        Assert.Equal("店で使える", KorvoV8.GetStringByKorvoCharArray(explanation.str));

        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadDungeonDataInfo, here, dungeon, Const.DungeonIndex.D11006);
        Assert.Equal(((byte)dg.dungeon.RewardType.REWARD_TYPE_CREATURE, 1, 22), (dungeon.RewardFirstType, dungeon.RewardFirstCount, dungeon.RewardFirstLevel));

        static string Text(int channel, uint id) => Quorlane.GameCore.EntryPoints.Core.Texts.Text(channel, id);
    }

    [Fact]
    public void What_comes_each_year_has_the_dates_of_this_time_or_the_next()
    {
        // In a packed date the year begins at bit 24. A yearly date without its year is below 1 <<
        // 24, so shifting it gives 0.
        const int Year = 24;
        var banner = new home.banner.DataInfo();
        int today = Quorlane.GameCore.EntryPoints.Core.Clock.Date;
        foreach (uint key in tables.Of<home.banner.DataInfo>().KeysInOrder)
        {
            Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadHomeBannerDataInfo, here, banner, (int)key);
            // The period may end today but not earlier, so a yearly banner that is over must
            // already carry the dates of its next time.
            Assert.InRange(banner.EndDate, (uint)today, uint.MaxValue);
            Assert.NotEqual(0u, banner.StartDate >> Year);
        }
    }

    [Theory]
    [InlineData(MsgV8.ReadWorldIndexList, 0, 3)]
    [InlineData(MsgV8.ReadWorldAreaIndexList, Const.WorldIndex.TOKYO, 13)]
    [InlineData(MsgV8.ReadWorldAreaIndexList, 1, 0)]
    [InlineData(MsgV8.ReadDungeonIndexList, Const.WorldAreaIndex.GAKUEN, 6)]
    [InlineData(MsgV8.ReadExistClassIndexList, 0, 22)]
    [InlineData(MsgV8.ReadClassLevelIndexList, (int)dg.xclass.Index.FIGHTER, 11)]
    public void Lists_go_as_far_as_the_caller_has_room(MsgV8 message, int about, int count)
    {
        // The result is the number of entries. With room for 100 it is the full count, and with
        // room for two it stops there: 13 areas become 2, while an empty list stays 0.
        Assert.Equal(count, Bind.KorvoCall_EdiAPI_V8(message, here, new uint[100], about));
        Assert.Equal(Math.Min(count, 2), Bind.KorvoCall_EdiAPI_V8(message, here, new uint[2], about));
    }
}
