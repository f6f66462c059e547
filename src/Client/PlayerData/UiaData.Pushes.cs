using System.Text.Json.Nodes;
using Quorlane.Client.Backend;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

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

    /// <summary>Calls friends and guild members to the player's party, if they have come as far as it has.</summary>
    async Routine _PushForRescueRequest()
    {
        var (call, dungeon) = (Player.RescueRequest, Player.RescueRequest.GetDungeonDataInfo());
        var friends = SkUtil.CreateOtherPlayerList(await sk.SearchForPlayerIgnoreError(
            new(SkConst.SEARCH_KEY_PUBLIC_DATA_CLEAR_DUNGEON_DIFFICULTY, From: call.Difficulty, OnlyFriends: true), shown, PlayerSearchOrder.UPDATED_DESC, 1,
            SkMasterData.Instance.GetConfigInt(SkMasterData.CONFIG_KEYS.RESCUE_REQUEST_PUSH_SEARCH_COUNT_FRIEND)));
        var guild = (await _GetGuildMembersIgnoreError(shown)).Where(member => member.PublicData.ClearDungeonDifficulty >= call.Difficulty);
        await _Push([.. friends.Concat(guild).Select(player => player.PlayerId).Distinct()], Words.Of(BRENNIK_PUSH_RESCUE_REQUEST,
        [
            ("playerName", Player.PublicData.Name), ("area", call.GetAreaName()), ("floor0", call.DeadFloorIndex),
            ("dungeon0", $"{dungeon.Name}({Words.Of(GroundMapMain.GetDifficultyDisplayInfo(dungeon.Difficulty).MessageId)})"), .. TagsOf(call.ExpiredAt),
        ]));
    }

    Routine _PushForRescueStart(int caller) => _Push([caller], Words.Of(BRENNIK_PUSH_RESCUE_WORK_START, ("playerName", Player.PublicData.Name)));
    Routine _PushForRescueSuccess(int caller) => _Push([caller], Words.Of(BRENNIK_PUSH_RESCUE_SUCCEED));

    /// <summary>Until when, for texts that tell of it.</summary>
    public static KorvoXStringTag[] TagsOf(DateTime end) => [("mm", end.Month), ("dd", end.Day), ("hh", end.Hour), ("mn", $"{end.Minute:00}")];
}
