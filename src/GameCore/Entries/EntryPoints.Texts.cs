using System.Runtime.InteropServices;
using System.Text;
using System.Text.Unicode;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore;

// Functions that insert values into texts. A 32-bit element of a buffer holds two UTF-16 or four ASCII characters.
public static partial class EntryPoints
{
    /// <summary>The ids of the tables of texts, in the order of <see cref="OldAPI.CommonTextType"/>.</summary>
    static readonly int[] commonTables =
    [
        MessageChannel.Common, MessageChannel.DatabaseItemName, MessageChannel.DatabaseDungeonName, MessageChannel.DatabaseWorldAreaName,
        MessageChannel.DatabaseWorldName, MessageChannel.DatabaseCreatureName, MessageChannel.DatabaseItemExplanation,
        MessageChannel.DatabaseSkillExplanation, MessageChannel.DatabaseSynthItemRecipeString,
    ];

    public static int KorvoCall_SetBaseTimeForFormatTag(int yy, int mm, int dd, int hh, int mn, int ss)
    {
        Core.Formatter.BaseTime = new(yy, mm, dd, hh, mn, ss);
        return 0;
    }

    public static int KorvoCall_XStringFormatTagID__(uint[] sendv8buff, int bytebuffsize)
    {
        var tags = ReadTags(sendv8buff, out int position);
        var id = new KorvoXStringID();
        id.ImportFromKorvoV8Stream(sendv8buff, position);
        return Format(sendv8buff, Core.Texts.Text(id.channel, id.idValue), tags);
    }

    public static int KorvoCall_XStringFormatTag__(uint[] sendv8buff, int bytebuffsize, bool decodeflag)
    {
        var tags = ReadTags(sendv8buff, out int position);
        int length = (int)sendv8buff[position];
        string text = new(Letters(sendv8buff.AsSpan(position + 1))[..length]);
        return Format(sendv8buff, text, tags);
    }

    public static int KorvoCall_XAsciiGetString__(uint[] sendv8buff, int bytebuffsize)
    {
        var id = new KorvoXAsciiID();
        id.ImportFromKorvoV8Stream(sendv8buff, 0);
        return Encoding.ASCII.GetBytes(Core.Texts.Word(id.channel, id.idValue), MemoryMarshal.AsBytes(sendv8buff.AsSpan()));
    }

    /// <summary>Writes a text without placeholders into the buffer. If the text is too long, it is cut off between two letters.</summary>
    public static void TextPool_GetCommonText(int unitId, byte[] buffer, int length, int textType)
    {
        // The buffer begins with two numbers: how many bytes are reserved for the text, and how many it uses. Both are the same here.
        const int HeadBytes = 2 * sizeof(int);
        string text = Core.Texts.Text(commonTables[textType], (uint)unitId);
        Utf8.FromUtf16(text, buffer.AsSpan(HeadBytes, length - HeadBytes), out _, out int textBytes);
        int reservedBytes = textBytes;
        MemoryMarshal.Write(buffer, reservedBytes);
        MemoryMarshal.Write(buffer.AsSpan(sizeof(int)), textBytes);
    }

    /// <summary>Reads the values that are to be inserted into a text.</summary>
    /// <param name="end">The position after the last value.</param>
    static KorvoXStringTag[] ReadTags(uint[] words, out int end)
    {
        var tags = ABS_UTIL.NewArray<KorvoXStringTag>((int)words[0]);
        end = 1;
        foreach (var tag in tags) end = tag.ImportFromKorvoV8Stream(words, end);
        return tags;
    }

    /// <summary>Replaces the placeholders in a text, and writes it to the buffer. Returns its length in letters.</summary>
    static int Format(uint[] buffer, string text, KorvoXStringTag[] tags)
    {
        text = Core.Formatter.Format(text, tags);
        text.CopyTo(Letters(buffer));
        return text.Length;
    }

    static Span<char> Letters(Span<uint> words) => MemoryMarshal.Cast<uint, char>(words);
}
