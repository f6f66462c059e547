namespace Quorlane.Engine;

/// <summary>
/// Reads marks that colour a text: &lt;color=#rrggbb&gt;…&lt;/color&gt;. One mark can contain another. All other text in angle brackets is displayed
/// as it is.
/// </summary>
static class RichText
{
    /// <summary>Returns the colour of each UTF-16 unit; null for the units of a mark, which are not displayed.</summary>
    public static uint?[] Read(string text, Color basic)
    {
        var colors = new uint?[text.Length];
        var open = new Stack<uint>([basic.Packed]);
        for (int i = 0; i < text.Length; i++)
        {
            int length = text[i] == '<' ? MarkAt(text, i, basic, open) : 0;
            if (length == 0) colors[i] = open.Peek();
            else i += length - 1;
        }
        return colors;
    }

    /// <summary>Returns the given colour for each UTF-16 unit of a text without marks.</summary>
    public static uint?[] Plain(string text, Color basic)
    {
        var colors = new uint?[text.Length];
        Array.Fill(colors, basic.Packed);
        return colors;
    }

    /// <summary>Returns the length of the mark that begins at an index; 0 if there is none. A mark opens or closes a colour.</summary>
    /// <param name="open">The colours of all marks that are open. The last one is in use.</param>
    static int MarkAt(string text, int at, Color basic, Stack<uint> open)
    {
        const string Start = "<color=", End = "</color>";
        if (string.CompareOrdinal(text, at, End, 0, End.Length) == 0)
        {
            if (open.Count > 1) open.Pop();
            return End.Length;
        }
        if (string.CompareOrdinal(text, at, Start, 0, Start.Length) != 0) return 0;
        int close = text.IndexOf('>', at);
        if (close < 0 || !Color.TryParse(text[(at + Start.Length)..close], out var color)) return 0;
        open.Push(color.WithAlpha(color.A * basic.A).Packed);
        return close - at + 1;
    }
}
