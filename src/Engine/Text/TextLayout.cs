using System.Numerics;

namespace Quorlane.Engine;

public enum TextAlign
{
    Left, Center, Right,

    /// <summary>Centred if each paragraph fits into one line, otherwise from the left.</summary>
    Auto,
}

public enum TextPlace { Top, Middle, Bottom }

/// <summary>How a text is displayed.</summary>
public readonly record struct TextSettings(Font Font, float Size, Color Color)
{
    public float LineSpacing { get; init; } = 1;
    public TextAlign Align { get; init; }
    public TextPlace Place { get; init; }
    public bool Wrap { get; init; } = true;
    public bool Rich { get; init; } = true;

    /// <summary>The character for which the layout leaves room for an icon; null if there are no icons.</summary>
    public char? IconPlace { get; init; }
}

/// <summary>Breaks a text into lines and places its characters.</summary>
public sealed class TextLayout
{
    /// <summary>The height of a line, relative to the font size.</summary>
    const float LineHeight = 1.3f;
    /// <summary>The distance from the top of a line to its baseline, relative to the font size.</summary>
    const float Baseline = 1.02f;

    /// <summary>The width that an icon takes on the line, relative to the font size. The icon itself is a square of the font size.</summary>
    const float IconPlaceWidth = 1.12f;

    /// <summary>Characters that no line may begin with.</summary>
    const string NeverFirst = " 、。，．・：；？！!?,.:;)]}」』】〉》）ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々…";
    /// <summary>Characters that no line may end with.</summary>
    const string NeverLast = "([{「『【〈《（";

    /// <summary>How many characters a line may be shorter than possible, so that it ends at a better place, such as between two words.</summary>
    const float MaxUnusedCharacters = 5;
    /// <summary>Added to <see cref="MaxUnusedCharacters"/> if the line would otherwise split a word.</summary>
    const float ExtraCharactersForWholeWord = 3;

    /// <summary>Hiragana that usually join the kanji before and after them into one word, as in 組み合わせ.</summary>
    const string Joints = "みりきしちびぎけせめれべえげわ";
    /// <summary>Hiragana that usually begin a word if a kanji follows them.</summary>
    const string Prefixes = "おご";

    /// <summary>Sequences that begin like a particle but are a part of a word. A line should not end after their first character.</summary>
    static readonly string[] inWords = ["がり", "がる", "がっ", "がら", "がれ", "がん", "がとう", "ので", "のに", "はず", "はじ", "へん"];

    /// <summary>The places where a line can end, from the worst to the best.</summary>
    enum BreakQuality
    {
        /// <summary>The line ends within a word, which is split.</summary>
        SplitsWord,
        /// <summary>The line ends after は or another character that is usually a grammatical particle.</summary>
        AfterParticle,
        /// <summary>The line ends before a character that usually begins a word.</summary>
        BeforeWord,
        /// <summary>The line ends after a punctuation mark or a space.</summary>
        AfterPunctuation,
    }

    readonly List<(int Start, int End, float Width)> lines = [];
    string text = "";
    TextSettings settings;
    uint?[] colors = [];

    /// <summary>The width of the widest line, and the height of all lines together.</summary>
    public Vector2 Extent { get; private set; }

    /// <summary>For each line, the indexes in the text at which it begins and ends, and its width.</summary>
    public IReadOnlyList<(int Start, int End, float Width)> Lines => lines;

    /// <summary>Breaks a text into lines.</summary>
    /// <param name="width">The width into which the lines have to fit; 0 for no limit.</param>
    public void Set(string newText, TextSettings newSettings, float width)
    {
        text = newText;
        settings = newSettings;
        colors = settings.Rich ? RichText.Read(text, settings.Color) : RichText.Plain(text, settings.Color);
        bool hasLimit = settings.Wrap && width > 0;
        bool hasOneLinePerParagraph = BreakLines(maxWidth: hasLimit ? width : float.MaxValue);
        var automaticAlign = hasOneLinePerParagraph ? TextAlign.Center : TextAlign.Left;
        if (settings.Align == TextAlign.Auto) settings = settings with { Align = automaticAlign };
        float widest = 0;
        foreach (var line in lines) widest = MathF.Max(widest, line.Width);
        Extent = new(widest, lines.Count * LinePitch);
    }

    /// <summary>The distance from one line to the next.</summary>
    float LinePitch => settings.Size * LineHeight * settings.LineSpacing;

