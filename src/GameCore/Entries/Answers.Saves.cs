using System.Text;

namespace Quorlane.GameCore;

// Answers messages that carry the player's data between the server and the core.
sealed partial class Answers
{
    /// <summary>The client adds this to the number of a prepared player, who has more possessions for tests. Smaller values mean an ordinary new player.</summary>
    const int Prepared = 3070592;

    /// <summary>Replaces the player's data by that of a new player.</summary>
    public int InitializeGameData(in Message message)
    {
        core.Runs.LeaveAll();
        core.Save.Clear();
        core.Player.Begin(Math.Max(0, message.P0 - Prepared));
        return 0;
    }

    public int ReadGameDataJSONString(in Message message) => AnswerText(core.Save.Write());

    public int WriteGameDataJSONString(in Message message) => Take(Encoding.UTF8.GetString(message.Json));

    int Take(string json)
    {
        var result = core.Save.Read(json);
        if (result != Const.ResultCode.NoError) return (int)result;
        core.Runs.MatchRunsWithPlayerData(core.Player);
        ForgetPreparations();
        return 0;
    }

    /// <summary>Saves a copy of the player's data on the device. Testers can return to it.</summary>
    public int SaveGameDataJSONtoFile(in Message message) => WithCopy(path =>
    {
        string next = path + ".new";
        File.WriteAllText(next, core.Save.Write());
        File.Move(next, path, overwrite: true);
        return 0;
    });

    /// <summary>Loads the copy of the player's data. After that, the server gets all sections, because its data differs from the copy.</summary>
    public int LoadGameDataJSONfromFile(in Message message) => WithCopy(path =>
    {
        int code = Take(File.ReadAllText(path));
        if (code == 0) core.Save.ForgetServer();
        return code;
    });

    int WithCopy(Func<string, int> use)
    {
        try { return core.Folder == null ? InvalidIndex : use(Path.Combine(core.Folder, "player.json")); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Trouble.Tell($"The copy of the player's data cannot be read or written. {problem.Message}");
            return InvalidIndex;
        }
    }

    /// <summary>Writes the numbers of the sections that have changed since the server last got them. Returns how many there are.</summary>
    public int ReadJSONRootObjectToSaveToServer(in Message message)
    {
        int count = 0;
        foreach (var section in core.Save.Changed) message.Shared[count++] = (uint)section.Word;
        return count;
    }

    public int ReadGameDataJSONStringEx(in Message message) =>
        core.Save.Find(message.P0) is { } section ? AnswerText($"\"{section.Name}\":{section.ReadForServer()}") : 0;

    public int MarkSuccessGameDataJSON(in Message message)
    {
        core.Save.MarkSaved();
        return 0;
    }

    public int ClearGameDataJSONDiffCache(in Message message)
    {
        core.Save.ForgetServer();
        return 0;
    }
}
