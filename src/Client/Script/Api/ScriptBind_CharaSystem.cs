using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>Gets pictures and voices of somebody ready.</summary>
[Pending]
public sealed class ScriptBind_CharaSystem
{
    public void Load(SymActor symActor, string face) { }
}
