using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Reads a sound clip frame by frame, at any speed. If the clip has a loop, reading goes on at the start of the loop without a gap.</summary>
sealed class ClipReader(SoundClip clip, int from)
{
    /// <summary>How many frames have been read in advance when a frame is heard.</summary>
    const int Ahead = 3;

    readonly SoundDecoder decoder = new(clip);
    readonly Vector2[] packet = new Vector2[SoundClip.PacketLength];
    int loaded = -1;
    int next = from;

    // The current frame, the one before it and the two after it, and how far the reader is from the current frame to the next one.
    Vector2 before, now, after, second;
    /// <summary>How far the reader is from the current frame to the next one, from 0 to 1.</summary>
    float phase;
    bool began;

    /// <summary>The index of the current frame in the clip.</summary>
    public int Position => Math.Max(0, next - Ahead);
    /// <summary>How often the loop has begun again.</summary>
    public int Rounds { get; private set; }
    public bool IsOver => next - Ahead >= clip.Length;

    /// <summary>Returns the current frame, and moves on.</summary>
    /// <param name="speed">How many frames to move on; 1 is the normal speed.</param>
    public Vector2 Read(float speed)
    {
        if (!began) Begin();
        // Calculate a smooth curve through the four frames. At normal speed, the result is exactly the current frame.
        var bend = (second - before + 3 * (now - after)) * phase + 2 * before - 5 * now + 4 * after - second;
        var value = now + phase / 2 * (after - before + phase * bend);
        for (phase += speed; phase >= 1; phase--) Step();
        return value;
    }

    void Begin()
    {
        began = true;
        for (int i = 0; i < Ahead; i++) Step();
    }

    void Step()
    {
        before = now;
        now = after;
        after = second;
        second = Next();
    }

    /// <summary>Returns the next frame of the clip. After the end of the clip, all frames are silent.</summary>
    Vector2 Next()
    {
        if (next >= clip.Length)
        {
            next++;
            return Vector2.Zero;
        }
        var (packetIndex, place) = Math.DivRem(next + clip.Lead, SoundClip.PacketLength);
        if (packetIndex != loaded)
        {
            loaded = packetIndex;
            decoder.Read(packetIndex, packet);
        }
        var frame = packet[place];
        next++;
        if (next == clip.Loop?.End)
        {
            next = clip.Loop.Value.Start;
            Rounds++;
        }
        return frame;
    }
}
