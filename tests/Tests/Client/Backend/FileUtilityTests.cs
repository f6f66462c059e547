/*
 * Checks the SkUtil helpers for digests, file names, sizes, error summaries, encryption and
 * deletion. Each test case has its own temporary folder, and Write puts its bytes into the same
 * file "a" there, so a later call replaces earlier content.
 */
using System.Security.Cryptography;
using Quorlane.Client.Backend;

namespace Quorlane.Tests;

public sealed class FileUtilityTests : EngineTest
{
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("files");

    public override void Dispose()
    {
        // The wildcard also catches siblings whose names start with the folder's name, and it
        // simply finds nothing when a test has already deleted the folder.
        foreach (var left in folder.Parent!.GetDirectories(folder.Name + "*")) left.Delete(recursive: true);
        base.Dispose();
    }

    FileInfo Write(byte[] content)
    {
        string path = Path.Combine(folder.FullName, "a");
        File.WriteAllBytes(path, content);
        return new(path);
    }

    [Fact]
    public void A_file_may_claim_a_digest()
    {
        // Eight 0xFF bytes mark the header and the next 16 are the digest, 24 bytes in all. With
        // 23 bytes, or with one marker byte changed, the answer is an empty string. GetMD5String,
        // in contrast, computes its digest from the content.
        byte[] header = [.. Enumerable.Repeat(byte.MaxValue, 8), .. Enumerable.Range(0, 16).Select(i => (byte)i)];
        Assert.Equal("000102030405060708090a0b0c0d0e0f", SkUtil.GetHiddenHash(Write(header)));
        Assert.Equal("", SkUtil.GetHiddenHash(Write(header[..^1])));
        header[7] = 0xFE;
        Assert.Equal("", SkUtil.GetHiddenHash(Write(header)));
        Assert.Equal("900150983cd24fb0d6963f7d28e17f72", SkUtil.GetMD5String(Write("abc"u8.ToArray())));
    }

    /// <summary>
    /// Voice prefixes are case-sensitive, and "CH" needs more than the one digit of "CH1x". Hashed
    /// names have 16 hex digits, so the last row fails with 15. A leading 4 or C also makes the
    /// name a debug asset, while 8 does not.
    /// </summary>
    [Theory]
    [InlineData("VO_001.ogg", "voice")]
    [InlineData("CH12abc.ogg", "voice")]
    [InlineData("CH1x.ogg", "")]
    [InlineData("VO.ogg", "")]
    [InlineData("vo_001.ogg", "")]
    [InlineData("4123456789abcdef", "debug hashed")]
    [InlineData("C123456789ABCDEF", "debug hashed")]
    [InlineData("8123456789abcdef", "hashed")]
    [InlineData("412345678abcdef", "")]
    public void Names_tell_what_a_file_is(string name, string kinds) => Assert.Equal(kinds, string.Join(' ', new[]
    {
        SkUtil.IsVoiceAsset(name) ? "voice" : "", SkUtil.IsDebugAsset(name) ? "debug" : "", SkUtil.IsCbtOnlyAssetRegex(name) ? "hashed" : "",
    }.Where(kind => kind != "")));

    /// <summary>
    /// The larger unit begins just above 1024 of the smaller one: 1048576 is still "1024.00kB" and
    /// one byte more is "1.00MB". Megabytes round up and are at least 1, even for 0 bytes.
    /// </summary>
    [Theory]
    [InlineData(0, "0B", 1)]
    [InlineData(1024, "1024B", 1)]
    [InlineData(1536, "1.50kB", 1)]
    [InlineData(1048576, "1024.00kB", 1)]
    [InlineData(1048577, "1.00MB", 2)]
    [InlineData(3221225472, "3.00GB", 3072)]
    public void Sizes_are_told_in_short(long size, string text, int megabytes) =>
        Assert.Equal((text, text.TrimEnd('G', 'M', 'k', 'B'), megabytes), (SkUtil.ToHumanReadableSize(size), SkUtil.ToHumanReadableSize(size, false), SkUtil.ToMegabyte(size)));

    /// <summary>
    /// Both slash styles end a folder part. A text without a path, or null, still gives the prefix
    /// and the line break.
    /// </summary>
    [Theory]
    [InlineData("Could not find /data/cache/abc/file_01.ab now", "copy:file_01.ab\n")]
    [InlineData(@"C:\game\b.bundle is gone", "copy:b.bundle\n")]
    [InlineData("no file", "copy:\n")]
    [InlineData(null, "copy:\n")]
    public void Errors_name_their_file(string? error, string summary) => Assert.Equal(summary, SkUtil.GetFileErrorSummaryString("copy", error));

    [Fact]
    public void Only_what_this_device_wrote_is_read_again()
    {
        foreach (string text in (string[])["", "灯", new('x', 9999)]) Assert.Equal(text, SkUtil.DecryptText(SkUtil.EncryptText(text)));
        byte[] code = SkUtil.EncryptText("list");
        // Encrypting the same text twice must give different bytes, so callers can't compare
        // encrypted data to find equal content.
        Assert.NotEqual(code, SkUtil.EncryptText("list"));
        // Changing a single byte must make decryption throw instead of returning altered text.
        // Input as short as two bytes throws the same kind of exception.
        code[^1]++;
        Assert.ThrowsAny<CryptographicException>(() => SkUtil.Decrypt(code));
        Assert.ThrowsAny<CryptographicException>(() => SkUtil.Decrypt([1, 2]));
    }

    [Fact]
    public void Write_protection_keeps_nothing_from_going()
    {
        Write([1]).IsReadOnly = true;
        SkUtil.DeleteDir(folder.FullName);
        // The second call checks that deleting an absent folder doesn't throw. The wildcard below
        // also rules out leftovers under a longer name.
        SkUtil.DeleteDir(folder.FullName);
        Assert.Empty(folder.Parent!.GetDirectories(folder.Name + "*"));
        SkUtil.DeleteFile(Path.Combine(folder.FullName, "a"));
    }
}
