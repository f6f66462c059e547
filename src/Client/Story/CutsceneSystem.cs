using Quorlane.Client.Native;

namespace Quorlane.Client.Story;

/// <summary>Plays cut-scenes that the game core asks for. Until there are some, each has loaded and played at once, as the core waits for both.</summary>
[Pending]
public sealed class CutsceneSystem : SingletonComponent<CutsceneSystem>
{
    public enum CutsceneType { EVENT, SKILL, BOSS }

    /// <summary>The damage that one hit does.</summary>
    public sealed class DamageList
    {
        public void AddValue(int value) { }
    }

    /// <summary>All hits that somebody takes.</summary>
    public sealed class ActorDamage(string symbol)
    {
        public string Symbol => symbol;
        public void AddDamageList(DamageList list) { }
    }

    /// <summary>One is loading or playing.</summary>
    public bool IsPlaying() => false;

    /// <summary>Lets the staging script do something, such as at a moment of an effect.</summary>
    [Pending] public void ExecuteProductionScript(string function) { }

    // Who takes part in the next one.
    public void ClearProductionInfo() { }
    public void AddProductionCharacterFromNative(int nativeControlId, string symbol) { }
    public void AddProductionActorDamage(string symbol, ActorDamage damage) { }
    public void SetProductionMapFromNative(int nativeControlId) { }

    public void RequestLoadFromNative(int nativeControlId, string fileName, float fDelay, CutsceneType eType, bool bOriginPlayerPosition) =>
        ToNativeController.Instance.MakeCommand_CutsceneLoadFinished();
    public void RequestPlayFromNative(int nativeControlId, bool bSkipEnable) => ToNativeController.Instance.MakeCommand_CutscenePlayFinished();
    public void RequestSkipFromNative(int nativeControlId) { }
}
