namespace Quorlane.Engine;

/// <summary>Reads colour mark-up: &lt;color=#rrggbb&gt;…&lt;/color&gt;, nested if wished. Anything else in angle brackets is plain text.</summary>
static class RichText
{
    /// <summary>For each UTF-16 unit its colour, or none where the unit belongs to a mark and is not shown.</summary>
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

    public static uint?[] Plain(string text, Color basic)
    {
        var colors = new uint?[text.Length];
        Array.Fill(colors, basic.Packed);
        return colors;
    }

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
