using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    Promise<Texture>? screenshotRequest, dramaScreenshotRequest;
    Texture? screenshotTexture_, dramaScreenshotTexture_;
    bool bRequestDramaScreenshotShow_, bDramaScreenshotShow_;
    int nObject3dStopScreenCounter_;

    /// <summary>Takes a picture of the world, without the interface, at the end of this frame.</summary>
    /// <param name="bFromNative">The game core wants it.</param>
    public void RequestScreenShot(bool bFromNative)
    {
        if (IsRequestScreenShot) return;
        screenshotRequest = Painter.Capture(mainCamera_.Order);
        SetResolution();
        screenshotRequest.Done(picture =>
        {
            DestroyScreenShotTexture();
            if (IsAlive) screenshotTexture_ = picture;
            else picture.Dispose();
        });
    }

    public bool IsRequestScreenShot => screenshotRequest is { IsSettled: false };
    public Texture? GetScreenShotTexture() => screenshotTexture_;
    public void DestroyScreenShotTexture() => Drop(ref screenshotTexture_);

    /// <summary>The same for story scenes, which can lay the picture over the world.</summary>
    public void RequestDramaScreenShot() => RequestDramaScreenShot(show: false);
    public void RequestDramaScreenShotAndShow() => RequestDramaScreenShot(show: true);
    public bool IsRequestDramaScreenShot => dramaScreenshotRequest is { IsSettled: false };

    public async Routine WaitRequestDramaScreenShot()
    {
        while (IsRequestDramaScreenShot) await Wait.NextFrame;
    }

    public bool IsDramaScreenShotTextureShowMode => IsRequestDramaScreenShot || IsExistDramaScreenShotTexture;
    public bool IsExistDramaScreenShotTexture => dramaScreenshotTexture_ != null;
    public Texture? GetDramaScreenShotTexture() => dramaScreenshotTexture_;
    public void ShowDramaScreenShotTexture() => bDramaScreenshotShow_ = IsExistDramaScreenShotTexture;
    public void DestroyDramaScreenShotTexture() => Drop(ref dramaScreenshotTexture_);

    public void ClearDramaScreenShotTexture()
    {
        bDramaScreenshotShow_ = false;
        DestroyDramaScreenShotTexture();
    }

    public void AllDestroyScreenShotTexture()
    {
        DestroyDramaScreenShotTexture();
        DestroyScreenShotTexture();
    }

    /// <summary>Puts a still picture in place of the world, which rests behind a menu. Who begins it also ends it.</summary>
    public void Begin3dObjectStopScreen()
    {
        if (nObject3dStopScreenCounter_++ == 0) RequestDramaScreenShotAndShow();
    }

    public void End3dObjectStopScreen()
    {
        if (nObject3dStopScreenCounter_ == 0 || --nObject3dStopScreenCounter_ > 0) return;
        // The picture may not have been taken yet, and must not come any more.
        dramaScreenshotRequest = null;
        lunet.SceneObjectManager.Instance.SetRootVisible(true);
        ClearDramaScreenShotTexture();
    }

    /// <summary>Takes a picture of everything, with the interface. It is there in the next frame.</summary>
    /// <param name="guiDepth">How much of what lies over the interface stays out.</param>
    public void RequestDisplayCaptureAll(int guiDepth) => Get<DisplayCaptureAll>()?.Request(guiDepth);
    public void RefleshDisplayCaptureAll(bool bForce) => Get<DisplayCaptureAll>()?.RefleshCaptureTexture(bForce);
    public Texture? GetDisplayCaptureAllTexture() => Get<DisplayCaptureAll>()?.CaptureTexture;

    void RequestDramaScreenShot(bool show)
    {
        bRequestDramaScreenshotShow_ = show;
        if (IsRequestDramaScreenShot) return;
        var request = dramaScreenshotRequest = Painter.Capture(mainCamera_.Order);
        request.Done(picture =>
        {
            if (IsAlive && request == dramaScreenshotRequest) TakeDramaScreenShot(picture);
            else picture.Dispose();
        });
    }

    void TakeDramaScreenShot(Texture picture)
    {
        DestroyDramaScreenShotTexture();
        dramaScreenshotTexture_ = picture;
        if (!bRequestDramaScreenshotShow_) return;
        bDramaScreenshotShow_ = true;
        lunet.SceneObjectManager.Instance.SetRootVisible(false);
    }

    static void Drop(ref Texture? picture)
    {
        picture?.Dispose();
        picture = null;
    }
}
