using System.Buffers.Binary;
using System.Security.Cryptography;

namespace Quorlane.Client.Framework.Mornet;

/// <summary>Computes hashes, and encrypts messages with AES. The initialization vector is computed from the time of the message.</summary>
public static class KFXS
{
    const int VectorLength = 16;

    public static SHA256Hash ComputeSha256(byte[] source) => new(SHA256.HashData(source));
    public static MD5Hash ComputeMD5(byte[] source) => new(MD5.HashData(source));

    /// <param name="unixtime">The time of the message, which is also needed to decrypt it.</param>
    /// <param name="iv">Receives the initialization vector, which is computed from the time.</param>
    public static byte[] EncryptMessage(byte[] source, byte[] key, ulong unixtime, byte[]? iv = null)
    {
        using var cipher = Aes.Create();
        cipher.Key = key;
        return cipher.EncryptCbc(source, VectorOf(unixtime, iv));
    }

    public static byte[] DecryptMessage(byte[] source, byte[] key, ulong unixtime, byte[]? iv = null)
    {
        using var cipher = Aes.Create();
        cipher.Key = key;
        try { return cipher.DecryptCbc(source, VectorOf(unixtime, iv)); }
        catch (CryptographicException error) { throw new InvalidOperationException("decrypt failed", error); }
    }

    static byte[] VectorOf(ulong unixtime, byte[]? iv)
    {
        iv ??= new byte[VectorLength];
        byte[] time = new byte[sizeof(ulong)];
        BinaryPrimitives.WriteUInt64BigEndian(time, unixtime);
        SHA256.HashData(time).AsSpan(0, VectorLength).CopyTo(iv);
        return iv;
    }
}

/// <summary>An MD5 hash, split into two 64-bit integers. As text, it has 32 hexadecimal digits.</summary>
public readonly record struct MD5Hash(ulong High, ulong Low)
{
    public static readonly MD5Hash Null;

    public MD5Hash(byte[] value) : this(HashParts.Part(value, 0), HashParts.Part(value, 1)) { }
    public MD5Hash(string hexValue) : this(HashParts.Part(hexValue, 0), HashParts.Part(hexValue, 1)) { }

    public override string ToString() => $"{High:x16}{Low:x16}";
}

/// <summary>A SHA-256 hash, split into four 64-bit integers. As text, it has 64 hexadecimal digits.</summary>
public readonly record struct SHA256Hash(ulong Part1, ulong Part2, ulong Part3, ulong Part4)
{
    public static readonly SHA256Hash Null;

    public SHA256Hash(byte[] value) : this(HashParts.Part(value, 0), HashParts.Part(value, 1), HashParts.Part(value, 2), HashParts.Part(value, 3)) { }
    public SHA256Hash(string hexValue) : this(HashParts.Part(hexValue, 0), HashParts.Part(hexValue, 1), HashParts.Part(hexValue, 2), HashParts.Part(hexValue, 3)) { }

    public override string ToString() => $"{Part1:x16}{Part2:x16}{Part3:x16}{Part4:x16}";
}

/// <summary>Reads the 64-bit integers that a hash consists of, highest byte first.</summary>
static class HashParts
{
    public static ulong Part(byte[] value, int index) => BinaryPrimitives.ReadUInt64BigEndian(value.AsSpan(index * 8));
    public static ulong Part(string hexValue, int index) => Convert.ToUInt64(hexValue.Substring(index * 16, 16), 16);
}
