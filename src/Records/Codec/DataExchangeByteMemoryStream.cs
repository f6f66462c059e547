using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Quorlane.Records;

/// <summary>Reads and writes the bytes that the client and the game core exchange. Numbers begin with their lowest byte.</summary>
public sealed class DataExchangeByteMemoryStream
{
    /// <summary>The fixed-point number that stands for 1. Numbers are exact to 1/1024, and the rest is cut off.</summary>
    public const int FixedOne = 1024;

    byte[]? buffer;

    public bool IsOpen => buffer != null;
    public byte[] Buffer => buffer ?? throw new InvalidOperationException("The byte stream is closed.");
    public int BufferSize => Buffer.Length;

    /// <summary>The index of the next byte. Keeps its value after the stream was closed.</summary>
    public int Position { get; private set; }

    public void Open(int size) => Open(new byte[size]);

    /// <summary>Opens the stream at the first of the given bytes.</summary>
    public void Open(byte[] buffer)
    {
        this.buffer = buffer;
        Position = 0;
    }

    public void Close() => buffer = null;

    public int Read(byte[] buffer, int count)
    {
        Take(count).CopyTo(buffer);
        return count;
    }

    public int ReadByte() => Read<byte>();
    public bool ReadBool() => Read<byte>() != 0;
    public int ReadS16() => Read<short>();
    public int ReadS32() => Read<int>();
    public uint ReadU32() => Read<uint>();
    public ulong ReadU64() => Read<ulong>();
    public float ReadF32() => Read<float>();
    public float ReadFixedF32() => ReadS32() / (float)FixedOne;

    /// <summary>Reads a text. The stream may have reserved more bytes for the text than it needs.</summary>
    public string ReadString(Encoding encoding)
    {
        int room = ReadS32(), length = ReadS32();
        return encoding.GetString(Take(room)[..length]);
    }

    public void Write(byte[] buffer, int count) => buffer.AsSpan(0, count).CopyTo(Take(count));

    public void WriteByte(byte value) => Write(value);
    public void WriteBool(bool value) => Write((byte)(value ? 1 : 0));
    public void WriteS16(int value) => Write((short)value);
    public void WriteS32(int value) => Write(value);
    public void WriteU32(uint value) => Write(value);
    public void WriteF32(float value) => Write(value);
    public void WriteFixedF32(float value) => Write((int)(value * FixedOne));

    public void WriteVector3FixedF32(Vector3 value)
    {
        for (int i = 0; i < 3; i++) WriteFixedF32(value[i]);
    }

    public void WriteMatrix44FixedF32(Matrix4x4 value)
    {
        for (int row = 0; row < 4; row++)
            for (int column = 0; column < 4; column++)
                WriteFixedF32(value[row, column]);
    }

    /// <summary>Writes a matrix of the camera for the game core, whose x axis points in the opposite direction.</summary>
    public void WriteConvertNativeCameraMatrix44FixedF32(Matrix4x4 value) => WriteMatrix44FixedF32(Matrix4x4.CreateScale(-1, 1, 1) * value);

    public void WriteString(string text, Encoding encoding)
    {
        int length = encoding.GetByteCount(text);
        WriteS32(length);
        WriteS32(length);
        encoding.GetBytes(text, Take(length));
    }

    T Read<T>() where T : unmanaged => MemoryMarshal.Read<T>(Take(Unsafe.SizeOf<T>()));
    void Write<T>(T value) where T : unmanaged => MemoryMarshal.Write(Take(Unsafe.SizeOf<T>()), value);

    Span<byte> Take(int count)
    {
        var bytes = Buffer.AsSpan(Position, count);
        Position += count;
        return bytes;
    }
}
