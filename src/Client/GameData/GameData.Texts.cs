using System.Text.RegularExpressions;
using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client;

/// <summary>The one door to the rules and texts of the game.</summary>
public sealed partial class GameData : Singleton<GameData>
{
    Dictionary<uint, string>? commonTexts;

    [Pending]
    public string GetCommonText(MESSAGE_MD_COMMON textId)
    {
        commonTexts ??= ReadCommonTexts();
        if (commonTexts.TryGetValue((uint)textId, out string? text)) return text;
        Log.WarnOnce($"There is no common text {textId}.");
        return textId.ToString();
    }

    /// <summary>Puts the values in place of "{name}".</summary>
    [Pending]
    public string GetStringFormatTag(XString.ID stringId, KorvoXStringTag[] tags) =>
        TagInText().Replace(GetCommonText((MESSAGE_MD_COMMON)stringId.idValue), found =>
            tags.FirstOrDefault(tag => tag.ha == XString.GetStringHash(found.Groups[1].Value)) is { } tag ? ValueOf(tag) : found.Value);

    /// <summary>The moment from which later texts count, as in "in 3 days".</summary>
    [Pending]
    public void SetBaseTimeForFormatTag(DateTime time) { }

    static string ValueOf(KorvoXStringTag tag) => tag.str[0] == 0 ? tag.digitValue.ToString() : KorvoV8.GetStringByKorvoCharArray(tag.str);

    [GeneratedRegex(@"\{(\w+)\}")]
    private static partial Regex TagInText();

    static Dictionary<uint, string> ReadCommonTexts()
    {
        var texts = new Dictionary<uint, string>();
        foreach (string line in Bundles.Find<TextAsset>("texts/Common")?.Text.Split('\n') ?? [])
            if (line.Split('\t') is [var name, var text]) texts[XString.GetStringHash(name)] = text.TrimEnd('\r').Replace("\\n", "\n");
        return texts;
    }
}
