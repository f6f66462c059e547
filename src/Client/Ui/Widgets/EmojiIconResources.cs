using System.Globalization;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>All emoji. Texts contain tags for them, such as "[M:HP]", or special characters if they come from the game core.</summary>
public static partial class EmojiIconResources
{
    /// <summary>The placeholder for an emoji in the text that is drawn. The emoji is drawn at its position.</summary>
    public const char PLACEMENT_CHAR = '\u3020';

    public sealed record EmojiInfo(string Tag, string SpriteName, Sprite? Sprite, char Word);

    static readonly Dictionary<string, EmojiInfo> infoByTag_ = [];
    static readonly Dictionary<char, EmojiInfo> infoByChar_ = [];

    public static IReadOnlyDictionary<string, EmojiInfo> InfoByTag => infoByTag_;
    public static IReadOnlyDictionary<char, EmojiInfo> InfoByChar => infoByChar_;

    /// <summary>The texture that contains all emoji.</summary>
    public static Texture EmojiTexture { get; private set; } = Texture.White;

    /// <summary>Loads all emoji. Until then, texts show the tags instead of emoji, and are not redrawn afterwards.</summary>
    public static void LoadEmojiIcons()
    {
        var bundle = Bundles.Load("EmojiIcon");
        foreach (var line in ParseTsv(Data))
        {
            // A line contains a tag, the code of a character and the name of a sprite. Skip incomplete lines.
            bool isComplete = line.Count >= 3 && line[1] != "" && line[2] != "";
            if (!isComplete) continue;
            string tag = line[0];
            string code = line[1];
            string sprite = line[2];
            string name = sprite.Replace("emoji", "Emoji");
            char character = (char)int.Parse(code.Replace("0x", ""), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
            var info = new EmojiInfo(tag.Replace("M:", ""), name, bundle.Find<Sprite>(name), character);
            infoByTag_[info.Tag] = info;
            infoByChar_[character] = info;
        }
        EmojiTexture = bundle.Find<Sprite>("Emoji_hp")?.Texture ?? Texture.White;
    }

    /// <summary>Splits a text into lines of fields, without empty lines. Despite the name, commas separate the fields, not tabs.</summary>
    public static List<List<string>> ParseTsv(string data) =>
        [.. data.Split('\n').Where(line => line != "").Select(line => line.Split(',').Select(field => field.Trim()).ToList())];
}
