using System.Security.Cryptography;
using System.Text;

namespace Quorlane.Client.Framework.Mornet;

/// <summary>Bytes that are encrypted in the settings file. They are decrypted on first use.</summary>
public sealed class SafeBytes
{
    // The keys in the settings file: "c" is the encrypted value, and "i" tells whether it is set.
    public byte[] c = [];
    public bool i;
    byte[]? plainBytes;

    /// <summary>Encrypts bytes, so that only this device can decrypt them.</summary>
    public static SafeBytes Of(byte[] value) => new() { c = DeviceCipher.Encrypt(value), i = true };

    public static implicit operator byte[](SafeBytes container) => container.plainBytes ??= container.i
        ? DeviceCipher.Decrypt(container.c) : throw new InvalidOperationException("The container is empty.");
}

/// <summary>A text that is encrypted in the settings file. It is decrypted on first use.</summary>
public sealed class SafeText
{
    // The keys in the settings file: "c" is the encrypted value, and "i" tells whether it is set.
    public string c = "";
    public bool i;
    string? plainText;

    /// <summary>Encrypts a text, so that only this device can decrypt it.</summary>
    public static SafeText Of(string value) => new() { c = Convert.ToBase64String(DeviceCipher.Encrypt(Encoding.UTF8.GetBytes(value))), i = true };

    public override string ToString() => plainText ??= i
        ? Encoding.UTF8.GetString(DeviceCipher.Decrypt(Convert.FromBase64String(c))) : throw new InvalidOperationException("The container is empty.");

    public static implicit operator string(SafeText container) => container.ToString();
}

/// <summary>Says how many bytes an encrypted setting must have. No code reads this.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class SafeBytesLengthAttribute(int length) : Attribute
{
    public int Length => length;
}

/// <summary>Encrypts and decrypts settings. The key depends on this device, so other devices cannot decrypt them.</summary>
static class DeviceCipher
{
    const int KeyLength = 32, VectorLength = 16, Iterations = 100_000;

    public static byte[] Encrypt(byte[] value)
    {
        using var cipher = Create(out byte[] vector);
        return cipher.EncryptCbc(value, vector);
    }

    public static byte[] Decrypt(byte[] value)
    {
        using var cipher = Create(out byte[] vector);
        return cipher.DecryptCbc(value, vector);
    }

    static Aes Create(out byte[] initializationVector)
    {
        // Mosquito and Secondhand are random values that only this device has.
        byte[] salt = Encoding.UTF8.GetBytes(MornetSetting.Mosquito);
        string password = $"{SKVD.Secondhand}";
        byte[] keyAndVector = Rfc2898DeriveBytes.Pbkdf2(password, salt, Iterations, HashAlgorithmName.SHA1, KeyLength + VectorLength);
        initializationVector = keyAndVector[KeyLength..];
        var cipher = Aes.Create();
        cipher.Key = keyAndVector[..KeyLength];
        return cipher;
    }
}
