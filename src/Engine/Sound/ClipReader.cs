using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Reads a sound clip frame by frame, at any speed, and repeats its loop without a gap.</summary>
sealed class ClipReader(SoundClip clip, int from)
{
    /// <summary>How many audio frames the reader is ahead of the current one, because the interpolation needs them.</summary>
    const int Ahead = 3;

    readonly SoundDecoder decoder = new(clip);
    readonly Vector2[] packet = new Vector2[SoundClip.PacketLength];
    int loadedPacket = -1;
    int nextFrame = from;

    // The current audio frame, and its neighbours for the interpolation.
    Vector2 previous, current, next, afterNext;
    /// <summary>How far the reader is from the current audio frame to the next one, from 0 to 1.</summary>
    float fraction;
    bool began;

    /// <summary>The index of the current audio frame in the clip.</summary>
    public int Position => Math.Max(0, nextFrame - Ahead);
    /// <summary>How often the loop has begun again.</summary>
    public int Rounds { get; private set; }
    public bool IsOver => nextFrame - Ahead >= clip.Length;

    /// <summary>Returns the sound at the current position, and moves on.</summary>
    /// <param name="speed">How many audio frames to move on; 1 is the normal speed.</param>
    public Vector2 Read(float speed)
    {
        if (!began) Begin();
        var value = InterpolateFrames();
        fraction += speed;
        while (fraction >= 1)
        {
            Step();
            fraction--;
        }
        return value;
    }

    /// <summary>Returns the sound between the current audio frame and the next one, on a Catmull-Rom spline.</summary>
    Vector2 InterpolateFrames()
    {
        var bend = (afterNext - previous + 3 * (current - next)) * fraction + 2 * previous - 5 * current + 4 * next - afterNext;
        return current + fraction / 2 * (next - previous + fraction * bend);
    }

    void Begin()
    {
        began = true;
        for (int i = 0; i < Ahead; i++) Step();
    }

    void Step()
    {
        previous = current;
        current = next;
        next = afterNext;
        afterNext = ReadNext();
    }

    /// <summary>Returns the next audio frame of the clip. After the end of the clip, all audio frames are silent.</summary>
    Vector2 ReadNext()
    {
        if (nextFrame >= clip.Length)
        {
            // Go on counting, because IsOver only becomes true a few frames after the end of the clip.
            nextFrame++;
            return Vector2.Zero;
        }
        var frame = FrameAt(nextFrame);
        nextFrame++;
        bool hasReachedEndOfLoop = nextFrame == clip.Loop?.End;
        if (hasReachedEndOfLoop)
        {
            nextFrame = clip.Loop!.Value.Start;
            Rounds++;
        }
        return frame;
    }

    Vector2 FrameAt(int index)
    {
        // The clip's packets begin with some audio frames that are not a part of the sound itself.
        var (packetIndex, indexInPacket) = Math.DivRem(index + clip.Lead, SoundClip.PacketLength);
        if (packetIndex != loadedPacket)
        {
            loadedPacket = packetIndex;
            decoder.Read(packetIndex, packet);
        }
        return packet[indexInPacket];
    }
}
