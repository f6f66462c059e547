using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.Intrinsics;

namespace Quorlane.Engine;

/// <summary>
/// Unpacks blocks of sound. Each value is foretold from the sixteen before it, and only the error of the forecast is stored, in steps that are
/// as coarse as the ear allows. A block carries its own coefficients and the values before it, so that reading can begin at any block.
/// </summary>
static class SoundCodec
{
    public const int BlockLength = 4096, PieceLength = 256, Order = 16;

    /// <summary>Sizes in bits.</summary>
    public const int ValueBits = 18, CoefficientBits = 16, ShiftBits = 4, StepBits = 5, LongBits = 24;

    /// <summary>An error with more leading ones than this is written out whole.</summary>
    public const int MostOnes = 20;

    public static int BlocksIn(int length) => (length + BlockLength - 1) / BlockLength;

    /// <summary>Each piece of a block has its own step: two of these double it.</summary>
    public static int StepSize(int index) => (int)Math.Round(Math.Pow(2, index / 2.0));

    public static void Decode(ReadOnlySpan<byte> packed, Span<float> values)
    {
        var bits = new BitReader(packed);
        Span<double> coefficients = stackalloc double[Order], line = stackalloc double[Order + BlockLength];
        double unit = 1.0 / (1 << bits.Read(ShiftBits));
        for (int i = 0; i < Order; i++) coefficients[i] = bits.ReadSigned(CoefficientBits) * unit;
        for (int i = 0; i < Order; i++) line[i] = bits.ReadSigned(ValueBits);
        var size = new ErrorSize();
        int step = 0;
        for (int i = 0; i < BlockLength; i++)
        {
            if (i % PieceLength == 0) step = StepSize(bits.Read(StepBits));
            double value = Foretell(coefficients, line.Slice(i, Order)) + step * ReadError(ref bits, ref size);
            // Damaged data soon leads out of all bounds; silence is better than what it would sound like.
            if (Math.Abs(value) >= 1 << ValueBits - 1) throw new InvalidDataException("its data are damaged");
            line[i + Order] = value;
        }
        for (int i = 0; i < BlockLength; i++) values[i] = (float)line[i + Order];
    }

    /// <summary>
    /// The coefficients are in the order of the values: the oldest first. All numbers here are whole multiples of a power of two and far
    /// from filling a double, so the sum is exact in any order, on any machine.
    /// </summary>
    public static double Foretell(ReadOnlySpan<double> coefficients, ReadOnlySpan<double> before)
    {
        var sum = Vector256<double>.Zero;
        for (int i = 0; i < Order; i += 4) sum += Vector256.Create(coefficients[i..]) * Vector256.Create(before[i..]);
        return Math.Floor(Vector256.Sum(sum));
    }

    static int ReadError(ref BitReader bits, ref ErrorSize size)
    {
        int ones = bits.ReadOnes(MostOnes);
        uint folded = ones == MostOnes ? (uint)bits.Read(LongBits) : (uint)(ones << size.Bits | bits.Read(size.Bits));
        size.Learn(folded);
        return (int)(folded >> 1) ^ -(int)(folded & 1);
    }
}

/// <summary>Follows how large the errors are, to know how many of their bits to write plainly.</summary>
struct ErrorSize()
{
    uint mean = 64;
    public readonly int Bits => BitOperations.Log2(mean * 3 / 64 | 1);
    public void Learn(uint folded) => mean += Math.Min(folded, 1 << 20) - mean / 16;
}

/// <summary>Reads bits from the highest of each byte on.</summary>
ref struct BitReader(ReadOnlySpan<byte> bytes)
{
    readonly ReadOnlySpan<byte> bytes = bytes;
    int at;

    /// <summary>The writer leaves eight bytes behind the last bit, so that there are always enough to look at.</summary>
    readonly ulong Next => BinaryPrimitives.ReadUInt64BigEndian(bytes[(at >> 3)..]) << (at & 7);

    public int Read(int count)
    {
        if (count == 0) return 0;
        int value = (int)(Next >> 64 - count);
        at += count;
        return value;
    }

    public int ReadSigned(int count) => Read(count) << 32 - count >> 32 - count;

    /// <summary>Counts ones up to a zero, which is passed over, or up to a limit.</summary>
    public int ReadOnes(int most)
    {
        int ones = Math.Min(BitOperations.LeadingZeroCount(~Next), most);
        at += ones < most ? ones + 1 : ones;
        return ones;
    }
}
