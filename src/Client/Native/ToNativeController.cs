using Quorlane.Client.Graphics;
using static Quorlane.Records.ToNativeCommand;

namespace Quorlane.Client.Native;

/// <summary>Collects events for the game core, and sends them once per frame.</summary>
public sealed class ToNativeController : Singleton<ToNativeController>
{
    /// <summary>The number of bytes at the end of the buffer that are kept free for the rest of the last event and the end mark.</summary>
    const int ReservedBytes = 4096;

    readonly byte[] aCommandBuffer_ = new byte[0x100000];
    readonly DataExchangeByteMemoryStream stream = new();
    int commandTransSize;

    /// <summary>Whether the buffer for this frame is open, so that events can be added.</summary>
    public bool IsOpen => stream.IsOpen;

    public void Begin()
    {
        stream.Open(aCommandBuffer_);
        stream.WriteU32((uint)BEGIN);
    }

    public void End()
    {
        if (!IsOpen) return;
        stream.WriteU32((uint)END);
        commandTransSize = stream.Position;
        stream.Close();
    }

    public void Execute()
    {
        if (commandTransSize > 0) Bind.DataCommand_ManagedToNativeData(aCommandBuffer_, commandTransSize);
    }

    public void MakeCommand_OptionData(int walkSpeed) => TryAdd(OPTION__SET_DATA, walkSpeed);
    public void MakeCommand_CutsceneLoadFinished() => TryAdd(CUTSCENE__LOAD_FINISHED);
    public void MakeCommand_CutscenePlayFinished() => TryAdd(CUTSCENE__PLAY_FINISHED);
    public void MakeCommand_CutInPlayFinished(int nativeControlId) => TryAdd(CUTIN__FINISHED, nativeControlId);
    /// <param name="result">1 if a story scene was played, 0 if no scene belongs to the event.</param>
    public void MakeCommand_DramaFinished(int result) => TryAdd(DRAMA__FINISHED, result);
    public void MakeCommand_DungeonSystemMessageFinished() => TryAdd(MENU__DUNGEON_SYSTEM_MESSAGE_FINISHED);
    public void MakeCommand_SystemPauseFinished() => TryAdd(SYSTEM__PAUSE_FINISHED);
    public void MakeCommand_SoundLoadFinished(string bankName) => TryAdd(SOUND__LOAD_FINISHED, (int)Crc32.Of(bankName));
    public void MakeCommand_ModelLoadResourceCacheFinished(string resourcePath) => TryAdd(MODEL__LOAD_RESOURCE_CACHE_FINISHED, (int)Crc32.Of(resourcePath));
    public void MakeCommand_FinishedCameraAnimation(int nativeControlId) => TryAdd(CAMERA__FINISHED_ANIMATION, nativeControlId);
    public void MakeCommand_FinishedHintDialog(int nativeControlId) => TryAdd(HINT__FINISHED_DIALOG, nativeControlId);
    public void MakeCommand_FinishedGuide(int nativeControlId) => TryAdd(GUIDE__FINISHED, nativeControlId);
    public void MakeCommand_FinishedWindowMsg(int nativeControlId, int result = -1) => TryAdd(WINDOW__FINISHED_MSG, nativeControlId, result);
    public void MakeCommand_DungeonAnimPreloadFinished(Const.DungeonAnim anim) => TryAdd(ANIM__PRELOAD_END, (int)anim);
    public void MakeCommand_DungeonAnimPlayFinished(Const.DungeonAnim anim) => TryAdd(ANIM__PLAY_END, (int)anim);
    public void MakeCommand_SendRefreshRate(int refresh, int init_refresh) => TryAdd(SEND__REFRESH_RATE, refresh, init_refresh);

    /// <summary>Tells the game core which point of the ground lies at the screen position that the core has asked for.</summary>
    public void MakeCommand_ScreenPositionToPlaneWorldPosition(bool bHit, float x, float y, float z)
    {
        if (!TryAdd(TOUCH__RESULT_SCREEN_POSITION_TO_PLANE_WORLD_POSITION)) return;
        stream.WriteBool(bHit);
        stream.WriteFixedF32(x);
        stream.WriteFixedF32(y);
        stream.WriteFixedF32(z);
    }

    /// <summary>Tells the game core the positions of a character's bones.</summary>
    public void MakeCommand_CharacterCalcBodyPoint(CharacterModel character)
    {
        if (TryAdd(CHARACTER__CALC_BONE_POINT)) character.ToNativeCalcBonePosition(stream);
    }

    bool TryAdd(ToNativeCommand command, params ReadOnlySpan<int> values)
    {
        if (stream.Position > aCommandBuffer_.Length - ReservedBytes)
        {
            Log.WarnOnce($"There are too many events for the game core in one frame. {command} and others are lost.");
            return false;
        }
        stream.WriteU32((uint)command);
        foreach (int value in values) stream.WriteS32(value);
        return true;
    }
}
