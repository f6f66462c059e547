using System.Text;

namespace Quorlane.GameCore;

// The player's data on its way between the server and the core.
sealed partial class Answers
{
    /// <summary>From here on, somebody asks for a prepared player by the number.</summary>
    const int Prepared = 3070592;

    /// <summary>Begins a new player's data.</summary>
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

    /// <summary>Keeps a copy on the device, to come back to it in tests.</summary>
    public int SaveGameDataJSONtoFile(in Message message) => WithCopy(path =>
    {
        string next = path + ".new";
        File.WriteAllText(next, core.Save.Write());
        File.Move(next, path, overwrite: true);
        return 0;
    });

    /// <summary>The server has other data than the copy, and gets all of it.</summary>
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

    /// <summary>Names the sections that the server should get.</summary>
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
