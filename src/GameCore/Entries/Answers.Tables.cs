using System.Globalization;
using Quorlane.GameCore.Data;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Answers messages that read rows of master tables, or list their keys.
sealed partial class Answers
{
    /// <summary>The end of the names of all messages that read a row, such as "ReadItemDataInfo".</summary>
    const string RowSuffix = "DataInfo";

    static MasterTables Tables => MasterTables.Shared;

    /// <summary>Registers the messages that most tables have: to read a row, to list all keys, and to check a key.</summary>
    void AddTableMethods()
    {
        foreach (var messageId in Enum.GetValues<MsgV8>())
        {
            // A message such as "ReadItemDataInfo" reads a row of the table "Item".
            string messageName = $"{messageId}";
            if (!messageName.EndsWith(RowSuffix)) continue;
            string table = TableNameIn(messageName);
            var rowType = FindRowType(messageId);
            if (rowType == null) continue;
            // Register the answers to three messages about this table. If a message already has an answer, Register keeps it.
            Register(messageName, (in Message request) => request.Answer(RowWithCurrentDates(rowType, key: request.Argument0)));
            Register($"Read{table}IndexList", (in Message request) => AnswerNumbers(request, Tables.Find(rowType)?.KeysInOrder ?? []));
            Register($"IsValid{table}Index", (in Message request) => Tables.Find(rowType)?.Find((uint)request.Argument0) != null ? 1 : 0);
        }
    }

    /// <summary>Returns the name of the table from which a message reads a row: "Item" for "ReadItemDataInfo".</summary>
    static string TableNameIn(string messageName) => messageName["Read".Length..^RowSuffix.Length];

    /// <summary>Returns the type of the row that a message returns; null if it does not return a single row.</summary>
    static Type? FindRowType(MsgV8 messageId)
    {
        // If a message returns a single row, the message table declares its answer as One<RowType>.
        var returned = MessageTable.Find(messageId)?.Returned;
        return returned?.GetType().GenericTypeArguments is [var rowType] ? rowType : null;
    }

    /// <summary>Registers the answer to the message with this name. Does nothing if there is no such message, or if it has an answer already.</summary>
    void Register(string messageName, Answer answer)
    {
        if (Enum.TryParse(messageName, out MsgV8 messageId)) methods.TryAdd((int)messageId, answer);
    }

    /// <summary>Returns a row of a table. If there is no such row, returns an empty row, because screens often ask for missing rows.</summary>
    static IKorvo Row(Type row, int key) => Tables.Find(row)?.Find((uint)key) ?? (IKorvo)Activator.CreateInstance(row)!;

    /// <summary>Returns a row of a table. If it is about a yearly event, it contains the dates of the current or next occurrence.</summary>
    IKorvo RowWithCurrentDates(Type row, int key) => Tables.Find(row)?.Source.At(Row(row, key), core.Clock.Date) ?? Row(row, key);

    /// <summary>Writes numbers into the client's buffer, as many as fit. Returns how many were written.</summary>
    static int AnswerNumbers(in Message message, IEnumerable<uint> numbers)
    {
        int count = 0;
        foreach (uint number in numbers.Take(message.Words.Length))
        {
            message.Words[count] = number;
            count++;
        }
        return count;
    }

    public int ReadWorldAreaSummary(in Message message) => message.AnswerList(
        [.. Tables.Rows<world.area.DataInfo>().Select(area => new KorvoWorldAreaSummaryResult { areaIndex = area.Index, worldIndex = area.WorldId })
            .Take(Const.ArrayLimit.WorldAreaIndex)]);

    public int ReadDungeonSummary(in Message message) => message.AnswerList(
        [.. Tables.Rows<dg.dungeon.DataInfo>().Take(Const.ArrayLimit.DungeonIndex).Select(dungeon => new KorvoDungeonSummaryResult
            { areaIndex = dungeon.AreaId, dungeonIndex = dungeon.Index, difficulty = dungeon.DifficultyMode })]);

    /// <summary>Lists the areas of a world. If Argument0 is 0, lists the areas of all worlds.</summary>
    public int ReadWorldAreaIndexList(in Message message)
    {
        uint world = (uint)message.Argument0;
        return AnswerNumbers(message, Tables.Rows<world.area.DataInfo>().Where(area => world == 0 || area.WorldId == world).Select(area => area.Index));
    }

