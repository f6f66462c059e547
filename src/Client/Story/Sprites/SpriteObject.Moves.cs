using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Values;

namespace Quorlane.Client.Story;

// This part of the class moves and scales the image.
public partial class SpriteObject
{
    public enum CurveType
    {
        LINEAR, IN, OUT, IN_OUT, IN_QUAD, OUT_QUAD, IN_OUT_QUAD, IN_CUBIC, OUT_CUBIC, IN_OUT_CUBIC, IN_BACK, OUT_BACK, IN_OUT_BACK,
        IN_ELASTIC, OUT_ELASTIC, IN_OUT_ELASTIC, IN_EXPO, OUT_EXPO, IN_OUT_EXPO,
    }

    /// <summary>Seconds in which a speaking character appears, unless the script shows the character at once.</summary>
    const float AppearTime = 0.1332f;
    const float RiseHeight = 60;

    static readonly Ease[] curves =
    [
        Ease.Linear, Ease.InSine, Ease.OutSine, Ease.InOutSine, Ease.InQuad, Ease.OutQuad, Ease.InOutQuad, Ease.InCubic, Ease.OutCubic, Ease.InOutCubic,
        Ease.InBack, Ease.OutBack, Ease.InOutBack, Ease.InElastic, Ease.OutElastic, Ease.InOutElastic, Ease.InExpo, Ease.OutExpo, Ease.InOutExpo,
    ];

    Tween? movement, scaling;

    public static Ease ConvertEaseCurve(CurveType curve) => curves.ElementAtOrDefault((int)curve);

    public void SetPosition(Vector2 position) => transformObject_.Position = new(position, 0);
    public Vector2 GetPosition() => new(transformObject_.Position.X, transformObject_.Position.Y);
    public void SetScale(float x, float y) => transformObject_.Scale = new(x, y, 1);

    public void MoveToPosition(Vector2 target, float fSec, CurveType curveType)
    {
        movement?.Stop();
        if (fSec == 0) SetPosition(target);
        else movement = transformObject_.MoveTo(target.X, target.Y, fSec, ConvertEaseCurve(curveType));
    }

    public void MoveToScale(Vector2 target, float fSec, CurveType curveType)
    {
        scaling?.Stop();
        if (fSec == 0) SetScale(target.X, target.Y);
        else scaling = transformObject_.ScaleTo(new Vector3(target, 1), fSec, ConvertEaseCurve(curveType));
    }

    public bool IsMovePosition() => movement is { IsOver: false };
    public bool IsMoveScale() => scaling is { IsOver: false };

    /// <summary>Lets the speaker appear with the text box. A whole figure moves up, and a close-up is distorted at first.</summary>
    public void AppearToPosition(Vector2 target, float fSec, CurveType curveType, CharaAppearType charaAppearType, WindowAppearType windowAppearType)
    {
        movement?.Stop();
        // If the script gives the time 0, the character appears at once. Any other time is replaced by AppearTime.
        if (fSec == 0)
        {
            SetPosition(target);
            return;
        }
        // The "slot" is the image of the speaker: the whole figure or a close-up. It decides the movement, so curveType and charaAppearType are not used.
        bool isWholeFigure = DramaLogManager.Instance.GetTalkerSlot() == DramaLogManager.WholeFigure;
        if (isWholeFigure) RiseTo(target);
        else GrowAt(target);
        var transparent = Color.White with { A = 0 };
        MoveToColor(transparent, 0);
        MoveToColor(Color.White, AppearTime);
        DramaLogManager.Instance.AppearWindow(target, AppearTime, windowAppearType);
    }

    void RiseTo(Vector2 target)
    {
        SetPosition(target - new Vector2(0, RiseHeight));
        movement = transformObject_.MoveTo(target.X, target.Y, AppearTime);
    }

    void GrowAt(Vector2 target)
    {
        SetPosition(target);
        // Begin twice as wide and half as high.
        SetScale(2, 0.5f);
        movement = transformObject_.ScaleTo(Vector3.One, AppearTime);
    }

    public Routine WaitMovePosition() => WaitWhile(IsMovePosition);
    public Routine WaitMoveScale() => WaitWhile(IsMoveScale);
    public Routine WaitMoveColor() => WaitWhile(IsMoveColor);

    /// <summary>Waits until a movement is over, or the player skips the story.</summary>
    static async Routine WaitWhile(Func<bool> isMoving)
    {
        if (!isMoving()) return;
        do await Wait.NextFrame;
        while (isMoving() && !ScenarioScriptManager.Instance.DebugCancel);
    }
}
