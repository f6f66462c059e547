using System.Numerics;
using System.Runtime.InteropServices;
using Concentus;

namespace Quorlane.Engine;

/// <summary>Unpacks a clip, packet by packet, from wherever it is wanted.</summary>
sealed class SoundDecoder(SoundClip clip)
{
    /// <summary>
    /// Packets sound on into those behind them, but no further: after this many, what is heard does not depend on where reading began.
    /// So a jump, such as that of a loop, is exact to the last bit.
    /// </summary>
    const int Ahead = 2;

    // The package would rather look for a library of the computer's own, whose sound and age nobody knows.
    static SoundDecoder() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    readonly IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(SoundClip.Rate, clip.Channels);
    readonly float[] values = new float[SoundClip.PacketLength * clip.Channels];
    int next;

    public void Read(int packet, Span<Vector2> frames)
    {
        if (packet != next)
        {
            decoder.ResetState();
            for (int i = Math.Max(0, packet - Ahead); i < packet; i++) Decode(i);
        }
        Decode(packet);
        next = packet + 1;
        if (clip.Channels == 2) MemoryMarshal.Cast<float, Vector2>(values).CopyTo(frames);
        else for (int i = 0; i < frames.Length; i++) frames[i] = new(values[i]);
    }

    void Decode(int packet)
    {
        if (decoder.Decode(clip.Packet(packet), values, SoundClip.PacketLength, false) != SoundClip.PacketLength)
            throw new InvalidDataException("its data are damaged");
    }
}
