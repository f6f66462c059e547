using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Story;

/// <summary>The actor is hit, and the numbers of its next hit rise.</summary>
[Word("Damage")]
public sealed class TimelineDamageAnimationPlayableAsset : TimelineDamagePlayableAsset<TimelineDamageAnimationPlayableBehaviour>;

/// <summary>The same, but the actor stays bent until the clip ends, or until an end of its own comes.</summary>
[Word("DamageKeep")]
public sealed class TimelineDamageKeepAnimationPlayableAsset : TimelineDamageKeepPlayableAsset<TimelineDamageKeepAnimationPlayableBehaviour>;
[Word("DamageKeepStart")]
public sealed class TimelineDamageKeepAnimationStartPlayableAsset : TimelineDamageKeepPlayableAsset<TimelineDamageKeepAnimationStartPlayableBehaviour>;
[Word("DamageKeepEnd")]
public sealed class TimelineDamageKeepAnimationEndPlayableAsset : TimelineQelBasePlayableAsset<TimelineDamageKeepAnimationEndPlayableBehaviour>;

/// <summary>Only the numbers.</summary>
[Word("DamagePopup")]
public sealed class TimelinePopupDamagePlayableAsset : TimelineDamagePlayableAsset<TimelinePopupDamagePlayableBehaviour>;

/// <summary>A clip that shows a hit.</summary>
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
    /// <summary>The picture of the movement that stays.</summary>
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
        if (PopupValueController.Current is not { } popups || CutsceneSystem.Current?.FindProductionActorDamage(symbol)?.PopDamageList() is not { } hit) return;
        // Numbers jump up. Those of somebody who stands before the hero begin lower, so that they do not end on the hero's face.
        bool isBefore = CutsceneSystem.Instance.FindProductionCharacterModel("PLAYER_01") is { } hero
            && actor.TransformObject.WorldPosition.Z > hero.TransformObject.WorldPosition.Z;
        var room = actor.Body.In(actor.ModelObject.ToWorld);
        var from = room.Center with { Y = isBefore ? room.Center.Y : room.Max.Y };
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

    /// <summary>How far the movement goes, from 0 to 1; to its end below 0.</summary>
    protected virtual float PausesAt => -1;

    protected override void OnPlay()
    {
        foreach (var (symbol, actor) in Actors)
        {
            // Quick hits do not begin it anew each time.
            if (PausesAt >= 0 || !actor.AnimationController.IsPlayAnimation(Body, Movement)) Bend(actor);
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
