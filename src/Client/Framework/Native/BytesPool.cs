using System.Numerics;

namespace Quorlane.Client.Framework.Native;

/// <summary>Keeps arrays for another use. Their lengths are powers of two, so that each serves many sizes.</summary>
public sealed class BytesPool
{
    readonly Stack<byte[]>[] free = [.. Enumerable.Range(0, 33).Select(_ => new Stack<byte[]>())];

    /// <summary>The place of the highest bit that is set, from 1; 0 for 0.</summary>
    public static int MSBPosition(int value) => 32 - BitOperations.LeadingZeroCount((uint)value);

    /// <summary>Bytes of any content, in an array that is longer.</summary>
    public ArraySegment<byte> Alloc(int size)
    {
        int length = 1 << MSBPosition(size);
        return new(free[MSBPosition(length)].TryPop(out var heap) ? heap : new byte[length], 0, size);
    }

    public void Free(ArraySegment<byte> segment) => Free(segment.Array!);
    public void Free(byte[] heap) => free[MSBPosition(heap.Length)].Push(heap);
}
