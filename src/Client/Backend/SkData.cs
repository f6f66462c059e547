using System.Text.Json;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>Sends requests to the service. The service is found by its name when the game starts, so the client can be built without it.</summary>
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

    /// <summary>The value of <see cref="File"/> for a database in memory, which is lost when the program ends.</summary>
    public const string Memory = ":memory:";

    /// <summary>
    /// The setting that contains the folder from which the game downloads new content. Without this setting, the game uses the content that was
    /// installed.
    /// </summary>
    public const string ContentSource = "CONTENT_SOURCE";

    /// <summary>The path of the service's database.</summary>
    public static string File { get; set; } = Memory;

    /// <summary>The name of the player's profile on this machine; empty for the first profile.</summary>
    public static string Profile { get; set; } = "";

    /// <summary>The extension of the file with the last good copy of the database.</summary>
    const string CopyExtension = ".good";

    /// <summary>The extensions of the files that the service needs beside the database while it is open.</summary>
    static readonly string[] companionExtensions = ["-wal", "-shm", "-tally"];

    /// <summary>The result of opening the database: empty if it was successful, otherwise the name of the problem.</summary>
    public static Task<string> Opened { get; private set; } = Task.FromResult("Unreachable");

    /// <summary>Opens the database. The game can send requests immediately, without waiting for the result.</summary>
    public static void Open() => Opened = open(File, Bundles.Folder, KeyValueStore.Shared.GetString(ContentSource), Profile, true);

    /// <summary>Opens a copy of the database in memory, so that the player can play although the file cannot be written. Nothing is saved.</summary>
    public static void OpenInMemory()
    {
        Opened = open(File, Bundles.Folder, "", Profile, false);
        File = Memory;
    }

    /// <summary>Starts with a new database. The old database stays on the disk under another name.</summary>
    public static void SetAside()
    {
        Close();
        Storage.SetAside(File, [.. companionExtensions, CopyExtension]);
        Open();
    }

    /// <summary>Saves a copy of the database that the game never changes or deletes.</summary>
    public static void CopyAside()
    {
        if (File != Memory) copy(PermanentCopyName);
    }

    static string PermanentCopyName => $"{File}.left-{Fate.Now:yyyyMMdd-HHmmss}";

    /// <summary>
    /// Saves the current data as the good copy, because the data is known to be valid now. In the copy, the data of each profile dates from the
    /// profile's last start or normal end of the game.
    /// </summary>
    public static void KeepCopy()
    {
        if (File != Memory) copy(File + CopyExtension);
    }

    /// <summary>Restores the data of this profile from the good copy. Other profiles that use the database keep their current data.</summary>
    /// <returns>False if there is no good copy, or if it contains the same data.</returns>
    public static Task<bool> GoBack()
    {
        string copy = File + CopyExtension;
        return System.IO.File.Exists(copy) ? goBack(copy, PermanentCopyName) : Task.FromResult(false);
    }

    /// <summary>Replaces a damaged or lost database with the good copy.</summary>
    /// <param name="mends">
    /// Whether players whose data is intact keep their current data, if the service can determine that. If only the end of the journal is missing,
    /// all players keep their data.
    /// </param>
    /// <returns>False if there is no good copy.</returns>
    public static bool ReplaceByGoodCopy(bool mends)
    {
        string copy = File + CopyExtension, mended = File + ".mended";
        bool isMended = mends && mend(File, copy, mended);
        string replacement = isMended ? mended : copy;
        if (!System.IO.File.Exists(replacement)) return false;
        Close();
        // Keep the old database under another name.
        Storage.SetAside(File, companionExtensions);
        System.IO.File.Move(replacement, File);
        Open();
        return true;
    }

    /// <summary>Closes the database after all requests have been saved.</summary>
    public static void Close() => close();

    /// <summary>
    /// Called once per frame. Delivers replies of the service, and lets the simulated players act. Without a display, as in tests, waits for all
    /// replies and lets no simulated player act.
    /// </summary>
    public static void Update()
    {
        deliver(!Screen.HasDisplay);
        if (Screen.HasDisplay) letOthersPlay(false);
    }

    /// <summary>Lets the simulated players do everything that they should have done by now, and waits until they have finished.</summary>
    public static void MeetOthers() => letOthersPlay(true);

    /// <summary>Waits until the service has answered all requests so far, and delivers the replies.</summary>
    public static void Finish() => deliver(true);

    protected override void Send(string request, object arguments, SkAccessBase access) =>
        SkData.request(request, JsonSerializer.Serialize(arguments), access.Success, access.Error);

    static T Find<T>(string name) where T : Delegate =>
        Type.GetType($"{Module}.Requests, {Module}")?.GetMethod(name)?.CreateDelegate<T>()
        ?? throw new NotSupportedException($"The service has no function \"{name}\" with these parameters.");
}
