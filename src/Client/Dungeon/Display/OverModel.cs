using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>Keeps a UI element over a model in the dungeon, until its time is up or the model is gone.</summary>
public sealed class OverModel : Component, IUpdate
{
    const float PopTime = 0.2f, DistanceFromHead = 40, DistanceFromEdge = 40;

    /// <summary>If the place above a head is this much higher than <see cref="MaxY"/>, the element moves completely to the side of the head.</summary>
    const float FullShiftHeight = 40;

    /// <summary>If a character is to the left of this x position, the element moves to the right of the head. The middle of the screen is at 0.</summary>
    const float LeftPartEnd = -40;

    /// <summary>The highest y position of an element in canvas units. It is just below the plates of the party.</summary>
    const float MaxY = 190;

    ModelBase? target;
    double endTime;

    /// <summary>Whether the element is only hidden when its time is up, so that it can be shown again. Other elements are destroyed.</summary>
    public bool IsKept { get; set; }

    /// <summary>
    /// Whether the element must not cover the party. It then appears below characters in front of the party, and above the heads of all other characters.
    /// </summary>
    public bool IsAside { get; set; }

    /// <summary>Whether the element appears below the feet of the model, where it covers no face.</summary>
    public bool IsBelow { get; set; }

    /// <param name="seconds">How long the element stays; null for as long as the model exists.</param>
    public void Show(ModelBase model, float? seconds)
    {
        if (target == null || !Object.Active) Object.ScaleTo(1, PopTime, Ease.OutBack).From(0.6f);
        Object.Active = true;
        target = model;
        endTime = seconds is { } time ? Clock.Now + time : double.PositiveInfinity;
        Follow();
    }

    public void Update()
    {
        if (target == null) return;
        if (target.IsEnable && Clock.Now <= endTime) Follow();
        else if (IsKept && target.IsEnable) Object.Active = false;
        else Object.Destroy();
    }

    void Follow() => Object.Position = new(FindPlace(), 0);

    Vector2 FindPlace()
    {
        if (IsBelow) return BelowModel();
        if (IsAside && target is CharacterModel character) return PlaceWithoutCoveringParty(character);
        return OnScreen(target!.GetPopupPoint());
    }

    Vector2 Feet => OnScreen(target!.TransformObject.WorldPosition);
    Vector2 Size => Object.Rect!.Size;

    /// <summary>Returns the position on the screen just below the model.</summary>
    Vector2 BelowModel()
    {
        // Find the front end of the body. It can be lower on the screen than the feet, for example if a snout points to the camera.
        var feetToFrontEnd = Vector3.UnitZ * target!.Body.Max.Z * target.ModelObject.WorldScale.Z;
        return OnScreen(target.TransformObject.WorldPosition + feetToFrontEnd) - new Vector2(0, Size.Y / 2);
    }

    /// <summary>Returns the position above or below a character where this UI element does not cover the party.</summary>
    Vector2 PlaceWithoutCoveringParty(CharacterModel character)
    {
        // The camera always looks at the party. A character who is lower on the screen than the party stands in front of it.
        var partyOnScreen = OnScreen(MainCamera.Instance.GetMainCameraAtForEffect());
        bool isInFrontOfParty = Feet.Y <= partyOnScreen.Y;
        if (isInFrontOfParty) return BelowModel();
        const string Head = "EX_SP1";
        var aboveHead = OnScreen(character.GetBonePosition(Head)) + new Vector2(0, DistanceFromHead);
        float x = aboveHead.X + ShiftBesideHead(character, aboveHead);
        float y = MathF.Min(aboveHead.Y, MaxY);
        // Keep the element on the screen, whose middle is at 0.
        float maxX = (Screen.CanvasSize.X - Size.X) / 2 - DistanceFromEdge;
        return new(Math.Clamp(x, -maxX, maxX), y);
    }

    /// <summary>Returns how far the element moves to the right of the place above the head; below 0 if it moves to the left.</summary>
    float ShiftBesideHead(CharacterModel character, Vector2 aboveHead)
    {
        // Move the element to the side if the place above the head is too high on the screen: the higher, the farther.
        float excessHeight = aboveHead.Y - MaxY;
        float partOfFullShift = Math.Clamp(excessHeight / FullShiftHeight, 0, 1);
        float characterWidth = character.BoundsOnCanvas.Max.X - character.BoundsOnCanvas.Min.X;
        float fullShift = (characterWidth + Size.X) / 2;
        float shift = fullShift * partOfFullShift;
        // Move the element to the right only for characters in the left part of the screen, because there are buttons on the right side.
        bool isInLeftPart = aboveHead.X < LeftPartEnd;
        return isInLeftPart ? shift : -shift;
    }

    static Vector2 OnScreen(Vector3 place) => MainCamera.Instance.OnCanvas(place);
}
