using System.Numerics;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Client.Script.Api;

/// <summary>Somebody who is seen in a story. All who name the same actor mean the same figure.</summary>
public class ScriptBind_CharaObj
{
    readonly DramaCharacter object_;

    public ScriptBind_CharaObj(string symbol) : this(symbol, false) { }

    /// <param name="bNormalMode">Stands free, and not beside a window.</param>
    public ScriptBind_CharaObj(string symbol, bool bNormalMode)
    {
        var scene = ScenarioScriptManager.Instance;
        if (scene.FindProductionDramaCharacter(symbol) is { } known)
        {
            object_ = known;
            return;
        }
        object_ = DramaCharacter.Create(symbol, bNormalMode ? DramaCharacter.Mode.NORMAL : DramaCharacter.Mode.DRAMA)
            ?? throw new KeyNotFoundException($"Nobody in scenes is called \"{symbol}\".");
        object_.SetVisible(true);
        scene.RegisterProductionDramaCharacter(symbol, object_);
    }

    /// <summary>Nothing moves while the player pulls the log on.</summary>
    static bool IsFast => ScenarioScriptManager.Instance.IsFastMode();
    static DramaLogManager Player => DramaLogManager.Instance;

    public void SetVisible(bool bVisible) => object_.SetVisible(bVisible);
    public void SetPosition(Vector2 v) => object_.SetPosition(v);
    public void MoveTo(Vector2 target, Curve curve) => object_.MoveToPosition(target, Time(curve.GetPerSec()), curve.GetSpriteObjectCurveType());

    /// <summary>Takes the speaker's place. Who comes first brings the window along.</summary>
    public void AppearTo(Vector2 start, Curve curve, CharaAppearType charaAppearType, WindowAppearType windowAppearType)
    {
        var target = Player.GetTalkerPositionVector(null, object_, BaseCommon.TALK_FACE_TYPE.TALK_NOFACE, null);
        bool isFirst = Player.IsBeginFirst;
        if (object_.DrawModeDrama) Player.AppearCharacter(object_);
        if (isFirst && !IsFast) object_.AppearToPosition(target, curve.GetPerSec(), curve.GetSpriteObjectCurveType(), charaAppearType, windowAppearType);
        else object_.SetPosition(target);
    }

    public Routine WaitMove_() => WaitFor(object_.WaitMovePosition);

    public void SetScale(Vector2 scale) => object_.SetScale(scale.X, scale.Y);
    public void SetScale(float scale) => object_.SetScale(scale, scale);
    public void ChangeScale(Vector2 target, TimeSec time) => object_.MoveToScale(target, Time(time.GetSec()), SpriteObject.CurveType.LINEAR);
    public Routine WaitChangeScale_() => WaitFor(object_.WaitMoveScale);

    public void SetColor(Color c) => object_.SetColor(c);
    public void ChangeColor(Color target, TimeSec time) => object_.MoveToColor(target, Time(time.GetSec()));
    public void ChangeAlpha(float a, TimeSec time) => object_.MoveToColor(object_.GetColor().WithAlpha(a), Time(time.GetSec()));
    public Routine WaitChangeColor_() => WaitFor(object_.WaitMoveColor);

    /// <summary>The whole figure, or only the eyes.</summary>
    public void SetMode(CharaMode mode) => object_.SetResource(mode == CharaMode.NORMAL ? 0 : 1);
    public void SetTalkerMode(bool bEnable, TimeSec sec) => object_.SetTalkerBrightnessMode(bEnable, sec.GetSec());

    public void StartShake(float fSize, TimeSec sec) => object_.StartShake(fSize, sec.GetSec());
    public void StopShake() => object_.StopShake();

    public void ChangeFaceType(string face)
    {
        if (Player.GetTalkerSlot() == 0) object_.ChangeFaceType(face);
        Player.SetCurrentFaceExpression(face);
    }

    public void StartFaceShake(string face) => object_.StartFaceShake(face);
    public Routine WaitFaceShake_() => WaitFor(object_.WaitFaceShake);

    static float Time(float sec) => IsFast ? 0 : sec;

    static async Routine WaitFor(Func<Routine> movement)
    {
        if (!IsFast) await movement();
    }
}

/// <summary>Somebody who stands free.</summary>
public sealed class ScriptBind_NormalCharaObj(string symbol) : ScriptBind_CharaObj(symbol, true);
