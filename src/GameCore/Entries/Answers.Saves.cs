using System.Text;

namespace Quorlane.GameCore;

// Answers messages that carry the player's data between the server and the core.
sealed partial class Answers
{
    /// <summary>Testers can start as a prepared player. The client then sends the number of that player plus this offset.</summary>
    const int PreparedPlayerOffset = 3070592;

    /// <summary>Replaces the player's data by that of a new player.</summary>
    public int InitializeGameData(in Message message)
    {
        core.Runs.SetAsideAllFiles();
        core.Save.Clear();
        int preparedPlayer = Math.Max(0, message.Argument0 - PreparedPlayerOffset);
        core.Player.Begin(preparedPlayer);
        return 0;
    }

    public int ReadGameDataJSONString(in Message message) => AnswerText(core.Save.Write());

    public int WriteGameDataJSONString(in Message message) => LoadPlayerData(Encoding.UTF8.GetString(message.Json));

    /// <summary>Replaces the player's data. If the new data cannot be read, the old data stays, and the result is an error.</summary>
    int LoadPlayerData(string json)
    {
        var result = core.Save.Read(json);
        if (result != Const.ResultCode.NoError) return (int)result;
        core.Runs.MatchRunsWithPlayerData(core.Player);
        ForgetPreparations();
        return 0;
    }

    /// <summary>Saves a backup of the player's data on the device. Testers can return to it.</summary>
    public int SaveGameDataJSONtoFile(in Message message) => UseBackupFile(path =>
    {
        // Write another file first, so that the old backup is not lost if the program ends meanwhile.
        string newFile = path + ".new";
        File.WriteAllText(newFile, core.Save.Write());
        File.Move(newFile, path, overwrite: true);
        return 0;
    });

    /// <summary>Loads the backup of the player's data. The server then gets all sections again, because its data differs.</summary>
    public int LoadGameDataJSONfromFile(in Message message) => UseBackupFile(path =>
    {
        int result = LoadPlayerData(File.ReadAllText(path));
        if (result == 0) core.Save.ForgetServer();
        return result;
    });

    /// <summary>Calls a function with the path of the backup of the player's data. Returns -1 if the file cannot be used.</summary>
    int UseBackupFile(Func<string, int> readOrWrite)
    {
        const int FileFailure = InvalidIndex;
        if (core.Folder == null) return FileFailure;
        string backupFile = Path.Combine(core.Folder, "player.json");
        try { return readOrWrite(backupFile); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Trouble.Tell($"The copy of the player's data cannot be read or written. {problem.Message}");
            return FileFailure;
        }
    }

    /// <summary>Writes the ids of the sections that have changed since the server last got them. Returns how many there are.</summary>
    public int ReadJSONRootObjectToSaveToServer(in Message message)
    {
        // Despite its name, this message asks for no JSON, but for the ids of the changed sections of the player's data.
        // The client reads the ids from the buffer "Shared".
        var changedSectionIds = message.Shared;
        int count = 0;
        foreach (var section in core.Save.Changed)
        {
            changedSectionIds[count] = (uint)section.Id;
            count++;
        }
        return count;
    }

    public int ReadGameDataJSONStringEx(in Message message) =>
        core.Save.Find(message.Argument0) is { } section ? AnswerText($"\"{section.Name}\":{section.ReadForServer()}") : 0;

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
