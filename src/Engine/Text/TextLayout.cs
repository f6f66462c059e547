using System.Numerics;

namespace Quorlane.Engine;

public enum TextAlign
{
    Left, Center, Right,

    /// <summary>Centred like a notice as long as every line fits, else from the left like a page.</summary>
    Auto,
}

public enum TextPlace { Top, Middle, Bottom }

/// <summary>How a text is to be set.</summary>
public readonly record struct TextSettings(Font Font, float Size, Color Color)
{
    public float LineSpacing { get; init; } = 1;
    public TextAlign Align { get; init; }
    public TextPlace Place { get; init; }
    public bool Wrap { get; init; } = true;
    public bool Rich { get; init; } = true;

    /// <summary>A character that keeps a square free for an icon: its quad spans the square and shows nothing.</summary>
    public char? IconPlace { get; init; }
}

/// <summary>Breaks a text into lines and places its characters, one quad for each UTF-16 unit, also for those that show nothing.</summary>
public sealed class TextLayout
{
    /// <summary>Height of a line, and of the part of it above the baseline, for a font size of 1.</summary>
    const float LineHeight = 1.3f, Baseline = 1.02f;

    /// <summary>Room on the line for an icon, which is a square of the font's size.</summary>
    const float IconRoom = 1.12f;

    /// <summary>Characters that no line begins with, and that none ends with.</summary>
    const string NeverFirst = " 、。，．・：；？！!?,.:;)]}」』】〉》）ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々…";
    const string NeverLast = "([{「『【〈《（";

    /// <summary>So many characters a line may be shorter, for the sake of whole words, and more if it would end within one.</summary>
    const float Reach = 5, Further = 3;

    /// <summary>Between two kanji these mostly join a word, as in 組み合わせ, and these begin one.</summary>
    const string Joints = "みりきしちびぎけせめれべえげわ", Prefixes = "おご";

    /// <summary>What looks like a particle, and goes on.</summary>
    static readonly string[] inWords = ["がり", "がる", "がっ", "がら", "がれ", "がん", "がとう", "ので", "のに", "はず", "はじ", "へん"];

    /// <summary>What a break is worth where a word mostly begins.</summary>
    const int AtWord = 2;

    readonly List<(int Start, int End, float Width)> lines = [];
    string text = "";
    TextSettings settings;
    uint?[] colors = [];

    /// <summary>Width of the widest line, and the height of all.</summary>
    public Vector2 Extent { get; private set; }

    /// <summary>Where each line begins and ends in the text, and its width.</summary>
    public IReadOnlyList<(int Start, int End, float Width)> Lines => lines;

    public void Set(string newText, TextSettings newSettings, float width)
    {
        text = newText;
        settings = newSettings;
        colors = settings.Rich ? RichText.Read(text, settings.Color) : RichText.Plain(text, settings.Color);
        bool isWhole = BreakLines(settings.Wrap && width > 0 ? width : float.MaxValue);
        if (settings.Align == TextAlign.Auto) settings = settings with { Align = isWhole ? TextAlign.Center : TextAlign.Left };
        float widest = 0;
        foreach (var line in lines) widest = MathF.Max(widest, line.Width);
        Extent = new(widest, lines.Count * LinePitch);
    }

    float LinePitch => settings.Size * LineHeight * settings.LineSpacing;

    /// <summary>Adds four vertices for each unit of the text, and four more at the end of it.</summary>
    /// <param name="density">Pixels for one virtual unit; characters are drawn for exactly that.</param>
    public void AddQuads(List<QuadVertex> into, Vector2 min, Vector2 size, float density)
    {
        int pixels = Math.Max(1, (int)MathF.Round(settings.Size * density));
        float y = Top(min, size) - (LinePitch - settings.Size * LineHeight) / 2;
        int next = 0;
        foreach (var line in lines)
        {
            float x = Left(min, size, line.Width);
            for (; next < line.Start; next++) AddEmpty(into, x, y);
            for (; next < line.End; next++)
            {
                if (colors[next] is not { } color || CharacterAt(next) is not { } character) { AddEmpty(into, x, y); continue; }
                if (character == settings.IconPlace) AddSquare(into, x, y - (LineHeight - 1) / 2 * settings.Size);
                else AddGlyph(into, character, x, y - Baseline * settings.Size, pixels, color, density);
                x += Advance(character) * settings.Size;
            }
            y -= LinePitch;
        }
        for (; next <= text.Length; next++) AddEmpty(into, min.X, y);
    }

