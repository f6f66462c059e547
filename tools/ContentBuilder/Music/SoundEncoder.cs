using System.Numerics;
using Concentus;
using Concentus.Enums;
using Quorlane.Engine;

namespace Quorlane.ContentBuilder.Music;

/// <summary>Compresses sounds.</summary>
static class SoundEncoder
{
    /// <summary>Bits per second for sounds with one and with two channels. Two channels have much in common.</summary>
    const int Mono = 80000, Stereo = 128000;

    static SoundEncoder() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public static SoundClip Encode(string name, Vector2[] frames, SoundLoop? loop = null)
    {
        int channels = frames.All(frame => frame.X == frame.Y) ? 1 : 2;
        // Choose this mode, because the others may compress music like speech. Also disable predictions below, so that a packet can be decoded without all
        // packets before it.
        var encoder = OpusCodecFactory.CreateEncoder(SoundClip.Rate, channels, OpusApplication.OPUS_APPLICATION_RESTRICTED_LOWDELAY);
        encoder.Bitrate = channels == 1 ? Mono : Stereo;
        encoder.UseVBR = true;
        encoder.Complexity = 10;
        encoder.SignalType = OpusSignal.OPUS_SIGNAL_MUSIC;
        encoder.PredictionDisabled = true;
        var values = new float[SoundClip.PacketLength * channels];
        var packet = new byte[4000];
        var packets = new List<byte[]>();
        for (int at = 0; at < frames.Length + encoder.Lookahead; at += SoundClip.PacketLength)
        {
            for (int i = 0; i < SoundClip.PacketLength; i++)
                for (int channel = 0; channel < channels; channel++) values[i * channels + channel] = FrameAt(at + i)[channel];
            packets.Add(packet[..encoder.Encode(values, SoundClip.PacketLength, packet, packet.Length)]);
        }
        return new(name, channels, frames.Length, loop, encoder.Lookahead, packets);

        // Returns a frame of the sound. After the end of a loop, the loop begins again, so that the last packet fades into the right sound.
        Vector2 FrameAt(int at)
        {
            if (loop is { } l && at >= l.End) return frames[l.Start + (at - l.End) % (l.End - l.Start)];
            return at < frames.Length ? frames[at] : Vector2.Zero;
        }
    }
}
