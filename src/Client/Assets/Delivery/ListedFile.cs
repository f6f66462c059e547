using System.Text.RegularExpressions;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>A file as the lists of the server and of the game's own build tell it.</summary>
public sealed partial class ListedFile
{
    /// <summary>Bytes that no disk has.</summary>
    const long Most = 1L << 44;

    /// <summary>May begin with folders of the server, which mean nothing here.</summary>
    public string File { get; private set; } = "";

    /// <summary>The digest of its content.</summary>
    public string HashValue { get; private set; } = "";
    public long Size { get; private set; }

    public string Name => File[(File.LastIndexOfAny(['/', '\\']) + 1)..];
    public string Bundle => Path.GetFileNameWithoutExtension(Name).ToLowerInvariant();
    public bool IsVoice => SkUtil.IsVoiceAsset(Name);

    /// <summary>Both names become those of files, and so must not be anything else.</summary>
    public bool IsSound => Name is not ("" or "." or "..") && Name.IndexOfAny(Path.GetInvalidFileNameChars()) < 0 && Size is >= 0 and < Most && Digest().IsMatch(HashValue);

    public static ListedFile Of(string name, string sum, long size = 0) => new() { File = name, HashValue = sum, Size = size };

    [GeneratedRegex("^[0-9a-f]{32}$")]
    private static partial Regex Digest();
}
