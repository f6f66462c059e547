/*
 * Walks through a byte array with one position that all reads share. Each read goes through Take,
 * which checks the bounds and moves the position, so values must be read in the order in which
 * they were written. ClearWith lets the same reader start on other data.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Quorlane.Client.Framework.Native;

/// <summary>Reads values from the answers of plug-ins, lowest byte first.</summary>
public sealed class BytesReader(byte[] bytes)
{
    byte[] bytes = bytes;
    int pos;

    public void ClearWith(byte[] bytes)
    {
        this.bytes = bytes;
        pos = 0;
    }

    public void ClearWith(ArraySegment<byte> segment)
    {
        bytes = segment.Array!;
        // The position counts from the start of the whole array, not of the segment.
        pos = segment.Offset;
    }

    public byte ReadByte() => Read<byte>();
    public bool ReadBoolean() => Read<byte>() != 0;
    public short ReadInt16() => Read<short>();
    public int ReadInt32() => Read<int>();
    public long ReadInt64() => Read<long>();
    public float ReadSingle() => Read<float>();
    public double ReadDouble() => Read<double>();

    public string GetAsciiString(int stringLength) => Encoding.ASCII.GetString(Take(stringLength));
    public byte[] ReadBytes(int length) => Take(length).ToArray();

    public ArraySegment<byte> ReadBytes(byte[] destination, int index, int length)
    {
        // Take runs first, so the position has already moved if the destination turns out to be
        // too short.
        Take(length).CopyTo(destination.AsSpan(index));
        return new(destination, index, length);
    }

    T Read<T>() where T : unmanaged => MemoryMarshal.Read<T>(Take(Unsafe.SizeOf<T>()));

    ReadOnlySpan<byte> Take(int length)
    {
        // Subtracting avoids the overflow that pos + length could cause. With 10 bytes and pos 8,
        // a length of 2 passes and 3 throws, leaving pos unchanged.
        if (length < 0 || length > bytes.Length - pos) throw new IndexOutOfRangeException("範囲外のメモリアクセスが発生しました");
        pos += length;
        return bytes.AsSpan(pos - length, length);
    }
}
