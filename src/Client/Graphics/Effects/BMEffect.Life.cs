using System.Numerics;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;

namespace Quorlane.Client.Graphics;

// The life of an effect: its start, its sounds, how the dark around it hides it, and how it fades out.
public sealed partial class BMEffect
{
    float fPrevSec_ = -1, fNowSec_, fRetireSec_, fRetireSetSec_, m_fSpotDependentRate, m_fSpotDependentPrevRate;
    bool bStarted_, bRetire_, bRetireAlpha_, bAutoDestroy_ = true, bEffectiveSpot_, bEffectiveSpotOptionMasterDepend_, bSpotDependDisableMode_, wasWorldHidden;

    /// <summary>Whether the effect has started, and has no particles left. Without any particles, it is finished as soon as it starts.</summary>
    bool IsFinished => bStarted_ && body_ is not { IsFinished: false };

    public void StartEffect()
    {
        body_?.Play();
        bStarted_ = true;
    }

    /// <summary>Stops new particles. Those that are already visible stay until their time is up.</summary>
    public void StopEffect() => body_?.Stop();
    public void RestartEffect() => body_?.Play();

    /// <summary>Chooses whether the effect is removed by itself when it is finished.</summary>
    public void SetAutoDestroy(bool bEnable)
    {
        if (IsValid) bAutoDestroy_ = bEnable;
    }

    public void SetLoop(bool bLoop)
    {
        if (IsValid) body_!.Loops = bLoop;
    }

    /// <summary>Ends the effect in the way that its description chooses: it fades out, or only stops new particles.</summary>
    public void Retire()
    {
        if (baseParameter_.fRetireTime != 0) RetireAlpha(baseParameter_.fRetireTime);
        else bRetire_ = true;
    }

    public void RetireAlpha() => RetireAlpha(DEFAULT_RETIRE_TIME);
    public void RetireAlpha(float fSec)
    {
        bRetire_ = true;
        bRetireAlpha_ = true;
        fRetireSec_ = fSec;
        fRetireSetSec_ = fSec;
    }

    public bool IsEffectiveSpot => bEffectiveSpot_;

    /// <param name="bEnable">Whether the effect is invisible in the dark.</param>
    /// <param name="bMasterDependEnable">Whether the model that the effect belongs to decides this, instead of the place of the effect.</param>
    public void SetEffectiveSpot(bool bEnable, bool bMasterDependEnable)
    {
        if (bEffectiveSpot_ && !bEnable) bVisible_ = true;
        bEffectiveSpot_ = bEnable;
        bEffectiveSpotOptionMasterDepend_ = bMasterDependEnable;
    }

    public static void ExecuteProductionScript(string func) => CutsceneSystem.Current?.ExecuteProductionScript("EffectFunction_" + func);

    public override void Update()
    {
        if (!bStarted_) return;
        // Pause while a menu or a story hides the whole world. Effects that loop start again afterwards.
        if (!obj_.ActiveInTree)
        {
            wasWorldHidden = true;
            return;
        }
        if (wasWorldHidden && baseParameter_.bLoop && !bRetire_) RestartEffect();
        wasWorldHidden = false;
        if (bEffectiveSpot_) UpdateSpot();
        PlayCues();
        float alpha = UpdateRetire(out bool hasFaded);
        if (!bVisible_ || bSpotVisibleOff_) alpha = 0;
        if (body_ != null) body_.ColorScale = Color.White.WithAlpha(alpha * (1 - m_fSpotDependentRate));
        bool isOver = hasFaded || (bAutoDestroy_ && IsFinished);
        if (!isOver) return;
        TellEnd();
        SelfDestroy(this);
    }

    /// <summary>Plays the sounds and calls the scripts that are due in this frame. The first call includes those at second 0.</summary>
    void PlayCues()
    {
        foreach (var (sound, second) in baseParameter_.aSe)
            if (IsDue(second)) SoundSystem.Current?.PlaySe(sound);
        foreach (var (function, second) in baseParameter_.aScript)
            if (IsDue(second)) ExecuteProductionScript(function);
        fPrevSec_ = fNowSec_;
        fNowSec_ += Clock.Delta;

        bool IsDue(float second) => fPrevSec_ < second && second <= fNowSec_;
    }

    /// <returns>The opacity of the effect, from 0 to 1.</returns>
    float UpdateRetire(out bool hasFaded)
    {
        hasFaded = false;
        if (!bRetire_) return 1;
        if (!bRetireAlpha_)
        {
            StopEffect();
            bRetire_ = false;
            return 1;
        }
        hasFaded = fRetireSec_ <= 0;
        if (hasFaded) return 0;
        float alpha = fRetireSec_ / fRetireSetSec_;
        fRetireSec_ -= Clock.Delta;
        return alpha;
    }

    void UpdateSpot()
    {
        bool followsMaster = bEffectiveSpotOptionMasterDepend_ && masterObj_ is { IsEnable: true };
        if (followsMaster)
        {
            // The model is also invisible when a cut-scene hides it. Then the effect must disappear too.
            m_fSpotDependentPrevRate = m_fSpotDependentRate;
            m_fSpotDependentRate = masterObj_!.IsVisibled ? 0 : 1;
            return;
        }
        SpotView.Utility_UpdateCalcMaterialSpotColor(SnapToHalves(transformObj_.WorldPosition), 0, true, ref m_fSpotDependentRate, ref m_fSpotDependentPrevRate);
        // An effect that was in the light once stays bright, even if it gets dark around it.
        bSpotDependDisableMode_ |= m_fSpotDependentRate == 0;
        if (bSpotDependDisableMode_) m_fSpotDependentRate = 0;
    }

    /// <summary>Returns the place with x and z moved to half metres, away from 0. The light on an effect is looked up there.</summary>
    internal static Vector3 SnapToHalves(Vector3 place)
    {
        return place with { X = Snap(place.X), Z = Snap(place.Z) };

        static float Snap(float metres)
        {
            int tenths = (int)MathF.Floor(metres * 10);
            int farther = tenths + (metres < 0 ? -4 : 4);
            return farther / 5 * 5 / 10f;
        }
    }
}
