using Quorlane.Client.Story;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    public enum DepthOfFieldLevel { LEVEL_0, LEVEL_1 }

    /// <summary>The quality of the bloom: off, simple, or with soft and wide edges.</summary>
    public enum PostBloomLevel { LEVEL_0, LEVEL_1, LEVEL_2 }

    /// <summary>Whether the colour filters of a dungeon are drawn: not at LEVEL_0, but at LEVEL_1.</summary>
    public enum PostAddTexLevel { LEVEL_0, LEVEL_1 }

    const int SoftRounds = 4;

    DepthOfFieldLevel depthOfFieldLevel_;
    PostBloomLevel postBloomLevel_ = PostBloomLevel.LEVEL_1;
    PostAddTexLevel postAddTexLevel_ = PostAddTexLevel.LEVEL_1;

    /// <summary>Whether all post effects are off, as on screens without a 3D view.</summary>
    bool postEffectForceDisable_ = true;

    /// <summary>Whether the bloom effect must read the settings of the camera again, because they have changed.</summary>
    bool bloomIsStale = true;

    public void SetDepthOfFieldLevel(DepthOfFieldLevel level) => depthOfFieldLevel_ = level;
    public void SetPostAddTexLevel(PostAddTexLevel level) => postAddTexLevel_ = level;

    public void SetPostBloom(PostBloomLevel level)
    {
        bloomIsStale |= level != postBloomLevel_;
        postBloomLevel_ = level;
    }

    /// <summary>Switches all post effects off (true), or on again (false).</summary>
    public void SetIgnorePostEffect(bool bEnable) => SetIgnorePostEffect(bEnable, bForce: false);

    public void SetIgnorePostEffect(bool bEnable, bool bForce)
    {
        if (bForce || bEnable != postEffectForceDisable_) AllSetPostEffectDarty();
        postEffectForceDisable_ = bEnable;
    }

    public void AllSetPostEffectDarty() => bloomIsStale = true;

    /// <summary>Whether things nearer or farther than the party are blurred. Cut-scenes set the blur themselves.</summary>
    public bool IsDepthOfField => !postEffectForceDisable_ && CutsceneSystem.Current?.IsPlaying() != true && !cameraAnimationCtrl_.IsPlaying;

    public bool CheckUsePostEffect() => GetMotionBlur()?.IsValid == true || IsDepthOfField;

    public void UpdatePostEffectForGameSystem()
    {
        UpdateDepthOfFieldLevel(Object.GetOrAdd<DepthOfField>());
        UpdateBloom(Object.GetOrAdd<Bloom>());
        GetMotionBlur()?.Apply(Object.GetOrAdd<MotionBlur>());
    }

    void UpdateDepthOfFieldLevel(DepthOfField lens)
    {
        // CircuitRate tells which camera is in use: 0 is the near one, NormalCameraRate the normal one, and FarCameraRate the far one.
        float cameraRate = CircuitRate;
        bool isNearerThanNormal = cameraRate < NormalCameraRate;
        var nearer = isNearerThanNormal ? NearPreset : NormalPreset;
        var farther = isNearerThanNormal ? NormalPreset : GetFarCameraParameter();
        // Between two cameras, mix their settings. The progress is 0 at the nearer camera, and 1 at the farther one.
        float progress = isNearerThanNormal ? cameraRate / NormalCameraRate : (cameraRate - NormalCameraRate) / (FarCameraRate - NormalCameraRate);
        lens.Distance = float.Lerp(nearer.fDepthOfField_focalDistance, farther.fDepthOfField_focalDistance, progress) * mfMainCameraZoomRate_.Get();
        lens.Aperture = float.Lerp(nearer.fDepthOfField_aperture, farther.fDepthOfField_aperture, progress);
        lens.Enabled = IsDepthOfField && depthOfFieldLevel_ == DepthOfFieldLevel.LEVEL_1 && lens.Aperture > 0;
    }

    void UpdateBloom(Bloom bloom)
    {
        bloom.Enabled = !postEffectForceDisable_ && postBloomLevel_ != PostBloomLevel.LEVEL_0;
        if (!bloom.Enabled || !bloomIsStale) return;
        bloomIsStale = false;
        var preset = _CurrentCameraParameter;
        bloom.Spread = preset.fBloomSepBlurSpread;
        bloom.Threshold = preset.fBloomThreshold;
        bloom.Intensity = preset.fBloomIntensity + preset.fBloomAddBloom;
        bloom.Rounds = postBloomLevel_ == PostBloomLevel.LEVEL_2 ? SoftRounds : 1;
    }
}
