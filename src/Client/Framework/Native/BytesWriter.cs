namespace Quorlane.Client.Framework.Native;

/// <summary>Writes values for plug-ins, lowest byte first. The buffer is kept for the next use.</summary>
public sealed class BytesWriter() : BinaryWriter(new MemoryStream())
{
    /// <summary>The number of bytes written since the last clear. The buffer itself can be longer, and contain old bytes after them.</summary>
    public long BufferLength => OutStream.Position;
    public byte[] GetBuffer() => ((MemoryStream)OutStream).GetBuffer();

    /// <summary>Writes the text in ASCII, with "?" for all other characters. Returns the number of bytes.</summary>
    public int WriteAscii(string text)
    {
        foreach (char letter in text) Write((byte)(char.IsAscii(letter) ? letter : '?'));
        return text.Length;
    }

    /// <summary>Writes this number of zero bytes.</summary>
    public void Prep(int length)
    {
        for (int i = 0; i < length; i++) Write((byte)0);
    }

    /// <summary>Goes back to the start of the buffer. Returns the old position.</summary>
    public long Clear() => Seek(0L, SeekOrigin.Begin);

    /// <summary>Goes to another position in the buffer. Returns the old position.</summary>
    public long Seek(long offset, SeekOrigin origin)
    {
        long before = OutStream.Position;
        OutStream.Seek(offset, origin);
        return before;
    }
}