    /// <summary>Adds a quad of four vertices for each char of the text, and an invisible one for its end.</summary>
    /// <param name="min">The lower left corner of the rectangle that contains the text.</param>
    /// <param name="density">How many pixels of the screen one unit of the layout has.</param>
    public void AddQuads(List<QuadVertex> into, Vector2 min, Vector2 size, float density)
    {
        int fontPixels = Math.Max(1, (int)MathF.Round(settings.Size * density));
        // Half of the extra space between two lines is above each line, and half is below it. The y axis points up.
        float spaceAboveLine = (LinePitch - settings.Size * LineHeight) / 2;
        float lineTop = Top(min, size) - spaceAboveLine;
        // Invisible chars, such as tags, get an empty quad, so that each char of the text has the same index as its quad.
        int index = 0;
        foreach (var line in lines)
        {
            float x = Left(min, size, line.Width);
            for (; index < line.Start; index++) AddEmptyQuad(into, x, lineTop);
            for (; index < line.End; index++)
            {
                float width = AddChar(into, index, x, lineTop, fontPixels, density);
                x += width;
            }
            lineTop -= LinePitch;
        }
        // Add empty quads for the chars after the last line, such as a line break, and one more for the end of the text.
        for (; index <= text.Length; index++) AddEmptyQuad(into, min.X, lineTop);
    }

    /// <summary>Adds the quad for the char at an index. Returns the width that the char takes on the line; 0 if it is invisible.</summary>
    float AddChar(List<QuadVertex> into, int index, float x, float lineTop, int fontPixels, float density)
    {
        // Tags are invisible, and so have no colour. Control characters are invisible, too.
        if (colors[index] is not { } color || CharacterAt(index) is not { } character)
        {
            AddEmptyQuad(into, x, lineTop);
            return 0;
        }
        // An icon is as high as the font size, and stands in the middle of the line.
        float iconTop = lineTop - (LineHeight - 1) / 2 * settings.Size;
        float baseline = lineTop - Baseline * settings.Size;
        if (character == settings.IconPlace) AddIconPlaceholder(into, x, iconTop);
        else AddGlyph(into, character, x, baseline, fontPixels, color, density);
        return Advance(character) * settings.Size;
    }

    /// <summary>Returns where the text cursor stands before the char with the given index, at half the height of its line.</summary>
    public Vector2 CaretAt(int index, Vector2 min, Vector2 size)
    {
        float y = Top(min, size);
        for (int i = 0; i < lines.Count; i++, y -= LinePitch)
        {
            bool isInLaterLine = index > lines[i].End && i < lines.Count - 1;
            if (isInLaterLine) continue;
            return new(Left(min, size, lines[i].Width) + Measure(lines[i].Start, index), y - LinePitch / 2);
        }
        return new(Left(min, size, 0), y - LinePitch / 2);
    }

    /// <summary>Returns the upper edge of the text.</summary>
    float Top(Vector2 min, Vector2 size) => settings.Place switch
    {
        TextPlace.Top => min.Y + size.Y,
        TextPlace.Middle => min.Y + (size.Y + Extent.Y) / 2,
        _ => min.Y + Extent.Y,
    };

    /// <summary>Returns the left edge of a line.</summary>
    float Left(Vector2 min, Vector2 size, float width) => settings.Align switch
    {
        TextAlign.Left => min.X,
        TextAlign.Center => min.X + (size.X - width) / 2,
        _ => min.X + size.X - width,
    };

    void AddGlyph(List<QuadVertex> into, int character, float x, float baseline, int fontPixels, uint color, float density)
    {
        var glyph = settings.Font.FileFor(character) is { } file ? GlyphAtlas.Get(file, character, fontPixels) : default;
        if (glyph.Width == 0)
        {
            AddEmptyQuad(into, x, baseline);
            return;
        }
        // Raise the ellipsis to half the height of the line, as is usual in Japanese.
        const float Rise = 0.32f;
        if (character == '…') baseline += Rise * settings.Size;
        // Round the position to whole pixels, so that small characters stay sharp.
        float left = (MathF.Round(x * density) + glyph.Left) / density;
        float top = (MathF.Round(baseline * density) + glyph.Top) / density;
        AddQuad(into, glyph, left, top, color, density);
    }

