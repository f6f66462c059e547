using System.Numerics;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Client.Script.Api;

/// <summary>A character who is visible in a story. All objects with the same symbol control the same character.</summary>
public class ScriptBind_CharaObj
{
    readonly DramaCharacter character;

    public ScriptBind_CharaObj(string symbol) : this(symbol, false) { }

    /// <param name="bNormalMode">Whether the character is shown alone, instead of beside a text window.</param>
    public ScriptBind_CharaObj(string symbol, bool bNormalMode) => character = Scene.FindProductionDramaCharacter(symbol) ?? Create(symbol, bNormalMode);

    static ScenarioScriptManager Scene => ScenarioScriptManager.Instance;
    static DramaLogManager Player => DramaLogManager.Instance;
    static bool IsFast => Scene.IsFastMode();

    public void SetVisible(bool bVisible) => character.SetVisible(bVisible);
    public void SetPosition(Vector2 v) => character.SetPosition(v);
    public void MoveTo(Vector2 target, Curve curve) => character.MoveToPosition(target, IsFast ? 0 : curve.GetPerSec(), curve.GetSpriteObjectCurveType());
    public Routine WaitMove_() => WaitFor(character.WaitMovePosition);

    /// <summary>Shows a character beside the text window. The first speaker of a conversation moves in with an animation.</summary>
    /// <param name="start">Has no effect, because speakers have fixed positions.</param>
    public void AppearTo(Vector2 start, Curve curve, CharaAppearType charaAppearType, WindowAppearType windowAppearType)
    {
        var place = Player.GetTalkerPositionVector(null, character, BaseCommon.TALK_FACE_TYPE.TALK_NOFACE, null);
        bool isFirst = Player.IsSpeakerStillHidden;
        if (character.DrawModeDrama) Player.AppearCharacter(character);
        if (isFirst && !IsFast) character.AppearToPosition(place, curve.GetPerSec(), curve.GetSpriteObjectCurveType(), charaAppearType, windowAppearType);
        else character.SetPosition(place);
    }

    public void SetScale(Vector2 scale) => character.SetScale(scale.X, scale.Y);
    public void SetScale(float scale) => character.SetScale(scale, scale);
    public void ChangeScale(Vector2 target, TimeSec time) => character.MoveToScale(target, IsFast ? 0 : time.GetSec(), SpriteObject.CurveType.LINEAR);
    public Routine WaitChangeScale_() => WaitFor(character.WaitMoveScale);

    public void SetColor(Color c) => character.MoveToColor(c, 0);
    public void ChangeColor(Color target, TimeSec time) => character.MoveToColor(target, IsFast ? 0 : time.GetSec());
    public void ChangeAlpha(float a, TimeSec time) => ChangeColor(character.OwnColor.WithAlpha(a), time);
    public Routine WaitChangeColor_() => WaitFor(character.WaitMoveColor);

    public void SetMode(CharaMode mode) => character.SetResource(mode == CharaMode.NORMAL ? 0 : 1);

    /// <summary>Chooses whether the character becomes darker while others speak.</summary>
    /// <param name="sec">How long a change of the brightness takes.</param>
    public void SetTalkerMode(bool bEnable, TimeSec sec) => character.SetTalkerBrightnessMode(bEnable, sec.GetSec());

    /// <param name="sec">How long the character shakes; 0 to shake until <see cref="StopShake"/> is called.</param>
    public void StartShake(float fSize, TimeSec sec) => character.StartShake(fSize, sec.GetSec());
    public void StopShake() => character.StopShake();

    public void ChangeFaceType(string face)
    {
        if (Player.GetTalkerSlot() == 0) character.ChangeFaceType(face);
        Player.SetCurrentFaceExpression(face);
    }

    public void StartFaceShake(string face) => character.StartFaceShake(face);
    public Routine WaitFaceShake_() => WaitFor(character.WaitFaceShake);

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

/// <summary>A character who is shown alone, instead of beside a text window.</summary>
public sealed class ScriptBind_NormalCharaObj(string symbol) : ScriptBind_CharaObj(symbol, true);
