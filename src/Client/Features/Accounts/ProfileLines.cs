namespace Quorlane.Client.Features.Accounts;

/// <summary>How much the player can tell of themselves.</summary>
static class ProfileLines
{
    const int MAX_PROFILE_COLUMN = 25, MAX_PROFILE_LINES = 3;

    /// <summary>What is too long for a line begins the next one, and nothing follows the last.</summary>
    public static string Fit(string text)
    {
        var lines = new List<string>();
        string rest = "";
        foreach (string written in text.Split('\n'))
        {
            string line = rest + written;
            int length = line.Length <= MAX_PROFILE_COLUMN ? line.Length : MAX_PROFILE_COLUMN - (char.IsHighSurrogate(line[MAX_PROFILE_COLUMN - 1]) ? 1 : 0);
            lines.Add(line[..length]);
            rest = line[length..];
            if (lines.Count == MAX_PROFILE_LINES) return string.Join('\n', lines);
        }
        return string.Join('\n', rest == "" ? lines : [.. lines, rest]);
    }
}
