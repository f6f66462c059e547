using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.popup;

namespace Quorlane.Client.Graphics;

/// <summary>Creates the numbers and words over figures, and updates them once a frame. Its child objects are the templates for them.</summary>
public sealed class PopupValueController : SingletonComponent<PopupValueController>, ILateUpdate
{
    /// <summary>Half the height of a countdown, in units of the canvas.</summary>
    const float HalfHeight = 25;

    readonly List<PopupValue> aPopupValueList = [];
    bool bAllClearOneShot;

    /// <summary>How far above the ground the numbers of a model appear, in metres.</summary>
    public float CharacterNodeOffsetY { get; set; } = 0.5f;
    /// <summary>How much higher numbers appear on the canvas, so that they do not hide faces. It does not apply to the numbers of cut-scenes.</summary>
    public float NumberOffsetY { get; set; }

    /// <summary>The camera that decides which countdowns are hidden while the main camera is close.</summary>
    public PopupForceLookingDownCamera forceLookingDownCamera { get; set; } = null!;

    public void CreatePopup(int value, popup.ValueType eValueType, Vector3 v, float fDelay, float fContinueOffsetY) =>
        CreatePopup(value, eValueType, v, Color.White, fDelay, fContinueOffsetY);

    public void CreatePopup(int value, popup.ValueType eValueType, Vector3 v, Color color, float fDelay, float fContinueOffsetY) =>
        aPopupValueList.Add(new(this, value, eValueType, v, null, color, false, fDelay, fContinueOffsetY));

    /// <param name="bAttach">Whether the number follows the model.</param>
    public IPopupValue CreatePopup(int value, popup.ValueType eValueType, ModelBase? parent, Color color, bool bAttach, float fDelay,
        float fContinueOffsetY)
    {
        var made = new PopupValue(this, value, eValueType, Vector3.Zero, parent, color, bAttach, fDelay, fContinueOffsetY);
        aPopupValueList.Add(made);
        return made;
    }

    /// <summary>Removes all numbers and words at the end of this frame, except for countdowns.</summary>
    public void RequestAllClearOneShot() => bAllClearOneShot = true;

    public void LateUpdate()
    {
        foreach (var shown in aPopupValueList.ToArray())
        {
            if (!shown.UpdateFromController() && !(bAllClearOneShot && shown.IsOneShot) && !shown.ManualDestroyRequest) continue;
            aPopupValueList.Remove(shown);
            shown.Terminate();
        }
        bAllClearOneShot = false;
    }

    internal SceneObject GetPrefab(popup.ValueType type) => Object.Find(type switch
    {
        popup.ValueType.DAMAGE_ENEMY or popup.ValueType.CUT_DAMAGE => "damageYellow",
        popup.ValueType.EXPERIENCE => "experience",
        popup.ValueType.HEAL => "heal",
        popup.ValueType.SP_HEAL => "spHeal",
        popup.ValueType.MISS => "miss",
        popup.ValueType.LEVEL_UP => "levelup",
        popup.ValueType.LEVEL_UP_ENEMY => "levelupEnemy",
        popup.ValueType.CRITICAL => "critical",
        popup.ValueType.COUNT_DOWN => "countDown",
        popup.ValueType.COUNT_DOWN_STOP => "countDownStop",
        _ => "damageRed",
    })!;

    /// <summary>Returns how much higher a new number must appear, so that it does not cover any other, whichever figures they belong to.</summary>
    internal float FindRoom(PopupValue made, Vector2 at)
    {
        float y = at.Y;
        foreach (var other in aPopupValueList.Where(other => other.IsOverlapping(made, at.X)).OrderBy(other => other.Place.Y))
            if (MathF.Abs(other.Place.Y - y) < made.StepFrom(other)) y = other.Place.Y + made.StepFrom(other);
        return y - at.Y;
    }

    internal Vector2 PlaceOnScreen(Vector3 world, PopupValue shown) => MainCamera.Instance.OnCanvas(world) + new Vector2(0, OffsetOf(shown));

    float OffsetOf(PopupValue shown) => shown.AppearOffsetY + (shown.ValueType == popup.ValueType.CUT_DAMAGE ? 0 : NumberOffsetY);

    /// <summary>Returns whether a countdown is hidden. The close camera shows few figures, and the countdowns of distant ones would only disturb.</summary>
    internal bool IsOutOfSight(PopupValue shown)
    {
        if (shown.AttachModel is not { IsEnable: true } model
            || MainCamera.Instance.GetCameraPositionType() != MainCamera.CameraPositionType.NEAR) return false;
        var at = forceLookingDownCamera.GetWorldToScreen(model.GetPopupPoint()) + new Vector2(0, OffsetOf(shown));
        return !PopupForceLookingDownCamera.IsInScreen(at, 0, HalfHeight);
    }
}
