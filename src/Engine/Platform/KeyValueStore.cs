using System.Text.Json;

namespace Quorlane.Engine;

/// <summary>
/// Small things that a device remembers. Changes reach the disk with <see cref="Save"/>. A good copy lies beside the file and takes its place when that
/// is damaged. What cannot be read at all stays as it is until somebody decides to <see cref="BeginAnew"/>.
/// </summary>
public sealed class KeyValueStore(string path)
{
    /// <summary>Where the values can come from, the best first.</summary>
    readonly string[] files = [path, path + ".good"];

    Dictionary<string, JsonElement>? values;

    /// <summary>The file that the values come from.</summary>
    int source;

    /// <summary>The store of this game's player.</summary>
    public static KeyValueStore Shared { get; set; } = new(Path.Combine(Storage.Folder, "settings.json"));

    /// <summary>There are values that cannot be read. The store is empty meanwhile, and saves nothing.</summary>
    public bool IsUnreadable { get; private set; }

    /// <summary>No program will ever read them. Otherwise another one may only hold the file for a moment.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>What was last to be saved is not on the disk.</summary>
    public bool HasFailedToSave { get; private set; }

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

    /// <param name="isGood">All values are known to make sense, so that they may replace the good copy.</param>
    public void Save(bool isGood = false)
    {
        string text = JsonSerializer.Serialize(Values);
        if (IsUnreadable) return;
        try
        {
            if (source > 0) Storage.SetAside(path);
            Storage.Write(path, text);
            source = 0;
            if (isGood) Storage.Write(files[1], text);
            HasFailedToSave = false;
        }
        catch (Exception error) when (Storage.IsProblem(error))
        {
            HasFailedToSave = true;
            Log.Error($"The settings cannot be saved: {error.Message}");
        }
    }

    /// <summary>The values make no sense to whoever needs them. False when there is no good copy to take instead.</summary>
    public bool TakeCopy()
    {
        source++;
        values = Read();
        return !IsUnreadable;
    }

    /// <summary>Looks again for what could not be read.</summary>
    public void Reload()
    {
        source = 0;
        values = null;
    }

    /// <summary>Sets aside what there is, and starts with an empty store.</summary>
    public void BeginAnew()
    {
        foreach (string file in files) Storage.SetAside(file);
        source = 0;
        values = [];
        IsUnreadable = false;
        IsDamaged = false;
    }

    Dictionary<string, JsonElement> Read()
    {
        for (IsUnreadable = IsDamaged = false; source < files.Length; source++)
        {
            if (!File.Exists(files[source])) continue;
            try { return JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(files[source])) ?? []; }
            catch (JsonException damage) { Log.Error($"{files[source]} is damaged: {damage.Message}"); }
            catch (Exception error) when (Storage.IsProblem(error))
            {
                // Another program may hold it for a moment. An older copy would undo what the player has reached.
                Log.Error($"The settings cannot be read: {error.Message}");
                IsUnreadable = true;
                return [];
            }
        }
        IsUnreadable = IsDamaged = Array.Exists(files, File.Exists);
        source = 0;
        return [];
    }
}
