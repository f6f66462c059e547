using System.Text.RegularExpressions;
using Quorlane.Client.Script;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>Plays the voices of a story, and loads the sound banks that contain them. There is a bank for the scene, and one for each speaker.</summary>
sealed partial class StoryVoices
{
    const int FramesBetweenReplays = 10;

    public List<string> Banks { get; } = [];
    /// <summary>The name of the voice that is playing; null if there is none.</summary>
    public string? Current { get; private set; }
    public bool IsBusy { get; private set; }

    /// <summary>The name of the voice for the next line; null if there is none.</summary>
    string? nextVoice;
    /// <summary>The number of frames until a voice may be played again.</summary>
    int replayPause;

    static SoundSystem Sounds => SoundSystem.Instance;

    [GeneratedRegex("^(ch[0-9][0-9])(m[0-9][0-9][0-9])_scene([0-9][0-9])")]
    private static partial Regex SceneName { get; }

    /// <summary>Called when a scene begins.</summary>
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

    /// <summary>Notes that a character is going to speak. The bank with the voice is loaded later, together with those of the other speakers.</summary>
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

    /// <summary>Sets the voice for the next line, and stops the present one.</summary>
    public void SetNext(string voiceName)
    {
        Cancel();
        nextVoice = voiceName.ToUpperInvariant();
    }

    /// <summary>Returns the voice of a line that was not played yet, and clears it; null if there is none.</summary>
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

    /// <summary>No longer waits for the end of the voice, but lets it play on.</summary>
    public void LetGo()
    {
        Current = null;
        IsBusy = false;
    }

    /// <summary>Plays the voice of the line. If the line has none, stops the voice that is playing. Returns whether a voice is playing now.</summary>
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

    /// <summary>Plays the voice of a line in the log again. Returns false if the player has already done this a moment ago.</summary>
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

    /// <summary>
    /// Returns the name of the bank with the voice of a speaker; null if there is none. A speaker without an own voice can use that of a character of the
    /// game.
    /// </summary>
    static string? FindVoiceBank(string actorSymbol)
    {
        if (ScenarioActorDatabase.Instance.Find(actorSymbol) is not { } actor) return null;
        string voice = actor.voiceSet != "" ? actor.voiceSet : SoundSystem.ConvertBankName((dg.creature.Index)actor.creatureHashSymbol);
        return voice == "" ? null : voice + "_DRAMA";
    }
}
