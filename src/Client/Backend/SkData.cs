using System.Text.Json;
using Quorlane.Client.Backend.Access;

namespace Quorlane.Client.Backend;

/// <summary>Asks the service, which the game finds by its name and knows nothing else of.</summary>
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

    /// <summary>Stands for a database that is gone at the end.</summary>
    public const string Memory = ":memory:";

    /// <summary>The setting that names a folder from which new content comes. Without it the game stays as it came.</summary>
    public const string ContentSource = "CONTENT_SOURCE";

    /// <summary>Where the service keeps everything.</summary>
    public static string File { get; set; } = Memory;

    /// <summary>Which of those who share this machine plays; empty for the first one.</summary>
    public static string Profile { get; set; } = "";

    /// <summary>The ending of the good copy.</summary>
    const string Copied = ".good";

    /// <summary>The endings of what the service has beside the file while it is open.</summary>
    static readonly string[] companions = ["-wal", "-shm", "-tally"];

    /// <summary>Why there is no service, or nothing.</summary>
    public static Task<string> Opened { get; private set; } = Task.FromResult("Unreachable");

    /// <summary>Requests can follow at once.</summary>
    public static void Open() => Opened = open(File, Bundles.Folder, KeyValueStore.Shared.GetString(ContentSource), Profile, true);

    /// <summary>Goes on with what there is, where nothing new can be written.</summary>
    public static void OpenUnkept()
    {
        Opened = open(File, Bundles.Folder, "", Profile, false);
        File = Memory;
    }

    /// <summary>Begins with a new database, and keeps the old one under another name.</summary>
    public static void SetAside()
    {
        Close();
        Storage.SetAside(File, [.. companions, Copied]);
        Open();
    }

    /// <summary>Leaves a copy of everything that nothing ever changes or replaces.</summary>
    public static void CopyAside()
    {
        if (File != Memory) copy(NameAside);
    }

    static string NameAside => $"{File}.left-{Fate.Now:yyyyMMdd-HHmmss}";

    /// <summary>Remembers what the player has now, which is known to make sense. The good copy of each profile is as old as its last start or normal end.</summary>
    public static void KeepCopy()
    {
        if (File != Memory) copy(File + Copied);
    }

    /// <summary>Goes on with what this profile has in the good copy. Others that share the database stay as they are.</summary>
    /// <returns>False when there is nothing else in it.</returns>
    public static Task<bool> GoBack() => System.IO.File.Exists(File + Copied) ? goBack(File + Copied, NameAside) : Task.FromResult(false);

    /// <summary>Goes on with the good copy, which is tried once.</summary>
    /// <param name="mends">Whoever has nothing damaged stays as they are, if that can be told. All do where only the end of the journal is missing.</param>
    /// <returns>False when there is nothing to go on with.</returns>
    public static bool TakeCopy(bool mends)
    {
        string copy = File + Copied, mended = File + ".mended", next = mends && mend(File, copy, mended) ? mended : copy;
        if (!System.IO.File.Exists(next)) return false;
        Close();
        Storage.SetAside(File, companions);
        System.IO.File.Move(next, File);
        Open();
        return true;
    }

    /// <summary>Waits until everything that was asked for is kept.</summary>
    public static void Close() => close();

    /// <summary>Once a frame. Where nobody looks, no frame passes before the answer, and nobody else plays.</summary>
    public static void Update()
    {
        deliver(!Screen.HasDisplay);
        if (Screen.HasDisplay) letOthersPlay(false);
    }

    /// <summary>Everybody else who would have played by now has done so.</summary>
    public static void MeetOthers() => letOthersPlay(true);

    /// <summary>Waits here until everything asked for so far is answered.</summary>
    public static void Finish() => deliver(true);

    protected override void Send(string request, object arguments, SkAccessBase access) =>
        SkData.request(request, JsonSerializer.Serialize(arguments), access.Success, access.Error);

    static T Find<T>(string name) where T : Delegate =>
        Type.GetType($"{Module}.Requests, {Module}")?.GetMethod(name)?.CreateDelegate<T>() ?? throw new NotSupportedException($"The service has no function \"{name}\" with these parameters.");
}