    static void AddQuad(List<QuadVertex> into, Glyph glyph, float left, float top, uint color, float density)
    {
        float right = left + glyph.Width / density;
        float bottom = top - glyph.Height / density;
        into.Add(new(left, top, glyph.UvFrom, color));
        into.Add(new(left, bottom, new(glyph.UvFrom.X, glyph.UvTo.Y), color));
        into.Add(new(right, bottom, glyph.UvTo, color));
        into.Add(new(right, top, new(glyph.UvTo.X, glyph.UvFrom.Y), color));
    }

    /// <summary>Adds an invisible quad that covers the place of an icon.</summary>
    void AddIconPlaceholder(List<QuadVertex> into, float left, float top)
    {
        float iconSize = settings.Size;
        // The place of the icon on the line is a little wider than the icon. So put the icon into the middle of this place.
        float emptyWidth = (IconPlaceWidth - 1) * iconSize;
        left += emptyWidth / 2;
        float right = left + iconSize, bottom = top - iconSize;
        // The quad has no colour, so it is invisible. It only marks where the icon is drawn.
        into.Add(new(left, top, Vector2.Zero, 0));
        into.Add(new(left, bottom, Vector2.Zero, 0));
        into.Add(new(right, bottom, Vector2.Zero, 0));
        into.Add(new(right, top, Vector2.Zero, 0));
    }

    /// <summary>Adds a quad without any size, for an invisible char.</summary>
    static void AddEmptyQuad(List<QuadVertex> into, float x, float y)
    {
        for (int i = 0; i < 4; i++) into.Add(new(x, y, Vector2.Zero, 0));
    }

    /// <summary>Returns the character that begins at an index; null if there is none, or only a control character.</summary>
    int? CharacterAt(int index)
    {
        char unit = text[index];
        if (char.IsLowSurrogate(unit) || char.IsControl(unit)) return null;
        return char.IsHighSurrogate(unit) && index + 1 < text.Length ? char.ConvertToUtf32(unit, text[index + 1]) : unit;
    }

    /// <summary>Returns the width of a part of the text.</summary>
    float Measure(int start, int end)
    {
        float width = 0;
        for (int i = start; i < Math.Min(end, text.Length); i++) width += WidthAt(i);
        return width;
    }

    float WidthAt(int index) =>
        colors[index] != null && CharacterAt(index) is { } character ? Advance(character) * settings.Size : 0;

    float Advance(int character) => character == settings.IconPlace ? IconPlaceWidth : settings.Font.Advance(character);

    /// <summary>Breaks the text into lines. Returns whether each paragraph fits into one line.</summary>
    bool BreakLines(float maxWidth)
    {
        lines.Clear();
        bool hasOneLinePerParagraph = true;
        int start = 0;
        while (start <= text.Length)
        {
            int end = text.IndexOf('\n', start);
            if (end < 0) end = text.Length;
            bool hasOneLine = BreakParagraph(start, end, maxWidth);
            hasOneLinePerParagraph &= hasOneLine;
            start = end + 1;
        }
        return hasOneLinePerParagraph;
    }

    /// <summary>Breaks a paragraph into lines. Returns whether it fits into one line.</summary>
    bool BreakParagraph(int start, int end, float maxWidth)
    {
        int firstLine = lines.Count;
        FillLines(start, end, maxWidth, maxUnusedWidth: 0);
        bool fitsIntoOneLine = lines.Count == firstLine + 1;
        if (!fitsIntoOneLine) TryBreakBetweenWords(firstLine, start, end, maxWidth);
        return fitsIntoOneLine;
    }

    /// <summary>Breaks a paragraph again, so that its lines end between two words. Keeps the old lines if this would need more lines.</summary>
    void TryBreakBetweenWords(int firstLine, int start, int end, float maxWidth)
    {
        var oldLines = lines[firstLine..];
        lines.RemoveRange(firstLine, oldLines.Count);
        FillLines(start, end, maxWidth, maxUnusedWidth: MaxUnusedCharacters * settings.Size);
        int newLineCount = lines.Count - firstLine;
        if (newLineCount <= oldLines.Count) return;
        // Breaking between words needs more lines than before. So remove the new lines, and put back the old ones.
        lines.RemoveRange(firstLine, newLineCount);
        lines.AddRange(oldLines);
    }

