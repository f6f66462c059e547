using System.Text.Json;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Analytics;

/// <summary>That somebody has opened the game, and by which link. Nobody waits for this.</summary>
public sealed class LaunchJournal(UiaData server)
{
    /// <param name="url">None without a link.</param>
    public Promise SetUrl(string? url) => server.sk.SetLaunchURLWithAttribution(url);
    public Promise Launch(string param) => server.sk.SendLaunchEventWithAttribution(param);
    public Promise Resume(string param) => server.sk.SendResumeEventWithAttribution(param);

    /// <summary>A new player is here for the first time.</summary>
    public void FirstInstall(string playerId)
    {
        SetUrl(UrlSchemeReceiver.PeekUrlScheme());
        Launch(JsonSerializer.Serialize(new PlayerInfo(playerId)));
    }

    public void Return(string playerId)
    {
        SetUrl(UrlSchemeReceiver.PeekUrlScheme());
        Resume(JsonSerializer.Serialize(new PlayerInfo(playerId)));
    }

    public sealed record PlayerInfo(string PlayerId);
}
