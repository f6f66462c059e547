using System.Runtime.InteropServices;
using System.Text;

namespace Quorlane.Records;

/// <summary>Reads or writes the commands with which the game core tells the client what to show. They consist of 32-bit words.</summary>
public sealed class CommandStream
{
    /// <summary>The fixed-point number that stands for 1.</summary>
    const float FixedOne = 1024;
    const int ONE_READ_SIZE = sizeof(uint);

    uint[]? arrayPointer_;
    int position_;

    public bool IsOpen => arrayPointer_ != null;

    /// <summary>Whether the stream was opened for writing.</summary>
    public bool IsWriting { get; private set; }
    public uint[] Buffer => arrayPointer_ ?? throw new InvalidOperationException("The command stream is closed.");
    public int BufferSize => Buffer.Length;

    /// <summary>The index of the next word.</summary>
    public int Position => position_;
    public int BytePosition => position_ * ONE_READ_SIZE;

    /// <summary>The index after the last word of the stream. The buffer may be longer.</summary>
    public int End { get; private set; }
    public bool IsAtEnd => position_ >= End;

    public void Open(int size, bool bWriteMode) => Open(new uint[size], bWriteMode);
    public void Open(uint[] buffer, bool bWriteMode) => Open(buffer, bWriteMode, buffer.Length);

    public void Open(uint[] buffer, bool bWriteMode, int end)
    {
        arrayPointer_ = buffer;
        IsWriting = bWriteMode;
        End = Math.Clamp(end, 0, buffer.Length);
    }

    public void Close()
    {
        arrayPointer_ = null;
        position_ = 0;
        End = 0;
    }

    public void SetPosition(int v) => position_ = v;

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
        return MemoryMarshal.AsBytes(Take((int)((count + 3L) / ONE_READ_SIZE)))[..count];
    }

    /// <summary>
    /// Returns the next words. If there are not enough, moves to the end of the stream, because the values after a damaged command cannot be found any more.
    /// </summary>
    Span<uint> Take(int count)
    {
        int from = position_;
        if (count > End - from)
        {
            position_ = End;
            throw new DamagedCommandException($"It needs {count} words from word {from} on, but the stream ends at {End}.");
        }
        position_ += count;
        return Buffer.AsSpan(from, count);
    }
}

/// <summary>Thrown when the values of a command make no sense. It is then unknown where the next command begins.</summary>
public sealed class DamagedCommandException(string message) : Exception(message);
