using System.Numerics;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;

namespace Quorlane.Client.Graphics;

// From its start, over its sounds and the dark around it, until it has faded.
public sealed partial class BMEffect
{
    float fPrevSec_ = -1, fNowSec_, fRetireSec_, fRetireSetSec_, m_fSpotDependentRate, m_fSpotDependentPrevRate;
    bool bStarted_, bRetire_, bRetireAlpha_, bAutoDestroy_ = true, bEffectiveSpot_, bEffectiveSpotOptionMasterDepend_, bSpotDependDisableMode_, isAway;

    /// <summary>Nothing comes any more, and nothing is left. What never had particles is over as soon as it has begun.</summary>
    bool IsFinished => bStarted_ && body_ is not { IsFinished: false };

    public void StartEffect()
    {
        body_?.Play();
        bStarted_ = true;
    }

    /// <summary>No new particles come.</summary>
    public void StopEffect() => body_?.Stop();
    public void RestartEffect() => body_?.Play();

    /// <summary>It leaves the world when it is over.</summary>
    public void SetAutoDestroy(bool bEnable)
    {
        if (IsValid) bAutoDestroy_ = bEnable;
    }

    public void SetLoop(bool bLoop)
    {
        if (IsValid) body_!.Loops = bLoop;
    }

    /// <summary>Ends in its own way: it fades, or nothing new comes.</summary>
    public void Retire()
    {
        if (baseParameter_.fRetireTime != 0) RetireAlpha(baseParameter_.fRetireTime);
        else bRetire_ = true;
    }

    public void RetireAlpha() => RetireAlpha(DEFAULT_RETIRE_TIME);
    public void RetireAlpha(float fSec)
    {
        bRetire_ = bRetireAlpha_ = true;
        fRetireSec_ = fRetireSetSec_ = fSec;
    }

    public bool IsEffectiveSpot => bEffectiveSpot_;

    /// <param name="bEnable">The dark hides it.</param>
    /// <param name="bMasterDependEnable">It is as bright as its master, wherever it is itself.</param>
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
        // Nothing goes on while a menu or a story hides the whole world. What has no end of its own begins anew afterwards.
        if (!obj_.ActiveInTree)
        {
            isAway = true;
            return;
        }
        if (isAway && baseParameter_.bLoop && !bRetire_) RestartEffect();
        isAway = false;
        if (bEffectiveSpot_) UpdateSpot();
        PlayCues();
        float alpha = UpdateRetire(out bool hasFaded);
        if (!bVisible_ || bSpotVisibleOff_) alpha = 0;
        if (body_ != null) body_.ColorScale = Color.White.WithAlpha(alpha * (1 - m_fSpotDependentRate));
        if (!hasFaded && !(bAutoDestroy_ && IsFinished)) return;
        TellEnd();
        SelfDestroy(this);
    }

    /// <summary>Whatever has come due since the last picture. The first one has what comes at the beginning.</summary>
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

    /// <returns>How much of it is still to be seen.</returns>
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
        float left = fRetireSec_ / fRetireSetSec_;
        fRetireSec_ -= Clock.Delta;
        return left;
    }

    void UpdateSpot()
    {
        bool asMaster = bEffectiveSpotOptionMasterDepend_ && masterObj_ is { IsEnable: true };
        if (asMaster)
        {
            // It also goes when a cut-scene hides whomever it surrounds.
            m_fSpotDependentPrevRate = m_fSpotDependentRate;
            m_fSpotDependentRate = masterObj_!.IsVisibled ? 0 : 1;
            return;
        }
        SpotView.Utility_UpdateCalcMaterialSpotColor(SnapToHalves(transformObj_.WorldPosition), 0, true, ref m_fSpotDependentRate, ref m_fSpotDependentPrevRate);
        // What was once seen in the light does not darken any more.
        bSpotDependDisableMode_ |= m_fSpotDependentRate == 0;
        if (bSpotDependDisableMode_) m_fSpotDependentRate = 0;
    }

    /// <summary>Cells end at whole and half metres. What lies just beside one counts for the next one outwards.</summary>
    internal static Vector3 SnapToHalves(Vector3 place)
    {
        return place with { X = Snap(place.X), Z = Snap(place.Z) };

        static float Snap(float at) => ((int)MathF.Floor(at * 10) + (at < 0 ? -4 : 4)) / 5 * 5 / 10f;
    }
}
