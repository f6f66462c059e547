using System.Numerics;

namespace Quorlane.Client.Framework.Native;

/// <summary>Keeps byte arrays for reuse. Their lengths are powers of two, so that an array can be reused for other sizes.</summary>
public sealed class BytesPool
{
    /// <summary>The arrays that can be reused. The stack at index n holds the arrays of one length, a power of two.</summary>
    readonly Stack<byte[]>[] free = [.. Enumerable.Range(0, 33).Select(_ => new Stack<byte[]>())];

    /// <summary>Returns the position of the highest bit that is 1, counted from 1. Returns 0 if all bits are 0.</summary>
    public static int MSBPosition(int value) => 32 - BitOperations.LeadingZeroCount((uint)value);

    /// <summary>Returns a segment of the given size from a new or reused array. Reused arrays still contain old bytes.</summary>
    public ArraySegment<byte> Alloc(int size)
    {
        // The next power of two above the size.
        int length = 1 << MSBPosition(size);
        bool isReused = free[MSBPosition(length)].TryPop(out byte[]? reused);
        return new(isReused ? reused! : new byte[length], 0, size);
    }

    public void Free(ArraySegment<byte> segment) => Free(segment.Array!);
    public void Free(byte[] heap) => free[MSBPosition(heap.Length)].Push(heap);
}
