using Quorlane.Client.Assets;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Ui.Thumbnails;

/// <summary>The base class for icons of items and characters. A tap can open a window with the details.</summary>
public abstract class Thumbnail : Image, ResourceCache.IRentBehaviour
{
    protected const string Plate = "Ui_Icon_BG_Common", Frame = "Ui_Icon_BG_Common_Flame";

    bool initialized_;

    /// <summary>Whether a tap opens the detail window, even if <see cref="OnClick"/> has listeners.</summary>
    public bool ShowDetailOnClick { get; set; }
    public bool ShowDetailOnLongTap { get; set; } = true;
    /// <summary>Raised when the player taps the icon. Without listeners, a tap usually opens the detail window, as a long tap does.</summary>
    public UiEvent OnClick { get; set; } = new();
    public UiEvent OnLongTap { get; set; } = new();
    public AppButton.SoundType soundType_ { get; set; } = AppButton.SoundType.Decide;

    public bool ShowNumber { get; set; }
    public bool ShowNumberYellow { get; set; }
    /// <summary>Whether the short name is written over the icon. The icon is dimmed then.</summary>
    public bool ShowOnName { get; set; }
    /// <summary>Whether the icon is marked as the selected one.</summary>
    public bool Active { get; set; }

    public override Texture Texture => UiSprite(Frame)?.Texture ?? Texture.White;

    /// <summary>Whether a long tap does anything.</summary>
    bool ReactsToLongTaps => ShowDetailOnLongTap || OnLongTap.HasListeners;
    internal bool CanBeHeld => HasDetail && ReactsToLongTaps;

    /// <summary>Whether the icon shows something that has a detail window.</summary>
    protected abstract bool HasDetail { get; }
    protected abstract bool IsNotSelectable { get; }
    protected virtual bool IsMarked => Active;

    protected Color FrameColor
    {
        get
        {
            if (IsNotSelectable) return Theme.Color("thumb-frame-disabled");
            return Theme.Color(IsMarked ? "thumb-frame-active" : "thumb-frame");
        }
    }

    protected abstract void OpenDetail();
    protected abstract void MakeLayers();

    public void DisableButton() => EnableTouches(false);

    /// <summary>Called when the icon goes back to its pool. Enables touches again, because the next screen may need them.</summary>
    public virtual void OnUnrent() => EnableTouches(true);

    protected static Sprite? UiSprite(string name) => IconManager.GetUiICon(name);
    protected Color Dimmed(Color color) => IsNotSelectable ? new(color.R / 2, color.G / 2, color.B / 2, color.A) : color;

    protected void Initialize()
    {
        if (!initialized_)
        {
            initialized_ = true;
            if (Get<AppButton>() == null) AddButton();
            Get<AppButton>()!.SetClickSound(soundType_);
            MakeLayers();
        }
        // An icon from a pool lacks this component if no earlier screen has needed long taps.
        if (ReactsToLongTaps && Get<LongTapable>() == null) Object.Add<LongTapable>().OnLongTap.Add(HandleLongTap);
    }

    protected CallbackGraphics MakeLayer(string name, Action<UiMesh> draw)
    {
        var layer = new SceneObject(name, Object).Add<CallbackGraphics>();
        layer.Callback = draw;
        layer.Source = Texture;
        layer.HitTarget = false;
        return layer;
    }

    protected static void Add(UiMesh mesh, Sprite? sprite, float x, float y, Color color, float scale = 1)
    {
        if (sprite != null) mesh.AddSprite(sprite, new(x, y), color, scale);
    }

    /// <summary>Shows a text on the icon, or hides it if the words are null.</summary>
    /// <param name="part">The name of the text in the layout "menu/ThumbnailTexts".</param>
    protected void Write(string part, string? words)
    {
        var text = FindText(part);
        if (text != null) text.Active = words != null;
        if (words == null) return;
        text ??= MenuTemplate.PlacePart("ThumbnailTexts", part, Object);
        if (text == null) return;
        text.MoveToFront();
        text.Get<AppText>()!.Text = words;
    }

    protected void WriteCount(string? count) => Write("Count", count != null && ShowNumberYellow ? $"<color=#fecc45>{count}</color>" : count);

    SceneObject? FindText(string part)
    {
        foreach (var child in Object.Children)
            if (child.Name == part) return child;
        return null;
    }

    void AddButton()
    {
        var button = new AppButton { animationType_ = AppButton.AnimationType.None, NoTint = true };
        Object.Add(button);
        button.Click.Add(() => HandleTap(button));
    }

    void HandleTap(AppButton button)
    {
        bool hasOtherAction = OnClick.HasListeners;
        bool isSilent = button.m_ClickSound == AppButton.SoundType.None;
        // A tap without an action of its own acts like a long tap. But icons without a click sound are not meant to be tapped.
        bool actsLikeLongTap = ShowDetailOnLongTap && !hasOtherAction && !isSilent;
        bool opensDetail = ShowDetailOnClick || actsLikeLongTap;
        if (HasDetail && opensDetail) OpenDetail();
        else OnClick.Invoke();
    }

    void HandleLongTap()
    {
        if (!CanBeHeld) return;
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        if (ShowDetailOnLongTap) OpenDetail();
        else OnLongTap.Invoke();
    }

    void EnableTouches(bool isEnabled)
    {
        if (Get<LongTapable>() is { } longTap) longTap.Enabled = isEnabled;
        if (Get<AppButton>() is { } button) button.Enabled = isEnabled;
    }
}
