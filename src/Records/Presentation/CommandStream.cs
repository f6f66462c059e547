using System.Runtime.InteropServices;
using System.Text;

namespace Quorlane.Records;

/// <summary>Reads or writes the words by which the game core tells the client what to show.</summary>
public sealed class CommandStream
{
    /// <summary>What 1 is as a fixed-point number.</summary>
    const float FixedOne = 1024;
    const int ONE_READ_SIZE = sizeof(uint);

    uint[]? arrayPointer_;
    int position_;

    public bool IsOpen => arrayPointer_ != null;

    /// <summary>It was opened to be written.</summary>
    public bool IsWriting { get; private set; }
    public uint[] Buffer => arrayPointer_ ?? throw new InvalidOperationException("The command stream is closed.");
    public int BufferSize => Buffer.Length;

    /// <summary>The next word.</summary>
    public int Position => position_;
    public int BytePosition => position_ * ONE_READ_SIZE;

    /// <summary>The words from here on are not part of the stream.</summary>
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

    /// <summary>Four bytes stand in a word. Those of the last word that nobody asked for are skipped.</summary>
    public int ReadByte(byte[] buffer, int count)
    {
        TakeBytes(count).CopyTo(buffer);
        return count;
    }

    /// <summary>A text may stand in more room than it fills.</summary>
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

    /// <summary>What reaches over the end takes the rest with it, as nothing in there can be told from its values any more.</summary>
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

/// <summary>A command's values make no sense, so that nobody knows where it ends.</summary>
public sealed class DamagedCommandException(string message) : Exception(message);
