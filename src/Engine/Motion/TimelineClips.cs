namespace Quorlane.Engine;

/// <summary>A clip that plays a motion on the bound object, in step with the timeline.</summary>
public sealed class MotionClip : ClipAsset
{
    public MotionSet? Motions { get; set; }

    /// <summary>The name of the state in the motion set; empty for the first state.</summary>
    public string State { get; set; } = "";
    public override bool Holds => true;

    /// <summary>The motion that is written in the clip itself; null if the clip uses a motion set.</summary>
    internal MotionState? Own { get; init; }

    protected override ClipBehaviour Create(TimelinePlayer player)
    {
        var namedState = State == "" ? Motions?.States.FirstOrDefault() : Motions?.Find(State);
        var state = Own ?? namedState;
        if (state == null) Log.WarnOnce($"A clip of \"{player.Timeline!.Name}\" has no motion \"{State}\".");
        return new Behaviour(state);
    }

    sealed class Behaviour(MotionState? state) : ClipBehaviour
    {
        MotionPose? pose;

        protected override void OnPlay()
        {
            bool isPrepared = pose != null;
            if (isPrepared || state == null || Target is not { } target) return;
            // Player is the timeline player. It knows the parts of the target that clips move.
            var movingParts = Player.PartsOf(target);
            pose = movingParts.Prepare(state);
        }

        protected override void Process(float time, float weight) => pose?.Show(time, weight);
    }
}

/// <summary>A span of time in which the object of an activation track is active. The timeline player switches the object on and off.</summary>
public sealed class ActivationClip : ClipAsset
{
    protected override ClipBehaviour Create(TimelinePlayer player) => new();
}
