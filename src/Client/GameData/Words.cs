using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client;

/// <summary>Returns the texts that players read, from content/texts. An argument such as ("num", 3) replaces the tag "num" in a text.</summary>
public static class Words
{
    /// <summary>Returns a text for the title screen. These texts are available before the game core has started.</summary>
    public static string Of(MESSAGE_MD_BOOTSTRAP id, params KorvoXStringTag[] tags) => SkMessage.GetXString(id, tags);

    public static string Of(MESSAGE_MD_COMMON id, params KorvoXStringTag[] tags) => Of(new XString.ID(id), tags);
    public static string Of(MESSAGE_MD_DUNGEON id, params KorvoXStringTag[] tags) => Of(new XString.ID(id), tags);
    public static string Of(XString.ID id, params KorvoXStringTag[]? tags) => Bind.KorvoCall_XStringFormatTag(id, tags);

    /// <summary>Returns a random line of a text, for remarks that would otherwise be repeated often.</summary>
    /// <param name="last">The line that was shown last. It is only repeated if there is no other.</param>
    public static string GetRandomLine(XString.ID id, string last = "")
    {
        string[] lines = [.. Of(id).Split('\n').Where(line => line != last).DefaultIfEmpty(last)];
        return lines[Fate.Dice().Next(lines.Length)];
    }

    /// <summary>Inserts values for the tags in a text that comes from a script.</summary>
    public static string Fill(string text, params KorvoXStringTag[] tags) => Bind.KorvoCall_XStringFormatTag(text, tags);

    /// <summary>Returns a text that players do not see, such as the name of a sound or a part of a picture's name.</summary>
    public static string Plain(XAscii.ID id) => Bind.KorvoCall_XAsciiGetString(id);

    /// <summary>Sets the reference time for relative times, such as "in 3 days", in all following texts.</summary>
    public static void SetReferenceTime(DateTime time) =>
        Bind.KorvoCall_SetBaseTimeForFormatTag(time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second);

    /// <summary>Turns full-width letters and digits, as Japanese keyboards write them, into ASCII.</summary>
    public static string ToHalfWidth(string written)
    {
        return string.Concat(written.Select(ToAscii));

        static char ToAscii(char letter)
        {
            bool isFullWidth = letter is >= '！' and <= '～';
            return isFullWidth ? (char)(letter - '！' + '!') : letter;
        }
    }
}
