using System.Text.RegularExpressions;
using Quorlane.Client.Backend;

namespace Quorlane.Client.Assets.Delivery;

/// <summary>An entry in the server's or the game's list of content files.</summary>
public sealed partial class ListedFile
{
    /// <summary>A size in bytes that no real file reaches. Entries with this size or more are damaged.</summary>
    const long SizeLimit = 1L << 44;

    /// <summary>The file name in the list. On the server, the file can be in a folder, whose name then comes first.</summary>
    public string File { get; private set; } = "";

    /// <summary>The MD5 checksum of the file's content, in lower-case hexadecimal digits.</summary>
    public string HashValue { get; private set; } = "";
    public long Size { get; private set; }

    public string Name => File[(File.LastIndexOfAny(['/', '\\']) + 1)..];
    public string Bundle => Path.GetFileNameWithoutExtension(Name).ToLowerInvariant();
    public bool IsVoice => SkUtil.IsVoiceAsset(Name);

    /// <summary>Whether the entry is valid. The file name and the checksum become names of local files, so they must not contain a path.</summary>
    public bool IsValid
    {
        get
        {
            bool isFileName = Name is not ("" or "." or "..") && Name.IndexOfAny(Path.GetInvalidFileNameChars()) < 0;
            bool isPossibleSize = Size is >= 0 and < SizeLimit;
            return isFileName && isPossibleSize && Checksum().IsMatch(HashValue);
        }
    }

    public static ListedFile Of(string name, string sum, long size = 0) => new() { File = name, HashValue = sum, Size = size };

    [GeneratedRegex("^[0-9a-f]{32}$")]
    private static partial Regex Checksum();
}