    /// <summary>Where the caret stands before the unit of that index: the middle of its line.</summary>
    public Vector2 CaretAt(int index, Vector2 min, Vector2 size)
    {
        float y = Top(min, size);
        for (int i = 0; i < lines.Count; i++, y -= LinePitch)
        {
            if (index > lines[i].End && i < lines.Count - 1) continue;
            return new(Left(min, size, lines[i].Width) + Measure(lines[i].Start, index), y - LinePitch / 2);
        }
        return new(Left(min, size, 0), y - LinePitch / 2);
    }

    float Top(Vector2 min, Vector2 size) => settings.Place switch
    {
        TextPlace.Top => min.Y + size.Y,
        TextPlace.Middle => min.Y + (size.Y + Extent.Y) / 2,
        _ => min.Y + Extent.Y,
    };

    float Left(Vector2 min, Vector2 size, float width) => settings.Align switch
    {
        TextAlign.Left => min.X,
        TextAlign.Center => min.X + (size.X - width) / 2,
        _ => min.X + size.X - width,
    };

    void AddGlyph(List<QuadVertex> into, int character, float x, float baseline, int pixels, uint color, float density)
    {
        var glyph = settings.Font.FileFor(character) is { } file ? GlyphAtlas.Get(file, character, pixels) : default;
        if (glyph.Width == 0) { AddEmpty(into, x, baseline); return; }
        // Fonts made for Latin text too draw these dots on the baseline; in Japanese they stand at half height.
        if (character == '…') baseline += 0.32f * settings.Size;
        // Whole pixels keep small characters sharp.
        float left = (MathF.Round(x * density) + glyph.Left) / density;
        float top = (MathF.Round(baseline * density) + glyph.Top) / density;
        float right = left + glyph.Width / density, bottom = top - glyph.Height / density;
        into.Add(new(left, top, glyph.UvFrom, color));
        into.Add(new(left, bottom, new(glyph.UvFrom.X, glyph.UvTo.Y), color));
        into.Add(new(right, bottom, glyph.UvTo, color));
        into.Add(new(right, top, new(glyph.UvTo.X, glyph.UvFrom.Y), color));
    }

    void AddSquare(List<QuadVertex> into, float left, float top)
    {
        left += (IconRoom - 1) / 2 * settings.Size;
        float right = left + settings.Size, bottom = top - settings.Size;
        into.Add(new(left, top, Vector2.Zero, 0));
        into.Add(new(left, bottom, Vector2.Zero, 0));
        into.Add(new(right, bottom, Vector2.Zero, 0));
        into.Add(new(right, top, Vector2.Zero, 0));
    }

    static void AddEmpty(List<QuadVertex> into, float x, float y)
    {
        for (int i = 0; i < 4; i++) into.Add(new(x, y, Vector2.Zero, 0));
    }

    /// <summary>The character that begins at a unit; none for the second half of a pair and for control characters.</summary>
    int? CharacterAt(int index)
    {
        char unit = text[index];
        if (char.IsLowSurrogate(unit) || char.IsControl(unit)) return null;
        return char.IsHighSurrogate(unit) && index + 1 < text.Length ? char.ConvertToUtf32(unit, text[index + 1]) : unit;
    }

    float Measure(int start, int end)
    {
        float width = 0;
        for (int i = start; i < Math.Min(end, text.Length); i++) width += WidthAt(i);
        return width;
    }

    float WidthAt(int index) =>
        colors[index] != null && CharacterAt(index) is { } character ? Advance(character) * settings.Size : 0;

    float Advance(int character) => character == settings.IconPlace ? IconRoom : settings.Font.Advance(character);

    /// <summary>True when no line had to be broken.</summary>
    bool BreakLines(float room)
    {
        lines.Clear();
        bool isWhole = true;
        for (int start = 0, end; start <= text.Length; start = end + 1)
        {
            end = text.IndexOf('\n', start) is >= 0 and var feed ? feed : text.Length;
            int first = lines.Count;
            Fill(start, end, room, 0);
            if (lines.Count == first + 1) continue;
            isWhole = false;
            // Words stay whole where that takes no more lines.
            var full = lines[first..];
            lines.RemoveRange(first, full.Count);
            Fill(start, end, room, Reach * settings.Size);
            if (lines.Count <= first + full.Count) continue;
            lines.RemoveRange(first, lines.Count - first);
            lines.AddRange(full);
        }
        return isWhole;
    }

