namespace Quorlane.Client.Features.Accounts;

/// <summary>Limits the text of a player's profile to a few short lines.</summary>
static class ProfileLines
{
    const int MAX_PROFILE_COLUMN = 25, MAX_PROFILE_LINES = 3;

    /// <summary>Breaks the text into short lines. The end of a long line moves to the next line, and lines after the third are dropped.</summary>
    public static string Fit(string text)
    {
        var lines = new List<string>();
        string overflow = "";
        foreach (string writtenLine in text.Split('\n'))
        {
            // What did not fit into the previous line moves to the beginning of this one.
            string line = overflow + writtenLine;
            int length = Math.Min(line.Length, MAX_PROFILE_COLUMN);
            // Some letters, such as emojis, consist of two characters. Do not separate them.
            bool cutsLetter = length < line.Length && char.IsHighSurrogate(line[length - 1]);
            if (cutsLetter) length--;
            lines.Add(line[..length]);
            overflow = line[length..];
            if (lines.Count == MAX_PROFILE_LINES) return string.Join('\n', lines);
        }
        // What did not fit into the last line becomes a new line, which may still be too long.
        if (overflow != "") lines.Add(overflow);
        return string.Join('\n', lines);
    }
}
