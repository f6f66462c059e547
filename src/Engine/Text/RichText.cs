namespace Quorlane.Engine;

/// <summary>Reads tags that colour a text: &lt;color=#rrggbb&gt;…&lt;/color&gt;. They can be nested.</summary>
static class RichText
{
    /// <summary>Returns the colour of each UTF-16 unit; null for the units of a tag, which are not displayed.</summary>
    public static uint?[] Read(string text, Color textColor)
    {
        var colors = new uint?[text.Length];
        var openColors = new Stack<uint>([textColor.Packed]);
        for (int i = 0; i < text.Length; i++)
        {
            int length = text[i] == '<' ? ApplyTagAt(text, i, textColor, openColors) : 0;
            if (length == 0) colors[i] = openColors.Peek();
            else i += length - 1;
        }
        return colors;
    }

    /// <summary>Returns the given colour for each UTF-16 unit of a text without tags.</summary>
    public static uint?[] Plain(string text, Color textColor)
    {
        var colors = new uint?[text.Length];
        Array.Fill(colors, textColor.Packed);
        return colors;
    }

    /// <summary>Applies the tag at an index, which opens or closes a colour. Returns its length; 0 if there is none.</summary>
    /// <param name="openColors">The colours of all open tags. The last one is in use.</param>
    static int ApplyTagAt(string text, int index, Color textColor, Stack<uint> openColors)
    {
        const string OpeningTag = "<color=", ClosingTag = "</color>";
        if (string.CompareOrdinal(text, index, ClosingTag, 0, ClosingTag.Length) == 0)
        {
            if (openColors.Count > 1) openColors.Pop();
            return ClosingTag.Length;
        }
        if (string.CompareOrdinal(text, index, OpeningTag, 0, OpeningTag.Length) != 0) return 0;
        int tagEnd = text.IndexOf('>', index);
        if (tagEnd < 0 || !Color.TryParse(text[(index + OpeningTag.Length)..tagEnd], out var color)) return 0;
        openColors.Push(color.WithAlpha(color.A * textColor.A).Packed);
        return tagEnd - index + 1;
    }
}