    /// <summary>Adds the lines of a paragraph.</summary>
    /// <param name="maxUnusedWidth">How much shorter a line may be so that it ends at a better place, such as between two words.</param>
    void FillLines(int start, int end, float maxWidth, float maxUnusedWidth)
    {
        int lineStart = start;
        float lineWidth = 0;
        // The last place where the current line could end; null if there is none yet.
        int? lastBreak = null;
        float widthAtBreak = 0;
        for (int i = start; i < end; i++)
        {
            float characterWidth = WidthAt(i);
            if (i > lineStart && CanBreakBefore(i))
            {
                lastBreak = i;
                widthAtBreak = lineWidth;
            }
            bool isLineFull = i > lineStart && !FitsOnLine(i, lineWidth + characterWidth, maxWidth);
            if (isLineFull)
            {
                // If the line consists of one long word, split the word before this character.
                int lineEnd = i;
                float widthToEnd = lineWidth;
                // Otherwise, end the line at the best place. If maxUnusedWidth allows it, the line becomes shorter to end between two words.
                if (lastBreak != null) (lineEnd, widthToEnd) = BestBreak(lineStart, lastBreak.Value, widthAtBreak, maxUnusedWidth);
                lines.Add((lineStart, lineEnd, widthToEnd));
                // The characters after the end of this line begin the next line.
                lineStart = lineEnd;
                lineWidth -= widthToEnd;
                lastBreak = null;
            }
            lineWidth += characterWidth;
        }
        EndParagraph(lineStart, end, lineWidth, maxWidth);
    }

    /// <summary>Returns whether the char at an index still fits on the line. Tags always do, because they are invisible, and spaces may stick out.</summary>
    /// <param name="lineWidth">The width of the line with this char.</param>
    bool FitsOnLine(int index, float lineWidth, float maxWidth)
    {
        bool isTooWide = lineWidth > maxWidth + 0.01f;
        bool isTag = colors[index] == null;
        return !isTooWide || isTag || text[index] == ' ';
    }

    /// <summary>Returns the best place to break a full line, and the width of the line up to there.</summary>
    /// <param name="lastPossibleBreak">The index of the last place where the line can end.</param>
    /// <param name="fullWidth">The width of the line if it ends at lastPossibleBreak.</param>
    (int Break, float Width) BestBreak(int lineStart, int lastPossibleBreak, float fullWidth, float maxUnusedWidth)
    {
        // To end at a better place, the line may become shorter by maxUnusedWidth, but not by more than half of its width.
        float maxLoss = MathF.Min(maxUnusedWidth, fullWidth / 2);
        float minWidth = fullWidth - maxLoss;
        // Allow an even shorter line if this avoids splitting a word. Usually, the line may then lose 8 characters instead of 5.
        // If maxLoss is less than 5 characters, the extra loss is smaller in the same proportion.
        float extraLossForWholeWord = maxLoss * ExtraCharactersForWholeWord / MaxUnusedCharacters;
        float minWidthForWholeWord = minWidth - extraLossForWholeWord;

        var best = (lastPossibleBreak, fullWidth);
        var bestQuality = QualityOfBreak(lastPossibleBreak);
        float width = fullWidth;
        for (int i = lastPossibleBreak - 1; i > lineStart; i--)
        {
            width -= WidthAt(i);
            bool wouldSplitWord = bestQuality == BreakQuality.SplitsWord;
            bool isTooShort = width < (wouldSplitWord ? minWidthForWholeWord : minWidth);
            if (isTooShort) break;
            if (!CanBreakBefore(i)) continue;
            var quality = QualityOfBreak(i);
            if (quality <= bestQuality) continue;
            bestQuality = quality;
            best = (i, width);
        }
        return best;
    }

    /// <summary>Adds the last line of a paragraph. If it would be very short, the last word of the previous line moves down to it.</summary>
    void EndParagraph(int start, int end, float width, float maxWidth)
    {
        const int FewCharacters = 4;
        bool isShort = width > 0 && width < FewCharacters * settings.Size;
        // The last line only continues a paragraph if it starts where the line before it ends. Between two paragraphs, there is a line break.
        bool continuesParagraph = lines.Count > 0 && lines[^1].End == start;
        if (isShort && continuesParagraph)
        {
            int newStart = MoveWordToLastLine(start, width, maxWidth);
            width += Measure(newStart, start);
            start = newStart;
        }
        lines.Add((start, end, width));
    }

