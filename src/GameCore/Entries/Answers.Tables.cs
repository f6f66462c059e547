using System.Globalization;
using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Rows of master tables, and lists of their keys.
sealed partial class Answers
{
    const string ReadsRow = "DataInfo";

    static MasterTables Tables => MasterTables.Shared;

    /// <summary>The messages of all tables are alike: one reads a row, one lists all keys, and one tells whether there is a key.</summary>
    void AnswerByTables()
    {
        foreach (var message in Enum.GetValues<MsgV8>())
        {
            string name = $"{message}";
            if (!name.EndsWith(ReadsRow) || MessageTable.Find(message)?.Returned?.GetType().GenericTypeArguments is not [var row]) continue;
            string table = name["Read".Length..^ReadsRow.Length];
            methods.TryAdd((int)message, (in Message message) => message.Answer(CurrentRow(row, message.P0)));
            Add($"Read{table}IndexList", (in Message message) => AnswerWords(message, Tables.Find(row)?.Order ?? []));
            Add($"IsValid{table}Index", (in Message message) => Tables.Find(row)?.Find((uint)message.P0) != null ? 1 : 0);
        }

        void Add(string name, Answer answer)
        {
            if (Enum.TryParse(name, out MsgV8 message)) methods.TryAdd((int)message, answer);
        }
    }

    /// <summary>A row that does not exist is empty. Screens ask for some as a matter of course.</summary>
    static IKorvo Row(Type row, int key) => Tables.Find(row)?.Find((uint)key) ?? (IKorvo)Activator.CreateInstance(row)!;

    IKorvo CurrentRow(Type row, int key) => Tables.Find(row)?.Source.At(Row(row, key), core.Clock.Date) ?? Row(row, key);

    /// <summary>Fills the words that the client lent, as far as they go.</summary>
    static int AnswerWords(in Message message, IEnumerable<uint> words)
    {
        int count = 0;
        foreach (uint word in words.Take(message.Words.Length)) message.Words[count++] = word;
        return count;
    }

    public int ReadWorldAreaSummary(in Message message) => message.AnswerList(
        [.. Tables.Rows<world.area.DataInfo>().Select(area => new KorvoWorldAreaSummaryResult { areaIndex = area.Index, worldIndex = area.WorldId })
            .Take(Const.ArrayLimit.WorldAreaIndex)]);

    public int ReadDungeonSummary(in Message message) => message.AnswerList(
        [.. Tables.Rows<dg.dungeon.DataInfo>().Take(Const.ArrayLimit.DungeonIndex).Select(dungeon => new KorvoDungeonSummaryResult
            { areaIndex = dungeon.AreaId, dungeonIndex = dungeon.Index, difficulty = dungeon.DifficultyMode })]);

    /// <summary>Those of one world, or of all.</summary>
    public int ReadWorldAreaIndexList(in Message message)
    {
        uint world = (uint)message.P0;
        return AnswerWords(message, Tables.Rows<world.area.DataInfo>().Where(area => world == 0 || area.WorldId == world).Select(area => area.Index));
    }

    public int ReadDungeonIndexList(in Message message)
    {
        uint area = (uint)message.P0;
        return AnswerWords(message, Tables.Rows<dg.dungeon.DataInfo>().Where(dungeon => dungeon.AreaId == area).Select(dungeon => dungeon.Index));
    }

    /// <summary>The steps of one class; of all of them when none is named.</summary>
    public int ReadClassLevelIndexList(in Message message)
    {
        uint calling = (uint)message.P0;
        return AnswerWords(message, Tables.Rows<xd.ClassLevel.DataInfo>().Where(node => calling == 0 || node.classIndex == calling).Select(node => node.index));
    }

    /// <summary>Those that there are at a date.</summary>
    public int ReadExistClassIndexList(in Message message)
    {
        uint now = (uint)message.P0;
        return AnswerWords(message, from calling in Tables.Rows<dg.xclass.DataInfo>()
                                    where !((dg.xclass.Flags)calling.Flags).HasFlag(dg.xclass.Flags.FLAGS_DUMMY) && calling.StartDate <= now
                                    select calling.Index);
    }

    // What is on at a date.
    public int ReadHomeArrangeIndexList(in Message message) =>
        AnswerCurrent<home.arrange.DataInfo>(message, row => (row.Index, new(row.StartDate, row.EndDate)));
    public int ReadHomeBannerIndexList(in Message message) =>
        AnswerCurrent<home.banner.DataInfo>(message, row => (row.Index, new(row.StartDate, row.EndDate)));

    static int AnswerCurrent<T>(in Message message, Func<T, (uint Key, Period Time)> plan) where T : IKorvo
    {
        int now = message.P0;
        return AnswerWords(message, Tables.Rows<T>().Select(plan).Where(row => row.Time.IsOn(now)).Select(row => row.Key));
    }

    /// <summary>A row together with the names of its pictures.</summary>
    public int ReadItemDataInfoEx(in Message message)
    {
        var item = (dg.item.DataInfo)Row(typeof(dg.item.DataInfo), message.P0);
        var pictures = new KorvoItemGraphicsValue();
        foreach (char[] name in new[] { pictures.stListIconFileName, pictures.stOnePictureName })
            KorvoV8.SetStringToKorvoCharArray(Tables.WordOf<dg.item.DataInfo>(item.ThumbnailId), name);
        return message.Answer(item, pictures);
    }

