using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Story;

/// <summary>Shows how the actor is hit, and the damage of this hit.</summary>
[Word("Damage")]
public sealed class TimelineDamageAnimationPlayableAsset : TimelineDamagePlayableAsset<TimelineDamageAnimationPlayableBehaviour>;

/// <summary>Shows a hit like <see cref="TimelineDamageAnimationPlayableAsset"/>, but the actor stays bent until the clip ends.</summary>
[Word("DamageKeep")]
public sealed class TimelineDamageKeepAnimationPlayableAsset : TimelineDamageKeepPlayableAsset<TimelineDamageKeepAnimationPlayableBehaviour>;
[Word("DamageKeepStart")]
public sealed class TimelineDamageKeepAnimationStartPlayableAsset : TimelineDamageKeepPlayableAsset<TimelineDamageKeepAnimationStartPlayableBehaviour>;
[Word("DamageKeepEnd")]
public sealed class TimelineDamageKeepAnimationEndPlayableAsset : TimelineQelBasePlayableAsset<TimelineDamageKeepAnimationEndPlayableBehaviour>;

/// <summary>Shows the damage of a hit, but no movement.</summary>
[Word("DamagePopup")]
public sealed class TimelinePopupDamagePlayableAsset : TimelineDamagePlayableAsset<TimelinePopupDamagePlayableBehaviour>;

/// <summary>The base class for clips that show the damage of a hit.</summary>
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
    /// <summary>Seconds between the numbers of one hit.</summary>
    float DamagePopupDelay { get; }
}

interface IKeepsDamage
{
    /// <summary>The frame of the movement at which the actor stays bent. Each movement counts as one second long.</summary>
    float BeginFrame { get; }
}

public class TimelinePopupDamagePlayableBehaviour : TimelineQelBasePlayableBehaviour
{
    protected override void OnPlay()
    {
        foreach (var (symbol, actor) in Actors) ShowDamage(symbol, actor);
    }

    protected void ShowDamage(string symbol, CharacterModel actor)
    {
        if (PopupValueController.Current is not { } popups) return;
        var hit = CutsceneSystem.Current?.FindProductionActorDamage(symbol)?.PopDamageList();
        if (hit == null) return;
        // The numbers jump up. If the actor stands in front of the attacker, begin lower, so that the numbers do not cover the face of the attacker.
        var attacker = CutsceneSystem.Instance.FindProductionCharacterModel("PLAYER_01");
        bool isInFront = attacker != null && actor.TransformObject.WorldPosition.Z > attacker.TransformObject.WorldPosition.Z;
        var room = actor.Body.In(actor.ModelObject.ToWorld);
        var from = room.Center with { Y = isInFront ? room.Center.Y : room.Max.Y };
        float delay = 0;
        foreach (var damage in hit)
        {
            popups.CreatePopup(damage.value, popup.ValueType.CUT_DAMAGE, from, delay, 0);
            delay += ((IShowsDamage)Clip.Asset).DamagePopupDelay;
        }
    }
}

public class TimelineDamageAnimationPlayableBehaviour : TimelinePopupDamagePlayableBehaviour
{
    const string Movement = "damage";

    /// <summary>The point at which the movement stops, from 0 to 1. Below 0, the movement does not stop before its end.</summary>
    protected virtual float PausesAt => -1;

    protected override void OnPlay()
    {
        foreach (var (symbol, actor) in Actors)
        {
            // If hits follow each other quickly, do not start the movement again for each of them.
            bool isAlreadyBending = PausesAt < 0 && actor.AnimationController.IsPlayAnimation(Body, Movement);
            if (!isAlreadyBending) Bend(actor);
            ShowDamage(symbol, actor);
        }
    }

    void Bend(ModelBase actor)
    {
        actor.AnimationController.SetAutoPause(Body, -1);
        actor.SetCurrentAnimation(Body, Movement, bLoop: false, TimelineMovementPlayableBehaviour.Blend);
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
