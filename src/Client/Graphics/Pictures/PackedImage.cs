namespace Quorlane.Client.img;

/// <summary>The pixel formats that a packed picture can have.</summary>
public enum ImageType
{
    IMAGE_TYPE_RGB, IMAGE_TYPE_RGBA, IMAGE_TYPE_NATIVE_RGB, IMAGE_TYPE_NATIVE_RGBA, IMAGE_TYPE_ETC_RGB, IMAGE_TYPE_ETC_RGBA,
    IMAGE_TYPE_NATIVE_RGB565, IMAGE_TYPE_LUMINOUSE44, IMAGE_TYPE_NATIVE_LUMINOUSE44, IMAGE_TYPE_NATIVE_RGBA4444, IMAGE_TYPE_NATIVE_RGBA5551,
    IMAGE_TYPE_NATIVE_LUMINOUSE4, IMAGE_TYPE_NATIVE_LUMINOUSE8, IMAGE_TYPE_NATIVE_LUMINOUSE88, IMAGE_TYPE_MAX,
}

/// <summary>The header of a packed picture, which stands before its pixels.</summary>
public readonly record struct Header(uint signature, ImageType eImageType, int nImageSizeW, int nImageSizeH, int nPixelDepth)
{
    public const uint IMG_SIGNETURE = 0x65746300;
    public const int HEADER_SIZE = 128;

    public static Header Read(DataExchangeByteMemoryStream from) =>
        new(from.ReadU32(), (ImageType)from.ReadS32(), from.ReadS32(), from.ReadS32(), from.ReadS32());
}

/// <summary>A picture from the archive of the game core: a header, and rows of pixels from top to bottom.</summary>
/// <param name="Pixels">The colours of the pixels, in the format that textures use.</param>
public sealed record PackedImage(int Width, int Height, uint[] Pixels)
{
    /// <exception cref="InvalidDataException">The size or the pixel format in the header does not fit the file.</exception>
    public static PackedImage Read(byte[] file)
    {
        if (file.Length < Header.HEADER_SIZE) throw new InvalidDataException("A packed picture is shorter than its header.");
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(file);
        var (_, type, width, height, depth) = Header.Read(stream);
        int bytesPerPixel = type switch { ImageType.IMAGE_TYPE_RGB => 3, ImageType.IMAGE_TYPE_LUMINOUSE44 => 1, _ => 4 };
        if (type is not (ImageType.IMAGE_TYPE_RGB or ImageType.IMAGE_TYPE_RGBA or ImageType.IMAGE_TYPE_LUMINOUSE44))
            Log.Warning($"A packed picture has the unknown format {type}, and is read with four bytes per pixel.");
        bool isDrawable = width >= 1 && height >= 1 && depth / 8 == bytesPerPixel;
        if (!isDrawable || (long)width * height * bytesPerPixel > file.Length - Header.HEADER_SIZE)
            throw new InvalidDataException($"A packed picture of {width} x {height} pixels with {depth} bits does not fit its {file.Length} bytes.");
        var pixels = new uint[width * height];
        for (int i = 0; i < pixels.Length; i++) pixels[i] = ReadPixel(file.AsSpan(Header.HEADER_SIZE + i * bytesPerPixel, bytesPerPixel));
        return new(width, height, pixels);
    }

    /// <summary>Reads a pixel with the bytes blue, green, red and perhaps opacity. A single byte is a white pixel, with its opacity in 4 bits.</summary>
    static uint ReadPixel(ReadOnlySpan<byte> pixel) => pixel.Length switch
    {
        1 => Color.White.WithAlpha((pixel[0] & 0x0F) / 15f).Packed,
        3 => new Color(pixel[2] / 255f, pixel[1] / 255f, pixel[0] / 255f).Packed,
        _ => new Color(pixel[2] / 255f, pixel[1] / 255f, pixel[0] / 255f, pixel[3] / 255f).Packed,
    };
}
