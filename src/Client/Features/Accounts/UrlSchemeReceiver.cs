using System.Text.RegularExpressions;
using Quorlane.Client.Backend;
using Quorlane.Client.Hub;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Keeps the link by which the game was opened. Any program can open such a link, so each screen must check it.</summary>
public static partial class UrlSchemeReceiver
{
    /// <summary>The key in the settings under which the program saves the link that it was started with.</summary>
    public const string BootScheme = "BootScheme";

    static readonly TimeSpan maxMatchTime = TimeSpan.FromMilliseconds(100);
    static readonly string[] schemes = ["quorlane-12024328", "qel"];

    static string? waitingLink;

    /// <summary>Removes the link that started the program from the settings, and keeps it until the game follows it.</summary>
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
        // Accept any number of slashes after the scheme.
        waitingLink = val == null ? null : SlashesOfScheme().Replace(val, ":///");
        if (!HasUrlScheme() || IsAllowed(waitingLink!)) return;
        DebugSystem.Warning($"The link \"{waitingLink}\" is ignored, because it leads to no screen that links may open.");
        waitingLink = null;
    }

    public static bool HasUrlScheme() => waitingLink is { Length: > 0 };

    /// <summary>Returns the waiting link without removing it; null if there is none.</summary>
    public static string? PeekUrlScheme() => HasUrlScheme() ? waitingLink : null;

    /// <summary>Returns the waiting link and removes it; null if there is none.</summary>
    public static string? GetUrlScheme()
    {
        string? link = waitingLink;
        waitingLink = null;
        return link;
    }

    /// <summary>Drops the waiting link if it does not match the server's pattern, which can arrive later than the link.</summary>
    public static void LondonBridge(string whitelist)
    {
        if (HasUrlScheme() && !Fits(waitingLink!, whitelist)) waitingLink = null;
    }

    /// <summary>Returns whether a link names a screen, has readable parameters, and matches the server's pattern.</summary>
    public static bool IsAllowed(string link)
    {
        if (!Uri.TryCreate(link, UriKind.Absolute, out var address)) return false;
        if (!schemes.Contains(address.Scheme) || address.Authority != "") return false;
        if (!PathOfScreen().IsMatch(address.AbsolutePath) || !GroundMain.IsReadable(address.Query)) return false;
        string serverPattern = SkMasterData.Current?.GetConfig(SkMasterData.CONFIG_KEYS.CUSTOM_SCHEMA_REGEX) ?? "";
        return Fits(link, serverPattern);
    }

    /// <summary>Returns whether the whole link matches a pattern. An empty pattern accepts every link.</summary>
    static bool Fits(string link, string pattern)
    {
        try { return pattern == "" || Regex.IsMatch(link, $@"\A(?:{pattern})\z", RegexOptions.CultureInvariant, maxMatchTime); }
        catch (Exception problem) when (problem is ArgumentException or RegexMatchTimeoutException)
        {
            DebugSystem.Warning($"The service's pattern for links cannot be used, so the link is ignored: {problem.Message}");
            return false;
        }
    }

    [GeneratedRegex(@"\A/[/\w]*\z")]
    private static partial Regex PathOfScreen();

    [GeneratedRegex(":/+")]
    private static partial Regex SlashesOfScheme();
}
