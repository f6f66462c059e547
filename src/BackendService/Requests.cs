using System.Collections.Concurrent;
using Quorlane.BackendService.Town;

namespace Quorlane.BackendService;

/// <summary>
/// All that the game sees of the service: it asks, and one of two callbacks answers in a later frame. Requests are worked off one after the other on
/// a thread of their own, so that no picture waits for the disk.
/// </summary>
public static class Requests
{
    static readonly ConcurrentQueue<Action> replies = new();
    static Residents? residents;
    static Task last = Task.CompletedTask;

    /// <summary>Who plays here.</summary>
    static string device = Service.Here;

    /// <summary>Tests speak with it as somebody else, or let it fail.</summary>
    internal static Service? Running { get; private set; }

    /// <summary>The same, once it has done whatever the game has asked for.</summary>
    internal static Service Idle
    {
        get
        {
            last.Wait();
            return Running!;
        }
    }

    /// <param name="file">The database, which is made when there is none.</param>
    /// <param name="files">The folder with the game's files.</param>
    /// <param name="source">A folder with newer ones; empty where there is none.</param>
    /// <param name="profile">Whose game it is, where several share the database; empty for the first one.</param>
    /// <param name="isKept">False for a game that leaves no traces in the file.</param>
    /// <returns>Why it cannot be used, or nothing. Nobody need wait for this: what is asked meanwhile comes next.</returns>
    public static Task<string> Open(string file, string files, string source, string profile, bool isKept)
    {
        Close();
        device = profile == "" ? Service.Here : $"{Service.Here}/{profile}";
        var opening = Task.Run(() =>
        {
            try { Running = new(isKept ? new Database(file, tally: file == Database.Memory ? null : new(file)) : Database.Unkept(file), new AssetList(files, source)); }
            catch (DatabaseException problem) { return problem.Reason.ToString(); }
            residents = new(Running);
            return "";
        });
        last = opening;
        return opening;
    }

    /// <summary>Whatever was asked for is done first.</summary>
    public static void Close()
    {
        last.Wait();
        Running?.Dispose();
        Running = null;
        residents = null;
        replies.Clear();
    }

    /// <summary>Writes a copy of the database, once what was asked for before is done.</summary>
    public static void Copy(string file) => last = last.ContinueWith(_ => Running?.Copy(file, device), TaskScheduler.Default);

    /// <inheritdoc cref="Service.GoBack"/>
    public static Task<bool> GoBack(string copy, string aside)
    {
        var goingBack = last.ContinueWith(_ => Running?.GoBack(copy, aside, device) == true, TaskScheduler.Default);
        last = goingBack;
        return goingBack;
    }

    /// <summary>Makes a new file from a damaged one, in which whoever has something damaged goes back to the good copy.</summary>
    /// <returns>False when more is damaged than that.</returns>
    public static bool Mend(string damaged, string copy, string file)
    {
        try
        {
            // The game may have been killed when it last did this.
            foreach (string part in (string[])["", "-wal", "-shm"]) File.Delete(file + part);
            foreach (string part in (string[])["", "-wal"])
                if (File.Exists(damaged + part)) File.Copy(damaged + part, file + part);
            new Database(file, copy).Dispose();
            return true;
        }
        catch (Exception problem) when (problem is DatabaseException or IOException or UnauthorizedAccessException) { return false; }
    }

    /// <summary>Other players play too, while nobody waits for an answer: one of those who are due, or all of them.</summary>
    public static void LetOthersPlay(bool all)
    {
        if (all) last.Wait();
        if (!last.IsCompleted || residents is not { IsOneDue: true } others) return;
        last = Task.Run(() =>
        {
            do others.LetOnePlay();
            while (all && others.IsOneDue);
        });
        if (all) last.Wait();
    }

    /// <param name="operation">The name of the request.</param>
    /// <param name="arguments">Its arguments as a JSON object.</param>
    /// <param name="success">Gets the reply, a JSON object.</param>
    /// <param name="error">Gets a status code and a JSON object with "error_code" and "error_detail". Nothing of the request has happened then.</param>
    public static void Request(string operation, string arguments, Action<string> success, Action<int, string> error)
    {
        last = last.ContinueWith(_ =>
        {
            var reply = Running?.Answer(operation, arguments, device) ?? Reply.Refused("NETWORK_ERROR", 0);
            replies.Enqueue(() =>
            {
                if (reply.IsGood) success(reply.Body);
                else error(reply.Code, reply.Body);
            });
        }, TaskScheduler.Default);
    }

    /// <summary>Calls back whoever has an answer now. The game calls it once a frame.</summary>
    /// <param name="all">Waits until everything asked for so far is answered.</param>
    public static void Deliver(bool all)
    {
        if (all) last.Wait();
        for (int count = replies.Count; count > 0 && replies.TryDequeue(out var reply); count--) reply();
    }
}
