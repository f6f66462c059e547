using Quorlane.Client.Script.Api;

namespace Quorlane.Client.Story;

// Voices, and the bundles that have them.
public sealed partial class DramaLogManager
{
    internal List<string> charaVoiceBankName { get; } = [];
    internal string? talkVoiceName { get; set; }
    internal string? nexttalkVoiceName { get; set; }
    internal bool talkVoiceBusy { get; set; }
    internal int replayVoiceBusy { get; set; }

    public string? GetTalkVoice() => talkVoiceName;

    [Pending] public Routine LoadVoiceBank(string entrySymbol) => ToCome.Nothing();
    [Pending] public void UnloadVoiceBank(string entrySymbol) { }
    [Pending] public void PrepareCharaVoiceBank(string actorSymbol) { }
    [Pending] public Routine LoadCharaVoiceBank() => ToCome.Nothing();
    [Pending] public void UnloadCharaVoiceBank() { }
    [Pending] public void SetTalkVoice(string voiceName) { }
    [Pending] public void CancelTalkVoice() { }
    [Pending] public void ResetSetTalkVoice() { }
    [Pending] public bool PlayTalkVoice() => default;
    [Pending] public bool ReplayVoice(string voiceName) => default;
}
