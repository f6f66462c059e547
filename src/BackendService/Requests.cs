using System.Collections.Concurrent;
using Quorlane.BackendService.Town;

namespace Quorlane.BackendService;

/// <summary>Sends requests from the game to the service, which handles them on its own thread. The replies arrive in a later frame.</summary>
public static class Requests
{
    static readonly ConcurrentQueue<Action> replies = new();
    static Residents? simulatedPlayers;
    static Task lastTask = Task.CompletedTask;

    /// <summary>The name under which the service knows this device. Each profile counts as a separate device.</summary>
    static string device = Service.Here;

    /// <summary>The open service; null while it is closed. Tests use it to send requests from other devices or to let requests fail.</summary>
    internal static Service? Running { get; private set; }

    /// <summary>Waits until all requests so far are handled, and returns the open service.</summary>
    internal static Service Idle
    {
        get
        {
            lastTask.Wait();
            return Running!;
        }
    }

    /// <summary>Opens the service on its own thread. The game can send requests at once.</summary>
    /// <param name="updateFolder">A folder with newer files; empty if there is none.</param>
    /// <param name="profile">The name of the profile; empty for the first one.</param>
    /// <param name="savesChanges">Whether changes are saved. Otherwise the service works on a copy in memory.</param>
    /// <returns>The reason why the database cannot be used; empty if it is open.</returns>
    public static Task<string> Open(string databaseFile, string assetFolder, string updateFolder, string profile, bool savesChanges)
    {
        Close();
        device = profile == "" ? Service.Here : $"{Service.Here}/{profile}";
        var opening = Task.Run(() => StartService(databaseFile, new AssetList(assetFolder, updateFolder), savesChanges));
        lastTask = opening;
        return opening;
    }

    /// <summary>Returns the reason why the database cannot be used; empty if it is open.</summary>
    static string StartService(string databaseFile, AssetList assets, bool savesChanges)
    {
        const string NoProblem = "";
        try { Running = new(savesChanges ? OpenFile(databaseFile) : Database.OpenInMemory(databaseFile), assets); }
        catch (DatabaseException problem) { return problem.Reason.ToString(); }
        simulatedPlayers = new(Running);
        return NoProblem;
    }

    static Database OpenFile(string file)
    {
        bool isInMemory = file == Database.Memory;
        return new(file, tally: isInMemory ? null : new(file));
    }

    /// <summary>Closes the service after it has handled all requests.</summary>
    public static void Close()
    {
        lastTask.Wait();
        Running?.Dispose();
        Running = null;
        simulatedPlayers = null;
        replies.Clear();
    }

    /// <summary>Writes a copy of the database, after all requests so far are handled.</summary>
    public static void Copy(string file) => lastTask = lastTask.ContinueWith(_ => Running?.Copy(file, device), TaskScheduler.Default);

    /// <summary>Restores the data of this device's player from a backup copy of the database.</summary>
    /// <param name="fileForCurrentData">The file to which the current database is copied first.</param>
    /// <returns>Whether the data was restored. False after an error, and if the backup copy has the same data or none.</returns>
    public static Task<bool> GoBack(string backupFile, string fileForCurrentData)
    {
        var goingBack = lastTask.ContinueWith(_ => Running?.RestoreFromBackup(backupFile, fileForCurrentData, device) == true, TaskScheduler.Default);
        lastTask = goingBack;
        return goingBack;
    }

    /// <summary>Repairs a damaged database in a new file. Players with damaged data go back to their state in the backup copy.</summary>
    /// <returns>False if the database cannot be repaired in this way.</returns>
    public static bool Mend(string damagedFile, string backupFile, string repairedFile)
    {
        try
        {
            // Delete files that may be left from an earlier repair, during which the game was killed.
            foreach (string ending in (string[])["", "-wal", "-shm"]) File.Delete(repairedFile + ending);
            foreach (string ending in (string[])["", "-wal"])
                if (File.Exists(damagedFile + ending)) File.Copy(damagedFile + ending, repairedFile + ending);
            // Opening a damaged file together with a backup copy repairs it.
            new Database(repairedFile, backupFile).Dispose();
            return true;
        }
        catch (Exception problem) when (problem is DatabaseException or IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Lets simulated players play if no other request is waiting.</summary>
    /// <param name="waitsForAll">Whether all players who are due play before this method returns. Otherwise only one plays.</param>
    public static void LetOthersPlay(bool waitsForAll)
    {
        if (waitsForAll) lastTask.Wait();
        bool isServiceBusy = !lastTask.IsCompleted;
        if (isServiceBusy || simulatedPlayers is not { IsOneDue: true } players) return;
        lastTask = Task.Run(() =>
        {
            do players.LetOnePlay();
            while (waitsForAll && players.IsOneDue);
        });
        if (waitsForAll) lastTask.Wait();
    }

    /// <summary>Sends a request.</summary>
    /// <param name="arguments">The arguments as a JSON object.</param>
    /// <param name="success">Called with the reply, a JSON object.</param>
    /// <param name="error">Called with a status code and a JSON object if the request fails.</param>
    public static void Request(string operation, string arguments, Action<string> success, Action<int, string> error)
    {
        lastTask = lastTask.ContinueWith(_ =>
        {
            // If no service is running, answer as if there were no network.
            var reply = Running?.Answer(operation, arguments, device) ?? Reply.Refused("NETWORK_ERROR", 0);
            replies.Enqueue(() =>
            {
                if (reply.IsGood) success(reply.Body);
                else error(reply.Code, reply.Body);
            });
        }, TaskScheduler.Default);
    }

    /// <summary>Calls the callbacks of all requests that have a reply.</summary>
    /// <param name="waitsForAll">Whether to wait until all requests so far have a reply.</param>
    public static void Deliver(bool waitsForAll)
    {
        if (waitsForAll) lastTask.Wait();
        for (int count = replies.Count; count > 0 && replies.TryDequeue(out var reply); count--) reply();
    }
}
