using Quorlane.Client.Backend;
using Quorlane.Client.Native;

namespace Quorlane.Client;

/// <summary>What players read. The words live in content/texts, and tags such as ("num", 3) fill them.</summary>
public static class Words
{
    /// <summary>These are there even before the game core has started.</summary>
    public static string Of(MESSAGE_MD_BOOTSTRAP id, params KorvoXStringTag[] tags) => SkMessage.GetXString(id, tags);

    public static string Of(MESSAGE_MD_COMMON id, params KorvoXStringTag[] tags) => Of(new XString.ID(id), tags);
    public static string Of(MESSAGE_MD_DUNGEON id, params KorvoXStringTag[] tags) => Of(new XString.ID(id), tags);
    public static string Of(XString.ID id, params KorvoXStringTag[]? tags) => Bind.KorvoCall_XStringFormatTag(id, tags);

    /// <summary>One line of a text, by chance, for what would be said again and again.</summary>
    /// <param name="last">What was said just before; another line follows, if there is one.</param>
    public static string OneOf(XString.ID id, string last = "")
    {
        string[] lines = [.. Of(id).Split('\n').Where(line => line != last).DefaultIfEmpty(last)];
        return lines[Fate.Dice().Next(lines.Length)];
    }

    /// <summary>A text of a script, in which tags stand for values.</summary>
    public static string Fill(string text, params KorvoXStringTag[] tags) => Bind.KorvoCall_XStringFormatTag(text, tags);

    /// <summary>A word that only the game reads, such as the name of a sound or a part of a picture's name.</summary>
    public static string Plain(XAscii.ID id) => Bind.KorvoCall_XAsciiGetString(id);

    /// <summary>The moment from which the next text counts, as in "in 3 days".</summary>
    public static void CountFrom(DateTime time) =>
        Bind.KorvoCall_SetBaseTimeForFormatTag(time.Year, time.Month, time.Day, time.Hour, time.Minute, time.Second);

    /// <summary>What a player has written, with the letters and digits narrow that a keyboard for Japanese makes wide.</summary>
    public static string Narrow(string written) => string.Concat(written.Select(letter => letter is >= '！' and <= '～' ? (char)(letter - '！' + '!') : letter));
}
