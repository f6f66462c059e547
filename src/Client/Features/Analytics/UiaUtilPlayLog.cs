using System.Text.Encodings.Web;
using System.Text.Json;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes the entries of the journal. The members of an entry are its keys, in their order.</summary>
public sealed partial class UiaUtilPlayLog(UiaPlayer player)
{
    const string DateForm = "yyyy-MM-dd HH:mm:ss";

    static readonly JsonSerializerOptions form = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    CommonLogObject? _CommonLogObj;

    /// <summary>When the last run was entered or gone on with.</summary>
    DateTime dungeonStartDate;

    /// <summary>A run may begin now.</summary>
    public void EnterDungen()
    {
        GameData.Instance.WriteNativeTimer();
        dungeonStartDate = GameData.GetNow();
    }

    /// <param name="content">An object as it is now. Later changes to it do not matter.</param>
    public static UsageLog Create(EPlayLog what, object content) => new($"{what}", JsonSerializer.Serialize(content, form));

    public static UsageLog CreateItemGet(uint itemId, int amount, AcquisitionRoute routeId) =>
        Create(EPlayLog.ITEM_GET, new { resource_id = itemId, resource_num = amount, route_id = routeId });

    /// <param name="xids">The items themselves, where they were single ones.</param>
    public static UsageLog CreateItemLost(AcquisitionRoute routeId, uint itemId, int amount, params uint[] xids) =>
        Create(EPlayLog.ITEM_LOST, new { resource_id = itemId, unique_ids = xids is [] ? [0] : xids, resource_num = amount, route_id = routeId });

    public static UsageLog CreateCharacterGet(uint id, int level, AcquisitionRoute routeId)
    {
        var species = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)id);
        return Create(EPlayLog.CHARACTER_GET,
            new { chara_id = id, chara_name = species.Message, chara_rarity = (int)species.Rarity, chara_level = level, chara_rank = 0, route_id = routeId });
    }

    /// <summary>How the player is, for entries that tell it.</summary>
    /// <param name="seqNo">The entry's place among those that are written together.</param>
    /// <param name="isDungeon">The party is in a run.</param>
    public CommonLogObject _CreateCommonLogObj(int seqNo, bool isDungeon)
    {
        _CommonLogObj ??= new();
        _CommonLogObj.nickname = player.Name;
        _CommonLogObj.req_id = _GetRequestId(seqNo);
        _CommonLogObj.client_time = Fate.Now.ToString(DateForm);
        if (GameData.Current != null && GameOption.Current is { } option) _CommonLogObj.Fill(player, option, isDungeon);
        else _CommonLogObj.FillAtStart();
        _CommonLogObj.fps = Clock.RealDelta > 0 ? 1 / Clock.RealDelta : 0;
        return _CommonLogObj;
    }

    /// <summary>Who, when, and the place among entries that are written together.</summary>
    public string _GetRequestId(int seqNo) => $"{player.PlayerId}_{GameData.GetNow():yyyyMMddHHmmss}_{seqNo}";

    /// <param name="elapsedTime">Seconds since the run began.</param>
    object _CreateCompactCommonLogObj(int seqNo, uint elapsedTime) => new
    {
        t = dungeonStartDate.AddSeconds(elapsedTime).ToString(DateForm), user_id = player.PlayerId, client_time = Fate.Now.ToString(DateForm), req_id = _GetRequestId(seqNo),
    };
}
