using System.Globalization;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>
/// What a guide says. Each page ends with "[pr]", and tags name the speaker and what to highlight, for example:
/// "[fukidashi:][teller:DIVU][mask:Button(Skill)]技は、SPを使います。[pr]".
/// </summary>
sealed class GuideText
{
    public const string PageEnd = "[pr]";
    const string SectionStart = "[split:", BalloonStart = "[fukidashi:";

    /// <param name="message">The text. It can have sections, as in "[split:caption]Title[split:text]Words[split:money]120".</param>
    public GuideText(string message)
    {
        message = message.Replace('\r', '\n');
        if (message.Contains(SectionStart))
        {
            var sections = ReadSections(message);
            Title = sections.GetValueOrDefault("caption")?.TrimEnd();
            Money = sections.GetValueOrDefault("money")?.Trim();
            message = sections.GetValueOrDefault("text", "");
        }
        IsBalloon = message.Contains(BalloonStart);
        IsPaged = message.Contains(PageEnd);
        var writtenPages = message.Split(PageEnd).Where(page => page.Trim() != "");
        Pages = IsPaged ? [.. writtenPages.Select(GuidePage.Read)] : [new() { Words = message.TrimEnd() }];
        if (Pages.Count == 0) Pages = [new()];
    }

    static Dictionary<string, string> ReadSections(string message)
    {
        // The message has the form "[split:caption]Title[split:text]Words".
        var sections = new Dictionary<string, string>();
        foreach (string section in message.Split(SectionStart, StringSplitOptions.RemoveEmptyEntries))
        {
            string[] nameAndContent = section.Split(']', 2);
            sections[nameAndContent[0]] = nameAndContent[^1];
        }
        return sections;
    }

    public string? Title { get; }
    public string? Money { get; }

    /// <summary>Whether the words appear in a balloon instead of on a card.</summary>
    public bool IsBalloon { get; }
    public bool IsPaged { get; }
    public IReadOnlyList<GuidePage> Pages { get; }

    /// <summary>Removes the first tag of a kind from a text, and returns its content; null if there is none.</summary>
    /// <param name="tag">The beginning of the tag, such as "[mask:".</param>
    public static string? Take(ref string text, string tag, char end = ']')
    {
        int start = text.IndexOf(tag, StringComparison.Ordinal);
        if (start < 0) return null;
        int close = text.IndexOf(end, start);
        if (close < 0) return null;
        string content = text[(start + tag.Length)..close];
        text = text.Remove(start, close + 1 - start);
        return content;
    }
}

/// <summary>One page of what a guide says.</summary>
sealed record GuidePage
{
    public string Words { get; init; } = "";

    /// <summary>The control or place that the player has to touch next; null for none.</summary>
    public string? Mask { get; private init; }
    /// <summary>The control or place that is framed, so that the player looks at it. He need not touch it. Null for none.</summary>
    public string? Check { get; private init; }
    /// <summary>The names of controls that are disabled from now on.</summary>
    public string[] Disable { get; private init; } = [];
    /// <summary>The names of controls that are enabled from now on.</summary>
    public string[] Enable { get; private init; } = [];

    /// <summary>The speaker, by the name that stories use for him; null if the page has no speaker.</summary>
    public string? Teller { get; private init; }
    public string? Image { get; private init; }

    /// <summary>The y position of the balloon on the screen; null to place it where it does not cover the highlighted object.</summary>
    public int? BalloonY { get; private init; }

    /// <summary>Whether the balloon stays on the screen after the last page.</summary>
    public bool Stays { get; private init; }

    /// <summary>Whether something is highlighted while this page is shown.</summary>
    public bool HasHighlight => Mask != null || Check != null;

    /// <summary>Whether the page is not shown in a dialog. Only its tags take effect, such as one that highlights a button.</summary>
    public bool OpensNoDialog { get; private init; }

    public static GuidePage Read(string text)
    {
        string? controlToTouch = GuideText.Take(ref text, "[mask:");
        string? disable = GuideText.Take(ref text, "[disable:");
        string? enable = GuideText.Take(ref text, "[enable:");
        string? balloon = GuideText.Take(ref text, "[fukidashi:");
        string? speaker = GuideText.Take(ref text, "[teller:");
        string? image = GuideText.Take(ref text, "[image:");
        string? controlToFrame = GuideText.Take(ref text, "[check:");
        string? noDialog = GuideText.Take(ref text, "[no_open:");
        // "Fukidashi" means balloon. Its tag can contain the y position, ",stay", or both, as in "[fukidashi:240,stay]".
        string? balloonY = balloon?.Replace(",stay", "");
        bool balloonStays = balloon?.Contains("stay") == true;
        return new()
        {
            Mask = controlToTouch,
            Disable = disable?.Split(',') ?? [],
            Enable = enable?.Split(',') ?? [],
            Teller = speaker,
            Image = image,
            Check = controlToFrame,
            OpensNoDialog = noDialog != null,
            Stays = balloonStays,
            BalloonY = string.IsNullOrEmpty(balloonY) ? null : NumberIn(balloonY),
            Words = text.Trim('\n').TrimEnd(),
        };
    }

    static int NumberIn(string text) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out int number) ? number : 0;
}

/// <summary>How long a guide waits before speaking, in seconds. Below 0, he waits until the player can act.</summary>
/// <param name="HasAtSign">Whether the tag contains an "@". With it, <see cref="IsAwaited"/> is false for delays in seconds, and true otherwise.</param>
/// <param name="ControlsToDisable">The names of controls that are disabled at once.</param>
readonly record struct GuideDelay(float Seconds, bool HasAtSign, string[] ControlsToDisable)
{
    /// <summary>
    /// Whether the caller waits until the guide has spoken. This is usually true for a delay in seconds, and false if the guide waits until the player
    /// can act. An "@" in the tag of the delay swaps the two values.
    /// </summary>
    public bool IsAwaited
    {
        get
        {
            bool speaksWhenPlayerCanAct = Seconds < 0;
            bool isUsuallyAwaited = !speaksWhenPlayerCanAct;
            return HasAtSign ? !isUsuallyAwaited : isUsuallyAwaited;
        }
    }

    public static GuideDelay Take(ref string message)
    {
        string value = GuideText.Take(ref message, "[delay:") ?? "";
        string[] disable = GuideText.Take(ref value, "{disable;", '}')?.Split(',') ?? [];
        float.TryParse(value.Replace("@", ""), NumberStyles.Float, CultureInfo.InvariantCulture, out float seconds);
        return new(seconds, value.Contains('@'), disable);
    }
}
