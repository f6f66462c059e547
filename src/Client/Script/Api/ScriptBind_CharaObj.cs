using System.Numerics;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Client.Script.Api;

/// <summary>A character who is seen in a story. All objects with the same symbol control the same picture, which stays until the scene ends.</summary>
public class ScriptBind_CharaObj
{
    readonly DramaCharacter object_;

    public ScriptBind_CharaObj(string symbol) : this(symbol, false) { }

    /// <param name="bNormalMode">Whether the character stands alone, and not beside a text window.</param>
    public ScriptBind_CharaObj(string symbol, bool bNormalMode) => object_ = Scene.FindProductionDramaCharacter(symbol) ?? Create(symbol, bNormalMode);

    static ScenarioScriptManager Scene => ScenarioScriptManager.Instance;
    static DramaLogManager Player => DramaLogManager.Instance;
    static bool IsFast => Scene.IsFastMode();

    public void SetVisible(bool bVisible) => object_.SetVisible(bVisible);
    public void SetPosition(Vector2 v) => object_.SetPosition(v);
    public void MoveTo(Vector2 target, Curve curve) => object_.MoveToPosition(target, IsFast ? 0 : curve.GetPerSec(), curve.GetSpriteObjectCurveType());
    public Routine WaitMove_() => WaitFor(object_.WaitMovePosition);

    /// <summary>Shows a character beside the text window. Only in the first window of a talk does the character move in.</summary>
    /// <param name="start">Has no effect, because speakers have fixed places.</param>
    public void AppearTo(Vector2 start, Curve curve, CharaAppearType charaAppearType, WindowAppearType windowAppearType)
    {
        var place = Player.GetTalkerPositionVector(null, object_, BaseCommon.TALK_FACE_TYPE.TALK_NOFACE, null);
        bool isFirst = Player.IsBeginFirst;
        if (object_.DrawModeDrama) Player.AppearCharacter(object_);
        if (isFirst && !IsFast) object_.AppearToPosition(place, curve.GetPerSec(), curve.GetSpriteObjectCurveType(), charaAppearType, windowAppearType);
        else object_.SetPosition(place);
    }

    public void SetScale(Vector2 scale) => object_.SetScale(scale.X, scale.Y);
    public void SetScale(float scale) => object_.SetScale(scale, scale);
    public void ChangeScale(Vector2 target, TimeSec time) => object_.MoveToScale(target, IsFast ? 0 : time.GetSec(), SpriteObject.CurveType.LINEAR);
    public Routine WaitChangeScale_() => WaitFor(object_.WaitMoveScale);

    public void SetColor(Color c) => object_.MoveToColor(c, 0);
    public void ChangeColor(Color target, TimeSec time) => object_.MoveToColor(target, IsFast ? 0 : time.GetSec());
    public void ChangeAlpha(float a, TimeSec time) => ChangeColor(object_.OwnColor.WithAlpha(a), time);
    public Routine WaitChangeColor_() => WaitFor(object_.WaitMoveColor);

    public void SetMode(CharaMode mode) => object_.SetResource(mode == CharaMode.NORMAL ? 0 : 1);

    /// <summary>Chooses whether the character becomes darker while others speak.</summary>
    /// <param name="sec">How long a change of the brightness takes.</param>
    public void SetTalkerMode(bool bEnable, TimeSec sec) => object_.SetTalkerBrightnessMode(bEnable, sec.GetSec());

    /// <param name="sec">How long the character shakes; 0 to shake until <see cref="StopShake"/> is called.</param>
    public void StartShake(float fSize, TimeSec sec) => object_.StartShake(fSize, sec.GetSec());
    public void StopShake() => object_.StopShake();

    public void ChangeFaceType(string face)
    {
        if (Player.GetTalkerSlot() == 0) object_.ChangeFaceType(face);
        Player.SetCurrentFaceExpression(face);
    }

    public void StartFaceShake(string face) => object_.StartFaceShake(face);
    public Routine WaitFaceShake_() => WaitFor(object_.WaitFaceShake);

    static DramaCharacter Create(string symbol, bool standsAlone)
    {
        var character = DramaCharacter.Create(symbol, standsAlone ? DramaCharacter.Mode.NORMAL : DramaCharacter.Mode.DRAMA)
            ?? throw new KeyNotFoundException($"There is no character \"{symbol}\" to show in a scene.");
        character.SetVisible(true);
        Scene.RegisterProductionDramaCharacter(symbol, character);
        return character;
    }

    static async Routine WaitFor(Func<Routine> waitForEnd)
    {
        if (!IsFast) await waitForEnd();
    }
}

/// <summary>A character who stands alone, and not beside a text window.</summary>
public sealed class ScriptBind_NormalCharaObj(string symbol) : ScriptBind_CharaObj(symbol, true);
