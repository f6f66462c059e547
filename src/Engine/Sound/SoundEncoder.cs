using System.Buffers.Binary;
using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Packs frames into a clip, for the content builder and for sounds made by code.</summary>
public static class SoundEncoder
{
    const int Order = SoundCodec.Order, BlockLength = SoundCodec.BlockLength;

    /// <param name="exact">Keeps all 16 bits of each value, at two to three times the size.</param>
    public static SoundClip Encode(string name, ReadOnlySpan<Vector2> frames, SoundLoop? loop = null, bool exact = false)
    {
        bool mono = true;
        foreach (var frame in frames) mono &= frame.X == frame.Y;
        int channels = mono ? 1 : 2, blocks = SoundCodec.BlocksIn(frames.Length);
        var lines = new double[channels][];
        for (int channel = 0; channel < channels; channel++) lines[channel] = new double[Order + blocks * BlockLength];
        for (int i = 0; i < frames.Length; i++)
        {
            int left = Round(frames[i].X), right = Round(frames[i].Y);
            lines[0][Order + i] = mono ? left : left + right;
            if (!mono) lines[1][Order + i] = left - right;
        }
        var packed = new byte[blocks * channels][];
        Parallel.For(0, packed.Length, i => packed[i] = BlockPacker.Pack(lines[i % channels].AsSpan(i / channels * BlockLength, Order + BlockLength), exact));
        var ends = new int[packed.Length];
        for (int i = 0, end = 0; i < ends.Length; i++) ends[i] = end += packed[i].Length;
        return new(name, channels, frames.Length, loop, ends, [.. packed.SelectMany(bytes => bytes)]);
    }

    static int Round(float value) => (int)MathF.Round(Math.Clamp(value * 32768, -32768, 32767));
}

/// <summary>Packs one block the way <see cref="SoundCodec"/> unpacks it.</summary>
static class BlockPacker
{
    const int Order = SoundCodec.Order, PieceLength = SoundCodec.PieceLength;

    /// <summary>Steps as a part of the forecast's usual error.</summary>
    const double Coarseness = 1;

    /// <summary>How far the noise of the steps follows the sound's own spectrum, where it is heard least.</summary>
    const double Disguise = 0.4;

    /// <param name="line">The block's values, and before them those that the first forecast needs.</param>
    public static byte[] Pack(ReadOnlySpan<double> line, bool exact)
    {
        var (coefficients, shift) = Forecast.For(line[Order..]);
        var bits = new BitWriter();
        bits.Write(shift, SoundCodec.ShiftBits);
        foreach (double coefficient in coefficients) bits.Write((int)(coefficient * (1 << shift)), SoundCodec.CoefficientBits);
        for (int i = 0; i < Order; i++) bits.Write((int)line[i], SoundCodec.ValueBits);

        // The forecast must start from what the reader will have, steps and all.
        var read = line.ToArray();
        var noise = new double[line.Length];
        var size = new ErrorSize();
        int step = 1;
        for (int i = Order; i < line.Length; i++)
        {
            if ((i - Order) % PieceLength == 0)
            {
                int index = exact ? 0 : StepFor(coefficients, line.Slice(i - Order, Order + PieceLength));
                bits.Write(index, SoundCodec.StepBits);
                step = SoundCodec.StepSize(index);
            }
            double forecast = SoundCodec.Foretell(coefficients, read.AsSpan(i - Order, Order));
            double wanted = line[i] + (exact ? 0 : Shaped(coefficients, noise.AsSpan(i - Order, Order)));
            int error = (int)Math.Round((wanted - forecast) / step);
            WriteError(bits, ref size, error);
            read[i] = forecast + error * step;
            noise[i] = read[i] - line[i];
        }
        return bits.ToArray();
    }

