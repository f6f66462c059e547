namespace Quorlane.Engine;

/// <summary>The part of a sound that is repeated without end, in audio frames. The end is the first audio frame after it.</summary>
public readonly record struct SoundLoop(int Start, int End);

/// <summary>A sound at 48 kHz, in mono or stereo. It is only decompressed piece by piece, while it plays.</summary>
public sealed class SoundClip
{
    /// <summary>Audio frames per second. An audio frame is one value for the left ear and one for the right.</summary>
    public const int Rate = 48000;

    /// <summary>The number of audio frames in a packet.</summary>
    public const int PacketLength = 960;
    /// <summary>The first four bytes of each sound file, which spell "QLS2".</summary>
    const uint Magic = 0x32534C51;

    internal static readonly SoundClip Silence = new("silence", 1, 0, null, 0, []);

    /// <summary>The size of each packet in bytes.</summary>
    readonly ushort[] sizes;
    /// <summary>The index in the data at which each packet ends.</summary>
    readonly int[] ends;
    readonly byte[] data;

    public SoundClip(string name, int channels, int length, SoundLoop? loop, int lead, IReadOnlyList<byte[]> packets)
        : this(name, channels, length, loop, lead, [.. packets.Select(packet => checked((ushort)packet.Length))], [.. packets.SelectMany(packet => packet)]) { }

    SoundClip(string name, int channels, int length, SoundLoop? loop, int lead, ushort[] sizes, byte[] data)
    {
        Name = name;
        Channels = channels;
        Length = length;
        Loop = loop;
        Lead = lead;
        this.sizes = sizes;
        this.data = data;
        ends = new int[sizes.Length];
        int end = 0;
        for (int i = 0; i < ends.Length; i++)
        {
            end += sizes[i];
            ends[i] = end;
        }
        bool hasValidNumbers = channels is 1 or 2 && length >= 0 && lead is >= 0 and < Rate;
        long framesNeeded = length == 0 ? 0 : (long)length + lead;
        bool hasAllData = sizes.Length * (long)PacketLength >= framesNeeded && end == data.Length;
        bool hasValidLoop = loop == null || IsInside(loop.Value, length);
        if (!hasValidNumbers || !hasAllData || !hasValidLoop) throw new InvalidDataException("the sound is damaged");
    }

    static bool IsInside(SoundLoop loop, int length) => loop.Start >= 0 && loop.Start < loop.End && loop.End <= length;

    public string Name { get; }
    public int Channels { get; }
    public int Length { get; }
    public SoundLoop? Loop { get; }
    public float Seconds => (float)Length / Rate;

    /// <summary>Audio frames that the decoder puts out before the sound itself begins. They are not played.</summary>
    public int Lead { get; }

    /// <summary>The size of the compressed sound in bytes.</summary>
    public int Size => data.Length;

    public void Write(Stream stream)
    {
        using var writer = new BinaryWriter(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        writer.WriteAll([Magic, (uint)Channels, (uint)Length, (uint)(Loop?.Start ?? 0), (uint)(Loop?.End ?? 0), (uint)Lead]);
        writer.WriteArray(sizes);
        writer.WriteArray(data);
    }

    public static SoundClip Read(string name, Stream stream)
    {
        using var reader = new BinaryReader(stream, System.Text.Encoding.UTF8, leaveOpen: true);
        // These are the six numbers that <see cref="Write"/> writes first, in the same order.
        var head = reader.ReadAll<int>(6);
        if (head[0] != Magic) throw new InvalidDataException("this is not a sound");
        return new(name, head[1], head[2], head[4] > 0 ? new(head[3], head[4]) : null, head[5], reader.ReadArray<ushort>(), reader.ReadArray<byte>());
    }

    /// <summary>Returns the bytes of a packet.</summary>
    internal ReadOnlySpan<byte> Packet(int index) => data.AsSpan((index == 0 ? 0 : ends[index - 1])..ends[index]);
}