    /// <summary>Moves a word from the end of the previous line down, if it fits there. Returns the new start of the last line.</summary>
    int MoveWordToLastLine(int lastLineStart, float lastLineWidth, float maxWidth)
    {
        var previousLine = lines[^1];
        if (FindTextToMoveDown(lastLineStart, lastLineWidth) is not { } movedStart) return lastLineStart;
        float movedWidth = Measure(movedStart, lastLineStart);
        bool fits = lastLineWidth + movedWidth <= maxWidth;
        bool keepsPreviousLineLong = movedWidth < previousLine.Width / 2;
        if (!fits || !keepsPreviousLineLong) return lastLineStart;
        lines[^1] = (previousLine.Start, movedStart, previousLine.Width - movedWidth);
        return movedStart;
    }

    /// <summary>Returns the index from which the end of the previous line should move down to the very short last line; null to move nothing.</summary>
    int? FindTextToMoveDown(int lastLineStart, float lastLineWidth)
    {
        // The last line of the paragraph is very short, so the last word of the line above it should move down.
        // "lines" does not contain the last line yet, so it ends with the line above.
        var lineAbove = lines[^1];
        int wordStart = lastLineStart - 1;
        while (wordStart > lineAbove.Start && !BeginsWord(wordStart)) wordStart--;
        bool isWordTooLong = Measure(wordStart, lastLineStart) >= lineAbove.Width / 2;
        if (!isWordTooLong) return wordStart;
        // The word is too long to move. But if its last character stands alone on the last line, move one more character down to it.
        bool isCharacterAlone = lastLineWidth < 1.5f * settings.Size;
        bool isWordAlreadySplit = !BeginsWord(lastLineStart);
        int lastCharacterAbove = lastLineStart - 1;
        bool canMoveCharacter = lastCharacterAbove > lineAbove.Start && CanBreakBefore(lastCharacterAbove);
        return isCharacterAlone && isWordAlreadySplit && canMoveCharacter ? lastCharacterAbove : null;
    }

    /// <summary>Returns whether a line may end before the given index.</summary>
    bool CanBreakBefore(int index)
    {
        char before = text[index - 1], after = text[index];
        if (NeverFirst.Contains(after) || NeverLast.Contains(before) || char.IsLowSurrogate(after)) return false;
        return before == ' ' || IsWide(before) || IsWide(after);
    }

    bool BeginsWord(int index) => CanBreakBefore(index) && QualityOfBreak(index) >= BreakQuality.BeforeWord;

    /// <summary>Returns how good a line break before the given index is. Guesses where Japanese words begin.</summary>
    BreakQuality QualityOfBreak(int index) => text[index - 1] switch
    {
        '、' or '。' or '！' or '？' or '・' or ' ' => BreakQuality.AfterPunctuation,
        var before when !IsHiragana(before) => BreakQuality.SplitsWord,
        _ when !IsHiragana(text[index]) => ContinuesWord(index) ? BreakQuality.SplitsWord : BreakQuality.BeforeWord,
        _ when IsPrefix(index) => BreakQuality.BeforeWord,
        _ when inWords.Any(word => string.CompareOrdinal(text, index - 1, word, 0, word.Length) == 0) => BreakQuality.SplitsWord,
        'は' or 'が' or 'の' or 'を' or 'へ' => BreakQuality.AfterParticle,
        _ => BreakQuality.SplitsWord,
    };

    /// <summary>Returns whether the kanji at the given index continues a word that began before it.</summary>
    bool ContinuesWord(int index)
    {
        if (IsPrefix(index - 1)) return true;
        if (index <= 1 || !IsKanji(text[index]) || !IsKanji(text[index - 2])) return false;
        // し and some other characters usually link two parts of a word, so the word goes on after them. But 少し is a complete word.
        return text[index - 2] != '少' && Joints.Contains(text[index - 1]);
    }

    /// <summary>Returns whether the character at the given index is a prefix that belongs to the kanji after it.</summary>
    bool IsPrefix(int index) => Prefixes.Contains(text[index]) && index + 1 < text.Length && IsKanji(text[index + 1]);

    static bool IsKanji(char unit) => unit is >= '一' and <= '鿿' or '々';
    static bool IsHiragana(char unit) => unit is >= 'ぁ' and <= 'ゟ';

    /// <summary>Returns whether lines may break on both sides of the character, as is usual in Japanese text.</summary>
    static bool IsWide(char unit) => unit >= 0x2E80;
}
