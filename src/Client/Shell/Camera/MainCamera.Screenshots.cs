using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    Promise<Texture>? screenshotRequest, dramaScreenshotRequest;
    Texture? screenshotTexture_, dramaScreenshotTexture_;
    bool bRequestDramaScreenshotShow_, bDramaScreenshotShow_;
    int nObject3dStopScreenCounter_;

    /// <summary>Takes a screenshot of the 3D world at the end of this frame, without the user interface.</summary>
    public void RequestScreenShot(bool bFromNative)
    {
        // The screenshot is the same for all callers, so bFromNative is not used.
        if (IsRequestScreenShot) return;
        screenshotRequest = Painter.Capture(upTo: mainCamera_.Order);
        // Update the resolution of the 3D world. It is the full one while a screenshot is requested.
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

    /// <summary>Takes a screenshot of the 3D world for a story scene, which can show the screenshot instead of the world.</summary>
    public void RequestDramaScreenShot() => RequestDramaScreenShot(replacesWorld: false);
    public void RequestDramaScreenShotAndShow() => RequestDramaScreenShot(replacesWorld: true);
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

    /// <summary>
    /// Replaces the 3D world with a screenshot of it, for example behind a menu. Each call needs a later call of <see cref="End3dObjectStopScreen"/>.
    /// </summary>
    public void Begin3dObjectStopScreen()
    {
        nObject3dStopScreenCounter_++;
        if (nObject3dStopScreenCounter_ == 1) RequestDramaScreenShotAndShow();
    }

    public void End3dObjectStopScreen()
    {
        // Stop if no menu or other screen shows a screenshot instead of the 3D world. The counter is the number of such screens.
        if (nObject3dStopScreenCounter_ == 0) return;
        nObject3dStopScreenCounter_--;
        bool isScreenshotStillNeeded = nObject3dStopScreenCounter_ > 0;
        if (isScreenshotStillNeeded) return;
        // Forget a screenshot that is requested but not taken yet, so that it does not appear later.
        dramaScreenshotRequest = null;
        lunet.SceneObjectManager.Instance.SetRootVisible(true);
        ClearDramaScreenShotTexture();
    }

    /// <summary>Takes a screenshot of the whole screen, including the user interface. It is ready in the next frame.</summary>
    /// <param name="guiDepth">0 to capture everything. 1 leaves out the layer that is drawn last, 2 also the layer below it, and so on.</param>
    public void RequestDisplayCaptureAll(int guiDepth) => Get<DisplayCaptureAll>()?.Request(guiDepth);
    public void RefleshDisplayCaptureAll(bool bForce) => Get<DisplayCaptureAll>()?.RefleshCaptureTexture(bForce);
    public Texture? GetDisplayCaptureAllTexture() => Get<DisplayCaptureAll>()?.CaptureTexture;

    /// <param name="replacesWorld">Whether the screenshot is shown instead of the 3D world as soon as it has been taken.</param>
    void RequestDramaScreenShot(bool replacesWorld)
    {
        bRequestDramaScreenshotShow_ = replacesWorld;
        // Stop if a screenshot is already requested. It will use the value of replacesWorld that was just set.
        if (IsRequestDramaScreenShot) return;
        var request = Painter.Capture(upTo: mainCamera_.Order);
        dramaScreenshotRequest = request;
        request.Done(picture =>
        {
            // Use the screenshot only if it is still wanted and this camera still exists. Otherwise, delete the screenshot.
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
