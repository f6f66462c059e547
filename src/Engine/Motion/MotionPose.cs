using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Shows moments of motion states on an object tree.</summary>
sealed class MotionPose(SceneObject root)
{
    readonly Dictionary<(string Path, MotionProperty Property), MotionChannel> channels = [];
    readonly List<(Curve Curve, MotionChannel Channel, Vector4 Start)> tracks = [];

    /// <summary>Takes up a state. What has no key at its beginning sets off from how it looks now.</summary>
    public void Begin(MotionState state)
    {
        tracks.Clear();
        foreach (var track in state.Tracks)
            if (Open(track) is { } channel) tracks.Add((track.Curve, channel, channel.Read()));
    }

    public void Show(float time)
    {
        foreach (var (curve, channel, start) in tracks)
            if (channel.Part.IsAlive) channel.Write(curve.At(time, start));
    }

    MotionChannel? Open(MotionTrack track)
    {
        var key = (track.Path, track.Property);
        if (channels.TryGetValue(key, out var known) && known.Part.IsAlive) return known;
        if ((track.Path == "" ? root : root.FindPath(track.Path)) is { } part) return channels[key] = track.Property.Open(part);
        Log.WarnOnce($"A motion cannot find \"{track.Path}\" below \"{root.Path}\".");
        return null;
    }
}
