using System.Text.Json.Nodes;
using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// Push notifications to other players. Errors are ignored, so that they never hold up the player.
public sealed partial class UiaData
{
    public async Routine _Push(IReadOnlyList<int> recipientIds, string message)
    {
        if (recipientIds.Count == 0) return;
        var channel = new JsonObject { ["channel_id"] = SkMasterData.Instance.GetConfig(SkMasterData.CONFIG_KEYS.PUSH_NOTIFICATION_DEFAULT_CHANNEL_ID) };
        await sk.SendPushNotification(recipientIds, new(message, Extras: channel.ToJsonString()));
    }

    /// <summary>Returns the tags that insert an end time into a text.</summary>
    public static KorvoXStringTag[] TagsOf(DateTime end) => [("mm", end.Month), ("dd", end.Day), ("hh", end.Hour), ("mn", $"{end.Minute:00}")];
}
