/*
 * Fixes the exact bytes that DataExchangeByteMemoryStream writes and reads. The tables Written and
 * Read hold the cases, and one theory runs through each of them. The buffer is exactly as long as
 * the expected bytes, so a value that takes too few or too many is noticed through the position.
 * Numbers stand with their lowest byte first, and fixed-point numbers are whole 32-bit numbers of
 * 1024ths.
 */
using System.Numerics;
using System.Text;

namespace Quorlane.Tests;

public class ByteStreamTests
{
    /// <summary>
    /// Sixteen different numbers, so that a swapped or turned element shows.
    /// </summary>
    static readonly Matrix4x4 Numbered = new(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16);

    /// <summary>
    /// 0.00195 * 1024 is 1.9968 and becomes 1, and the negative one becomes -1: the fraction is cut
    /// off towards zero. The camera's matrix has its first four numbers negated. A text has two
    /// lengths in front, counted in bytes: 門 takes three, so the text with two characters has 4.
    /// </summary>
    public static TheoryData<string, Action<DataExchangeByteMemoryStream>, byte[]> Written => new()
    {
        { "small numbers", s => { s.WriteByte(7); s.WriteBool(true); s.WriteBool(false); s.WriteS16(-2); }, [7, 1, 0, 0xFE, 0xFF] },
        { "numbers", s => { s.WriteS32(-2); s.WriteU32(0x04030201); s.WriteF32(1); }, [0xFE, 0xFF, 0xFF, 0xFF, 1, 2, 3, 4, 0, 0, 0x80, 0x3F] },
        { "fixed-point numbers", s => { s.WriteFixedF32(0.00195f); s.WriteFixedF32(-0.00195f); }, Words(1, -1) },
        { "a place", s => s.WriteVector3FixedF32(new(1, -2, 0.5f)), Words(1024, -2048, 512) },
        { "a matrix", s => s.WriteMatrix44FixedF32(Numbered), Words([.. Enumerable.Range(1, 16).Select(n => n * 1024)]) },
        { "a camera's matrix", s => s.WriteConvertNativeCameraMatrix44FixedF32(Numbered), Words([.. Enumerable.Range(1, 16).Select(n => n > 4 ? n * 1024 : n * -1024)]) },
        { "a text", s => s.WriteString("門a", Encoding.UTF8), [4, 0, 0, 0, 4, 0, 0, 0, 0xE9, 0x96, 0x80, (byte)'a'] },
        { "no text", s => s.WriteString("", Encoding.UTF8), Words(0, 0) },
        { "bytes", s => s.Write([1, 2, 3], 2), [1, 2] },
    };

    [Theory]
    [MemberData(nameof(Written))]
    public void Values_stand_one_after_the_other(string what, Action<DataExchangeByteMemoryStream> write, byte[] bytes)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(bytes.Length);
        write(stream);
        // The name is part of both sides so that a failure tells which case it was.
        Assert.Equal((what, bytes.Length), (what, stream.Position));
        Assert.Equal(bytes, stream.Buffer);
        // The buffer is full now and must not grow.
        Assert.ThrowsAny<Exception>(() => stream.WriteByte(0));
    }

    /// <summary>
    /// Any byte but 0 is true. A text starts with its room and its used length: with 3 and 2, "ab"
    /// is read and the third byte is skipped. Zero bytes do not end a text, so 20000 of them give
    /// 20000 characters.
    /// </summary>
    public static TheoryData<Func<DataExchangeByteMemoryStream, object>, object, byte[]> Read => new()
    {
        { s => s.ReadByte(), 255, [255] },
        { s => s.ReadBool(), true, [2] },
        { s => s.ReadS16(), 32767, [0xFF, 0x7F] },
        { s => s.ReadS16(), -32768, [0, 0x80] },
        { s => s.ReadS32(), -2, Words(-2) },
        { s => s.ReadU32(), uint.MaxValue, Words(-1) },
        { s => s.ReadU64(), 0x00000002_00000001ul, Words(1, 2) },
        { s => s.ReadF32(), 1f, Words(0x3F800000) },
        { s => s.ReadFixedF32(), -1.5f, Words(-1536) },
        { s => s.ReadString(Encoding.UTF8), "", [.. Words(3, 0), 1, 2, 3] },
        { s => s.ReadString(Encoding.UTF8), "ab", [.. Words(3, 2), (byte)'a', (byte)'b', (byte)'c'] },
        { s => s.ReadString(Encoding.ASCII).Length, 20000, [.. Words(20000, 20000), .. new byte[20000]] },
    };

    [Theory]
    [MemberData(nameof(Read))]
    public void Values_come_back_and_take_all_their_bytes(Func<DataExchangeByteMemoryStream, object> read, object value, byte[] bytes)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(bytes);
        Assert.Equal(value, read(stream));
        Assert.Equal(bytes.Length, stream.Position);
        stream.Close();
        // Closing keeps the position, but reading afterwards must throw.
        Assert.Equal((false, bytes.Length), (stream.IsOpen, stream.Position));
        Assert.Throws<InvalidOperationException>(() => read(stream));
    }

    /// <summary>
    /// BitConverter uses the machine's byte order, so the expected bytes hold on little-endian
    /// machines.
    /// </summary>
    static byte[] Words(params int[] words) => [.. words.SelectMany(BitConverter.GetBytes)];
}
