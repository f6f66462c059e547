using System.Buffers;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Quorlane.Client.Backend;

// Methods for checksums, names and sizes of files, and for encrypting data that only this device may read.
public static partial class SkUtil
{
    const string KeyOfDevice = "ASSET_LIST_KEY";
    const int HeaderSize = 24, MarkerSize = 8, KeySize = 32, Kilobyte = 1024, BufferSize = 256 * Kilobyte;

    static readonly int nonceSize = AesGcm.NonceByteSizes.MaxSize, tagSize = AesGcm.TagByteSizes.MaxSize;

    /// <summary>Returns the MD5 checksum of a file's content, in lower-case hexadecimal digits.</summary>
    public static string GetMD5String(FileInfo fileInfo)
    {
        using var file = File.OpenHandle(fileInfo.FullName, options: FileOptions.SequentialScan);
        using var digest = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        byte[] buffer = ArrayPool<byte>.Shared.Rent(BufferSize);
        long position = 0;
        while (RandomAccess.Read(file, buffer, position) is > 0 and var length)
        {
            digest.AppendData(buffer, 0, length);
            position += length;
        }
        ArrayPool<byte>.Shared.Return(buffer);
        return Convert.ToHexStringLower(digest.GetCurrentHash());
    }

    /// <summary>Returns the checksum in the first bytes of a file; empty if it has none. Does not compare it with the content.</summary>
    public static string GetHiddenHash(FileInfo fileInfo)
    {
        var header = new byte[HeaderSize];
        using var file = fileInfo.OpenRead();
        if (file.ReadAtLeast(header, HeaderSize, throwOnEndOfStream: false) < HeaderSize) return "";
        bool hasMarker = !header.AsSpan(0, MarkerSize).ContainsAnyExcept(byte.MaxValue);
        return hasMarker ? Convert.ToHexStringLower(header.AsSpan(MarkerSize)) : "";
    }

    [GeneratedRegex(@"^(VO|CH[0-9][0-9]).+\.ogg$|^vo_.+\.bundle$")]
    private static partial Regex VoiceName();
    [GeneratedRegex("^[4567cdefCDEF][0-9a-fA-F]{15}$")]
    private static partial Regex DebugName();
    [GeneratedRegex("^[0-9a-fA-F]{16}$")]
    private static partial Regex HashedName();
    [GeneratedRegex(@".*[/\\]([\w.]+)")]
    private static partial Regex PathInText();

    public static bool IsVoiceAsset(string fileName) => VoiceName().IsMatch(fileName);
    public static bool IsDebugAsset(string fileName) => DebugName().IsMatch(fileName);

    /// <summary>Returns whether a file name consists of 16 hexadecimal digits. The closed beta tests used such names.</summary>
    public static bool IsCbtOnlyAssetRegex(string fileName) => HashedName().IsMatch(fileName);

    public static byte[] EncryptText(string plain) => Encrypt(Encoding.UTF8.GetBytes(plain));
    public static string DecryptText(byte[] code) => Encoding.UTF8.GetString(Decrypt(code));

    /// <summary>Encrypts data with a key that only this device has. <see cref="Decrypt"/> detects any change to the encrypted data.</summary>
    public static byte[] Encrypt(byte[] plain)
    {
        byte[] nonce = RandomNumberGenerator.GetBytes(nonceSize), tag = new byte[tagSize], text = new byte[plain.Length];
        using var cipher = new AesGcm(DeviceKey(), tagSize);
        cipher.Encrypt(nonce, plain, text, tag);
        return [.. nonce, .. tag, .. text];
    }

    /// <summary>Decrypts data. Throws a <see cref="CryptographicException"/> if the data was changed, or was encrypted on another device.</summary>
    public static byte[] Decrypt(byte[] code)
    {
        if (code.Length < nonceSize + tagSize) throw new CryptographicException("It is too short.");
        var plain = new byte[code.Length - nonceSize - tagSize];
        using var cipher = new AesGcm(DeviceKey(), tagSize);
        cipher.Decrypt(code.AsSpan(0, nonceSize), code.AsSpan(nonceSize + tagSize), code.AsSpan(nonceSize, tagSize), plain);
        return plain;
    }

    public static void DeleteFile(string filePath) => DeleteFile(new FileInfo(filePath));

    public static void DeleteFile(FileInfo fi)
    {
        if (!fi.Exists) return;
        fi.IsReadOnly = false;
        fi.Delete();
    }

    public static void DeleteDir(string dirPath) => DeleteDir(new DirectoryInfo(dirPath));

    /// <summary>Deletes a folder. Renames it first, so that a partly deleted folder is never mistaken for a complete one.</summary>
    public static void DeleteDir(DirectoryInfo di)
    {
        if (!di.Exists) return;
        di.Attributes &= ~FileAttributes.ReadOnly;
        foreach (var file in di.GetFiles()) file.IsReadOnly = false;
        di.MoveTo($"{di.FullName.TrimEnd(Path.DirectorySeparatorChar)}_{ToUnixTime(Fate.UtcNow)}");
        di.Delete(recursive: true);
    }

    /// <summary>Returns the file name in an error message; empty if the message contains no path.</summary>
    public static string GetErrorFileName(string? errorString) => PathInText().Match(errorString ?? "").Groups[1].Value;
    public static string GetFileErrorSummaryString(string caption, string? errorString) => $"{caption}:{GetErrorFileName(errorString)}\n";

    /// <summary>Converts bytes to megabytes, rounded up. The result is at least 1.</summary>
    public static int ToMegabyte(long sz) => (int)Math.Max(1, (sz + Kilobyte * Kilobyte - 1) / (Kilobyte * Kilobyte));

    public static string ToHumanReadableSize(long sz, bool withUnitStr = true)
    {
        foreach (var (unit, name) in (ReadOnlySpan<(float, string)>)[(Kilobyte * Kilobyte * (float)Kilobyte, "GB"), (Kilobyte * Kilobyte, "MB"), (Kilobyte, "kB")])
            if (sz / unit > 1) return (sz / unit).ToString("0.00", CultureInfo.InvariantCulture) + (withUnitStr ? name : "");
        return $"{sz}{(withUnitStr ? "B" : "")}";
    }

    /// <summary>Returns the encryption key of this device. The first call creates the key and saves it in the settings.</summary>
    static byte[] DeviceKey()
    {
        if (KeyValueStore.Shared.GetString(KeyOfDevice) is { Length: > 0 } known) return Convert.FromBase64String(known);
        var key = RandomNumberGenerator.GetBytes(KeySize);
        KeyValueStore.Shared.Set(KeyOfDevice, Convert.ToBase64String(key));
        KeyValueStore.Shared.Save();
        return key;
    }
}
