using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Remembers the parts of an object tree that motions move, and where these parts normally are.</summary>
sealed class MotionParts(SceneObject root)
{
    readonly Dictionary<(string Path, MotionProperty Property), MotionChannel> channels = [];

    /// <summary>Prepares a state, so that it can be shown. If a property has no key at the beginning, it starts from its current value.</summary>
    public MotionPose Prepare(MotionState state)
    {
        var pose = new MotionPose(state);
        foreach (var track in state.Tracks)
            if (FindChannel(track) is { } channel) pose.Add(track.Curve, channel);
        return pose;
    }

    /// <summary>Returns access to the property that a track changes; null if the part or the property is missing.</summary>
    MotionChannel? FindChannel(MotionTrack track)
    {
        var key = (track.Path, track.Property);
        if (channels.TryGetValue(key, out var known) && known.Part.IsAlive) return known;
        var part = track.Path == "" ? root : root.FindPath(track.Path);
        if (part != null && track.Property.Open(part) is { } opened)
        {
            channels[key] = opened;
            return opened;
        }
        // If the part exists, its property is missing, so mention the property in the warning.
        string hintAtProperty = part == null ? "" : ", or what should change there";
        Log.WarnOnce($"A motion cannot find \"{track.Path}\" below \"{root.Path}\"{hintAtProperty}.");
        return null;
    }
}

/// <summary>Shows a motion at a certain time: sets the properties of all objects that the motion changes.</summary>
sealed class MotionPose(MotionState state)
{
    readonly List<(Curve Curve, MotionChannel Channel, Vector4 Start)> tracks = [];

    public void Add(Curve curve, MotionChannel channel) => tracks.Add((curve, channel, channel.Read()));

    /// <param name="weight">The strength of the motion. 0 leaves the parts where they were, and 1 moves them fully.</param>
    /// <param name="time">Seconds since the state began.</param>
    public void Show(float time, float weight = 1)
    {
        if (state.Loops) time %= state.Length;
        foreach (var (curve, channel, start) in tracks)
            if (channel.Part.IsAlive) channel.Write(Vector4.Lerp(start, curve.At(time, start), weight));
    }
}
