using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Story;

/// <summary>Plays the animation of an actor who is hit, and shows the damage numbers of this hit.</summary>
[Word("Damage")]
public sealed class TimelineDamageAnimationPlayableAsset : TimelineDamagePlayableAsset<TimelineDamageAnimationPlayableBehaviour>;

/// <summary>
/// Works like <see cref="TimelineDamageAnimationPlayableAsset"/>, but the animation pauses, so that the actor stays bent until the clip ends.
/// </summary>
[Word("DamageKeep")]
public sealed class TimelineDamageKeepAnimationPlayableAsset : TimelineDamageKeepPlayableAsset<TimelineDamageKeepAnimationPlayableBehaviour>;
[Word("DamageKeepStart")]
public sealed class TimelineDamageKeepAnimationStartPlayableAsset : TimelineDamageKeepPlayableAsset<TimelineDamageKeepAnimationStartPlayableBehaviour>;
[Word("DamageKeepEnd")]
public sealed class TimelineDamageKeepAnimationEndPlayableAsset : TimelineQelBasePlayableAsset<TimelineDamageKeepAnimationEndPlayableBehaviour>;

/// <summary>Shows the damage numbers of a hit, but plays no animation.</summary>
[Word("DamagePopup")]
public sealed class TimelinePopupDamagePlayableAsset : TimelineDamagePlayableAsset<TimelinePopupDamagePlayableBehaviour>;

/// <summary>The base class for clips that show the damage numbers of a hit.</summary>
public abstract class TimelineDamagePlayableAsset<T> : TimelineQelBasePlayableAsset<T>, IShowsDamage where T : TimelineQelBasePlayableBehaviour, new()
{
    public float DamagePopupDelay { get; set; } = 0.25f;
}

public abstract class TimelineDamageKeepPlayableAsset<T> : TimelineDamagePlayableAsset<T>, IKeepsDamage where T : TimelineQelBasePlayableBehaviour, new()
{
    public float BeginFrame { get; set; } = 0.25f;
}

interface IShowsDamage
{
    /// <summary>Seconds between two damage numbers of the same hit.</summary>
    float DamagePopupDelay { get; }
}

interface IKeepsDamage
{
    /// <summary>The frame at which the damage animation pauses. Each animation counts as <see cref="Clock.TargetRate"/> frames, however long it is.</summary>
    float BeginFrame { get; }
}

public class TimelinePopupDamagePlayableBehaviour : TimelineQelBasePlayableBehaviour
{
    protected override void OnPlay()
    {
        foreach (var (symbol, actor) in Actors) ShowDamage(symbol, actor);
    }

    protected void ShowDamage(string symbol, CharacterModel target)
    {
        if (PopupValueController.Current is not { } popups) return;
        var hit = CutsceneSystem.Current?.FindProductionActorDamage(symbol)?.PopDamageList();
        if (hit == null) return;
        var attacker = CutsceneSystem.Instance.FindProductionCharacterModel("PLAYER_01");
        // The camera is on the side where Z is larger.
        bool isTargetInFrontOfAttacker = attacker != null && target.TransformObject.WorldPosition.Z > attacker.TransformObject.WorldPosition.Z;
        var boxAroundTarget = target.Body.In(target.ModelObject.ToWorld);
        // Let the damage numbers start above the target, or in its middle if they would cover the attacker's face.
        float startHeight = isTargetInFrontOfAttacker ? boxAroundTarget.Center.Y : boxAroundTarget.Max.Y;
        var startPosition = boxAroundTarget.Center with { Y = startHeight };
        float delay = 0;
        foreach (var damage in hit)
        {
            popups.CreatePopup(damage.value, popup.ValueType.CUT_DAMAGE, startPosition, delay, fContinueOffsetY: 0);
            delay += ((IShowsDamage)Clip.Asset).DamagePopupDelay;
        }
    }
}

public class TimelineDamageAnimationPlayableBehaviour : TimelinePopupDamagePlayableBehaviour
{
    const string DamageAnimation = "damage";

    /// <summary>The point at which the damage animation pauses, from 0 at its beginning to 1 at its end. Below 0, it does not pause.</summary>
    protected virtual float PausesAt => -1;

    protected override void OnPlay()
    {
        foreach (var (symbol, actor) in Actors)
        {
            bool pausesAnimation = PausesAt >= 0;
            // Let the damage animation of the last hit continue if it is still running. But if this clip pauses the animation, start it anew.
            bool canContinue = !pausesAnimation && actor.AnimationController.IsPlayAnimation(part: Body, DamageAnimation);
            if (!canContinue) PlayDamageAnimation(actor);
            ShowDamage(symbol, actor);
        }
    }

    void PlayDamageAnimation(ModelBase actor)
    {
        actor.AnimationController.SetAutoPause(Body, -1);
        actor.SetCurrentAnimation(Body, DamageAnimation, bLoop: false, TimelineMovementPlayableBehaviour.Blend);
        actor.PlayAnimation(Body);
        if (PausesAt >= 0) actor.AnimationController.SetAutoPause(Body, PausesAt);
    }
}

public class TimelineDamageKeepAnimationStartPlayableBehaviour : TimelineDamageAnimationPlayableBehaviour
{
    protected override float PausesAt => ((IKeepsDamage)Clip.Asset).BeginFrame / Clock.TargetRate;
}

public sealed class TimelineDamageKeepAnimationPlayableBehaviour : TimelineDamageKeepAnimationStartPlayableBehaviour
{
    protected override void OnPause()
    {
        foreach (var (_, actor) in Actors) actor.AnimationController.SetAutoPause(Body, -1);
    }
}

public sealed class TimelineDamageKeepAnimationEndPlayableBehaviour : TimelineQelBasePlayableBehaviour
{
    protected override void OnPlay()
    {
        foreach (var (_, actor) in Actors) actor.AnimationController.SetAutoPause(Body, -1);
    }
}
