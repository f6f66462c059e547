using System.Globalization;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>The small icons that may stand inside texts, by the tag that people write ("[M:HP]") and by the character that the game core sends.</summary>
public static partial class EmojiIconResources
{
    /// <summary>Stands in a shown text where an emoji is drawn.</summary>
    public const char PLACEMENT_CHAR = '\u3020';

    public sealed record EmojiInfo(string Tag, string SpriteName, Sprite? Sprite, char Word);

    static readonly Dictionary<string, EmojiInfo> infoByTag_ = [];
    static readonly Dictionary<char, EmojiInfo> infoByChar_ = [];

    public static IReadOnlyDictionary<string, EmojiInfo> InfoByTag => infoByTag_;
    public static IReadOnlyDictionary<char, EmojiInfo> InfoByChar => infoByChar_;

    /// <summary>The one picture that holds all emoji.</summary>
    public static Texture EmojiTexture { get; private set; } = Texture.White;

    /// <summary>Fills the table. Texts shown before that keep their tags as they are written.</summary>
    public static void LoadEmojiIcons()
    {
        var bundle = Bundles.Load("EmojiIcon");
        foreach (var line in ParseTsv(Data))
        {
            if (line is not [var tag, { Length: > 0 } code, { Length: > 0 } sprite, ..]) continue;
            string name = sprite.Replace("emoji", "Emoji");
            char word = (char)int.Parse(code.Replace("0x", ""), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
            var info = new EmojiInfo(tag.Replace("M:", ""), name, bundle.Find<Sprite>(name), word);
            infoByTag_[info.Tag] = infoByChar_[word] = info;
        }
        EmojiTexture = bundle.Find<Sprite>("Emoji_hp")?.Texture ?? Texture.White;
    }

    /// <summary>Lines of fields parted by commas; empty lines are left out.</summary>
    public static List<List<string>> ParseTsv(string data) =>
        [.. data.Split('\n').Where(line => line != "").Select(line => line.Split(',').Select(field => field.Trim()).ToList())];
}
