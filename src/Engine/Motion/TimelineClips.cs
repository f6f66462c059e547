namespace Quorlane.Engine;

/// <summary>Plays a state of a motion set on the bound object, locked to the timeline's time.</summary>
public sealed class MotionClip : ClipAsset
{
    public MotionSet? Motions { get; set; }

    /// <summary>The state's name; the first when not said.</summary>
    public string State { get; set; } = "";
    public override bool Holds => true;

    /// <summary>Was written down in the clip itself.</summary>
    internal MotionState? Own { get; init; }

    protected override ClipBehaviour Create(TimelinePlayer player)
    {
        var state = Own ?? (State == "" ? Motions?.States.FirstOrDefault() : Motions?.Find(State));
        if (state == null) Log.WarnOnce($"A clip of \"{player.Timeline!.Name}\" has no motion \"{State}\".");
        return new Behaviour(state);
    }

    sealed class Behaviour(MotionState? state) : ClipBehaviour
    {
        MotionPose? pose;

        protected override void OnPlay()
        {
            if (state != null && Target is { } target) pose ??= Player.PartsOf(target).Take(state);
        }

        protected override void Process(float time, float weight) => pose?.Show(time, weight);
    }
}

/// <summary>A span in which the object of an activation track is to be seen. The player sees to it.</summary>
public sealed class ActivationClip : ClipAsset
{
    protected override ClipBehaviour Create(TimelinePlayer player) => new();
}
