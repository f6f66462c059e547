using System.Text.Json;

namespace Quorlane.Engine;

/// <summary>Small things that a device remembers. Changes reach the disk with <see cref="Save"/>. A damaged file is set aside, and the game starts with an empty store.</summary>
public sealed class KeyValueStore(string path)
{
    Dictionary<string, JsonElement>? values;

    /// <summary>The store of this game's player.</summary>
    public static KeyValueStore Shared { get; set; } = new(Path.Combine(Storage.Folder, "settings.json"));

    Dictionary<string, JsonElement> Values => values ??= Read();

    public bool Has(string key) => Values.ContainsKey(key);
    public int GetInt(string key, int otherwise = 0) => Values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.Number ? (int)v.GetDouble() : otherwise;
    public float GetFloat(string key, float otherwise = 0) => Values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.Number ? v.GetSingle() : otherwise;
    public string GetString(string key, string otherwise = "") => Values.TryGetValue(key, out var v) && v.ValueKind == JsonValueKind.String ? v.GetString()! : otherwise;
    public void Set(string key, int value) => Values[key] = JsonSerializer.SerializeToElement(value);
    public void Set(string key, float value) => Values[key] = JsonSerializer.SerializeToElement(value);
    public void Set(string key, string value) => Values[key] = JsonSerializer.SerializeToElement(value);
    public void Remove(string key) => Values.Remove(key);
    public void Clear() => Values.Clear();

    /// <summary>Writes a new file beside the old one and then puts it in its place, so that no moment leaves half a file.</summary>
    public void Save()
    {
        string text = JsonSerializer.Serialize(Values), fresh = path + ".new";
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            File.WriteAllText(fresh, text);
            File.Move(fresh, path, overwrite: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"The settings cannot be kept: {error.Message}"); }
    }

    Dictionary<string, JsonElement> Read()
    {
        if (!File.Exists(path)) return [];
        try { return JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(path)) ?? []; }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"The settings cannot be read, and the game starts with new ones: {error.Message}");
            SetAside();
            return [];
        }
    }

    void SetAside()
    {
        string aside = $"{path}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        try
        {
            File.Move(path, aside, overwrite: true);
            Log.Info($"The old settings are kept as {aside}.");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"The old settings stay where they are: {error.Message}"); }
    }
}

/// <summary>Where the game keeps what belongs to the player.</summary>
public static class Storage
{
    public static string Folder { get; set; } =
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create), "Quorlane");

    /// <summary>For what can be made or fetched again.</summary>
    public static string CacheFolder => Path.Combine(Folder, "cache");
}
