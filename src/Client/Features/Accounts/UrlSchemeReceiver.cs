using System.Text.RegularExpressions;
using Quorlane.Client.Backend;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Accounts;

/// <summary>
/// The link by which somebody has opened the game, until the game has followed it. Links can come from anywhere, and each screen says whether they may lead to it.
/// </summary>
public static partial class UrlSchemeReceiver
{
    /// <summary>The program leaves the link here that it was started with.</summary>
    public const string BootScheme = "BootScheme";

    static readonly TimeSpan patience = TimeSpan.FromMilliseconds(100);
    static readonly string[] schemes = ["quorlane-12024328", "qel"];

    static string? waiting;

    /// <summary>Takes what the program has left, also nothing.</summary>
    public static void RefreshUrlScheme()
    {
        string? link = KeyValueStore.Shared.Has(BootScheme) ? KeyValueStore.Shared.GetString(BootScheme) : null;
        SetUrlScheme(link);
        if (link == null) return;
        KeyValueStore.Shared.Remove(BootScheme);
        KeyValueStore.Shared.Save();
    }

    public static void SetUrlScheme(string? val)
    {
        waiting = val == null ? null : SlashesOfScheme().Replace(val, ":///");
        if (!HasUrlScheme() || IsAllowed(waiting!)) return;
        DebugSystem.Warning($"The link \"{waiting}\" is ignored, because it leads to no screen that links may open.");
        waiting = null;
    }

    public static bool HasUrlScheme() => waiting is { Length: > 0 };

    /// <summary>None when nothing waits.</summary>
    public static string? PeekUrlScheme() => HasUrlScheme() ? waiting : null;

    /// <summary>Hands the link out, once.</summary>
    public static string? GetUrlScheme()
    {
        string? link = waiting;
        waiting = null;
        return link;
    }

    /// <summary>Forgets the link unless all of it fits a pattern: the server's may have come later than the link.</summary>
    public static void LondonBridge(string whitelist)
    {
        if (HasUrlScheme() && !Fits(waiting!, whitelist)) waiting = null;
    }

    /// <summary>Every link has to pass here, whoever brings it: it must name a screen, and what the screen should know in a form that can be read.</summary>
    public static bool IsAllowed(string link) =>
        Uri.TryCreate(link, UriKind.Absolute, out var address) && schemes.Contains(address.Scheme) && address.Authority == ""
        && Screen().IsMatch(address.AbsolutePath) && GroundMain.IsReadable(address.Query)
        && Fits(link, SkMasterData.Current?.GetConfig(SkMasterData.CONFIG_KEYS.CUSTOM_SCHEMA_REGEX) ?? "");

    /// <summary>Without a pattern, the screens are limit enough.</summary>
    static bool Fits(string link, string pattern)
    {
        try { return pattern == "" || Regex.IsMatch(link, $@"\A(?:{pattern})\z", RegexOptions.CultureInvariant, patience); }
        catch (Exception problem) when (problem is ArgumentException or RegexMatchTimeoutException)
        {
            DebugSystem.Warning($"The service's pattern for links cannot be used, so the link is ignored: {problem.Message}");
            return false;
        }
    }

    [GeneratedRegex(@"\A/[/\w]*\z")]
    private static partial Regex Screen();

    [GeneratedRegex(":/+")]
    private static partial Regex SlashesOfScheme();
}
