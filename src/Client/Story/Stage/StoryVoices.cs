using System.Text.RegularExpressions;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>Voices, and the banks that have them: one for the scene, and one for each who speaks in it.</summary>
sealed partial class StoryVoices
{
    const int FramesBetweenReplays = 10;

    public List<string> Banks { get; } = [];
    /// <summary>The voice that sounds.</summary>
    public string? Current { get; private set; }
    public bool IsBusy { get; private set; }

    /// <summary>The voice of the next line.</summary>
    string? next;
    /// <summary>Frames until a voice may sound again.</summary>
    int replayPause;

    static SoundSystem Sounds => SoundSystem.Instance;

    [GeneratedRegex("^(ch[0-9][0-9])(m[0-9][0-9][0-9])_scene([0-9][0-9])")]
    private static partial Regex SceneName { get; }

    /// <summary>A scene begins.</summary>
    public void Begin()
    {
        next = null;
        replayPause = 0;
    }

    public void Update()
    {
        if (IsBusy && !Sounds.IsPlayVoice(Current!)) LetGo();
        if (replayPause > 0) replayPause--;
    }

    /// <summary>The bank with the voices of one scene, if it can have one.</summary>
    public static string? BankOf(string entrySymbol) =>
        SceneName.Match(entrySymbol) is { Success: true } name ? $"{name.Groups[1]}_{name.Groups[2]}_S{name.Groups[3]}".ToUpperInvariant() : null;

    public async Routine Load(string entrySymbol)
    {
        await Wait.NextFrame;
        if (BankOf(entrySymbol) is { } bank) await Load([bank]);
    }

    public void Unload(string entrySymbol)
    {
        if (BankOf(entrySymbol) is { } bank) Sounds.DestroyBank(bank);
    }

    /// <summary>Somebody will speak, and needs a voice when the scene has loaded.</summary>
    public void Prepare(string actorSymbol)
    {
        if (FindVoiceBank(actorSymbol) is { } bank && !Banks.Contains(bank)) Banks.Add(bank);
    }

    public async Routine LoadSpeakers()
    {
        if (Banks.Count > 0) await Load(Banks);
    }

    public void UnloadSpeakers()
    {
        foreach (string bank in Banks) Sounds.DestroyBank(bank);
        Banks.Clear();
    }

    /// <summary>The voice of the next line.</summary>
    public void SetNext(string voiceName)
    {
        Cancel();
        next = voiceName.ToUpperInvariant();
    }

    /// <summary>The voice of a line that has not been heard.</summary>
    public string? TakeNext()
    {
        string? unheard = next;
        next = null;
        return unheard;
    }

    public void Cancel()
    {
        if (IsBusy) Sounds.AllStopVoice(0);
        LetGo();
    }

    /// <summary>Lets the voice sound on, but nobody waits for it any more.</summary>
    public void LetGo()
    {
        Current = null;
        IsBusy = false;
    }

    /// <summary>Begins the voice of the line, or ends the one that sounds when there is no other. Tells whether somebody speaks.</summary>
    public bool Play()
    {
        if (next is not { } voice)
        {
            Cancel();
            return false;
        }
        Current = voice;
        next = null;
        return IsBusy = Sounds.PlayVoice(voice);
    }

    /// <summary>Lets a line of the log be heard again, unless one has only just begun.</summary>
    public bool Replay(string voiceName)
    {
        if (replayPause > 0) return false;
        replayPause = FramesBetweenReplays;
        SetNext(voiceName);
        Play();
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
