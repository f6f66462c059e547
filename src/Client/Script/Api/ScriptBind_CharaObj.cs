using System.Numerics;
using Quorlane.Client.Script.Values;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Client.Script.Api;

/// <summary>Somebody who is seen in a story.</summary>
[Pending]
public class ScriptBind_CharaObj
{
    public ScriptBind_CharaObj(string symbol) : this(symbol, false) { }
    /// <param name="bNormalMode">Stands free, and not beside a window.</param>
    public ScriptBind_CharaObj(string symbol, bool bNormalMode) { }

    public void SetVisible(bool bVisible) { }
    public void SetPosition(Vector2 v) { }
    public void MoveTo(Vector2 target, Curve curve) { }
    public void AppearTo(Vector2 start, Curve curve, CharaAppearType charaAppearType, WindowAppearType windowAppearType) { }
    public Routine WaitMove_() => ToCome.Nothing();
    public void SetScale(Vector2 scale) { }
    public void SetScale(float scale) { }
    public void ChangeScale(Vector2 target, TimeSec time) { }
    public Routine WaitChangeScale_() => ToCome.Nothing();
    public void SetColor(Color c) { }
    public void ChangeColor(Color target, TimeSec time) { }
    public void ChangeAlpha(float a, TimeSec time) { }
    public Routine WaitChangeColor_() => ToCome.Nothing();
    public void SetMode(CharaMode mode) { }
    public void SetTalkerMode(bool bEnable, TimeSec sec) { }
    public void StartShake(float fSize, TimeSec sec) { }
    public void StopShake() { }
    public void ChangeFaceType(string face) { }
    public void StartFaceShake(string face) { }
    public Routine WaitFaceShake_() => ToCome.Nothing();
}

/// <summary>Somebody who stands free.</summary>
public sealed class ScriptBind_NormalCharaObj(string symbol) : ScriptBind_CharaObj(symbol, true);
