using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.popup;

namespace Quorlane.Client.Graphics;

/// <summary>A number or word that appears over a position or a model, jumps up and disappears. A countdown stays.</summary>
sealed class PopupValue : IPopupValue
{
    const string MovementName = "Hopup", DigitsName = "Digits", LastDigit = "1";
    const int MaxDamage = 99999, MaxCountdown = 999;
    /// <summary>The greatest upward offset, in units of the canvas. Above it, popups start again at the offset 0.</summary>
    const float POPUP_REPEAT_POINT_Y = 400;
    /// <summary>How far apart vertically two popups must at least be, in units of the canvas.</summary>
    const float MinDistance = 40;
    /// <summary>How far apart vertically two popups must at least be if one of them is for healing, in units of the canvas.</summary>
    const float MinDistanceForHealing = 80;
    /// <summary>The width of a digit, in units of the canvas.</summary>
    const float DigitWidth = 32;
    /// <summary>Half the width of the mood sign over a head, in units of the canvas.</summary>
    const float HalfSignWidth = 26;

    readonly PopupValueController owner;
    readonly ModelBase? parent;
    readonly bool followsModel;
    /// <summary>The world position at which the popup appears if it belongs to no model.</summary>
    readonly Vector3 placeWithoutModel;
    readonly float givenOffsetY;

    /// <summary>The object that moves over the canvas; null until the first update.</summary>
    SceneObject? holder;
    /// <summary>The copy of the popup's template, as a child of holder; null until the first update.</summary>
    SceneObject? content;
    Animator? anim;
    Vector3 place;
    float delay;
    bool hasStarted, isVisible = true, wasPlaced;

    public PopupValue(PopupValueController owner, int value, popup.ValueType type, Vector3 v, ModelBase? parent, Color color, bool bAttach, float fDelay,
        float fContinueOffsetY)
    {
        this.owner = owner;
        ValueType = type;
        placeWithoutModel = v;
        this.parent = parent;
        NowColor = color;
        followsModel = bAttach;
        delay = fDelay;
        givenOffsetY = fContinueOffsetY;
        Value = Limit(value);
    }

    public ModelBase? AttachModel { get; private set; }
    public bool ManualDestroyRequest { get; private set; }
    public ulong PositionId { get; private set; }
    public float AppearOffsetY { get; private set; }
    public popup.ValueType ValueType { get; }
    public int Value { get; private set; }
    public Color NowColor { get; private set; }

    /// <summary>Whether the popup disappears by itself. Only countdowns do not.</summary>
    public bool IsOneShot => !ValueType.IsCountdown();

    public void RequestManualDestroy() => ManualDestroyRequest = true;
    public void SetVisible(bool bEnable) => isVisible = bEnable;
    public int CalcKeta(int value) => value == 0 ? 1 : (int)MathF.Floor(MathF.Log10(value)) + 1;

    public void ReSetKetaValue(int value, Color color)
    {
        Value = Limit(value);
        NowColor = color;
        if (content != null) SetKetaValue();
    }

    int Limit(int value) => Math.Clamp(value, 0, ValueType.IsCountdown() ? MaxCountdown : MaxDamage);

    /// <summary>Moves and animates the popup. Called once a frame. Returns whether the popup has ended and must be removed.</summary>
    public bool UpdateFromController()
    {
        if (content == null) Appear();
        // Hide a countdown while its figure is out of sight. Countdowns are the only popups that are not "one shot".
        content!.Active = isVisible && (IsOneShot || IsCountdownInSight());
        bool hasLostModel = AttachModel is { IsEnable: false };
        // If the model is removed before the popup was ever placed beside it, the popup ends at once.
        bool hasEnded = hasLostModel && !wasPlaced;
        if (hasEnded) return true;
        // If the model is removed later, the popup stays where it was.
        if (!hasLostModel) holder!.Position = new(FindPosition(), 0);
        wasPlaced = true;
        hasEnded = Animate();
        return hasEnded;
    }

    /// <summary>Called once a frame. Waits for the popup's delay, and then plays the animation. Returns whether the popup has ended.</summary>
    bool Animate()
    {
        if (!hasStarted)
        {
            StartAfterDelay();
            return false;
        }
        anim!.Step(Clock.Delta);
        bool hasAnimationEnded = anim.State != MovementName || anim.NormalizedTime >= 1;
        // A countdown is not "one shot", so it stays after its animation.
        bool hasPopupEnded = IsOneShot && hasAnimationEnded;
        return hasPopupEnded;
    }

    void StartAfterDelay()
    {
        if (delay > 0)
        {
            delay -= Clock.Delta;
            if (delay >= 0) return;
        }
        anim!.Play(MovementName);
        hasStarted = true;
    }

    bool IsCountdownInSight() => AttachModel is not { IsVisibled: false } && !owner.IsOutOfSight(this);

