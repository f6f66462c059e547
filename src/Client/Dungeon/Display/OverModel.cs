using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Dungeon;

/// <summary>Keeps a UI element over a model in the dungeon, until its time is up or the model is gone.</summary>
public sealed class OverModel : Component, IUpdate
{
    const float PopTime = 0.2f, Distance = 40;

    /// <summary>The highest y position of an element in canvas units. It is just below the plates of the party.</summary>
    const float MaxY = 190;

    ModelBase? target;
    double endTime;

    /// <summary>Whether the element is only hidden when its time is up, so that it can be shown again. Other elements are destroyed.</summary>
    public bool IsKept { get; set; }

    /// <summary>Whether the element avoids covering the party: it is placed above models behind the party, and below models in front of it.</summary>
    public bool IsAside { get; set; }

    /// <summary>Whether the element stands below the feet of the model, where it covers no face.</summary>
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
        if (IsBelow) return BelowFeet();
        if (IsAside && target is CharacterModel character) return AwayFromParty(character);
        return OnScreen(target!.GetPopupPoint());
    }

    Vector2 Feet => OnScreen(target!.TransformObject.WorldPosition);
    Vector2 Size => Object.Rect!.Size;

    /// <summary>Returns the position just below the model on the screen. A snout that points to the camera appears lower on the screen than the feet.</summary>
    Vector2 BelowFeet()
    {
        var reach = Vector3.UnitZ * target!.Body.Max.Z * target.ModelObject.WorldScale.Z;
        return OnScreen(target.TransformObject.WorldPosition + reach) - new Vector2(0, Size.Y / 2);
    }

    /// <summary>Returns the position above or below a character where the element does not cover the party.</summary>
    Vector2 AwayFromParty(CharacterModel character)
    {
        // The camera looks at the party.
        var partyOnScreen = OnScreen(MainCamera.Instance.GetMainCameraAtForEffect());
        bool isInFrontOfParty = Feet.Y <= partyOnScreen.Y;
        if (isInFrontOfParty) return BelowFeet();
        var placeAboveHead = OnScreen(character.GetBonePosition("EX_SP1")) + new Vector2(0, Distance);
        // How much of the room above the head is missing: 0 if there is enough, 1 if there is none.
        float missingRoom = Math.Clamp((placeAboveHead.Y - MaxY) / Distance, 0, 1);
        // If there is too little room, move the element to the side, so that it does not cover the face. Prefer the left side, because it has no buttons.
        float characterWidth = character.OnCanvas.Max.X - character.OnCanvas.Min.X;
        float shift = (characterWidth + Size.X) / 2 * missingRoom;
        bool isCharacterOnLeft = placeAboveHead.X < -Distance;
        float x = isCharacterOnLeft ? placeAboveHead.X + shift : placeAboveHead.X - shift;
        float edge = (Screen.CanvasSize.X - Size.X) / 2 - Distance;
        return new(Math.Clamp(x, -edge, edge), MathF.Min(placeAboveHead.Y, MaxY));
    }

    static Vector2 OnScreen(Vector3 place) => MainCamera.Instance.OnCanvas(place);
}
