using System.Text.Json;
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Native;

/// <summary>Transfers the player's data between the game core and the server.</summary>
public sealed class NaData : SingletonComponent<NaData>
{
    /// <summary>The class name of an operation that should fail without running; empty for none. Only tests use this.</summary>
    public string DebugErrorString { get; set; } = "";

    /// <summary>The index of the prepared data set with which the next new player begins; null for a normal new player.</summary>
    public int? FixedPlayerDataNo { get; set; }

    public Promise NaInitializeGameData()
    {
        var command = new NaInitializeGameData(FixedPlayerDataNo);
        FixedPlayerDataNo = null;
        return Access(command);
    }

    /// <summary>Replaces all data in the game core with data from the server.</summary>
    public Promise WriteGameDataJSONString(object jsonObj) => Access(new NaWriteGameDataJSONString(JsonSerializer.Serialize(jsonObj)));

    /// <summary>Returns the sections of the player's data that the server may not have saved yet, with their names as keys.</summary>
    public Promise<Dictionary<string, string>> ReadGameDataJSONStringEx() => Access(new NaReadGameDataJSONStringEx()).Then(command => command.Sections);

    /// <summary>Tells the game core that the server has saved the data that <see cref="ReadGameDataJSONStringEx"/> last returned.</summary>
    public Promise MarkSuccessGameDataJSON() => Access(new NaMarkSuccessGameDataJSON());

    /// <summary>Makes the game core forget which sections the server has saved, so that the next save contains all sections.</summary>
    public void ClearGameDataJSONDiffCache() => Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.ClearGameDataJSONDiffCache, new(212));

    /// <summary>Reads all data of the player from the game core, so that it can be restored later.</summary>
    /// <returns>An action that restores the data and undoes all changes since then.</returns>
    public Action Remember()
    {
        // These fixed numbers tell the game core which part of the client sends a message.
        KorvoFootPrint reader = new(209), writer = new(213);
        string savedData = Bind.ReadJSON(KorvoConst.MsgJSON.ReadGameDataJSONString, reader);
        return () =>
        {
            Bind.KorvoCall_EdiAPI_JSON(KorvoConst.MsgJSON.WriteGameDataJSONString, writer, savedData);
            // The server may have saved changes that are undone here. Let the next save contain all sections, to correct them.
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
        Execute(command, promise);
        return promise;
    }

    async Routine Execute<T>(T command, Promise<T> promise) where T : NaAccessBase
    {
        bool shouldFail = command.GetType().Name == DebugErrorString;
        if (shouldFail)
        {
            command.Fail(Const.ResultCode.JSONTextSyntaxError);
            await Wait.NextFrame;
        }
        else await command.Exec();
        if (command.Succeeded)
        {
            promise.Resolve(command);
            return;
        }
        var message = SkMessage.ConvertKorvoResultToMessageId(command.KorvoResult);
        await UiaData.Instance.ToBootstrap(message, new KorvoXStringTag("msg", $"{command.KorvoResult}")).Settled();
        // A ToldException tells the caller that the player already knows of the error.
        promise.Reject(new ToldException($"{command.GetType().Name} ended with {command.KorvoResult}."));
    }
}
