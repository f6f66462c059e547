using System.Text.RegularExpressions;
using Quorlane.Client.Framework.Aulo;
using Quorlane.Client.Native;

namespace Quorlane.Client.Sound;

/// <summary>Starts and stops the audio server, and loads its sound banks: first those for the title, and then those for the game.</summary>
public sealed partial class SoundAulo : SingletonComponent<SoundAulo>
{
    public enum StartMode { None, Boot, GameInitialize, Game }

    readonly Dictionary<string, AudioBank> banks = [];

    /// <summary>The names of the banks that are being loaded, each with the number of answers for which the game core waits.</summary>
    readonly Dictionary<string, int> requests = [];

    AudioProject project = null!;

    public StartMode Mode { get; private set; }

    /// <summary>Whether voice banks are not loaded, because the player does not want voices.</summary>
    public bool NoVoice { get; private set; }

    /// <summary>Whether sounds can be played. False until the boot sounds are loaded, and while the game's sound banks are loading.</summary>
    public bool CanPlay => Mode is StartMode.Boot or StartMode.Game;

    /// <summary>Sets whether voice banks are not loaded. Has no effect after the game's banks are loaded.</summary>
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
        // Wait for the project and the channels at the same time, because they load independently of each other.
        AudioPart[] parts = [project, .. Enum.GetNames<AudioPlayer.Type>().Select(project.GetChannel)];
        await Wait.For(() => !parts.Any(part => part.IsProgress));
        await LoadBank("bank_boot");
        Mode = StartMode.Boot;
    }

    /// <summary>Loads the banks that the game always needs.</summary>
    public Routine StartGame() => Run(LoadGameBanks());

    /// <summary>Stops the audio server, which also unloads all banks.</summary>
    public async Routine Close()
    {
        StopRoutines();
        banks.Clear();
        project.TearDown();
        await Wait.For(() => project.IsEternalStatus);
    }

    public AudioChannel GetAudioChannel(string channelName) => project.GetChannel(channelName);
    public AudioBank? GetAudioBank(string bankName) => banks.GetValueOrDefault(bankName);

    /// <param name="bNative">Whether the game core has requested the bank. The core gets an event when loading has ended, even if it has failed.</param>
    public void RequestLoadBank(string bankName, bool bNative)
    {
        bool isLoading = requests.TryGetValue(bankName, out int answersDue);
        requests[bankName] = answersDue + (bNative ? 1 : 0);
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
        var update = project.UpdateProject(NoVoice ? "AdditionalBankNV_A.json" : "AdditionalBank_A.json");
        await Wait.For(() => update.IsDone);
        foreach (string bank in (string[])["bank_bgm", "bank_se", "VO_HOME"]) await LoadBank(bank);
        Mode = StartMode.Game;
    }

    async Routine LoadRequested(string bankName)
    {
        try { await LoadBank(bankName); }
        finally
        {
            // Answer each request that the game core has made for this bank, even if loading has failed. The core waits for the answers.
            requests.Remove(bankName, out int answersDue);
            for (; answersDue > 0; answersDue--) ToNativeController.Instance.MakeCommand_SoundLoadFinished(bankName);
        }
    }

    async Routine LoadBank(string bankName)
    {
        bool isUnwantedVoice = NoVoice && VoiceBank.IsMatch(bankName);
        if (isUnwantedVoice || banks.ContainsKey(bankName)) return;
        var bank = project.GetBank(bankName);
        await Wait.For(() => !bank.IsProgress);
        if (bank.IsAvailable) banks[bankName] = bank;
    }
}
