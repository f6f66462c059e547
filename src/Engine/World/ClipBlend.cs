using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Plays the animation clips for one part of a body, such as its eyes. Each new clip fades in from the current pose.</summary>
sealed class ClipBlend(SceneObject root)
{
    sealed class Joint(SceneObject bone)
    {
        public readonly SceneObject Bone = bone;
        public readonly Transform Rest = bone.LocalTransform;
        /// <summary>The bone's position, rotation and scale when the current clip began.</summary>
        public Transform AtClipStart;

        /// <summary>The movement of the bone in the current clip; null if the clip leaves the bone at rest.</summary>
        public ClipTrack? Track;
    }

    readonly Dictionary<string, Joint> joints = [];
    /// <summary>How many seconds the fade from the previous pose to the current clip takes.</summary>
    float fadeLength;

    /// <summary>The seconds since the current clip began. While they are less than fadeLength, the previous pose fades out.</summary>
    float secondsSinceClipBegan;

    /// <summary>The position in the clip, in seconds, whose pose was last shown.</summary>
    float timeOfLastPose;

    /// <summary>The clip that moves the part; null if there is none.</summary>
    public ClipState? Current { get; private set; }
    /// <summary>The clip that begins when the current one has ended; null if there is none.</summary>
    public (ClipState State, float Fade)? Next { get; set; }

    /// <summary>Starts a clip from its beginning.</summary>
    /// <param name="fadeSeconds">How many seconds the fade from the current pose to the clip takes.</param>
    public void Play(ClipState state, float fadeSeconds)
    {
        Stop();
        // Bones that the new clip does not move go back to their rest position.
        foreach (var joint in joints.Values) joint.Track = null;
        foreach (var track in state.Clip.Tracks)
            if (FindJoint(track.Bone) is { } moved) moved.Track = track;
        foreach (var joint in joints.Values) joint.AtClipStart = joint.Bone.LocalTransform;
        Current = state;
        fadeLength = fadeSeconds;
        secondsSinceClipBegan = 0;
        state.Time = 0;
        state.IsPlaying = true;
    }

    /// <summary>Returns the joint for the bone of that name; null if the body has no such bone.</summary>
    Joint? FindJoint(string name)
    {
        if (joints.TryGetValue(name, out var joint)) return joint;
        if (root.Find(name) is not { } bone) return null;
        joint = new(bone);
        joints[name] = joint;
        return joint;
    }

    public void Stop()
    {
        if (Current != null) Current.IsPlaying = false;
        Current = null;
        Next = null;
    }

    public void Advance(float seconds)
    {
        if (Current == null) return;
        // Update the pose while the clip plays, and also when code sets the time of a clip that has ended.
        bool hasChanged = Current.IsPlaying || Current.ShownTime != timeOfLastPose;
        if (!hasChanged) return;
        if (Current.IsPlaying) Current.Advance(seconds);
        secondsSinceClipBegan += seconds;
        Show();
        if (!Current.IsPlaying && Next is { } next) Play(next.State, next.Fade);
    }

    /// <summary>Gives all bones the position, rotation and scale that they have at the current time of the clip.</summary>
    void Show()
    {
        timeOfLastPose = Current!.ShownTime;
        // 0 when the clip begins, 1 when its pose has fully replaced the one before it.
        float fadeProgress = secondsSinceClipBegan < fadeLength ? secondsSinceClipBegan / fadeLength : 1;
        foreach (var joint in joints.Values)
        {
            var transform = joint.Track == null ? joint.Rest : Sample(joint.Track, timeOfLastPose);
            joint.Bone.LocalTransform = fadeProgress < 1 ? Mix(joint.AtClipStart, transform, fadeProgress) : transform;
        }
    }

    /// <summary>Returns the position, rotation and scale of a bone at a time of the clip.</summary>
    static Transform Sample(ClipTrack track, float time)
    {
        int keyIndex = Array.BinarySearch(track.Times, time);
        bool hasKeyAtThisTime = keyIndex >= 0;
        if (hasKeyAtThisTime) return track.Transforms[keyIndex];
        // Without a key at exactly this time, the search has returned the complement of the index of the next key.
        int next = ~keyIndex;
        if (next == 0) return track.Transforms[0];
        if (next == track.Times.Length) return track.Transforms[^1];
        float from = track.Times[next - 1];
        float to = track.Times[next];
        float progress = (time - from) / (to - from);
        return Mix(track.Transforms[next - 1], track.Transforms[next], progress);
    }

    static Transform Mix(in Transform a, in Transform b, float t) =>
        new(Vector3.Lerp(a.Position, b.Position, t), Quaternion.Slerp(a.Rotation, b.Rotation, t), Vector3.Lerp(a.Scale, b.Scale, t));
}
