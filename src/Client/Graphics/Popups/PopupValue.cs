using System.Numerics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.popup;

namespace Quorlane.Client.Graphics;

/// <summary>A number or word that appears over a place or a model, jumps up and disappears. A countdown stays until it is removed.</summary>
sealed class PopupValue : IPopupValue
{
    const string MovementName = "Hopup", DigitsName = "Digits", LastDigit = "1";
    const int MaxDamage = 99999, MaxCountdown = 999;
    /// <summary>How much higher a number appears if there is already one at its place. Above 400 units it starts at the bottom again.</summary>
    const float POPUP_REPEAT_POINT_Y = 400, Step = 40, StepOfHealing = 80;
    const float DigitWidth = 32, HalfSign = 26;

    readonly PopupValueController owner;
    readonly ModelBase? parent;
    readonly bool bAttach;
    readonly Vector3 given;
    readonly float fContinueOffsetY;

    SceneObject? holder, shown;
    Animator? anim;
    Vector3 place;
    float fDelay;
    bool bIsPlayStarted, bVisible = true, wasPlaced;

    public PopupValue(PopupValueController owner, int value, popup.ValueType type, Vector3 v, ModelBase? parent, Color color, bool bAttach, float fDelay,
        float fContinueOffsetY)
    {
        this.owner = owner;
        ValueType = type;
        given = v;
        this.parent = parent;
        NowColor = color;
        this.bAttach = bAttach;
        this.fDelay = fDelay;
        this.fContinueOffsetY = fContinueOffsetY;
        Value = Limit(value);
    }

    public ModelBase? AttachModel { get; private set; }
    public bool ManualDestroyRequest { get; private set; }
    public ulong PositionId { get; private set; }
    public float AppearOffsetY { get; private set; }
    public popup.ValueType ValueType { get; }
    public int Value { get; private set; }
    public Color NowColor { get; private set; }

    /// <summary>Whether the number disappears by itself. All do, except for countdowns.</summary>
    public bool IsOneShot => !ValueType.IsCountdown();

    public void RequestManualDestroy() => ManualDestroyRequest = true;
    public void SetVisible(bool bEnable) => bVisible = bEnable;
    public int CalcKeta(int value) => value == 0 ? 1 : (int)MathF.Floor(MathF.Log10(value)) + 1;

    public void ReSetKetaValue(int value, Color color)
    {
        Value = Limit(value);
        NowColor = color;
        if (shown != null) SetKetaValue();
    }

    int Limit(int value) => Math.Clamp(value, 0, ValueType.IsCountdown() ? MaxCountdown : MaxDamage);

    /// <summary>Updates the number once a frame. Returns whether it has disappeared.</summary>
    public bool UpdateFromController()
    {
        if (shown == null) Appear();
        shown!.Active = bVisible && !(IsOneShot ? false : AttachModel is { IsVisibled: false } || owner.IsOutOfSight(this));
        if (AttachModel is { IsEnable: false })
        {
            if (!wasPlaced) return true;
        }
        else holder!.Position = new(FindPlace(), 0);
        wasPlaced = true;

        if (bIsPlayStarted)
        {
            anim!.Step(Clock.Delta);
            return IsOneShot && (anim.State != MovementName || anim.NormalizedTime >= 1);
        }
        if (fDelay > 0 && (fDelay -= Clock.Delta) >= 0) return false;
        anim!.Play(MovementName);
        bIsPlayStarted = true;
        return false;
    }

    internal Vector2 Place => new(holder!.Position.X, holder.Position.Y);
    internal bool IsOverlapping(PopupValue made, float x) => wasPlaced && MathF.Abs(Place.X - x) < (Width + made.Width) / 2;
    internal float StepFrom(PopupValue other) => ValueType.IsHealing() || other.ValueType.IsHealing() ? StepOfHealing : Step;

    float Width => holder!.Scale.X * (ValueType.IsNumber() ? CalcKeta(Value) * DigitWidth : shown!.Part<Label>("Text").Measure(0).X);

    Vector2 FindPlace() => ValueType.IsCountdown() && AttachModel is CharacterModel character ? BesideHead(character)
        : Fit(owner.PlaceOnScreen(AttachModel?.GetPopupPoint() ?? place, this));

    /// <summary>Returns the place of a countdown, beside the sign over the head. It stays for many turns, so it must not hide the face.</summary>
    Vector2 BesideHead(CharacterModel character) =>
        MainCamera.Instance.OnCanvas(character.GetBonePosition("EX_SP1")) + new Vector2(HalfSign + Width / 2, 0);

    /// <summary>Moves a word that is close to the edge of the screen inwards, so that all of it can be read.</summary>
    Vector2 Fit(Vector2 at)
    {
        float edge = Screen.CanvasSize.X / 2, most = edge - shown!.Rect!.Size.X / 2;
        return ValueType.IsNumber() || MathF.Abs(at.X) > edge ? at : at with { X = Math.Clamp(at.X, -most, most) };
    }

    void Appear()
    {
        if (parent is { IsEnable: true } && bAttach) AttachModel = parent;
        place = parent is { IsEnable: true } ? parent.GetPopupPoint() : given;
        PositionId = Pack(place.X) | Pack(place.Y) << 16 | Pack(place.Z) << 32;

        holder = new("Popup", GameData.Instance.dungeon?.panelPopupDamage_ ?? GameSystem.Instance.CommonCanvas);
        holder.Scale = new(ValueType == popup.ValueType.CUT_DAMAGE ? 2 : 1);
        shown = owner.GetPrefab(ValueType).Copy(holder);
        anim = shown.Get<Animator>()!;
        anim.ByHand = true;
        if (ValueType.IsNumber()) SetKetaValue();
        AppearOffsetY = fContinueOffsetY != 0 ? fContinueOffsetY : IsOneShot ? owner.FindRoom(this, FindPlace()) : 0;
        AppearOffsetY -= POPUP_REPEAT_POINT_Y * MathF.Floor(AppearOffsetY / POPUP_REPEAT_POINT_Y);

        static ulong Pack(float number) => (ushort)(int)number;
    }

    void SetKetaValue()
    {
        var digits = shown!.Part(DigitsName);
        var last = digits.Part(LastDigit);
        foreach (var other in digits.Children.ToArray())
            if (other != last) other.DestroyNow();
        int left = Value;
        string sprites = ValueType.IsCountdown() ? "ui/Ui_NumberCD_Hopup_" : "ui/Ui_Number_Hopup_";
        for (var digit = last; ; left /= 10)
        {
            var image = digit.Get<Image>()!;
            image.Sprite = Bundles.Find<Sprite>($"{sprites}{left % 10:00}");
            if (NowColor != Color.White) image.Color = NowColor;
            if (left < 10) break;
            (digit = last.Copy(digits)).Name = digit.Name + "0";
            digit.MoveToBack();
        }
    }

    public void Terminate() => holder?.Destroy();
}