    static int StepFor(double[] coefficients, ReadOnlySpan<double> piece)
    {
        double sum = 0;
        for (int i = Order; i < piece.Length; i++) sum += Math.Pow(piece[i] - SoundCodec.Foretell(coefficients, piece.Slice(i - Order, Order)), 2);
        double wanted = Math.Sqrt(sum / PieceLength) * Coarseness;
        return Math.Clamp((int)Math.Round(2 * Math.Log2(Math.Max(wanted, 1))), 0, (1 << SoundCodec.StepBits) - 1);
    }

    static double Shaped(double[] coefficients, ReadOnlySpan<double> noise)
    {
        double sum = 0, part = 1;
        for (int i = Order - 1; i >= 0; i--) sum += coefficients[i] * noise[i] * (part *= Disguise);
        return sum;
    }

    static void WriteError(BitWriter bits, ref ErrorSize size, int error)
    {
        uint folded = (uint)(error << 1 ^ error >> 31);
        int ones = (int)Math.Min(folded >> size.Bits, SoundCodec.MostOnes);
        bits.Write((1 << ones) - 1, ones);
        if (ones == SoundCodec.MostOnes) bits.Write((int)folded, SoundCodec.LongBits);
        else
        {
            bits.Write(0, 1);
            bits.Write((int)folded, size.Bits);
        }
        size.Learn(folded);
    }
}

/// <summary>Finds the coefficients that foretell a block best.</summary>
static class Forecast
{
    const int Order = SoundCodec.Order;

    public static (double[] Coefficients, int Shift) For(ReadOnlySpan<double> values)
    {
        var best = Solve(Likeness(values));
        double largest = best.Max(Math.Abs);
        int shift = Math.Clamp(14 - (int)Math.Ceiling(Math.Log2(Math.Max(largest, 1e-3))), 0, (1 << SoundCodec.ShiftBits) - 1);
        return ([.. best.Reverse().Select(c => Math.Round(c * (1 << shift)) / (1 << shift))], shift);
    }

    /// <summary>How like the block is to itself, shifted by 0 to 16 values.</summary>
    static double[] Likeness(ReadOnlySpan<double> values)
    {
        var faded = new double[values.Length];
        for (int i = 0; i < faded.Length; i++) faded[i] = values[i] * Math.Sin(Math.PI * (i + 0.5) / faded.Length);
        var likeness = new double[Order + 1];
        for (int shift = 0; shift <= Order; shift++)
            for (int i = shift; i < faded.Length; i++) likeness[shift] += faded[i] * faded[i - shift];
        // A trace of noise keeps the coefficients small enough to store.
        likeness[0] = likeness[0] * (1 + 1e-9) + faded.Length * 0.1;
        return likeness;
    }

    /// <summary>Levinson's recursion.</summary>
    static double[] Solve(double[] likeness)
    {
        var found = new double[Order];
        double error = likeness[0];
        for (int i = 0; i < Order; i++)
        {
            double rest = likeness[i + 1];
            for (int j = 0; j < i; j++) rest -= found[j] * likeness[i - j];
            double mirror = rest / error;
            for (int j = 0; j < i / 2; j++) (found[j], found[i - 1 - j]) = (found[j] - mirror * found[i - 1 - j], found[i - 1 - j] - mirror * found[j]);
            if (i % 2 == 1) found[i / 2] -= mirror * found[i / 2];
            found[i] = mirror;
            error *= 1 - mirror * mirror;
        }
        return found;
    }
}

/// <summary>Writes bits from the highest of each byte on.</summary>
sealed class BitWriter
{
    readonly List<byte> bytes = [];
    int used = 8;

    public void Write(int value, int count)
    {
        while (count-- > 0)
        {
            if (used == 8) { bytes.Add(0); used = 0; }
            bytes[^1] |= (byte)((value >> count & 1) << 7 - used++);
        }
    }

    /// <summary>With the room behind the last bit that the reader wants.</summary>
    public byte[] ToArray() => [.. bytes, .. new byte[8]];
}
