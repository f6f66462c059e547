/*
 * Tests containers that keep values encrypted in memory, messages encrypted with a key and a
 * number, and hashes as values. The tests share nothing and mostly go there and back: what goes in
 * must come out the same, while damaged or unfilled input must throw the expected exception.
 */
using System.Security.Cryptography;
using System.Text;
using Quorlane.Client.Framework.Mornet;

namespace Quorlane.Tests.Framework;

public class MornetTests
{
    [Fact]
    public void Containers_open_on_the_device_that_filled_them()
    {
        var bytes = SafeBytes.Of([1, 2, 3]);
        Assert.Equal(16, bytes.c.Length);
        byte[] clear = bytes;
        Assert.Equal([1, 2, 3], clear);
        // Converting again returns the same array, so whoever changes it changes it for later
        // readers too.
        Assert.Same(clear, (byte[])bytes);
        Assert.Equal("鍵", SafeText.Of("鍵"));

        // A container that was never filled throws instead of passing for an empty value.
        Assert.Throws<InvalidOperationException>(() => (byte[])new SafeBytes());
        Assert.Throws<InvalidOperationException>(() => $"{new SafeText()}");
        // ThrowsAny also accepts derived types, as the exact exception of a failed decryption can
        // differ by platform.
        Assert.ThrowsAny<CryptographicException>(() => (byte[])new SafeBytes { c = new byte[15], i = true });
    }

    [Fact]
    public void Messages_need_their_key_and_their_moment()
    {
        byte[] key = new byte[32], vector = new byte[16], message = Encoding.UTF8.GetBytes("a message of some length");
        byte[] secret = KFXS.EncryptMessage(message, key, 5, vector);
        // The method writes the vector into the array of the caller, while decrypting below needs
        // only the message, key and number.
        Assert.Contains(vector, value => value != 0);
        Assert.Equal(message, KFXS.DecryptMessage(secret, key, 5));
        // A wrong number does not throw; it yields other bytes, unlike the shortened message
        // below.
        Assert.NotEqual(message, KFXS.DecryptMessage(secret, key, 6));
        Assert.Equal("decrypt failed", Assert.Throws<InvalidOperationException>(() => KFXS.DecryptMessage(secret[1..], key, 5)).Message);
    }

    [Fact]
    public void Fingerprints_are_numbers_and_texts()
    {
        const string digits = "00000000000000010000000000000002";
        // The first number fills the first 16 of the 32 hex digits and the second the rest, both
        // with leading zeros.
        Assert.Equal(new MD5Hash(1, 2), new MD5Hash(digits));
        Assert.Equal(digits, $"{new MD5Hash(1, 2)}");
        Assert.Equal(MD5Hash.Null, new MD5Hash(new byte[16]));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", $"{KFXS.ComputeMD5([])}");
        Assert.Equal("e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855", $"{KFXS.ComputeSha256([])}");
        Assert.Equal(KFXS.ComputeSha256([]), new SHA256Hash($"{KFXS.ComputeSha256([])}"));
        Assert.Throws<ArgumentOutOfRangeException>(() => new MD5Hash(new byte[15]));
    }
}
