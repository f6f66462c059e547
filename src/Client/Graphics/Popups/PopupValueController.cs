using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.popup;

namespace Quorlane.Client.Graphics;

/// <summary>Creates popups over figures, such as damage numbers. Its child objects are the templates for the popups.</summary>
public sealed class PopupValueController : SingletonComponent<PopupValueController>, ILateUpdate
{
    /// <summary>Half the height of a countdown, in units of the canvas.</summary>
    const float HalfHeight = 25;

    readonly List<PopupValue> popups = [];
    bool clearsOneShots;

    /// <summary>The height above the ground, in metres, at which the damage numbers of a model appear.</summary>
    public float CharacterNodeOffsetY { get; set; } = 0.5f;
    /// <summary>An additional upward offset for popups outside cut-scenes, in units of the canvas, so that they do not hide faces.</summary>
    public float NumberOffsetY { get; set; }

    /// <summary>A far camera that draws nothing. While the near camera is used, countdowns are only shown if this camera would also see them.</summary>
    public PopupForceLookingDownCamera forceLookingDownCamera { get; set; } = null!;

    public void CreatePopup(int value, popup.ValueType eValueType, Vector3 v, float fDelay, float fContinueOffsetY) =>
        CreatePopup(value, eValueType, v, Color.White, fDelay, fContinueOffsetY);

    public void CreatePopup(int value, popup.ValueType eValueType, Vector3 v, Color color, float fDelay, float fContinueOffsetY) =>
        popups.Add(new(this, value, eValueType, v, null, color, false, fDelay, fContinueOffsetY));

    /// <param name="bAttach">Whether the popup follows the model.</param>
    public IPopupValue CreatePopup(int value, popup.ValueType eValueType, ModelBase? parent, Color color, bool bAttach, float fDelay,
        float fContinueOffsetY)
    {
        var popup = new PopupValue(this, value, eValueType, Vector3.Zero, parent, color, bAttach, fDelay, fContinueOffsetY);
        popups.Add(popup);
        return popup;
    }

    /// <summary>Removes all popups at the end of this frame, except for countdowns.</summary>
    public void RequestAllClearOneShot() => clearsOneShots = true;

    public void LateUpdate()
    {
        foreach (var popup in popups.ToArray())
        {
            bool hasEnded = popup.UpdateFromController();
            bool isCleared = clearsOneShots && popup.IsOneShot;
            if (!hasEnded && !isCleared && !popup.ManualDestroyRequest) continue;
            popups.Remove(popup);
            popup.Terminate();
        }
        clearsOneShots = false;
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

    /// <summary>Returns how far up a new popup must move, in units of the canvas, so that it covers no other popup.</summary>
    internal float FindFreeOffset(PopupValue newNumber, Vector2 place)
    {
        float y = place.Y;
        var popupsInTheWay = popups.Where(other => other.IsOverlapping(newNumber, place.X));
        // Begin with the lowest popup, and move the new one up past each that it would cover.
        foreach (var other in popupsInTheWay.OrderBy(other => other.Place.Y))
        {
            float minDistance = newNumber.GetMinDistanceTo(other);
            if (MathF.Abs(other.Place.Y - y) < minDistance) y = other.Place.Y + minDistance;
        }
        return y - place.Y;
    }

    internal Vector2 PlaceOnScreen(Vector3 world, PopupValue number) => MainCamera.Instance.OnCanvas(world) + new Vector2(0, OffsetOf(number));

    float OffsetOf(PopupValue number) => number.AppearOffsetY + (number.ValueType == popup.ValueType.CUT_DAMAGE ? 0 : NumberOffsetY);

    /// <summary>Returns whether a countdown is hidden because its character is too far away. Only happens while the near camera is used.</summary>
    internal bool IsOutOfSight(PopupValue countdown)
    {
        if (countdown.AttachModel is not { IsEnable: true } model) return false;
        if (MainCamera.Instance.GetCameraPositionType() != MainCamera.CameraPositionType.NEAR) return false;
        var place = forceLookingDownCamera.GetWorldToScreen(model.GetPopupPoint()) + new Vector2(0, OffsetOf(countdown));
        return !PopupForceLookingDownCamera.IsInScreen(place, halfWidth: 0, HalfHeight);
    }
}
