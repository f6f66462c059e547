using System.Runtime.InteropServices;
using System.Text;

namespace Quorlane.Client.Native;

// Reads texts from the core, which inserts values into their tags.
public partial class Bind
{
    public static string KorvoCall_XStringFormatTag(XString.ID id, KorvoXStringTag[]? tags)
    {
        lock (apilock)
        {
            int requestLength = new KorvoXStringID(id.idValue, id.channel).ExportToKorvoV8Stream(korvoBufferV8, WriteTags(tags));
            return ReadText(KorvoCall_XStringFormatTagID__(korvoBufferV8, requestLength));
        }
    }

    public static string KorvoCall_XStringFormatTag(string instr, KorvoXStringTag[]? tags, bool decodeflag = false)
    {
        lock (apilock)
        {
            int requestLength = KorvoV8.ExportStringToKorvoV8Stream(korvoBufferV8, WriteTags(tags), instr);
            return ReadText(KorvoCall_XStringFormatTag__(korvoBufferV8, requestLength, decodeflag));
        }
    }

    /// <summary>Returns an internal name that players never see, such as that of a sound or a picture.</summary>
    public static string KorvoCall_XAsciiGetString(XAscii.ID id)
    {
        lock (apilock)
        {
            // An XAscii is an internal name, such as that of a sound. The same buffer carries its id to the core, and the name back.
            int requestLength = new KorvoXAsciiID(id.idValue, id.channel).ExportToKorvoV8Stream(korvoBufferV8, 0);
            int nameLength = Math.Max(0, KorvoCall_XAsciiGetString__(korvoBufferV8, requestLength));
            return Encoding.Latin1.GetString(MemoryMarshal.AsBytes(korvoBufferV8.AsSpan())[..nameLength]);
        }
    }

    static int WriteTags(KorvoXStringTag[]? tags) => KorvoV8.ExportToKorvoV8StreamLoop(korvoBufferV8, tags ?? [], 0);

    static string ReadText(int length) => new(MemoryMarshal.Cast<uint, char>(korvoBufferV8)[..Math.Max(0, length)]);

    /// <summary>Sets the current date, which the core needs for texts such as "in 3 days".</summary>
    public static partial int KorvoCall_SetBaseTimeForFormatTag(int yy, int mm, int dd, int hh, int mn, int ss);
    private static partial int KorvoCall_XStringFormatTagID__(uint[] sendv8buff, int bytebuffsize);
    private static partial int KorvoCall_XStringFormatTag__(uint[] sendv8buff, int bytebuffsize, bool decodeflag);
    private static partial int KorvoCall_XAsciiGetString__(uint[] sendv8buff, int bytebuffsize);
}
