using System.Numerics;

namespace Quorlane.Engine;

/// <summary>One part of a body: the clip that moves it, and the pose that it blends over from.</summary>
sealed class ClipBlend(SceneObject root)
{
    sealed class Joint(SceneObject bone)
    {
        public readonly SceneObject Bone = bone;
        public readonly Place Rest = bone.Place;
        public Place Before;

        /// <summary>None while the clip leaves the bone at rest.</summary>
        public ClipTrack? Track;
    }

    readonly Dictionary<string, Joint> joints = [];
    float fade, fadeTime, shownTime;

    public ClipState? Current { get; private set; }
    public (ClipState State, float Fade)? Next { get; set; }

    public void Play(ClipState state, float fadeSeconds)
    {
        Stop();
        foreach (var joint in joints.Values) joint.Track = null;
        foreach (var track in state.Clip.Tracks)
        {
            if (!joints.TryGetValue(track.Bone, out var joint) && root.Find(track.Bone) is { } bone) joints[track.Bone] = joint = new(bone);
            if (joint != null) joint.Track = track;
        }
        foreach (var joint in joints.Values) joint.Before = joint.Bone.Place;
        Current = state;
        fade = fadeSeconds;
        fadeTime = 0;
        state.Time = 0;
        state.IsPlaying = true;
    }

    public void Stop()
    {
        if (Current != null) Current.IsPlaying = false;
        Current = null;
        Next = null;
    }

    public void Advance(float seconds)
    {
        // A time that somebody sets shows too after the clip has ended.
        if (Current == null || (!Current.IsPlaying && Current.ShownTime == shownTime)) return;
        if (Current.IsPlaying) Current.Advance(seconds);
        fadeTime += seconds;
        Show();
        if (!Current.IsPlaying && Next is { } next) Play(next.State, next.Fade);
    }

    void Show()
    {
        shownTime = Current!.ShownTime;
        float share = fadeTime < fade ? fadeTime / fade : 1;
        foreach (var joint in joints.Values)
        {
            var place = joint.Track == null ? joint.Rest : Sample(joint.Track, shownTime);
            joint.Bone.Place = share < 1 ? Mix(joint.Before, place, share) : place;
        }
    }

    static Place Sample(ClipTrack track, float time)
    {
        int after = Array.BinarySearch(track.Times, time);
        if (after >= 0) return track.Places[after];
        after = ~after;
        if (after == 0) return track.Places[0];
        if (after == track.Times.Length) return track.Places[^1];
        var (from, to) = (track.Times[after - 1], track.Times[after]);
        return Mix(track.Places[after - 1], track.Places[after], (time - from) / (to - from));
    }

    static Place Mix(in Place a, in Place b, float t) =>
        new(Vector3.Lerp(a.Position, b.Position, t), Quaternion.Slerp(a.Rotation, b.Rotation, t), Vector3.Lerp(a.Scale, b.Scale, t));
}
