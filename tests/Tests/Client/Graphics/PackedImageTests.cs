/*
 * Builds tiny image files in memory and checks which pixels PackedImage.Read makes of them and
 * which files it refuses. The helper writes a header and appends the raw pixels; a test passes the
 * result to Read and compares 32-bit colours with red in the lowest byte, or expects an
 * InvalidDataException.
 */
using Quorlane.Client.img;

namespace Quorlane.Tests;

/// <summary>Tests how pictures from the game core's archive are read.</summary>
public sealed class PackedImageTests
{
    static byte[] File(ImageType type, int width, int height, int depth, params byte[] pixels)
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(Header.HEADER_SIZE + pixels.Length);
        // The signature and the four numbers must be written in this order. The pixels are then
        // copied to the fixed end of the header, whatever the stream has written so far.
        stream.WriteU32(Header.IMG_SIGNETURE);
        foreach (int value in (int[])[(int)type, width, height, depth]) stream.WriteS32(value);
        pixels.CopyTo(stream.Buffer, Header.HEADER_SIZE);
        return stream.Buffer;
    }

    /// <summary>Reads a picture of two pixels, the upper one first. The bytes of a coloured pixel are blue, green, red and sometimes opacity.</summary>
    [Theory]
    [InlineData(ImageType.IMAGE_TYPE_RGB, 24, new byte[] { 0, 0, 255, 255, 0, 0 }, 0xFF0000FF, 0xFFFF0000)]
    [InlineData(ImageType.IMAGE_TYPE_RGBA, 32, new byte[] { 0, 255, 0, 255, 0, 0, 0, 0 }, 0xFF00FF00, 0)]
    [InlineData(ImageType.IMAGE_TYPE_LUMINOUSE44, 8, new byte[] { 0x1F, 0xF0 }, 0xFFFFFFFF, 0)]
    [InlineData(ImageType.IMAGE_TYPE_NATIVE_RGB, 32, new byte[] { 255, 0, 0, 255, 0, 0, 0, 255 }, 0xFFFF0000, 0xFF000000)]
    public void Its_rows_come_from_the_top(ImageType type, int depth, byte[] pixels, uint upper, uint lower)
    {
        var image = PackedImage.Read(File(type, 1, 2, depth, pixels));
        Assert.Equal((1, 2), (image.Width, image.Height));
        Assert.Equal([upper, lower], image.Pixels);
    }

    /// <summary>
    /// Six bytes hold two pixels of 24 bits. Two by two would need 12 bytes, and 32 bits would need
    /// 8. The product of -1 and -2 is 2, which would seem to fit, and 0x10000 squared wraps to 0 in
    /// 32 bits, so checking the product alone is not enough.
    /// </summary>
    [Theory]
    [InlineData(2, 2, 24)]
    [InlineData(1, 2, 32)]
    [InlineData(0, 2, 24)]
    [InlineData(-1, -2, 24)]
    [InlineData(0x10000, 0x10000, 24)]
    public void What_does_not_fit_its_bytes_is_refused(int width, int height, int depth) =>
        Assert.Throws<InvalidDataException>(() => PackedImage.Read(File(ImageType.IMAGE_TYPE_RGB, width, height, depth, new byte[6])));

    [Fact]
    public void A_file_without_a_whole_header_is_refused() => Assert.Throws<InvalidDataException>(() => PackedImage.Read(new byte[100]));
}
