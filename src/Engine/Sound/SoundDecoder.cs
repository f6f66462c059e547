using System.Numerics;
using System.Runtime.InteropServices;
using Concentus;

namespace Quorlane.Engine;

/// <summary>Decodes the packets of a clip. Reading can begin at any packet.</summary>
sealed class SoundDecoder(SoundClip clip)
{
    /// <summary>How many packets before the wanted one are decoded first, because its sound depends on them.</summary>
    const int PacketsDecodedFirst = 2;

    // Do not use an Opus library that is installed on the computer. Its version is unknown, and it may sound different.
    static SoundDecoder() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    readonly IOpusDecoder decoder = OpusCodecFactory.CreateDecoder(SoundClip.Rate, clip.Channels);
    readonly float[] values = new float[SoundClip.PacketLength * clip.Channels];
    /// <summary>The packet that can be decoded next without decoding those before it again.</summary>
    int expectedPacket;

    /// <summary>Decodes a packet into audio frames.</summary>
    public void Read(int packet, Span<Vector2> frames)
    {
        // After a jump, the decoder does not know the sound before this packet, so decode a few earlier packets first.
        if (packet != expectedPacket)
        {
            decoder.ResetState();
            for (int i = Math.Max(0, packet - PacketsDecodedFirst); i < packet; i++) Decode(i);
        }
        Decode(packet);
        expectedPacket = packet + 1;
        if (clip.Channels == 2) MemoryMarshal.Cast<float, Vector2>(values).CopyTo(frames);
        else for (int i = 0; i < frames.Length; i++) frames[i] = new(values[i]);
    }

    void Decode(int packet)
    {
        if (decoder.Decode(clip.Packet(packet), values, SoundClip.PacketLength, false) != SoundClip.PacketLength)
            throw new InvalidDataException("its data are damaged");
    }
}
