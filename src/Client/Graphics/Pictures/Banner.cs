using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Shows the name of a floor between two bands when the party enters the floor.</summary>
public sealed class Banner : SingletonComponent<Banner>
{
    /// <summary>The distance of each dark band from the middle of the screen after the bands have moved together, in units of the canvas.</summary>
    const float ClosedBandDistance = 480;
    /// <summary>The distance of each dark band from the middle of the screen before the bands move together, in units of the canvas.</summary>
    const float OpenBandDistance = 680;
    const float FadeTime = 0.3f, HideTime = 0.5f;

    /// <summary>Runs while the banner fades out; otherwise null.</summary>
    Tween? hiding;

    public SceneObject objectCtrl_ { get; set; } = null!;
    public Label titleText_ { get; set; } = null!;
    public Label floorText_ { get; set; } = null!;
    public Label headerText_ { get; set; } = null!;
    public Image upperBG { get; set; } = null!;
    public Image lowerBG { get; set; } = null!;
    public Image mainBG { get; set; } = null!;

    /// <summary>Whether the banner is visible, and not fading out.</summary>
    public bool IsShown => objectCtrl_.Active && hiding == null;

    /// <summary>Whether the picture between the two dark bands has not completely appeared yet.</summary>
    public bool IsNextFloorAnimation => mainBG.Color.A < 1;

    public void SetVisible(bool bVisible, bool bFadeOut)
    {
        if (bVisible) AppearUnlessShown();
        else if (objectCtrl_.ActiveInTree) Disappear(bFadeOut);
    }

    void AppearUnlessShown()
    {
        bool isActive = objectCtrl_.ActiveInTree;
        bool isFadingOut = hiding != null;
        bool isFullyVisible = isActive && !isFadingOut;
        if (isFullyVisible) return;
        // Check whether the screen that contains the banner is hidden. This is the only reason why the banner can be inactive during its fade-out.
        bool isScreenHidden = isFadingOut && !isActive;
        if (isScreenHidden) return;
        // Show the banner as after its animation: the two dark bands have moved together and faded out, and the picture between them is visible.
        Appear(ClosedBandDistance, bandAlpha: 0, mainAlpha: 1);
    }

    void Disappear(bool fadesOut)
    {
        bool isFadingOut = hiding != null;
        if (fadesOut) FadeOut();
        // Hide the banner at once, unless it is already fading out. A fade-out hides the banner at its end.
        else if (!isFadingOut) Hide();
    }

    void FadeOut()
    {
        // Stop blocking touches already now, because the player can see the floor again.
        objectCtrl_.Get<AlphaGroup>()!.TakesHits = false;
        objectCtrl_.FadeTo(0, FadeTime, Ease.Linear);
        // This tween changes nothing. It only waits, and then hides the banner.
        hiding = objectCtrl_.Tween(0, 1, HideTime, _ => { }).AtEnd(Hide);
    }

    /// <summary>Shows the banner while the player decides whether to go to the next floor. Its two bands are still far apart.</summary>
    /// <param name="bVisible">With false, nothing happens.</param>
    /// <param name="bFloor">Not used.</param>
    public void SetPreVisible(bool bVisible, bool bFloor)
    {
        if (bVisible) Appear(OpenBandDistance, bandAlpha: 0.7f, mainAlpha: 0);
    }

    /// <summary>Sets the two texts. An empty text hides its line, and null leaves it unchanged.</summary>
    public void SetText(string? title, string? floor)
    {
        ShowText(titleText_, title);
        ShowText(floorText_, floor);
        SetHeader("");
    }

    public void SetHeader(string? header) => ShowText(headerText_, header);

    /// <summary>Starts the animation in which the two bands move together and the background of the name appears.</summary>
    public void SetAnimation()
    {
        // Move the two dark bands together, and then let the picture between them (mainBG) appear.
        foreach (var (band, place) in new[] { (upperBG, ClosedBandDistance), (lowerBG, -ClosedBandDistance) })
        {
            band.Object.MoveYTo(place, FadeTime, Ease.OutCubic);
            Fade(band, 0);
        }
        Fade(mainBG, 1);

        static void Fade(Image image, float to) => image.Object.ColorTo(image.Color with { A = to }, 0.1f, Ease.Linear).After(FadeTime);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        objectCtrl_.Active = false;
    }

    void Appear(float bandDistance, float bandAlpha, float mainAlpha)
    {
        hiding?.Stop();
        hiding = null;
        objectCtrl_.StopTweens();
        objectCtrl_.Active = true;
        var group = objectCtrl_.Get<AlphaGroup>()!;
        group.Alpha = 1;
        group.TakesHits = true;
        // Check whether the floor has a boss. Only then is the camera in a special mode. Show flying sparks for a boss, and ash on other floors.
        bool hasBoss = MainCamera.Current is { } camera && camera.GetCameraMode() != MainCamera.CameraMode.CAMERA_MODE_NORMAL;
        ParticleTop.Current?.SetActive(true, hasBoss ? ParticleTop.Kind.Fire : ParticleTop.Kind.Ash);
        foreach (var (band, place) in new[] { (upperBG, bandDistance), (lowerBG, -bandDistance) })
        {
            band.Object.Position = new Vector3(0, place, 0);
            band.Color = Color.Black with { A = bandAlpha };
        }
        mainBG.Color = Color.White with { A = mainAlpha };
    }

    void Hide()
    {
        hiding = null;
        objectCtrl_.Active = false;
        ParticleTop.Current?.SetActive(false, ParticleTop.Kind.Ash);
    }

    static void ShowText(Label label, string? text)
    {
        if (text == null) return;
        label.Object.Active = text != "";
        if (text != "") label.Text = text;
    }
}
