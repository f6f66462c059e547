using System.Text.Json;

namespace Quorlane.Engine;

/// <summary>A file of settings, which stores values under names. Only <see cref="Save"/> writes to the disk.</summary>
public sealed class KeyValueStore(string path)
{
    /// <summary>The files that can hold the values: the settings file itself, then its backup.</summary>
    readonly string[] files = [path, path + ".good"];

    Dictionary<string, JsonElement>? values;

    /// <summary>The index, in <see cref="files"/>, of the file from which the values were read.</summary>
    int currentFile;

    /// <summary>The store with the player's settings.</summary>
    public static KeyValueStore Shared { get; set; } = new(Path.Combine(Storage.Folder, "settings.json"));

    /// <summary>Whether there are saved values that cannot be read. As long as this is so, the store is empty and saves nothing.</summary>
    public bool IsUnreadable { get; private set; }

    /// <summary>Whether the values are lost, because all saved files are damaged.</summary>
    public bool IsDamaged { get; private set; }

    /// <summary>Whether the last attempt to save has failed.</summary>
    public bool HasFailedToSave { get; private set; }

    Dictionary<string, JsonElement> Values => values ??= Read();

    public bool Has(string key) => Values.ContainsKey(key);
    public int GetInt(string key, int otherwise = 0) => Find(key, JsonValueKind.Number) is { } number ? (int)number.GetDouble() : otherwise;
    public float GetFloat(string key, float otherwise = 0) => Find(key, JsonValueKind.Number)?.GetSingle() ?? otherwise;
    public string GetString(string key, string otherwise = "") => Find(key, JsonValueKind.String)?.GetString() ?? otherwise;
    /// <summary>Returns the value with this name; null if there is none, or if it has another type.</summary>
    JsonElement? Find(string key, JsonValueKind type) => Values.TryGetValue(key, out var value) && value.ValueKind == type ? value : null;
    public void Set(string key, int value) => Values[key] = JsonSerializer.SerializeToElement(value);
    public void Set(string key, float value) => Values[key] = JsonSerializer.SerializeToElement(value);
    public void Set(string key, string value) => Values[key] = JsonSerializer.SerializeToElement(value);
    public void Remove(string key) => Values.Remove(key);
    public void Clear() => Values.Clear();

    /// <summary>Writes all values to the disk.</summary>
    /// <param name="updatesBackup">Whether to also write the values to the backup. Only pass true when the game has already started with these values.</param>
    public void Save(bool updatesBackup = false)
    {
        // Get the values before the check of IsUnreadable. If they are not in memory yet, this reads the files and sets IsUnreadable.
        string text = JsonSerializer.Serialize(Values);
        // Do not overwrite files that exist but cannot be read.
        if (IsUnreadable) return;
        try
        {
            WriteFiles(text, updatesBackup);
            HasFailedToSave = false;
        }
        catch (Exception error) when (Storage.IsProblem(error))
        {
            HasFailedToSave = true;
            Log.Error($"The settings cannot be saved: {error.Message}");
        }
    }

    void WriteFiles(string text, bool updatesBackup)
    {
        // If the values were read from the backup, the settings file is missing, damaged or useless. If it exists, keep it under another name.
        bool wereReadFromBackup = currentFile > 0;
        if (wereReadFromBackup) Storage.SetAside(path);
        Storage.Write(path, text);
        currentFile = 0;
        string backup = files[1];
        if (updatesBackup) Storage.Write(backup, text);
    }

    /// <summary>Replaces all values in memory with those of the backup. Called if the current ones are useless. Returns false if there is no backup.</summary>
    public bool UseBackup()
    {
        currentFile++;
        values = Read();
        return !IsUnreadable;
    }

    /// <summary>Forgets the values in memory. They are read from the files again when code next asks for one.</summary>
    public void Reload()
    {
        currentFile = 0;
        values = null;
    }

    /// <summary>Starts with an empty store. Existing files are kept under other names.</summary>
    public void BeginAnew()
    {
        foreach (string file in files) Storage.SetAside(file);
        currentFile = 0;
        values = [];
        IsUnreadable = false;
        IsDamaged = false;
    }

    /// <summary>Reads the values from the first file that is not damaged.</summary>
    Dictionary<string, JsonElement> Read()
    {
        IsUnreadable = false;
        IsDamaged = false;
        // File 0 contains the settings, and file 1 is their backup. If a file is missing or damaged, go on to the next.
        for (; currentFile < files.Length; currentFile++)
            if (ReadFile(files[currentFile]) is { } found) return found;
        // No file could be read. So if any file exists, it is damaged.
        bool hasDamagedFiles = Array.Exists(files, File.Exists);
        // Set both flags. If a file is intact, but locked by another program, ReadFile only sets IsUnreadable.
        IsUnreadable = hasDamagedFiles;
        IsDamaged = hasDamagedFiles;
        currentFile = 0;
        return [];
    }

    /// <summary>Returns the values in a file; null if it is missing or damaged, so that the next file has to be read.</summary>
    Dictionary<string, JsonElement>? ReadFile(string file)
    {
        if (!File.Exists(file)) return null;
        try { return JsonSerializer.Deserialize<Dictionary<string, JsonElement>>(File.ReadAllText(file)) ?? []; }
        catch (JsonException damage)
        {
            Log.Error($"{file} is damaged: {damage.Message}");
            return null;
        }
        catch (Exception error) when (Storage.IsProblem(error))
        {
            Log.Error($"The settings cannot be read: {error.Message}");
            IsUnreadable = true;
            // Return no values instead of null, because null makes the caller read the older backup. This file may be intact, but locked by another program.
            return [];
        }
    }
}
