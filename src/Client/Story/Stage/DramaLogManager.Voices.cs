using System.Text.RegularExpressions;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

// Voices, and the banks that have them: one for the scene, and one for each who speaks in it.
public sealed partial class DramaLogManager
{
    const int FramesBetweenReplays = 10;

    internal List<string> charaVoiceBankName { get; } = [];
    /// <summary>The voice that sounds, and the one of the next line.</summary>
    internal string? talkVoiceName { get; set; }
    internal string? nexttalkVoiceName { get; set; }
    internal bool talkVoiceBusy { get; set; }
    /// <summary>Frames until a voice may sound again.</summary>
    internal int replayVoiceBusy { get; set; }

    static SoundSystem Sounds => SoundSystem.Instance;

    [GeneratedRegex("^(ch[0-9][0-9])(m[0-9][0-9][0-9])_scene([0-9][0-9])")]
    private static partial Regex SceneName { get; }

    /// <summary>The bank with the voices of one scene, if it can have one.</summary>
    public static string? GetScenarioVoiceBankName(string entrySymbol) =>
        SceneName.Match(entrySymbol) is { Success: true } name ? $"{name.Groups[1]}_{name.Groups[2]}_S{name.Groups[3]}".ToUpperInvariant() : null;

    public async Routine LoadVoiceBank(string entrySymbol)
    {
        await Wait.NextFrame;
        if (GetScenarioVoiceBankName(entrySymbol) is { } bank) await Load([bank]);
    }

    public void UnloadVoiceBank(string entrySymbol)
    {
        if (GetScenarioVoiceBankName(entrySymbol) is { } bank) Sounds.DestroyBank(bank);
    }

    /// <summary>Somebody will speak, and needs a voice when the scene has loaded.</summary>
    public void PrepareCharaVoiceBank(string actorSymbol)
    {
        if (FindVoiceBank(actorSymbol) is { } bank && !charaVoiceBankName.Contains(bank)) charaVoiceBankName.Add(bank);
    }

    public async Routine LoadCharaVoiceBank()
    {
        if (charaVoiceBankName.Count > 0) await Load(charaVoiceBankName);
    }

    public void UnloadCharaVoiceBank()
    {
        foreach (string bank in charaVoiceBankName) Sounds.DestroyBank(bank);
        charaVoiceBankName.Clear();
    }

    /// <summary>The voice of the next line.</summary>
    public void SetTalkVoice(string voiceName)
    {
        CancelTalkVoice();
        nexttalkVoiceName = voiceName.ToUpperInvariant();
    }

    public void CancelTalkVoice()
    {
        if (talkVoiceBusy) Sounds.AllStopVoice(0);
        ResetSetTalkVoice();
    }

    /// <summary>Lets the voice sound on, but nobody waits for it any more.</summary>
    public void ResetSetTalkVoice() => (talkVoiceName, talkVoiceBusy) = (null, false);

    public string? GetTalkVoice() => talkVoiceName;

    /// <summary>Begins the voice of the line, or ends the one that sounds when there is no other. Tells whether somebody speaks.</summary>
    public bool PlayTalkVoice()
    {
        if (nexttalkVoiceName is not { } voice)
        {
            CancelTalkVoice();
            return false;
        }
        (talkVoiceName, nexttalkVoiceName) = (voice, null);
        return talkVoiceBusy = Sounds.PlayVoice(voice);
    }

    /// <summary>Lets a line of the log be heard again, unless one has only just begun.</summary>
    public bool ReplayVoice(string voiceName)
    {
        if (replayVoiceBusy > 0) return false;
        replayVoiceBusy = FramesBetweenReplays;
        SetTalkVoice(voiceName);
        PlayTalkVoice();
        return true;
    }

    static async Routine Load(IEnumerable<string> banks)
    {
        foreach (string bank in banks) Sounds.RequestLoadBank(bank, false);
        await Sounds.AllWaitRequestLoadBank();
    }

    /// <summary>A voice of the own, or that of the character who lends it.</summary>
    static string? FindVoiceBank(string actorSymbol)
    {
        if (ScenarioActorDatabase.Instance.Find(actorSymbol) is not { } actor) return null;
        string voice = actor.voiceSet != "" ? actor.voiceSet : SoundSystem.ConvertBankName((dg.creature.Index)actor.creatureHashSymbol);
        return voice == "" ? null : voice + "_DRAMA";
    }
}
