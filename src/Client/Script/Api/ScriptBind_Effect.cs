using System.Numerics;
using Quorlane.Client.Script.Values;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Client.Script.Api;

/// <summary>Flat effects of a story, each by a name that the script chooses.</summary>
[Pending]
public sealed class ScriptBind_Effect
{
    public void Load(SymEffect effSymbol) { }
    public void Create(string pCtrlSymbol, SymEffect effSymbol) { }
    public void Play(string pCtrlSymbol) { }
    public void SetManualRemoveMode(string pCtrlSymbol, bool bEnable) { }
    public void SetPosition(string pCtrlSymbol, Vector2 pos) { }
    public Vector2 GetPosition(string pCtrlSymbol) => default;
    public void SetScale(string pCtrlSymbol, float fScale) { }
    public void MoveTo(string pCtrlSymbol, Vector2 target, Curve curve) { }
    public Routine WaitMove_(string pCtrlSymbol) => ToCome.Nothing();
    public void Remove(string pCtrlSymbol) { }
    public void AllRemove() { }
    public Routine Wait_(string pCtrlSymbol) => ToCome.Nothing();
    public Routine AllWait_() => ToCome.Nothing();
}
