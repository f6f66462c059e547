using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Gets pictures and voices of somebody ready. "AllLoadWait_" waits for them.</summary>
public sealed class ScriptBind_CharaSystem
{
    /// <param name="face">The first mood that the scene shows; empty for none.</param>
    public void Load(SymActor symActor, string face)
    {
        string symbol = symActor.GetSymbol();
        if (ScenarioScriptManager.Instance.FindProductionDramaCharacter(symbol) != null) return;
        DramaCharacter.LoadASyncScnearioScript(symbol, face);
        DramaLogManager.Instance.PrepareCharaVoiceBank(symbol);
    }
}
