namespace Quorlane.Engine;

/// <summary>Where a sound that never ends goes back to, and where it does so, in frames.</summary>
public readonly record struct SoundLoop(int Start, int End);

/// <summary>
/// A sound at 48 kHz, mono or stereo, in packets of Opus. It stays packed and is read piece by piece while it plays.
/// With a loop it plays up to the loop's end and goes on at its start, without a seam and for ever.
/// </summary>
public sealed class SoundClip
{
    /// <summary>Frames a second. A frame is one value for the left ear and one for the right.</summary>
    public const int Rate = 48000;

    /// <summary>Frames in a packet.</summary>
    public const int PacketLength = 960;
    const uint Magic = 0x32534C51;

    internal static readonly SoundClip Silence = new("silence", 1, 0, null, 0, []);

    readonly ushort[] sizes;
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
        for (int i = 0; i < ends.Length; i++) ends[i] = end += sizes[i];
        bool good = channels is 1 or 2 && length >= 0 && lead is >= 0 and < Rate && sizes.Length * (long)PacketLength >= (length == 0 ? 0 : (long)length + lead)
            && end == data.Length
            && loop is null or { Start: >= 0 } && !(loop?.End > length) && !(loop?.Start >= loop?.End);
        if (!good) throw new InvalidDataException("the sound is damaged");
    }

    public string Name { get; }
    public int Channels { get; }
    public int Length { get; }
    public SoundLoop? Loop { get; }
    public float Seconds => (float)Length / Rate;

    /// <summary>Frames that unpacking puts before the first of the sound.</summary>
    public int Lead { get; }

    /// <summary>Bytes that it takes in memory and on disk.</summary>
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
        var head = reader.ReadAll<int>(6);
        if (head[0] != Magic) throw new InvalidDataException("this is not a sound");
        return new(name, head[1], head[2], head[4] > 0 ? new(head[3], head[4]) : null, head[5], reader.ReadArray<ushort>(), reader.ReadArray<byte>());
    }

    internal ReadOnlySpan<byte> Packet(int index) => data.AsSpan((index == 0 ? 0 : ends[index - 1])..ends[index]);
}