    /// <param name="reach">How much shorter a line may be for a better break.</param>
    void Fill(int start, int end, float room, float reach)
    {
        int lastBreak = -1;
        float width = 0, widthAtBreak = 0;
        for (int i = start; i < end; i++)
        {
            float own = WidthAt(i);
            if (i > start && CanBreakBefore(i))
            {
                lastBreak = i;
                widthAtBreak = width;
            }
            if (width + own > room + 0.01f && i > start && colors[i] != null && text[i] != ' ')
            {
                if (lastBreak <= start)
                {
                    lastBreak = i;
                    widthAtBreak = width;
                }
                else (lastBreak, widthAtBreak) = BestBreak(start, lastBreak, widthAtBreak, MathF.Min(reach, widthAtBreak / 2));
                lines.Add((start, lastBreak, widthAtBreak));
                start = lastBreak;
                width -= widthAtBreak;
                lastBreak = -1;
            }
            width += own;
        }
        EndParagraph(start, end, width, room);
    }

    /// <summary>Of the places shortly before the end of a full line, that which splits nothing.</summary>
    (int Break, float Width) BestBreak(int start, int last, float width, float reach)
    {
        int best = WorthOfBreak(last);
        var found = (last, width);
        float least = width - reach;
        for (int i = last - 1; i > start && (width -= WidthAt(i)) >= (best > 0 ? least : least - reach * Further / Reach); i--)
            if (CanBreakBefore(i) && WorthOfBreak(i) is var worth && worth > best)
            {
                best = worth;
                found = (i, width);
            }
        return found;
    }

    /// <summary>A few characters that would stand alone on the last line get the word before them for company.</summary>
    void EndParagraph(int start, int end, float width, float room)
    {
        const int Few = 4;
        if (lines.Count > 0 && lines[^1] is var before && before.End == start && start > before.Start && width > 0 && width < Few * settings.Size)
        {
            int word = start - 1;
            while (word > before.Start && !BeginsWord(word)) word--;
            float moved = Measure(word, start);
            // The last character of a long word gets at least another one, where one is left before it.
            if (start - 1 > before.Start && moved >= before.Width / 2 && width < 1.5f * settings.Size && !BeginsWord(start) && CanBreakBefore(start - 1))
                moved = Measure(word = start - 1, start);
            if (moved < before.Width / 2 && width + moved <= room)
            {
                lines[^1] = (before.Start, word, before.Width - moved);
                start = word;
                width += moved;
            }
        }
        lines.Add((start, end, width));
    }

    bool CanBreakBefore(int index)
    {
        char before = text[index - 1], after = text[index];
        if (NeverFirst.Contains(after) || NeverLast.Contains(before) || char.IsLowSurrogate(after)) return false;
        return before == ' ' || IsWide(before) || IsWide(after);
    }

    bool BeginsWord(int index) => CanBreakBefore(index) && WorthOfBreak(index) >= AtWord;

    /// <summary>In Japanese a word mostly begins behind a comma or dot or where hiragana end, and perhaps behind what is mostly a particle.</summary>
    int WorthOfBreak(int index) => text[index - 1] switch
    {
        '、' or '。' or '！' or '？' or '・' or ' ' => AtWord + 1,
        var before when !IsHiragana(before) => 0,
        _ when !IsHiragana(text[index]) => IsJoint(index) ? 0 : AtWord,
        _ when IsPrefix(index) => AtWord,
        _ when inWords.Any(word => string.CompareOrdinal(text, index - 1, word, 0, word.Length) == 0) => 0,
        'は' or 'が' or 'の' or 'を' or 'へ' => 1,
        _ => 0,
    };

    /// <summary>The word goes on with the next kanji.</summary>
    bool IsJoint(int index) => IsPrefix(index - 1) || index > 1 && IsKanji(text[index]) && IsKanji(text[index - 2]) && text[index - 2] != '少' && Joints.Contains(text[index - 1]);

    bool IsPrefix(int index) => Prefixes.Contains(text[index]) && index + 1 < text.Length && IsKanji(text[index + 1]);

    static bool IsKanji(char unit) => unit is >= '一' and <= '鿿' or '々';
    static bool IsHiragana(char unit) => unit is >= 'ぁ' and <= 'ゟ';

    /// <summary>Japanese text breaks between any two characters, Latin text only between words.</summary>
    static bool IsWide(char unit) => unit >= 0x2E80;
}