    public int ReadDungeonIndexList(in Message message)
    {
        uint area = (uint)message.Argument0;
        return AnswerNumbers(message, Tables.Rows<dg.dungeon.DataInfo>().Where(dungeon => dungeon.AreaId == area).Select(dungeon => dungeon.Index));
    }

    /// <summary>Lists the nodes in the skill tree of a class. If Argument0 is 0, lists those of all classes.</summary>
    public int ReadClassLevelIndexList(in Message message)
    {
        uint characterClass = (uint)message.Argument0;
        var lessons = Tables.Rows<xd.ClassLevel.DataInfo>().Where(lesson => characterClass == 0 || lesson.classIndex == characterClass);
        return AnswerNumbers(message, lessons.Select(lesson => lesson.index));
    }

    /// <summary>Lists the character classes that are in the game at a date. New ones are added to the game on their start date.</summary>
    public int ReadExistClassIndexList(in Message message)
    {
        uint date = (uint)message.Argument0;
        return AnswerNumbers(message, Tables.Rows<dg.xclass.DataInfo>().Where(Exists).Select(row => row.Index));

        bool Exists(dg.xclass.DataInfo row)
        {
            bool isDummy = ((dg.xclass.Flags)row.Flags).HasFlag(dg.xclass.Flags.FLAGS_DUMMY);
            return !isDummy && row.StartDate <= date;
        }
    }

    // List the rows that describe the background and the banners of the home screen at a date.
    public int ReadHomeArrangeIndexList(in Message message) =>
        AnswerCurrent<home.arrange.DataInfo>(message, row => (row.Index, new(row.StartDate, row.EndDate)));
    public int ReadHomeBannerIndexList(in Message message) =>
        AnswerCurrent<home.banner.DataInfo>(message, row => (row.Index, new(row.StartDate, row.EndDate)));

    static int AnswerCurrent<T>(in Message message, Func<T, (uint Key, Period Time)> readPeriod) where T : IKorvo
    {
        int date = message.Argument0;
        return AnswerNumbers(message, Tables.Rows<T>().Select(readPeriod).Where(row => row.Time.Includes(date)).Select(row => row.Key));
    }

    /// <summary>Answers with the row of an item, together with the names of its pictures.</summary>
    public int ReadItemDataInfoEx(in Message message)
    {
        var item = (dg.item.DataInfo)Row(typeof(dg.item.DataInfo), message.Argument0);
        var pictures = new KorvoItemGraphicsValue();
        foreach (char[] name in new[] { pictures.stListIconFileName, pictures.stOnePictureName })
            KorvoV8.SetStringToKorvoCharArray(Tables.WordOf<dg.item.DataInfo>(item.ThumbnailId), name);
        return message.Answer(item, pictures);
    }

    public int ReadItemDataInfoLite(in Message message)
    {
        var item = (dg.item.DataInfo)Row(typeof(dg.item.DataInfo), message.Argument0);
        var lite = item.CopyTo(new KorvoItemDataInfoLite());
        bool hasLevels = Tables.Row<dg.item.kind.DataInfo>(item.Kind)?.LevelEnable == (byte)dg.item.kind.levelEnable.LEVEL_ENABLE_ENABLE;
        lite.levelEnable = (byte)(hasLevels ? 1 : 0);
        // An unidentified item has the icon of its guise, so that the icon does not tell what the item is.
        if (GuiseOf(message.Argument0) is { } guise) lite.gfxIconSymbol = Crc32.Of(guise.Code);
        return message.Answer(lite);
    }

    public int ReadCreatureDataInfoLite(in Message message)
    {
        var creature = (dg.creature.DataInfo)Row(typeof(dg.creature.DataInfo), message.Argument0);
        var lite = creature.CopyTo(new KorvoCreatureDataInfoLite());
        // DefSkills contains the four own skills of the character, and after them the skill of its rank.
        creature.DefSkills.CopyTo(lite.aSkills, 0);
        bool isAwakened = ((dg.creature.Flags)creature.Flags).HasFlag(dg.creature.Flags.FLAGS_AWAKEN);
        lite.awaken = (byte)(isAwakened ? 1 : 0);
        return message.Answer(lite);
    }

    /// <summary>Lists all pages of the help. A page without a parent belongs to the first list of the help.</summary>
    public int ReadHelpParameter(in Message message)
    {
        KorvoHelpParameter[] pages = [.. Tables.Rows<xd.Help.DataInfo>().Take(Const.ArrayLimit.HelpIndex).Select(HelpPage)];
        message.AnswerList(pages);
        return pages.Length;
    }

