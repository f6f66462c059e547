using System.Text.RegularExpressions;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>Plays the voices of a story, and loads the sound banks for the scene and its speakers.</summary>
sealed partial class StoryVoices
{
    const int FramesBetweenReplays = 10;

    public List<string> Banks { get; } = [];
    /// <summary>The name of the voice that is playing; null if there is none.</summary>
    public string? Current { get; private set; }
    public bool IsBusy { get; private set; }

    /// <summary>The name of the voice for the next line; null if there is none.</summary>
    string? nextVoice;
    /// <summary>The number of frames until the player may replay a voice from the log.</summary>
    int replayPause;

    static SoundSystem Sounds => SoundSystem.Instance;

    [GeneratedRegex("^(ch[0-9][0-9])(m[0-9][0-9][0-9])_scene([0-9][0-9])")]
    private static partial Regex SceneName { get; }

    /// <summary>Forgets the voice of the last scene. Called when a scene begins.</summary>
    public void Begin()
    {
        nextVoice = null;
        replayPause = 0;
    }

    public void Update()
    {
        if (IsBusy && !Sounds.IsPlayVoice(Current!)) LetGo();
        if (replayPause > 0) replayPause--;
    }

    /// <summary>Returns the name of the bank with the voices of a scene; null for scenes that cannot have a bank.</summary>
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

    /// <summary>Adds the sound bank of a character who is going to speak to the banks that <see cref="LoadSpeakers"/> loads.</summary>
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

    /// <summary>Sets the voice for the next line, and stops the voice that is playing.</summary>
    public void SetNext(string voiceName)
    {
        Cancel();
        nextVoice = voiceName.ToUpperInvariant();
    }

    /// <summary>Returns the voice that <see cref="SetNext"/> has set if it was not played yet, and clears it; null if there is none.</summary>
    public string? TakeNext()
    {
        string? unheard = nextVoice;
        nextVoice = null;
        return unheard;
    }

    public void Cancel()
    {
        if (IsBusy) Sounds.AllStopVoice(0);
        LetGo();
    }

    /// <summary>Stops waiting for the end of the voice, but does not stop the voice itself.</summary>
    public void LetGo()
    {
        Current = null;
        IsBusy = false;
    }

    /// <summary>Plays the voice that <see cref="SetNext"/> has set. If none is set, stops the current voice. Returns whether a voice is playing.</summary>
    public bool Play()
    {
        if (nextVoice is not { } voice)
        {
            Cancel();
            return false;
        }
        Current = voice;
        nextVoice = null;
        IsBusy = Sounds.PlayVoice(voice);
        return IsBusy;
    }

    /// <summary>Plays the voice of a line in the log again. Does nothing and returns false if the player has just done this.</summary>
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

    /// <summary>Returns the name of the sound bank with a speaker's voice; null if there is none.</summary>
    static string? FindVoiceBank(string actorSymbol)
    {
        if (ScenarioActorDatabase.Instance.Find(actorSymbol) is not { } actor) return null;
        string voice = actor.voiceSet != "" ? actor.voiceSet : SoundSystem.ConvertBankName((dg.creature.Index)actor.creatureHashSymbol);
        return voice == "" ? null : voice + "_DRAMA";
    }
}
