using System.Text.Encodings.Web;
using System.Text.Json;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Creates log entries as JSON. The names and the order of an entry's members are the format of the log.</summary>
public sealed partial class UiaUtilPlayLog(UiaPlayer player)
{
    const string DateFormat = "yyyy-MM-dd HH:mm:ss";

    static readonly JsonSerializerOptions jsonOptions = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    CommonLogObject? _CommonLogObj;

    /// <summary>The time at which the player last entered or continued a run.</summary>
    DateTime dungeonStartDate;

    /// <summary>Starts to measure how long the run takes. Called just before the player enters or continues a run.</summary>
    public void EnterDungen()
    {
        GameData.Instance.WriteNativeTimer();
        dungeonStartDate = GameData.GetNow();
    }

    /// <param name="content">An object whose members are the content of the entry. Later changes to it do not matter.</param>
    public static UsageLog Create(EPlayLog kind, object content) => new($"{kind}", JsonSerializer.Serialize(content, jsonOptions));

    public static UsageLog CreateItemGet(uint itemId, int amount, AcquisitionRoute routeId) =>
        Create(EPlayLog.ITEM_GET, new { resource_id = itemId, resource_num = amount, route_id = routeId });

    /// <param name="xids">The unique IDs of the items. Left out for materials, which only have a count.</param>
    public static UsageLog CreateItemLost(AcquisitionRoute routeId, uint itemId, int amount, params uint[] xids) =>
        Create(EPlayLog.ITEM_LOST, new { resource_id = itemId, unique_ids = xids is [] ? [0] : xids, resource_num = amount, route_id = routeId });

    public static UsageLog CreateCharacterGet(uint id, int level, AcquisitionRoute routeId)
    {
        var species = GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)id);
        return Create(EPlayLog.CHARACTER_GET,
            new { chara_id = id, chara_name = species.Message, chara_rarity = (int)species.Rarity, chara_level = level, chara_rank = 0, route_id = routeId });
    }

    /// <summary>Returns the player's progress and options for a log entry. All calls fill and return the same object.</summary>
    /// <param name="seqNo">The position among the entries that are written together.</param>
    /// <param name="isDungeon">Whether the party is in a run.</param>
    public CommonLogObject _CreateCommonLogObj(int seqNo, bool isDungeon)
    {
        _CommonLogObj ??= new();
        _CommonLogObj.nickname = player.Name;
        _CommonLogObj.req_id = _GetRequestId(seqNo);
        // Fate.Now is the current time. Tests can change it.
        _CommonLogObj.client_time = Fate.Now.ToString(DateFormat);
        if (GameData.Current != null && GameOption.Current is { } option) _CommonLogObj.Fill(player, option, isDungeon);
        else _CommonLogObj.FillAtStart();
        float secondsSinceLastFrame = Clock.RealDelta;
        _CommonLogObj.fps = secondsSinceLastFrame > 0 ? 1 / secondsSinceLastFrame : 0;
        return _CommonLogObj;
    }

    /// <summary>Returns an ID for a log entry: the player's ID, the time, and the entry's position among those written together.</summary>
    public string _GetRequestId(int seqNo) => $"{player.PlayerId}_{GameData.GetNow():yyyyMMddHHmmss}_{seqNo}";

    /// <param name="elapsedTime">The number of seconds since the run began.</param>
    object _CreateCompactCommonLogObj(int seqNo, uint elapsedTime) => new
    {
        t = dungeonStartDate.AddSeconds(elapsedTime).ToString(DateFormat), user_id = player.PlayerId, client_time = Fate.Now.ToString(DateFormat), req_id = _GetRequestId(seqNo),
    };
}