    static KorvoHelpParameter HelpPage(xd.Help.DataInfo row)
    {
        var page = new KorvoHelpParameter
        {
            index = row.index, parent = row.parent != 0 ? row.parent : Const.StringHash.LIST_TOP, messageId = row.messageId,
            progress = row.progress, number = (short)row.getNumber(), type = (byte)row.getType(),
        };
        // The client finds a page by its code, for which it uses the field "script".
        KorvoV8.SetStringToKorvoCharArray(Tables.Of<xd.Help.DataInfo>().CodeOf(row.index)!, page.script);
        return page;
    }

    public int GetSoundNameByCRC32(in Message message)
    {
        uint wanted = (uint)message.Argument0;
        var answer = new KorvoSoundName();
        if (core.Texts.Sounds.FirstOrDefault(name => Crc32.Of(name) == wanted) is { } found)
        {
            answer.index = wanted;
            answer.str.Text = found;
        }
        return message.Answer(answer);
    }

    public int ReadItemExplanationString(in Message message)
    {
        bool isUnidentified = GuiseOf(message.Argument0) != null;
        if (isUnidentified) return message.Answer(new KorvoExplanationString { index = (uint)message.Argument0 });
        return AnswerExplanation(message, MessageChannel.DatabaseItemExplanation, typeof(dg.item.DataInfo), Whereabouts.Of((uint)message.Argument0));
    }

    public int ReadSkillExplanationString(in Message message) =>
        AnswerExplanation(message, MessageChannel.DatabaseSkillExplanation, typeof(dg.skill.DataInfo));

    /// <summary>Replaces each creature's key in the message by the key of its resonance skill. If a creature has no such skill, its key stays.</summary>
    public int ReadResonanceSkillIndexList(in Message message)
    {
        foreach (ref uint word in message.Words.AsSpan())
            if (Tables.Row<dg.creature.DataInfo>(word) is { ResonanceSkill: not 0 and var skill }) word = skill;
        return message.Words.Length;
    }

    /// <summary>Answers with the name that the client can write over the icon of an item. It is the item's full name.</summary>
    public int ReadItemIconName(in Message message) => AnswerExplanation(message, MessageChannel.DatabaseItemName, typeof(dg.item.DataInfo));

    /// <param name="more">Lines to add below the text from the tables.</param>
    int AnswerExplanation(in Message message, int channel, Type row, IEnumerable<string>? more = null)
    {
        var answer = new KorvoExplanationString { index = (uint)message.Argument0 };
        if (Tables.Find(row)?.CodeOf(answer.index) is { } code && Tables.Texts.TryGetValue((channel, SymbolHash.Of(code)), out string? text))
            KorvoV8.SetStringToKorvoCharArray(string.Join('\n', [text, .. more ?? []]), answer.str);
        return message.Answer(answer);
    }

    // Calculate the id of a label from its letters, even if no row has this label.
    public int ConvertIndexByLabel24(in Message message) => (int)(Crc32.Of(LabelOf(message)) & 0xFFFFFF);
    public int ConvertIndexByLabel32(in Message message) => (int)Crc32.Of(LabelOf(message));
    // Calculate the id of a text, which the client calls "Zb". Ids of texts are made by SymbolHash, and all other ids by Crc32.
    public int ConvertIndexZbByLabel32(in Message message) => (int)SymbolHash.Of(LabelOf(message));
    public int ConvertIndexZbFnByLabel32(in Message message) => ConvertIndexZbByLabel32(message);

    static string LabelOf(in Message message) => KorvoV8.GetStringByKorvoCharArray(message.Read<KorvoConvertIndexParameter>().name);

    /// <summary>Returns 1 if a name contains forbidden letters. Names appear in other texts, so they must not contain markup.</summary>
    public int TestString(in Message message)
    {
        const string Markup = "<[{|";
        string name = KorvoV8.GetStringByKorvoCharArray(message.Read<KorvoTestStringParameter>().v);
        return name.Any(IsForbidden) ? 1 : 0;

        static bool IsForbidden(char letter)
        {
            bool isIcon = char.GetUnicodeCategory(letter) == UnicodeCategory.PrivateUse;
            return isIcon || char.IsControl(letter) || Markup.Contains(letter);
        }
    }
}
