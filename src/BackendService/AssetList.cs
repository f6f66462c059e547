using System.Security.Cryptography;
using System.Text.Json;

namespace Quorlane.BackendService;

/// <summary>Lists the files of the game: those that came with it, or newer ones from another folder.</summary>
/// <param name="folder">The folder with the files that came with the game.</param>
/// <param name="updateFolder">The folder with newer files; empty if there is none.</param>
sealed class AssetList(string folder, string updateFolder = "")
{
    /// <summary>The highest size of a list in bytes. A larger file cannot be a list.</summary>
    const int MaxBytes = 1 << 24;

    /// <summary>The content of the file "asset_list_Internal.json", in which the build lists all files of the game.</summary>
    sealed record Listing(string BRENNIK_CURRENT_ASSET_REVISION, Entry[] files);
    sealed record Entry(string file, string hash_value, long size, long last_updated_at);

    static readonly JsonSerializerOptions strictly = new() { RespectNullableAnnotations = true, RespectRequiredConstructorParameters = true };

    (string Folder, Listing List)? current;

    /// <summary>The revision of the files, which changes whenever a file changes. Empty if it is not known.</summary>
    public string Revision => Current.List.BRENNIK_CURRENT_ASSET_REVISION;
    public IReadOnlyList<object> All => Current.List.files;

    /// <summary>Archives with many files each, for players who have none of the files yet.</summary>
    public IReadOnlyList<object> Archives
    {
        get
        {
            try { return Address == null ? [] : [.. new DirectoryInfo(updateFolder).GetFiles("*.tar").Select(Describe)]; }
            catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { return []; }
        }
    }

    /// <summary>The URL from which the game can download files; null if there are no newer files.</summary>
    public string? Address => Current.Folder == updateFolder ? new Uri(Path.GetFullPath(updateFolder) + Path.DirectorySeparatorChar).AbsoluteUri : null;

    (string Folder, Listing List) Current => current ??= Find();

    /// <summary>Makes the next request read the lists of files again, because the folder with newer files may have changed.</summary>
    public void ForgetLists() => current = null;

    /// <summary>Returns the folder with the newest files, and their list.</summary>
    (string, Listing) Find()
    {
        var ownList = Read(folder) ?? new("", []);
        if (updateFolder == "") return (folder, ownList);
        // If the list of the update cannot be read, return no revision. The game then keeps the files that it has.
        if (Read(updateFolder) is not { } updateList) return (folder, ownList with { BRENNIK_CURRENT_ASSET_REVISION = "" });
        bool isOwnListNewer = NewestDateOf(updateList) < NewestDateOf(ownList);
        return isOwnListNewer ? (folder, ownList) : (updateFolder, updateList);
    }

    /// <summary>Returns the time when the newest file of a list was made. The list with the later time has the newer files.</summary>
    static long NewestDateOf(Listing list) => list.files.Select(file => file.last_updated_at).DefaultIfEmpty().Max();

    static object Describe(FileInfo file)
    {
        using var content = file.OpenRead();
        return new { file = file.Name, hash_value = Convert.ToHexStringLower(MD5.HashData(content)), size = file.Length };
    }

    /// <summary>Reads the list in a folder.</summary>
    /// <returns>The list; null if the folder has no valid list.</returns>
    static Listing? Read(string folder)
    {
        try
        {
            using var file = File.OpenRead(Path.Combine(folder, "asset_list_Internal.json"));
            if (file.Length > MaxBytes) return null;
            var list = JsonSerializer.Deserialize<Listing>(file, strictly);
            if (list == null || list.BRENNIK_CURRENT_ASSET_REVISION == "" || list.files.Length == 0) return null;
            return list.files.Contains(null) ? null : list;
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException or JsonException or ArgumentException or NotSupportedException) { return null; }
    }
}
