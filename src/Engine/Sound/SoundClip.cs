using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Where a sound that never ends goes back to, and where it does so, in frames.</summary>
public readonly record struct SoundLoop(int Start, int End);

/// <summary>
/// A sound at 48 kHz, mono or stereo. It stays compressed and is read piece by piece while it plays.
/// With a loop it plays up to the loop's end and goes on at its start, without a seam and for ever.
/// </summary>
public sealed class SoundClip
{
    /// <summary>Frames a second. A frame is one value for the left ear and one for the right.</summary>
    public const int Rate = 48000;
    const uint Magic = 0x31534C51;

    internal static readonly SoundClip Silence = new("silence", 1, 0, null, [], []);

    readonly int[] blockEnds;
    readonly byte[] data;

    internal SoundClip(string name, int channels, int length, SoundLoop? loop, int[] blockEnds, byte[] data)
    {
        (Name, Channels, Length, Loop, this.blockEnds, this.data) = (name, channels, length, loop, blockEnds, data);
        bool good = channels is 1 or 2 && length >= 0 && blockEnds.Length == SoundCodec.BlocksIn(length) * channels
            && blockEnds.LastOrDefault() == data.Length
            && loop is null or { Start: >= 0 } && !(loop?.End > length) && !(loop?.Start >= loop?.End);
        if (!good) throw new InvalidDataException("the sound is damaged");
    }

    public string Name { get; }
    public int Channels { get; }
    public int Length { get; }
    public SoundLoop? Loop { get; }
    public float Seconds => (float)Length / Rate;

    /// <summary>Bytes that it takes in memory and on disk.</summary>
    public int Size => data.Length;

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.WriteAll([Magic, (uint)Channels, (uint)Length, (uint)(Loop?.Start ?? 0), (uint)(Loop?.End ?? 0)]);
        writer.WriteArray(blockEnds);
        writer.WriteArray(data);
    }

    public static SoundClip Read(string name, Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        var head = reader.ReadAll<int>(5);
        if (head[0] != Magic) throw new InvalidDataException("this is not a sound");
        return new(name, head[1], head[2], head[4] > 0 ? new(head[3], head[4]) : null, reader.ReadArray<int>(), reader.ReadArray<byte>());
    }

    /// <summary>Unpacks one block of <see cref="SoundCodec.BlockLength"/> frames.</summary>
    internal void ReadBlock(int block, Span<Vector2> frames)
    {
        const float scale = 1 / 32768f;
        Span<float> first = stackalloc float[SoundCodec.BlockLength], second = stackalloc float[SoundCodec.BlockLength];
        SoundCodec.Decode(Packed(block * Channels), first);
        if (Channels == 2) SoundCodec.Decode(Packed(block * 2 + 1), second);
        // Stereo is kept as sum and difference, which are mostly smaller than left and right.
        for (int i = 0; i < frames.Length; i++)
            frames[i] = Channels == 1 ? new(first[i] * scale) : new Vector2(first[i] + second[i], first[i] - second[i]) * (scale / 2);
    }

    ReadOnlySpan<byte> Packed(int index) => data.AsSpan((index == 0 ? 0 : blockEnds[index - 1])..blockEnds[index]);
}
