using System.Text.RegularExpressions;
using Quorlane.Client.Framework.Aulo;
using Quorlane.Client.Native;

namespace Quorlane.Client.Sound;

/// <summary>Starts the audio server for the title, loads the game's sound banks, and goes back to the title's.</summary>
public sealed partial class SoundAulo : SingletonComponent<SoundAulo>
{
    public enum StartMode { None, Boot, GameInitialize, Game }

    readonly Dictionary<string, AudioBank> banks = [];

    /// <summary>The loads on their way, each with the number of times that the game core wants to hear of its end.</summary>
    readonly Dictionary<string, int> requests = [];

    AudioProject project = null!;

    public StartMode Mode { get; private set; }

    /// <summary>Voices are not loaded, because the player does not want them.</summary>
    public bool NoVoice { get; private set; }

    /// <summary>While the game's banks load nothing may begin, or it would be missing something.</summary>
    public bool CanPlay => Mode is StartMode.Boot or StartMode.Game;

    /// <summary>Counts for the next start of the game.</summary>
    public void SetNoVoice(bool v)
    {
        if (Mode != StartMode.Game) NoVoice = v;
    }

    public async Routine StartBoot()
    {
        AuloSetting.ProjectFileName = "AuloProject.json";
        AuloSetting.AudioFileBasePath = Path.Combine(Storage.CacheFolder, GameSystem.RuntimePlatform);
        AudioControlManager.SetSampleRate(SoundClip.Rate);
        project = AudioControlManager.AudioProject;
        // They need nothing of the project, and the title waits for all of this.
        AudioPart[] parts = [project, .. Enum.GetNames<AudioPlayer.Type>().Select(project.GetChannel)];
        await Wait.For(() => !parts.Any(part => part.IsProgress));
        await LoadBank("bank_boot");
        Mode = StartMode.Boot;
    }

    /// <summary>Loads what the game always needs.</summary>
    public Routine StartGame() => Run(LoadGameBanks());

    /// <summary>Stops the audio server with all that it has loaded.</summary>
    public async Routine Close()
    {
        StopRoutines();
        banks.Clear();
        project.TearDown();
        await Wait.For(() => project.IsEternalStatus);
    }

    public AudioChannel GetAudioChannel(string channelName) => project.GetChannel(channelName);
    public AudioBank? GetAudioBank(string bankName) => banks.GetValueOrDefault(bankName);

    /// <param name="bNative">The game core asks, and hears when the bank is there or will never be.</param>
    public void RequestLoadBank(string bankName, bool bNative)
    {
        bool isLoading = requests.TryGetValue(bankName, out int waiting);
        requests[bankName] = waiting + (bNative ? 1 : 0);
        if (!isLoading) Run(LoadRequested(bankName));
    }

    public async Routine AllWaitRequestLoadedBank() => await Wait.For(() => requests.Count == 0);

    public void UnLoadBank(string bankName)
    {
        if (banks.Remove(bankName, out var bank)) bank.Unload();
    }

    [GeneratedRegex("^VO_|^CH[0-9][0-9]_")]
    private static partial Regex VoiceBank { get; }

    async Routine LoadGameBanks()
    {
        Mode = StartMode.GameInitialize;
        var more = project.UpdateProject(NoVoice ? "AdditionalBankNV_A.json" : "AdditionalBank_A.json");
        await Wait.For(() => more.IsDone);
        foreach (string bank in (string[])["bank_bgm", "bank_se", "VO_HOME"]) await LoadBank(bank);
        Mode = StartMode.Game;
    }

    async Routine LoadRequested(string bankName)
    {
        try { await LoadBank(bankName); }
        finally
        {
            requests.Remove(bankName, out int waiting);
            while (waiting-- > 0) ToNativeController.Instance.MakeCommand_SoundLoadFinished(bankName);
        }
    }

    async Routine LoadBank(string bankName)
    {
        if (banks.ContainsKey(bankName) || NoVoice && VoiceBank.IsMatch(bankName)) return;
        var bank = project.GetBank(bankName);
        await Wait.For(() => !bank.IsProgress);
        if (bank.IsAvailable) banks[bankName] = bank;
    }
}
