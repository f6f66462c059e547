using Quorlane.Client.Story;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    public enum DepthOfFieldLevel { LEVEL_0, LEVEL_1 }

    /// <summary>Off, simple, or with soft wide edges.</summary>
    public enum PostBloomLevel { LEVEL_0, LEVEL_1, LEVEL_2 }

    /// <summary>The filters that a place lays over the picture.</summary>
    public enum PostAddTexLevel { LEVEL_0, LEVEL_1 }

    const int SoftRounds = 4;

    DepthOfFieldLevel depthOfFieldLevel_;
    PostBloomLevel postBloomLevel_ = PostBloomLevel.LEVEL_1;
    PostAddTexLevel postAddTexLevel_ = PostAddTexLevel.LEVEL_1;

    /// <summary>Screens without a view of the world have no use for effects.</summary>
    bool postEffectForceDisable_ = true;

    /// <summary>The bloom follows the preset that counted when something about the effects last changed.</summary>
    bool bloomIsStale = true;

    public void SetDepthOfFieldLevel(DepthOfFieldLevel level) => depthOfFieldLevel_ = level;
    public void SetPostAddTexLevel(PostAddTexLevel level) => postAddTexLevel_ = level;

    public void SetPostBloom(PostBloomLevel level)
    {
        bloomIsStale |= level != postBloomLevel_;
        postBloomLevel_ = level;
    }

    /// <summary>Switches all effects off, or lets them run again.</summary>
    public void SetIgnorePostEffect(bool bEnable) => SetIgnorePostEffect(bEnable, bForce: false);

    public void SetIgnorePostEffect(bool bEnable, bool bForce)
    {
        if (bForce || bEnable != postEffectForceDisable_) AllSetPostEffectDarty();
        postEffectForceDisable_ = bEnable;
    }

    public void AllSetPostEffectDarty() => bloomIsStale = true;

    /// <summary>Cut-scenes and camera rides have their own idea of what is sharp.</summary>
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
        // Between the cameras the lens changes with the way.
        var (from, to, way) = CircuitRate < 0.5f ? (NearPreset, NormalPreset, CircuitRate * 2) : (NormalPreset, GetFarCameraParameter(), CircuitRate * 2 - 1);
        lens.Distance = float.Lerp(from.fDepthOfField_focalDistance, to.fDepthOfField_focalDistance, way) * mfMainCameraZoomRate_.Get();
        lens.Aperture = float.Lerp(from.fDepthOfField_aperture, to.fDepthOfField_aperture, way);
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
