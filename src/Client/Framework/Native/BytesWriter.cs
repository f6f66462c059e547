namespace Quorlane.Client.Framework.Native;

/// <summary>Appends values to bytes that plug-ins read, lowest byte first. Its memory stays for the next use.</summary>
public sealed class BytesWriter() : BinaryWriter(new MemoryStream())
{
    /// <summary>Up to here the bytes count; behind them may be some of an earlier use.</summary>
    public long BufferLength => OutStream.Position;
    public byte[] GetBuffer() => ((MemoryStream)OutStream).GetBuffer();

    /// <summary>One byte for each letter, "?" for those that ASCII does not have. Gives their number.</summary>
    public int WriteAscii(string text)
    {
        foreach (char letter in text) Write((byte)(char.IsAscii(letter) ? letter : '?'));
        return text.Length;
    }

    /// <summary>Leaves room: so many zeros.</summary>
    public void Prep(int length)
    {
        for (int i = 0; i < length; i++) Write((byte)0);
    }

    /// <summary>Goes back to the start, and tells where it was.</summary>
    public long Clear() => Seek(0L, SeekOrigin.Begin);

    /// <summary>Goes elsewhere, and tells where it was.</summary>
    public long Seek(long offset, SeekOrigin origin)
    {
        long before = OutStream.Position;
        OutStream.Seek(offset, origin);
        return before;
    }
}
