using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script.Api;

/// <summary>Loads the pictures and the voice of a character. Scripts wait for them with "AllLoadWait_".</summary>
public sealed class ScriptBind_CharaSystem
{
    /// <param name="face">The expression that the scene shows first; empty for none.</param>
    public void Load(SymActor symActor, string face)
    {
        string symbol = symActor.GetSymbol();
        if (ScenarioScriptManager.Instance.FindProductionDramaCharacter(symbol) != null) return;
        DramaCharacter.LoadASyncScnearioScript(symbol, face);
        DramaLogManager.Instance.PrepareCharaVoiceBank(symbol);
    }
}
