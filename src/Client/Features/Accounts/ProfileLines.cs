namespace Quorlane.Client.Features.Accounts;

/// <summary>Limits the text of a player's profile to a few short lines.</summary>
static class ProfileLines
{
    const int MAX_PROFILE_COLUMN = 25, MAX_PROFILE_LINES = 3;

    /// <summary>Moves the end of each line that is too long to the next line, and drops lines that are too many.</summary>
    public static string Fit(string text)
    {
        var lines = new List<string>();
        string rest = "";
        foreach (string writtenLine in text.Split('\n'))
        {
            string line = rest + writtenLine;
            int length = Math.Min(line.Length, MAX_PROFILE_COLUMN);
            // Some letters, such as emojis, consist of two characters. Do not separate them.
            bool cutsLetter = length < line.Length && char.IsHighSurrogate(line[length - 1]);
            if (cutsLetter) length--;
            lines.Add(line[..length]);
            rest = line[length..];
            if (lines.Count == MAX_PROFILE_LINES) return string.Join('\n', lines);
        }
        return string.Join('\n', rest == "" ? lines : [.. lines, rest]);
    }
}
