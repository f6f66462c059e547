using System.Text.Json;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Native;

/// <summary>
/// Carries the player's data between the game core and the server. When the core refuses, the player hears of it and goes back to the title,
/// and then the promise is rejected.
/// </summary>
public sealed class NaData : SingletonComponent<NaData>
{
    /// <summary>An exchange of this name fails without being tried, for tests of what follows.</summary>
    public string DebugErrorString { get; set; } = "";

    /// <summary>The prepared data that the next new player begins with.</summary>
    public int? FixedPlayerDataNo { get; set; }

    public Promise NaInitializeGameData()
    {
        var command = new NaInitializeGameData(FixedPlayerDataNo);
        FixedPlayerDataNo = null;
        return Access(command);
    }

    /// <summary>Replaces all data by what the server has.</summary>
    public Promise WriteGameDataJSONString(object jsonObj) => Access(new NaWriteGameDataJSONString(JsonSerializer.Serialize(jsonObj)));

    /// <summary>The sections that the server does not surely have, by name.</summary>
    public Promise<Dictionary<string, string>> ReadGameDataJSONStringEx() => Access(new NaReadGameDataJSONStringEx()).Then(command => command.Sections);

    /// <summary>The server has what was read last.</summary>
    public Promise MarkSuccessGameDataJSON() => Access(new NaMarkSuccessGameDataJSON());

    /// <summary>From now on the server should get everything.</summary>
    public void ClearGameDataJSONDiffCache() => Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.ClearGameDataJSONDiffCache, new(212));

    /// <summary>Remembers how all data is now.</summary>
    /// <returns>Brings it back, because what has happened since does not count.</returns>
    public Action Remember()
    {
        string then = Bind.ReadJSON(KorvoConst.MsgJSON.ReadGameDataJSONString, new(209));
        return () =>
        {
            Bind.KorvoCall_EdiAPI_JSON(KorvoConst.MsgJSON.WriteGameDataJSONString, new(213), then);
            // Some of what does not count may have got there all the same.
            ClearGameDataJSONDiffCache();
        };
    }

    public Promise UpdateMissionState() => Access(new NaUpdateMissionState());
    public Promise<List<KorvoMissionStateParameter>> ReadMissionState(int mode) => Access(new NaReadMissionState(mode)).Then(command => command.Missions);
    public Promise<int[]> ReadMissionStateAttentionNumber() => Access(new NaReadMissionStateAttentionNumber()).Then(command => command.Numbers);
    public Promise WriteDungeonSaveNoopMark(int partyUnitIndex) => Access(new NaWriteDungeonSaveNoopMark(partyUnitIndex));

    public KorvoUserLevelParameter ReadUserLevel()
    {
        var level = new KorvoUserLevelParameter();
        Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.ReadUserLevel, new(18512), level);
        return level;
    }

    Promise<T> Access<T>(T command) where T : NaAccessBase
    {
        var promise = new Promise<T>();
        Go();
        return promise;

        async Routine Go()
        {
            if (command.GetType().Name != DebugErrorString) await command.Exec();
            else
            {
                command.Fail(Const.ResultCode.JSONTextSyntaxError);
                await Wait.NextFrame;
            }
            if (command.Succeeded)
            {
                promise.Resolve(command);
                return;
            }
            var message = SkMessage.ConvertKorvoResultToMessageId(command.KorvoResult);
            await UiaData.Instance.ToBootstrap(message, new KorvoXStringTag("msg", $"{command.KorvoResult}")).Settled();
            promise.Reject(new ToldException($"{command.GetType().Name} ended with {command.KorvoResult}."));
        }
    }
}
