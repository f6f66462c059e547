using Quorlane.Client.Assets;

namespace Quorlane.Client.Graphics;

/// <summary>The curtain that covers the whole screen. It can also show a loading sign, which only appears if loading takes a while.</summary>
public sealed class FaderTop : SingletonComponent<FaderTop>, IUpdate
{
    const string LoadingName = "Anime_loading";
    const float LoadingDelay = 0.25f;

    enum LoadingState { None, Create, Idle, Destroy }

    LoadingState loadingState;
    SceneObject? loadingObj;
    float loadingCreateDelay;

    /// <summary>The object with the curtain and the loading sign.</summary>
    public SceneObject objectCtrl_ { get; set; } = null!;
    public Image fadeTopImage_ { get; set; } = null!;

    /// <summary>Whether the loading sign is removed automatically when the screen fades in.</summary>
    public bool LoadingFadeinAutoDestory { get; private set; }

    public bool IsActive => objectCtrl_.Active;

    public async Routine SetupResource() => await ResourceCache.LoadBundle(LoadingName).Settled();
    public void DestroyResource() => ResourceCache.Release(LoadingName);

    public void RequestLoadingStart(bool bLoadingFadeinAutoDestory)
    {
        if (loadingState == LoadingState.Idle) return;
        DestroyLoadingObj();
        loadingState = LoadingState.Create;
        loadingCreateDelay = 0;
        LoadingFadeinAutoDestory = bLoadingFadeinAutoDestory;
    }

    public void RequestLoadingEnd()
    {
        loadingState = LoadingState.Destroy;
        LoadingFadeinAutoDestory = false;
    }

    public void DestroyLoadingObj()
    {
        loadingObj?.Destroy();
        loadingObj = null;
    }

    /// <summary>Draws the curtain in its current colour, or with its screenshot. Called once per frame.</summary>
    internal void Show(Fader.Parameter curtain)
    {
        bool isTransparent = curtain.color.A == 0;
        bool isFadingIn = isTransparent || curtain.fadeType == Fader.FadeType.IN;
        // The loading sign can be set to disappear by itself when the screen fades in.
        if (LoadingFadeinAutoDestory && isFadingIn) RequestLoadingEnd();
        // If the curtain shows a screenshot, hide the curtain until the screenshot has been taken.
        bool showsScreenshot = curtain.bCapture;
        var screenshot = showsScreenshot ? MainCamera.Instance.GetDisplayCaptureAllTexture() : null;
        bool waitsForScreenshot = showsScreenshot && screenshot == null;
        objectCtrl_.Active = !isTransparent && !waitsForScreenshot;
        Get<Canvas>()!.CoversScreen = objectCtrl_.Active && curtain.color.A == 1;
        if (isTransparent) return;
        fadeTopImage_.Sprite = screenshot == null ? null : new(screenshot);
        fadeTopImage_.Color = curtain.color;
    }

    public void Update()
    {
        if (loadingState == LoadingState.Destroy)
        {
            DestroyLoadingObj();
            loadingState = LoadingState.None;
        }
        if (loadingState != LoadingState.Create) return;
        // Show no sign if loading ends within a short time.
        loadingCreateDelay += Clock.Delta;
        if (loadingCreateDelay <= LoadingDelay) return;
        loadingState = LoadingState.Idle;
        CreateLoadingSign();
    }

    void CreateLoadingSign()
    {
        loadingObj = Bundles.Find<SceneObject>($"{LoadingName}/{LoadingName}")?.Copy(objectCtrl_);
        if (loadingObj == null) return;
        loadingObj.Name = "FaderLoading";
        if (loadingObj.Find("Image") is { } picture) picture.Active = false;
        if (loadingObj.Find("Now_Loading") is { } sign) sign.Active = true;
    }
}
