/*
 * Forwards calls to one StoryVoices object, which holds the state: prepare speakers' banks before
 * loading them, and set a voice before playing it.
 */
namespace Quorlane.Client.Story;

// This part of the class gives scripts and entries access to StoryVoices.
public sealed partial class DramaLogManager
{
    internal StoryVoices Voices { get; } = new();

    public Routine LoadVoiceBank(string entrySymbol) => Voices.Load(entrySymbol);
    public void UnloadVoiceBank(string entrySymbol) => Voices.Unload(entrySymbol);
    public void PrepareCharaVoiceBank(string actorSymbol) => Voices.Prepare(actorSymbol);
    public Routine LoadCharaVoiceBank() => Voices.LoadSpeakers();
    public void UnloadCharaVoiceBank() => Voices.UnloadSpeakers();
    /// <summary>
    /// "ch01m002_scene03" gives "CH01_M002_S03".
    /// </summary>
    public static string? GetScenarioVoiceBankName(string entrySymbol) => StoryVoices.BankOf(entrySymbol);

    public void SetTalkVoice(string voiceName) => Voices.SetNext(voiceName);
    public void CancelTalkVoice() => Voices.Cancel();
    public void ResetSetTalkVoice() => Voices.LetGo();
    public string? GetTalkVoice() => Voices.Current;
    public bool PlayTalkVoice() => Voices.Play();
    /// <summary>
    /// Replaces any voice still waiting for the next line. True means that the request was
    /// accepted, even if no sound started.
    /// </summary>
    public bool ReplayVoice(string voiceName) => Voices.Replay(voiceName);
}
