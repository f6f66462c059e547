using System.Text;

namespace Quorlane.GameCore;

// The player's data on its way between the server and the core.
sealed partial class Answers
{
    /// <summary>Begins a new player's data. There are no prepared ones yet.</summary>
    public int InitializeGameData(in Message message)
    {
        core.Save.Clear();
        core.Player.Begin();
        return 0;
    }

    public int ReadGameDataJSONString(in Message message) => AnswerText(core.Save.Write());

    public int WriteGameDataJSONString(in Message message)
    {
        if (!core.Save.Read(Encoding.UTF8.GetString(message.Json))) return (int)Const.ResultCode.JSONTextSyntaxError;
        core.Runs.FindParties(core.Player);
        return 0;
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
