using System.Collections.Concurrent;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Quorlane.ContentBuilder.Core;

/// <summary>
/// Makes the parts whose inputs have changed, and packs all parts into bundles. Each finished part is kept under a hash of its inputs, so that unchanged
/// parts can be reused.
/// </summary>
sealed class Packer(string root, IReadOnlyList<IContentMaker> makers)
{
    readonly ContentFolder content = new(Path.Combine(root, "content"));
    readonly string partsFolder = Path.Combine(root, "artifacts", "parts");
    readonly string bundlesFolder = Path.Combine(root, "artifacts", "content");
    readonly ConcurrentDictionary<string, string> fileHashes = new();
    readonly ConcurrentDictionary<string, bool> reportedErrors = new();
    int madeCount;

    public int MadeCount => madeCount;
    public int PackedCount { get; private set; }

    public bool Run()
    {
        Directory.CreateDirectory(bundlesFolder);
        var parts = new ConcurrentBag<(string Bundle, string Folder)>();
        int failures = 0;
        foreach (var maker in makers)
        {
            string codeHash = HashOf(CodeFiles(maker));
            Parallel.ForEach(maker.Plan(content), part =>
            {
                string inputsHash = HashText(codeHash + part.Bundle + string.Concat(part.Rows) + HashOf(part.Inputs))[..16];
                string folder = Path.Combine(partsFolder, maker.CodeFolder, $"{ToFileName(part.Name)}-{inputsHash}");
                if (Directory.Exists(folder) || Make(part, folder)) parts.Add((part.Bundle, folder));
                else Interlocked.Increment(ref failures);
            });
        }
        foreach (var bundle in parts.GroupBy(p => p.Bundle)) Pack(bundle.Key, [.. bundle.Select(p => p.Folder).Order(StringComparer.Ordinal)]);
        RemoveOldBundles(parts.Select(p => p.Bundle).ToHashSet());
        return failures == 0;
    }

    bool Make(Part part, string folder)
    {
        // Write into a temporary folder first. Several builds may make the same part at the same time, and only the first to finish provides it.
        string temporaryFolder = $"{folder}.{Environment.ProcessId}";
        try
        {
            Directory.CreateDirectory(temporaryFolder);
            part.Make(new PartOutput(temporaryFolder));
            MoveIntoPlace(temporaryFolder, folder);
            Interlocked.Increment(ref madeCount);
            return true;
        }
        catch (Exception error)
        {
            Directory.Delete(temporaryFolder, recursive: true);
            // Report the error with its file, in the form that build tools recognise. A mistake that affects several parts is reported only once.
            string text = $"{Path.GetRelativePath(root, SourceOf(part))}: error : {error.GetBaseException().Message}";
            if (reportedErrors.TryAdd(text, true)) Console.Error.WriteLine(text);
            return false;
        }
    }

    static string SourceOf(Part part)
    {
        if (part.Rows.Count > 0) return part.Rows[0].Place;
        return part.Inputs.Count > 0 ? part.Inputs[0] : part.Name;
    }

    static void MoveIntoPlace(string temporaryFolder, string folder)
    {
        try { Directory.Move(temporaryFolder, folder); }
        catch (IOException) when (Directory.Exists(folder)) { Directory.Delete(temporaryFolder, recursive: true); }
    }

    void Pack(string bundle, string[] folders)
    {
        string file = Path.Combine(bundlesFolder, bundle + ".bundle");
        // A file beside the bundle lists its parts. If they are still the same, the bundle is up to date.
        string listFile = file + ".parts";
        string parts = string.Join('\n', folders.Select(f => Path.GetRelativePath(partsFolder, f)));
        if (File.Exists(file) && File.Exists(listFile) && File.ReadAllText(listFile) == parts) return;
        var names = new HashSet<string>(StringComparer.OrdinalIgnoreCase);
        using (var zip = new ZipArchive(File.Create(file + ".new"), ZipArchiveMode.Create))
            foreach (string source in folders.SelectMany(f => Directory.GetFiles(f).Order(StringComparer.Ordinal)))
            {
                if (!names.Add(Path.GetFileName(source)))
                    Console.Error.WriteLine($"content: error : two files in the bundle \"{bundle}\" are called {Path.GetFileName(source)}.");
                Add(zip, source);
            }
        File.Move(file + ".new", file, overwrite: true);
        File.WriteAllText(listFile, parts);
        PackedCount++;
    }

    /// <summary>
    /// Adds a file to a bundle, always with the same date. So the same content always gives an identical bundle, and players do not download it again.
    /// </summary>
    static void Add(ZipArchive zip, string source)
    {
        var entry = zip.CreateEntry(Path.GetFileName(source), LevelFor(source));
        entry.LastWriteTime = new(2000, 1, 1, 0, 0, 0, TimeSpan.Zero);
        using var from = File.OpenRead(source);
        using var to = entry.Open();
        from.CopyTo(to);
    }

    /// <summary>Returns how to compress a file. Pictures and sounds are already compressed.</summary>
    static CompressionLevel LevelFor(string file) =>
        Path.GetExtension(file) is ".png" or ".sound" ? CompressionLevel.NoCompression : CompressionLevel.Fastest;

    void RemoveOldBundles(HashSet<string> bundles)
    {
        foreach (string file in Directory.GetFiles(bundlesFolder, "*.bundle*"))
            if (!bundles.Contains(Path.GetFileName(file).Split('.')[0])) File.Delete(file);
    }

    IEnumerable<string> CodeFiles(IContentMaker maker) =>
        maker.SharedCode.Concat(["Core", maker.CodeFolder]).Select(f => Path.Combine(root, "tools", "ContentBuilder", f))
            .Where(Directory.Exists).SelectMany(f => Directory.EnumerateFiles(f, "*.cs", SearchOption.AllDirectories)).Order(StringComparer.Ordinal);

    string HashOf(IEnumerable<string> files) => HashText(string.Concat(files.Select(f => Path.GetFileName(f) + fileHashes.GetOrAdd(f, HashFile))));

    /// <summary>Returns a hash of the file; empty if it does not exist. The missing file is reported later, when its part is made.</summary>
    static string HashFile(string file) => !File.Exists(file) ? "" : Convert.ToHexString(SHA1.HashData(File.ReadAllBytes(file)));
    static string HashText(string text) => Convert.ToHexString(SHA1.HashData(Encoding.UTF8.GetBytes(text))).ToLowerInvariant();
    static string ToFileName(string name) => name.Replace('/', '.');
}
