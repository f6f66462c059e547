using System.Text.Json;
using Quorlane.Client.Features.Accounts;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Tells the server that the game was opened, and by which link. The game does not wait for the answer.</summary>
public sealed class LaunchJournal(UiaData server)
{
    /// <param name="url">The link by which the game was opened; null if there was none.</param>
    public Promise SetUrl(string? url) => server.sk.SetLaunchURLWithAttribution(url);
    public Promise Launch(string param) => server.sk.SendLaunchEventWithAttribution(param);
    public Promise Resume(string param) => server.sk.SendResumeEventWithAttribution(param);

    /// <summary>Logs that a new player has started the game for the first time.</summary>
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