    internal Vector2 Place => new(holder!.Position.X, holder.Position.Y);

    /// <summary>Returns whether a new popup at this x coordinate would overlap with this one if both were at the same height.</summary>
    internal bool IsOverlapping(PopupValue newNumber, float x) => wasPlaced && MathF.Abs(Place.X - x) < (Width + newNumber.Width) / 2;

    /// <summary>Returns how far apart vertically this popup and another one must at least be, in units of the canvas.</summary>
    internal float GetMinDistanceTo(PopupValue other) => ValueType.IsHealing() || other.ValueType.IsHealing() ? MinDistanceForHealing : MinDistance;

    float Width => holder!.Scale.X * (ValueType.IsNumber() ? CalcKeta(Value) * DigitWidth : content!.Part<Label>("Text").Measure(0).X);

    Vector2 FindPosition()
    {
        if (ValueType.IsCountdown() && AttachModel is CharacterModel character) return BesideHead(character);
        return MoveOntoScreen(owner.PlaceOnScreen(AttachModel?.GetPopupPoint() ?? place, this));
    }

    /// <summary>Returns the position of a countdown, beside the head, because it stays for many turns and must not hide the face.</summary>
    Vector2 BesideHead(CharacterModel character) =>
        MainCamera.Instance.OnCanvas(character.GetBonePosition("EX_SP1")) + new Vector2(HalfSignWidth + Width / 2, 0);

    /// <summary>Moves a word that is close to the edge of the screen inwards, so that all of it can be read.</summary>
    Vector2 MoveOntoScreen(Vector2 middle)
    {
        float edge = Screen.CanvasSize.X / 2;
        bool isOutside = MathF.Abs(middle.X) > edge;
        if (ValueType.IsNumber() || isOutside) return middle;
        float maxX = edge - content!.Rect!.Size.X / 2;
        return middle with { X = Math.Clamp(middle.X, -maxX, maxX) };
    }

    void Appear()
    {
        ChoosePlace();
        CreateContent();
        float offsetY = givenOffsetY;
        // Stack popups at the same place above each other. Countdowns, which are not "one shot", always stay beside their figure.
        if (offsetY == 0 && IsOneShot) offsetY = owner.FindFreeOffset(this, FindPosition());
        // Above the greatest offset, start again at 0.
        AppearOffsetY = offsetY - POPUP_REPEAT_POINT_Y * MathF.Floor(offsetY / POPUP_REPEAT_POINT_Y);
    }

    void ChoosePlace()
    {
        bool hasModel = parent is { IsEnable: true };
        if (hasModel && followsModel) AttachModel = parent;
        place = hasModel ? parent!.GetPopupPoint() : placeWithoutModel;
        // The id combines the three coordinates, in whole metres.
        PositionId = Pack(place.X) | Pack(place.Y) << 16 | Pack(place.Z) << 32;

        static ulong Pack(float number) => (ushort)(int)number;
    }

    void CreateContent()
    {
        holder = new("Popup", GameData.Instance.dungeon?.panelPopupDamage_ ?? GameSystem.Instance.CommonCanvas);
        // CUT_DAMAGE is the damage in cut-scenes, which is shown twice as large.
        holder.Scale = new(ValueType == popup.ValueType.CUT_DAMAGE ? 2 : 1);
        content = owner.GetPrefab(ValueType).Copy(holder);
        anim = content.Get<Animator>()!;
        // Animate() advances the animation, after the popup's delay.
        anim.ByHand = true;
        // "Keta" are digits. Other popups show a word, which is already in their prefab.
        if (ValueType.IsNumber()) SetKetaValue();
    }

    /// <summary>Shows the value with one image for each digit. The layout contains the image for the last digit, and the others are copies of it.</summary>
    void SetKetaValue()
    {
        var digits = content!.Part(DigitsName);
        var last = digits.Part(LastDigit);
        foreach (var other in digits.Children.ToArray())
            if (other != last) other.DestroyNow();
        ShowDigit(last, Value % 10);
        for (int higherDigits = Value / 10; higherDigits > 0; higherDigits /= 10)
        {
            var digit = last.Copy(digits);
            // Rename the copy. Otherwise, a search for the last digit by its name could find the copy.
            digit.Name += "0";
            digit.MoveToBack();
            ShowDigit(digit, higherDigits % 10);
        }
    }

    void ShowDigit(SceneObject digit, int value)
    {
        string sprites = ValueType.IsCountdown() ? "ui/Ui_NumberCD_Hopup_" : "ui/Ui_Number_Hopup_";
        var image = digit.Get<Image>()!;
        image.Sprite = Bundles.Find<Sprite>($"{sprites}{value:00}");
        if (NowColor != Color.White) image.Color = NowColor;
    }

    public void Terminate() => holder?.Destroy();
}
