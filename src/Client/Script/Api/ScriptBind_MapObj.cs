using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Script.Api;

/// <summary>The light in the dungeon behind a story.</summary>
[Pending]
public sealed class ScriptBind_MapObj
{
    public ScriptBind_MapObj(string symbol) { }

    public void ChangeDungeonColor(Color target, TimeSec time) { }
    public void ReturnDungeonColor(TimeSec time) { }
    public Routine WaitChangeColor_() => ToCome.Nothing();
    public void ChangeLightColor(Color target, TimeSec time) { }
    public void ReturnLightColor(TimeSec time) { }
    public Routine WaitLightColor_() => ToCome.Nothing();
}
