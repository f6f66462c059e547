using System.Numerics;

namespace Quorlane.Engine;

/// <summary>The parts of an object tree that motions have moved. All motions of a tree share them, so that each knows where a part rests.</summary>
sealed class MotionParts(SceneObject root)
{
    readonly Dictionary<(string Path, MotionProperty Property), MotionChannel> channels = [];

    /// <summary>Takes up a state. What has no key at its beginning sets off from how it looks now.</summary>
    public MotionPose Take(MotionState state)
    {
        var pose = new MotionPose(state);
        foreach (var track in state.Tracks)
            if (Open(track) is { } channel) pose.Add(track.Curve, channel);
        return pose;
    }

    MotionChannel? Open(MotionTrack track)
    {
        var key = (track.Path, track.Property);
        if (channels.TryGetValue(key, out var known) && known.Part.IsAlive) return known;
        var part = track.Path == "" ? root : root.FindPath(track.Path);
        if (part != null && track.Property.Open(part) is { } opened) return channels[key] = opened;
        Log.WarnOnce($"A motion cannot find \"{track.Path}\" below \"{root.Path}\"{(part == null ? "" : ", or what should change there")}.");
        return null;
    }
}

/// <summary>Shows the moments of one state.</summary>
sealed class MotionPose(MotionState state)
{
    readonly List<(Curve Curve, MotionChannel Channel, Vector4 Start)> tracks = [];

    public void Add(Curve curve, MotionChannel channel) => tracks.Add((curve, channel, channel.Read()));

    /// <param name="weight">How far the parts go from where they were taken up, from 0 to 1.</param>
    public void Show(float time, float weight = 1)
    {
        if (state.Loops) time %= state.Length;
        foreach (var (curve, channel, start) in tracks)
            if (channel.Part.IsAlive) channel.Write(Vector4.Lerp(start, curve.At(time, start), weight));
    }
}