    public int ReadItemDataInfoLite(in Message message)
    {
        var item = (dg.item.DataInfo)Row(typeof(dg.item.DataInfo), message.P0);
        var lite = item.CopyTo(new KorvoItemDataInfoLite());
        lite.levelEnable = (byte)(Tables.Row<dg.item.kind.DataInfo>(item.Kind)?.LevelEnable == (byte)dg.item.kind.levelEnable.LEVEL_ENABLE_ENABLE ? 1 : 0);
        if (GuiseOf(message.P0) is { } guise) lite.gfxIconSymbol = Crc32.Of(guise.Code);
        return message.Answer(lite);
    }

    public int ReadCreatureDataInfoLite(in Message message)
    {
        var creature = (dg.creature.DataInfo)Row(typeof(dg.creature.DataInfo), message.P0);
        var lite = creature.CopyTo(new KorvoCreatureDataInfoLite());
        creature.DefSkills.CopyTo(lite.aSkills, 0);
        lite.awaken = (byte)(((dg.creature.Flags)creature.Flags).HasFlag(dg.creature.Flags.FLAGS_AWAKEN) ? 1 : 0);
        return message.Answer(lite);
    }

    /// <summary>All pages of the help. Those without a list of their own stand in the first.</summary>
    public int ReadHelpParameter(in Message message)
    {
        KorvoHelpParameter[] pages = [.. Tables.Rows<xd.Help.DataInfo>().Take(Const.ArrayLimit.HelpIndex).Select(row =>
        {
            var page = new KorvoHelpParameter
            {
                index = row.index, parent = row.parent != 0 ? row.parent : Const.StringHash.LIST_TOP, messageId = row.messageId,
                progress = row.progress, number = (short)row.getNumber(), type = (byte)row.getType(),
            };
            KorvoV8.SetStringToKorvoCharArray(Tables.Of<xd.Help.DataInfo>().CodeOf(row.index)!, page.script);
            return page;
        })];
        message.AnswerList(pages);
        return pages.Length;
    }

    public int GetSoundNameByCRC32(in Message message)
    {
        uint wanted = (uint)message.P0;
        var answer = new KorvoSoundName();
        if (core.Texts.Sounds.FirstOrDefault(name => Crc32.Of(name) == wanted) is { } found)
        {
            answer.index = wanted;
            answer.str.Text = found;
        }
        return message.Answer(answer);
    }

    public int ReadItemExplanationString(in Message message) => GuiseOf(message.P0) != null
        ? message.Answer(new KorvoExplanationString { index = (uint)message.P0 })
        : AnswerExplanation(message, MessageChannel.DatabaseItemExplanation, typeof(dg.item.DataInfo), Whereabouts.Of((uint)message.P0));
    public int ReadSkillExplanationString(in Message message) =>
        AnswerExplanation(message, MessageChannel.DatabaseSkillExplanation, typeof(dg.skill.DataInfo));

    /// <summary>Each creature gives way to the skill that it shares with others, if it has one.</summary>
    public int ReadResonanceSkillIndexList(in Message message)
    {
        foreach (ref uint word in message.Words.AsSpan())
            if (Tables.Row<dg.creature.DataInfo>(word) is { ResonanceSkill: not 0 and var skill }) word = skill;
        return message.Words.Length;
    }

    /// <summary>Icons bear the whole name.</summary>
    public int ReadItemIconName(in Message message) => AnswerExplanation(message, MessageChannel.DatabaseItemName, typeof(dg.item.DataInfo));

    /// <param name="more">What is told after the text that stands in the tables.</param>
    int AnswerExplanation(in Message message, int channel, Type row, IEnumerable<string>? more = null)
    {
        var answer = new KorvoExplanationString { index = (uint)message.P0 };
        if (Tables.Find(row)?.CodeOf(answer.index) is { } code && Tables.Texts.TryGetValue((channel, SymbolHash.Of(code)), out string? text))
            KorvoV8.SetStringToKorvoCharArray(string.Join('\n', [text, .. more ?? []]), answer.str);
        return message.Answer(answer);
    }

    // Any label has a number, whether or not a row bears it. Texts, such as the titles of scenes, are numbered in a way of their own.
    public int ConvertIndexByLabel24(in Message message) => (int)(Crc32.Of(LabelOf(message)) & 0xFFFFFF);
    public int ConvertIndexByLabel32(in Message message) => (int)Crc32.Of(LabelOf(message));
    public int ConvertIndexZbByLabel32(in Message message) => (int)SymbolHash.Of(LabelOf(message));
    public int ConvertIndexZbFnByLabel32(in Message message) => ConvertIndexZbByLabel32(message);

    static string LabelOf(in Message message) => KorvoV8.GetStringByKorvoCharArray(message.Read<KorvoConvertIndexParameter>().name);

    /// <summary>Names stand in the midst of other texts, which must not take them for mark-up, values or signs. Half a name is fine.</summary>
    public int TestString(in Message message)
    {
        const string MarkUp = "<[{|";
        string name = KorvoV8.GetStringByKorvoCharArray(message.Read<KorvoTestStringParameter>().v);
        return name.Any(letter => MarkUp.Contains(letter) || char.IsControl(letter) || char.GetUnicodeCategory(letter) == UnicodeCategory.PrivateUse) ? 1 : 0;
    }
}
