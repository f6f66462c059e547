using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// What other players hear even while their game is closed. Nothing that goes wrong with it holds up the player.
public sealed partial class UiaData
{
    public async Routine _Push(IReadOnlyList<int> recipientIds, string message)
    {
        if (recipientIds.Count == 0) return;
        var channel = new JsonObject { ["channel_id"] = SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.PUSH_NOTIFICATION_DEFAULT_CHANNEL_ID) };
        await sk.SendPushNotification(recipientIds, new(message, Extras: channel.ToJsonString()));
    }

    /// <summary>Until when, for texts that tell of it.</summary>
    public static KorvoXStringTag[] TagsOf(DateTime end) => [("mm", end.Month), ("dd", end.Day), ("hh", end.Hour), ("mn", $"{end.Minute:00}")];
}
