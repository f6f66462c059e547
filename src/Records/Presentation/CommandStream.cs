using System.Runtime.InteropServices;
using System.Text;

namespace Quorlane.Records;

/// <summary>Reads or writes the commands with which the game core tells the client what to show. They consist of 32-bit words.</summary>
public sealed class CommandStream
{
    /// <summary>The fixed-point number that stands for 1.</summary>
    const float FixedOne = 1024;
    const int BytesPerWord = sizeof(uint);

    uint[]? words;
    int position;

    public bool IsOpen => words != null;

    /// <summary>Whether the stream was opened for writing.</summary>
    public bool IsWriting { get; private set; }
    public uint[] Buffer => words ?? throw new InvalidOperationException("The command stream is closed.");
    public int BufferSize => Buffer.Length;

    /// <summary>The index of the next word.</summary>
    public int Position => position;
    public int BytePosition => position * BytesPerWord;

    /// <summary>The index after the last word of the stream. The buffer may be longer.</summary>
    public int End { get; private set; }
    public bool IsAtEnd => position >= End;

    public void Open(int size, bool bWriteMode) => Open(new uint[size], bWriteMode);
    public void Open(uint[] buffer, bool bWriteMode) => Open(buffer, bWriteMode, buffer.Length);

    public void Open(uint[] buffer, bool bWriteMode, int end)
    {
        words = buffer;
        IsWriting = bWriteMode;
        End = Math.Clamp(end, 0, buffer.Length);
    }

    public void Close()
    {
        words = null;
        position = 0;
        End = 0;
    }

    public void SetPosition(int index) => position = index;

    public int ReadS32() => (int)ReadU32();
    public uint ReadU32() => Take(1)[0];
    public float ReadF32() => ReadS32() / FixedOne;
    public bool ReadBool() => ReadS32() != 0;

    /// <summary>Reads some bytes. Each word contains four. Skips the remaining bytes of the last word.</summary>
    public int ReadByte(byte[] buffer, int count)
    {
        TakeBytes(count).CopyTo(buffer);
        return count;
    }

    /// <summary>Reads a text. The stream may have reserved more bytes for the text than it needs.</summary>
    public string ReadString(Encoding encode)
    {
        int room = ReadS32(), length = ReadS32();
        var bytes = TakeBytes(room);
        if ((uint)length > (uint)room) throw new DamagedCommandException($"A text of {length} bytes does not fit into {room}.");
        return encode.GetString(bytes[..length]);
    }

    public void WriteS32(int value) => WriteU32((uint)value);
    public void WriteU32(uint value) => Take(1)[0] = value;
    public void WriteF32(float value) => WriteS32((int)(value * FixedOne));
    public void WriteBool(bool value) => WriteU32(value ? 1u : 0);

    public void WriteString(string text, Encoding encode)
    {
        int length = encode.GetByteCount(text);
        WriteS32(length);
        WriteS32(length);
        encode.GetBytes(text, TakeBytes(length));
    }

    Span<byte> TakeBytes(int count)
    {
        if (count < 0) throw new DamagedCommandException($"The number of bytes cannot be {count}.");
        return MemoryMarshal.AsBytes(Take((int)((count + 3L) / BytesPerWord)))[..count];
    }

    /// <summary>Returns the next words. If there are not enough, moves to the end, because nothing after them can be read.</summary>
    Span<uint> Take(int count)
    {
        int start = position;
        if (count > End - start)
        {
            position = End;
            throw new DamagedCommandException($"It needs {count} words from word {start} on, but the stream ends at {End}.");
        }
        position += count;
        return Buffer.AsSpan(start, count);
    }
}

/// <summary>Thrown when the values of a command make no sense. It is then unknown where the next command begins.</summary>
public sealed class DamagedCommandException(string message) : Exception(message);
