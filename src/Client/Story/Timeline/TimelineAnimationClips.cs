namespace Quorlane.Client.Story;

/// <summary>A movement of the actor. One that goes on repeats itself until another one comes.</summary>
public abstract class TimelineMovementPlayableBehaviour(string movement, bool goesOn) : TimelineQelBasePlayableBehaviour
{
    protected virtual string Movement => movement;

    /// <summary>Seconds in which movements go over into each other.</summary>
    internal const float Blend = 0.25f;

    protected override void OnPlay()
    {
        foreach (var (_, actor) in Actors)
        {
            if (!goesOn) actor.AnimationController.SetAutoPause(Body, -1);
            actor.SetCurrentAnimation(Body, Movement, bLoop: false, Blend);
            if (goesOn) actor.SetNextAnimation(Body, Movement, bLoop: true, Blend);
            actor.PlayAnimation(Body);
        }
    }
}

[Word("Attack")]
public sealed class TimelineAttackAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineAttackAnimationPlayableBehaviour>
{
    /// <summary>A skill may have one of its own.</summary>
    public string Movement { get; set; } = "attack";
}

[Word("Wait")] public sealed class TimelineWaitAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineWaitAnimationPlayableBehaviour>;
[Word("Walk")] public sealed class TimelineWalkAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineWalkAnimationPlayableBehaviour>;
[Word("Sleep")] public sealed class TimelineSleepAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelineSleepAnimationPlayableBehaviour>;

public sealed class TimelineAttackAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("attack", goesOn: false)
{
    protected override string Movement => ((TimelineAttackAnimationPlayableAsset)Clip.Asset).Movement;
}

public sealed class TimelineWaitAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("wait00", goesOn: true);
public sealed class TimelineWalkAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("walk", goesOn: true);
public sealed class TimelineSleepAnimationPlayableBehaviour() : TimelineMovementPlayableBehaviour("sleeploop", goesOn: true);

/// <summary>Any movement, locked to the timeline: it stands still, runs and jumps with it.</summary>
[Word("Motion")]
public sealed class TimelinePlayAnimationPlayableAsset : TimelineQelBasePlayableAsset<TimelinePlayAnimationPlayableBehaviour>
{
    /// <summary>The movement itself, such as "rig/bd_cheer".</summary>
    public ClipFile? Clip { get; set; }

    /// <summary>Or the name of one that the actor knows, such as "bd_damage".</summary>
    public string ClipName { get; set; } = "";
}

public sealed class TimelinePlayAnimationPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelinePlayAnimationPlayableAsset>
{
    ClipPlayer? Mover => Target?.GetBelow<ClipPlayer>().FirstOrDefault();
    string Name => Asset.Clip?.Name ?? Asset.ClipName;

    protected override void OnPlay()
    {
        // The actor reads its movements when they are first needed.
        if (Name.Split('_', 2) is [var part, var movement])
            foreach (var (_, actor) in Actors) actor.AnimationController.IsExist(part, movement);
    }

    protected override void Prepare(float time)
    {
        if (Mover is not { } player) return;
        if (Asset.Clip is { } clip && !player.Has(Name)) player.AddClip(clip);
        if (player.Find(Name) is not { } state) return;
        if (!state.IsPlaying) player.Play(Name, TimelineMovementPlayableBehaviour.Blend);
        state.Speed = 0;
        state.Time = time;
    }
}
