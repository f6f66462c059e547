using System.Numerics;
using Quorlane.Client.Sound;
using Quorlane.Client.Story;

namespace Quorlane.Client.Graphics;

// The life of an effect: its start, its sounds, its visibility in the dark, and its end.
public sealed partial class BMEffect
{
    /// <summary>The value of time in the last frame. Starts at -1, so that the first frame includes the sounds and scripts at second 0.</summary>
    float previousTime = -1;
    /// <summary>How many seconds the effect has been playing.</summary>
    float time;

    /// <summary>How many seconds the effect takes to fade out.</summary>
    float fadeTime;

    /// <summary>How many seconds of fadeTime are left.</summary>
    float fadeTimeLeft;

    /// <summary>How dark it is around the effect, from 0 in the light to 1 in the dark.</summary>
    float darkness;

    bool hasStarted, isEndRequested, fadesOut, isRemovedAtEnd = true, wasPaused;

    /// <summary>Whether other code has hidden the effect with <see cref="SetVisible"/> or <see cref="SetSpotVisibleOff"/>.</summary>
    bool IsHiddenByCaller => !isVisible || isSpotVisibleOff;

    /// <summary>Whether the effect is invisible in the dark.</summary>
    bool isHiddenInDark;

    /// <summary>If true, the effect is shown and hidden together with its model. If false, the darkness at its own position decides.</summary>
    bool dependsOnMaster;

    /// <summary>Whether the effect has ever been in a lit place. From then on, it stays visible even if the place becomes dark.</summary>
    bool wasInLight;

    /// <summary>Whether the effect has started and has no particles left.</summary>
    bool IsFinished => hasStarted && particles is not { IsFinished: false };

    public void StartEffect()
    {
        particles?.Play();
        hasStarted = true;
    }

    /// <summary>Stops new particles. Those that are already visible stay until their time is up.</summary>
    public void StopEffect() => particles?.Stop();
    public void RestartEffect() => particles?.Play();

    /// <summary>Chooses whether the effect is removed by itself when it is finished.</summary>
    public void SetAutoDestroy(bool bEnable)
    {
        if (IsValid) isRemovedAtEnd = bEnable;
    }

    public void SetLoop(bool bLoop)
    {
        if (IsValid) particles!.Loops = bLoop;
    }

    /// <summary>Ends the effect as its graphics data says: it fades out, or it only stops creating particles.</summary>
    public void Retire()
    {
        if (description.fRetireTime != 0) RetireAlpha(description.fRetireTime);
        else isEndRequested = true;
    }

    public void RetireAlpha() => RetireAlpha(DEFAULT_RETIRE_TIME);
    public void RetireAlpha(float fSec)
    {
        isEndRequested = true;
        fadesOut = true;
        fadeTimeLeft = fSec;
        fadeTime = fSec;
    }

    public bool IsEffectiveSpot => isHiddenInDark;

    /// <param name="bEnable">Whether the effect is invisible in the dark.</param>
    /// <param name="bMasterDependEnable">If true, the effect is shown and hidden with its model. If false, the darkness at its own position decides.</param>
    public void SetEffectiveSpot(bool bEnable, bool bMasterDependEnable)
    {
        if (isHiddenInDark && !bEnable) isVisible = true;
        isHiddenInDark = bEnable;
        dependsOnMaster = bMasterDependEnable;
    }

    public static void ExecuteProductionScript(string func) => CutsceneSystem.Current?.ExecuteProductionScript("EffectFunction_" + func);

    public override void Update()
    {
        if (!hasStarted) return;
        // Pause while a menu or a story hides the whole world. Effects that loop start again afterwards.
        if (!contentObject.ActiveInTree)
        {
            wasPaused = true;
            return;
        }
        if (wasPaused && description.bLoop && !isEndRequested) RestartEffect();
        wasPaused = false;
        if (isHiddenInDark) UpdateDarkness();
        PlayDueSoundsAndScripts();
        bool hasFaded = UpdateOpacity();
        bool isOver = hasFaded || (isRemovedAtEnd && IsFinished);
        if (!isOver) return;
        TellEnd();
        SelfDestroy(this);
    }

    /// <returns>Whether the effect has completely faded out.</returns>
    bool UpdateOpacity()
    {
        float opacity = AdvanceFadeOut(out bool hasFaded);
        if (IsHiddenByCaller) opacity = 0;
        if (particles != null) particles.ColorScale = Color.White.WithAlpha(opacity * (1 - darkness));
        return hasFaded;
    }

    /// <summary>Plays the sounds and calls the script functions whose time has come since the last frame.</summary>
    void PlayDueSoundsAndScripts()
    {
        foreach (var (sound, second) in description.aSe)
            if (IsDue(second)) SoundSystem.Current?.PlaySe(sound);
        foreach (var (function, second) in description.aScript)
            if (IsDue(second)) ExecuteProductionScript(function);
        previousTime = time;
        time += Clock.Delta;

        bool IsDue(float second) => previousTime < second && second <= time;
    }

    /// <summary>If the end was requested, fades the effect out step by step, or only stops new particles.</summary>
    /// <returns>The opacity of the effect, from 0 to 1.</returns>
    float AdvanceFadeOut(out bool hasFaded)
    {
        hasFaded = false;
        if (!isEndRequested) return 1;
        if (!fadesOut)
        {
            StopEffect();
            isEndRequested = false;
            return 1;
        }
        hasFaded = fadeTimeLeft <= 0;
        if (hasFaded) return 0;
        float alpha = fadeTimeLeft / fadeTime;
        fadeTimeLeft -= Clock.Delta;
        return alpha;
    }

    /// <summary>Sets the darkness of the effect: 0 is fully visible, and 1 is invisible.</summary>
    void UpdateDarkness()
    {
        // The two ends of the scale for the effect's darkness.
        const float FullyVisible = 0, Invisible = 1;
        // The master is the model to which the effect belongs.
        if (dependsOnMaster && master is { IsEnable: true } model)
        {
            darkness = model.IsVisibled ? FullyVisible : Invisible;
            return;
        }
        darkness = MeasureDarkness();
        bool isInLight = darkness == 0;
        wasInLight |= isInLight;
        // An effect that has been in the light once stays visible, even if its surroundings become dark.
        if (wasInLight) darkness = FullyVisible;
    }

    /// <summary>Returns how dark it is at the position of the effect, from 0 in the light to 1 in the dark.</summary>
    float MeasureDarkness()
    {
        // Round the position to half metres, so that the darkness does not change with every small movement of the effect.
        var position = RoundAwayFromZero(placeObject.WorldPosition);
        float measured = 0, unusedPrevious = 0;
        SpotView.Utility_UpdateCalcMaterialSpotColor(position, fSpotDecayCorrectionLength: 0, bSpotColorUpdate: true, ref measured, ref unusedPrevious);
        return measured;
    }

    /// <summary>Returns a position with x and z rounded away from 0 to half metres: 1.2 becomes 1.5, and -1.2 becomes -1.5.</summary>
    internal static Vector3 RoundAwayFromZero(Vector3 place)
    {
        return place with { X = RoundToHalf(place.X), Z = RoundToHalf(place.Z) };

        static float RoundToHalf(float metres)
        {
            const int TenthsPerHalf = 5;
            int tenths = (int)MathF.Floor(metres * 10);
            // Add 4 before the division by 5, or -4 if the number is negative. So the division rounds away from 0 instead of towards 0.
            int correction = metres < 0 ? -4 : 4;
            int halves = (tenths + correction) / TenthsPerHalf;
            return halves / 2f;
        }
    }
}
