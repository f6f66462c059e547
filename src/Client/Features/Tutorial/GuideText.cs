using System.Globalization;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// What a guide says, as it is written: each page ends with "[pr]", and marks on it tell who speaks and what the screen points at, as in
/// "[fukidashi:][teller:DIVU][mask:Button(Skill)]技は、SPを使います。[pr]". Words without "[pr]" are shown as they are.
/// </summary>
sealed class GuideText
{
    public const string PageEnd = "[pr]";
    const string Section = "[split:", Balloon = "[fukidashi:";

    /// <param name="message">Sections such as "[split:caption]" and "[split:text]" give it a title, and "[split:money]" shows what the player has.</param>
    public GuideText(string message)
    {
        message = message.Replace('\r', '\n');
        if (message.Contains(Section))
        {
            var sections = new Dictionary<string, string>();
            foreach (string[] piece in message.Split(Section, StringSplitOptions.RemoveEmptyEntries).Select(piece => piece.Split(']', 2))) sections[piece[0]] = piece[^1];
            Title = sections.GetValueOrDefault("caption")?.TrimEnd();
            Money = sections.GetValueOrDefault("money")?.Trim();
            message = sections.GetValueOrDefault("text", "");
        }
        IsBalloon = message.Contains(Balloon);
        IsPaged = message.Contains(PageEnd);
        Pages = IsPaged ? [.. message.Split(PageEnd).Where(page => page.Trim() != "").Select(GuidePage.Read)] : [new() { Words = message.TrimEnd() }];
        if (Pages.Count == 0) Pages = [new()];
    }

    public string? Title { get; }
    public string? Money { get; }

    /// <summary>It is said in a balloon, and the screen behind stays bright.</summary>
    public bool IsBalloon { get; }
    public bool IsPaged { get; }
    public IReadOnlyList<GuidePage> Pages { get; }

    /// <summary>Cuts the first mark of a kind out of a text.</summary>
    /// <param name="mark">How it begins, such as "[mask:".</param>
    /// <returns>What stands in it; none when there is no such mark.</returns>
    public static string? Take(ref string text, string mark, char end = ']')
    {
        int at = text.IndexOf(mark, StringComparison.Ordinal), close = at < 0 ? -1 : text.IndexOf(end, at);
        if (close < 0) return null;
        string argument = text[(at + mark.Length)..close];
        text = text.Remove(at, close + 1 - at);
        return argument;
    }
}

/// <summary>What a guide says at a time.</summary>
sealed record GuidePage
{
    public string Words { get; init; } = "";

    /// <summary>What the player is to touch next.</summary>
    public string? Mask { get; private init; }
    /// <summary>What only gets a frame.</summary>
    public string? Check { get; private init; }
    /// <summary>Controls of a run that are switched off or on from now on.</summary>
    public string[] Disable { get; private init; } = [];
    public string[] Enable { get; private init; } = [];

    /// <summary>Who speaks, by the symbol that stories have for them; none for a notice.</summary>
    public string? Teller { get; private init; }
    public string? Image { get; private init; }

    /// <summary>How high the balloon hangs; none where it is out of the way.</summary>
    public int? BalloonY { get; private init; }

    /// <summary>The balloon stays when the guide has nothing more to say.</summary>
    public bool Stays { get; private init; }

    /// <summary>Nothing is said, the marks alone count.</summary>
    public bool IsSilent { get; private init; }

    public static GuidePage Read(string text)
    {
        string? mask = GuideText.Take(ref text, "[mask:"), disable = GuideText.Take(ref text, "[disable:"), enable = GuideText.Take(ref text, "[enable:");
        string? place = GuideText.Take(ref text, "[fukidashi:"), teller = GuideText.Take(ref text, "[teller:"), image = GuideText.Take(ref text, "[image:");
        string? check = GuideText.Take(ref text, "[check:"), silent = GuideText.Take(ref text, "[no_open:"), height = place?.Replace(",stay", "");
        return new()
        {
            Mask = mask, Disable = disable?.Split(',') ?? [], Enable = enable?.Split(',') ?? [], Teller = teller, Image = image, Check = check, IsSilent = silent != null,
            Stays = place?.Contains("stay") == true, BalloonY = string.IsNullOrEmpty(height) ? null : NumberIn(height), Words = text.Trim('\n').TrimEnd(),
        };
    }

    static int NumberIn(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;
}

/// <summary>How long a guide waits before it speaks, as "[delay:1.5]" says at the beginning. Below 0 it waits until the player can act.</summary>
/// <param name="IsAside">An "@" before the number: whoever asked waits the other way round.</param>
/// <param name="Disable">Controls that are switched off at once.</param>
readonly record struct GuideDelay(float Seconds, bool IsAside, string[] Disable)
{
    public static GuideDelay Take(ref string message)
    {
        string value = GuideText.Take(ref message, "[delay:") ?? "";
        string[] disable = GuideText.Take(ref value, "{disable;", '}')?.Split(',') ?? [];
        float.TryParse(value.Replace("@", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds);
        return new(seconds, value.Contains('@'), disable);
    }
}
