using System.Numerics;

namespace Quorlane.Client.Graphics;

/// <summary>Names a floor as the party enters it, and waits behind the question whether to go there.</summary>
public sealed class Banner : SingletonComponent<Banner>
{
    const float BandPlace = 480, OpenBandPlace = 680, FadeTime = 0.3f, HideTime = 0.5f;

    Tween? hiding;

    public SceneObject objectCtrl_ { get; set; } = null!;
    public Label titleText_ { get; set; } = null!;
    public Label floorText_ { get; set; } = null!;
    public Label headerText_ { get; set; } = null!;
    public Image upperBG { get; set; } = null!;
    public Image lowerBG { get; set; } = null!;
    public Image mainBG { get; set; } = null!;

    /// <summary>It is there, and does not fade.</summary>
    public bool IsShown => objectCtrl_.Active && hiding == null;

    /// <summary>The bands still close in on the name.</summary>
    public bool IsNextFloorAnimation => mainBG.Color.A < 1;

    public void SetVisible(bool bVisible, bool bFadeOut)
    {
        if (objectCtrl_.ActiveInTree == (bVisible && hiding == null)) return;
        if (bVisible) Appear(BandPlace, 0, 1);
        else if (bFadeOut)
        {
            // Who sees the floor again can touch it.
            objectCtrl_.Get<AlphaGroup>()!.TakesHits = false;
            objectCtrl_.FadeTo(0, FadeTime, Ease.Linear);
            hiding = objectCtrl_.Tween(0, 1, HideTime, _ => { }).AtEnd(Hide);
        }
        else if (hiding == null) Hide();
    }

    /// <summary>Waits with open bands until the player has decided.</summary>
    public void SetPreVisible(bool bVisible, bool bFloor)
    {
        if (bVisible) Appear(OpenBandPlace, 0.7f, 0);
    }

    /// <summary>Nothing where a text is empty. Whatever is null stays as it is.</summary>
    public void SetText(string? title, string? floor)
    {
        Set(titleText_, title);
        Set(floorText_, floor);
        SetHeader("");
    }

    public void SetHeader(string? header) => Set(headerText_, header);

    /// <summary>The bands close, and the name comes to light.</summary>
    public void SetAnimation()
    {
        foreach (var (band, place) in new[] { (upperBG, BandPlace), (lowerBG, -BandPlace) })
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

    void Appear(float bands, float bandAlpha, float mainAlpha)
    {
        hiding?.Stop();
        hiding = null;
        objectCtrl_.StopTweens();
        objectCtrl_.Active = true;
        var group = objectCtrl_.Get<AlphaGroup>()!;
        group.Alpha = 1;
        group.TakesHits = true;
        // Where somebody great waits the air is hot.
        bool isHot = MainCamera.Current is { } camera && camera.GetCameraMode() != MainCamera.CameraMode.CAMERA_MODE_NORMAL;
        ParticleTop.Current?.SetActive(true, isHot ? ParticleTop.Kind.Fire : ParticleTop.Kind.Ash);
        foreach (var (band, place) in new[] { (upperBG, bands), (lowerBG, -bands) })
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

    static void Set(Label label, string? text)
    {
        if (text == null) return;
        label.Object.Active = text != "";
        if (text != "") label.Text = text;
    }
}
