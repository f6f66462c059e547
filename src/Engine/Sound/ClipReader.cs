using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Reads a clip frame by frame at any speed, over its loop as if there were none.</summary>
sealed class ClipReader(SoundClip clip, int from)
{
    readonly SoundDecoder decoder = new(clip);
    readonly Vector2[] packet = new Vector2[SoundClip.PacketLength];
    int loaded = -1;
    int next = from;

    // The frame that sounds now, the one before it and two after it, and how far the reader is between them.
    Vector2 before, now, after, second;
    float phase;
    bool began;

    public int Position => Math.Max(0, next - 3);
    public int Rounds { get; private set; }
    public bool IsOver => next - 3 >= clip.Length;

    public Vector2 Read(float speed)
    {
        if (!began) Begin();
        // A smooth curve through the four; exactly the middle one when the speed is 1.
        var bend = (second - before + 3 * (now - after)) * phase + 2 * before - 5 * now + 4 * after - second;
        var value = now + phase / 2 * (after - before + phase * bend);
        for (phase += speed; phase >= 1; phase--) Step();
        return value;
    }

    void Begin()
    {
        began = true;
        for (int i = 0; i < 3; i++) Step();
    }

    void Step()
    {
        before = now;
        now = after;
        after = second;
        second = Next();
    }

    Vector2 Next()
    {
        if (next >= clip.Length)
        {
            next++;
            return Vector2.Zero;
        }
        var (wanted, place) = Math.DivRem(next + clip.Lead, SoundClip.PacketLength);
        if (wanted != loaded) decoder.Read(loaded = wanted, packet);
        var frame = packet[place];
        if (++next == clip.Loop?.End)
        {
            next = clip.Loop.Value.Start;
            Rounds++;
        }
        return frame;
    }
}
