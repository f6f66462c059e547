using System.Text.Json;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>Sends requests to the service on this machine. Finds it by its name at runtime, so the client builds without it.</summary>
public sealed class SkData : SkIF
{
    const string Module = "Quorlane.BackendService";

    static readonly Func<string, string, string, string, bool, Task<string>> open = Find<Func<string, string, string, string, bool, Task<string>>>("Open");
    static readonly Action<string, string, Action<string>, Action<int, string>> request = Find<Action<string, string, Action<string>, Action<int, string>>>("Request");
    static readonly Action<bool> deliver = Find<Action<bool>>("Deliver");
    static readonly Action<bool> letOthersPlay = Find<Action<bool>>("LetOthersPlay");
    static readonly Action<string> copy = Find<Action<string>>("Copy");
    static readonly Func<string, string, Task<bool>> goBack = Find<Func<string, string, Task<bool>>>("GoBack");
    static readonly Func<string, string, string, bool> mend = Find<Func<string, string, string, bool>>("Mend");
    static readonly Action close = Find<Action>("Close");

    /// <summary>The value of <see cref="File"/> for a database in memory. Its data is lost when the program ends.</summary>
    public const string Memory = ":memory:";

    /// <summary>The key of the setting with the folder for new content files. Without it, the game only uses its installed files.</summary>
    public const string ContentSource = "CONTENT_SOURCE";

    /// <summary>The path of the database file that the service uses.</summary>
    public static string File { get; set; } = Memory;

    /// <summary>The name of the player's profile on this machine; empty for the first profile.</summary>
    public static string Profile { get; set; } = "";

    /// <summary>The file extension of the backup copy, which contains the last valid state of the database.</summary>
    const string CopyExtension = ".good";

    /// <summary>The file extensions of the additional files that belong to the open database.</summary>
    static readonly string[] companionExtensions = ["-wal", "-shm", "-tally"];

    /// <summary>The result of opening the database: an empty text after success, otherwise the name of the error.</summary>
    public static Task<string> Opened { get; private set; } = Task.FromResult("Unreachable");

    /// <summary>Opens the database. The game can send requests immediately, without waiting for <see cref="Opened"/>.</summary>
    public static void Open() => Opened = open(File, Bundles.Folder, KeyValueStore.Shared.GetString(ContentSource), Profile, true);

    /// <summary>Opens a copy of the database in memory. Called if the file cannot be written.</summary>
    public static void OpenInMemory()
    {
        Opened = open(File, Bundles.Folder, "", Profile, false);
        File = Memory;
    }

    /// <summary>Starts with a new, empty database. Keeps the old one and its backup copy under other names.</summary>
    public static void StartNewDatabase()
    {
        Close();
        Storage.SetAside(File, [.. companionExtensions, CopyExtension]);
        Open();
    }

    /// <summary>Saves a permanent copy of the database, which the game never changes or deletes.</summary>
    public static void SavePermanentCopy()
    {
        if (File != Memory) copy(PermanentCopyName);
    }

    static string PermanentCopyName => $"{File}.left-{Fate.Now:yyyyMMdd-HHmmss}";

    /// <summary>Saves the data of this user profile in the backup copy. Must only be called when the data is valid.</summary>
    public static void SaveBackup()
    {
        if (File != Memory) copy(File + CopyExtension);
    }

    /// <summary>Restores the data of this profile from the backup copy.</summary>
    /// <returns>False if the data has not changed.</returns>
    public static Task<bool> RestoreFromBackup()
    {
        string copy = File + CopyExtension;
        return System.IO.File.Exists(copy) ? goBack(copy, PermanentCopyName) : Task.FromResult(false);
    }

    /// <summary>Replaces a damaged or lost database by the backup copy.</summary>
    /// <param name="triesRepair">Whether to try a repair first, which keeps newer data than the backup copy.</param>
    /// <returns>False if there is no backup copy.</returns>
    public static bool ReplaceByBackup(bool triesRepair)
    {
        string copy = File + CopyExtension;
        string repaired = File + ".mended";
        bool isRepaired = triesRepair && mend(File, copy, repaired);
        string replacement = isRepaired ? repaired : copy;
        if (!System.IO.File.Exists(replacement)) return false;
        Close();
        // Keep the damaged database under another name.
        Storage.SetAside(File, companionExtensions);
        System.IO.File.Move(replacement, File);
        Open();
        return true;
    }

    /// <summary>Waits until all requests are saved, and closes the database.</summary>
    public static void Close() => close();

    /// <summary>Called once per frame. Passes replies to the game. Also lets simulated players act, unless the game runs without a display.</summary>
    public static void Update()
    {
        deliver(!Screen.HasDisplay);
        if (Screen.HasDisplay) letOthersPlay(false);
    }

    /// <summary>Lets the simulated players do everything that they should have done by now, and waits until they have finished.</summary>
    public static void LetOthersCatchUp() => letOthersPlay(true);

    /// <summary>Waits until the service has answered all requests so far, and passes the replies to the game.</summary>
    public static void Finish() => deliver(true);

    protected override void Send(string request, object arguments, SkAccessBase access) =>
        SkData.request(request, JsonSerializer.Serialize(arguments), access.Success, access.Error);

    static T Find<T>(string name) where T : Delegate =>
        Type.GetType($"{Module}.Requests, {Module}")?.GetMethod(name)?.CreateDelegate<T>()
        ?? throw new NotSupportedException($"The service has no function \"{name}\" with these parameters.");
}
