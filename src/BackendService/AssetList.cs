using System.Security.Cryptography;
using System.Text.Json;

namespace Quorlane.BackendService;

/// <summary>The files that belong to the game: as they came with it, or as a source has newer ones. Any build's folder of packed content can be such a source.</summary>
sealed class AssetList(string folder, string source = "")
{
    /// <summary>Bytes of a list. What is longer is something else.</summary>
    const int Longest = 1 << 24;

    /// <summary>As a build writes it.</summary>
    sealed record Listing(string BRENNIK_CURRENT_ASSET_REVISION, Entry[] files);
    sealed record Entry(string file, string hash_value, long size, long last_updated_at);

    static readonly JsonSerializerOptions strictly = new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    (string Folder, Listing List)? known;

    /// <summary>Another one for each change of any file; empty when nobody has listed them, or the source cannot be reached now.</summary>
    public string Revision => Current.List.BRENNIK_CURRENT_ASSET_REVISION;
    public IReadOnlyList<object> All => Current.List.files;

    /// <summary>Many files in one, for those who have none of them yet; none while the source cannot be reached.</summary>
    public IReadOnlyList<object> Archives
    {
        get
        {
            try { return Address == null ? [] : [.. new DirectoryInfo(source).GetFiles("*.tar").Select(Describe)]; }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return []; }
        }
    }

    /// <summary>Goes before the name of a file. What came with the game cannot be fetched again.</summary>
    public string? Address => Current.Folder == source ? new Uri(Path.GetFullPath(source) + Path.DirectorySeparatorChar).AbsoluteUri : null;

    (string Folder, Listing List) Current => known ??= Find();

    /// <summary>Something new may have come.</summary>
    public void LookAgain() => known = null;

    (string, Listing) Find()
    {
        var own = Read(folder) ?? new("", []);
        if (source == "") return (folder, own);
        // Whoever has files from there keeps them meanwhile, since nobody tells of others.
        if (Read(source) is not { } other) return (folder, own with { BRENNIK_CURRENT_ASSET_REVISION = "" });
        return AgeOf(other) < AgeOf(own) ? (folder, own) : (source, other);
    }

    /// <summary>When the last of them was made. A game that is newer than the source needs nothing from it.</summary>
    static long AgeOf(Listing list) => list.files.Select(file => file.last_updated_at).DefaultIfEmpty().Max();

    static object Describe(FileInfo file)
    {
        using var content = file.OpenRead();
        return new { file = file.Name, hash_value = Convert.ToHexStringLower(MD5.HashData(content)), size = file.Length };
    }

    /// <returns>None where there is no list, or one that does not fit. Whatever a folder holds, the game goes on.</returns>
    static Listing? Read(string folder)
    {
        try
        {
            using var file = File.OpenRead(Path.Combine(folder, "asset_list_Internal.json"));
            if (file.Length > Longest) return null;
            return JsonSerializer.Deserialize<Listing>(file, strictly) is { BRENNIK_CURRENT_ASSET_REVISION: not "", files: [_, ..] } list && !list.files.Contains(null)
                ? list : null;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or JsonException or ArgumentException or NotSupportedException) { return null; }
    }
}
