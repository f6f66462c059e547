using System.Text.Json;
using Quorlane.Client.Features.Accounts;

namespace Quorlane.Client.PlayerData;

// That somebody has opened the game, and by which link. Nobody waits for this.
public sealed partial class UiaData
{
    /// <param name="url">None without a link.</param>
    public Promise SetLaunchURL(string? url) => sk.SetLaunchURLWithAttribution(url);
    public Promise SendLaunchEvent(string param) => sk.SendLaunchEventWithAttribution(param);
    public Promise SendResumeEvent(string param) => sk.SendResumeEventWithAttribution(param);

    /// <summary>A new player is here for the first time.</summary>
    public void _LoggingFirstInstall(string playerId)
    {
        SetLaunchURL(UrlSchemeReceiver.PeekUrlScheme());
        SendLaunchEvent(JsonSerializer.Serialize(new PlayerInfo(playerId)));
    }

    public void _LoggingReengage(string playerId)
    {
        SetLaunchURL(UrlSchemeReceiver.PeekUrlScheme());
        SendResumeEvent(JsonSerializer.Serialize(new PlayerInfo(playerId)));
    }

    public sealed record PlayerInfo(string PlayerId);
}
