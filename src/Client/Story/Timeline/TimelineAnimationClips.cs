namespace Quorlane.Client.Story;

/// <summary>Plays an animation of the whole body. If <c>isRepeated</c> is true, the animation is repeated until another one begins.</summary>
public abstract class TimelineMovementPlayableBehaviour(string movement, bool isRepeated) : TimelineQelBasePlayableBehaviour
{
    protected virtual string Movement => movement;

    /// <summary>Seconds for the transition from one animation to the next.</summary>
    internal const float Blend = 0.25f;

    protected override void OnPlay()
    {
        foreach (var (_, actor) in Actors)
        {
            const float NoPause = -1;
            // An earlier clip may have frozen the body in a pose. Only an animation that plays once, such as an attack, ends this.
            if (!isRepeated) actor.AnimationController.SetAutoPause(Body, NoPause);
            // Play the animation once. If it must be repeated, the next line lets the same animation follow in a loop.
            actor.SetCurrentAnimation(Body, Movement, bLoop: false, Blend);
            if (isRepeated) actor.SetNextAnimation(Body, Movement, bLoop: true, Blend);
            actor.PlayAnimation(Body);
        }
    }
}

[Word("Attack")]
public sealed class TimelineAttackAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineAttackAnimationPlayableBehaviour>
{
    /// <summary>The name of the animation. A skill can have a special one.</summary>
    public string Movement { get; set; } = "attack";
}

[Word("Wait")] public sealed class TimelineWaitAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineWaitAnimationPlayableBehaviour>;
[Word("Walk")] public sealed class TimelineWalkAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineWalkAnimationPlayableBehaviour>;
[Word("Sleep")] public sealed class TimelineSleepAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineSleepAnimationPlayableBehaviour>;

public sealed class TimelineAttackAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("attack", isRepeated: false)
{
    protected override string Movement => ((TimelineAttackAnimationPlayableAsset)Clip.Asset).Movement;
}

public sealed class TimelineWaitAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("wait00", isRepeated: true);
public sealed class TimelineWalkAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("walk", isRepeated: true);
public sealed class TimelineSleepAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("sleeploop", isRepeated: true);

/// <summary>Plays any animation in sync with the timeline. If the timeline stops or jumps, so does the animation.</summary>
[Word("Motion")]
public sealed class TimelinePlayAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelinePlayAnimationPlayableBehaviour>
{
    /// <summary>The animation file, such as "rig/bd_cheer"; null to use <see cref="ClipName"/>.</summary>
    public ClipFile? Clip { get; set; }

    /// <summary>The name of an animation that the actor already has, such as "bd_damage". Used if <see cref="Clip"/> is null.</summary>
    public string ClipName { get; set; } = "";
}

public sealed class TimelinePlayAnimationPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelinePlayAnimationPlayableAsset>
{
    ClipPlayer? Mover => Target?.GetBelow<ClipPlayer>().FirstOrDefault();
    string Name => Asset.Clip?.Name ?? Asset.ClipName;

    protected override void OnPlay()
    {
        // In a name such as "bd_cheer", the first part is the part of the body, and the second part is the movement.
        string[] partAndMovement = Name.Split('_', 2);
        if (partAndMovement.Length < 2) return;
        // IsExist also loads the animation, so that it is ready when the actor needs it.
        foreach (var (_, actor) in Actors) actor.AnimationController.IsExist(partAndMovement[0], partAndMovement[1]);
    }

    protected override void Prepare(float time)
    {
        if (Mover is not { } player) return;
        if (Asset.Clip is { } clip && !player.Has(Name)) player.AddClip(clip);
        if (player.Find(Name) is not { } state) return;
        if (!state.IsPlaying) player.Play(Name, TimelineMovementPlayableBehaviour.Blend);
        // Stop the animation's own clock. Its time is set in each frame, so that it follows the timeline.
        state.Speed = 0;
        state.Time = time;
    }
}
