using Quorlane.Client.Framework.Aulo;
using static Quorlane.Client.Sound.AudioPlayer.Type;

namespace Quorlane.Client.Sound;

/// <summary>Plays music, ambient sounds, jingles, effects and voices by their names, and controls their volume.</summary>
public sealed partial class SoundSystem : SingletonComponent<SoundSystem>, IUpdate
{
    public enum OptionVolumeType { BGM, SE, VOICE, MAX }

    /// <summary>Receives a line of text whenever a sound starts or fades out.</summary>
    public interface ILog { void AddLog(string log); }

    const float OptionVolumeStepMax = 5, DEFAULT_FADE_TIME = 0.1f;

    /// <summary>Seconds after the start of an effect during which the same effect is not started again.</summary>
    const float RENZOKU_CHECK_TIME = 0.066f;

    /// <summary>Seconds in which music, ambient sounds, effects and voices fade out before a jingle, and fade in after it.</summary>
    const float ME_CHANGE_SEC = 0.25f;

    /// <summary>Seconds in which music and ambient sounds fade in again after an interruption, such as a story scene.</summary>
    const float MUSIC_RETURN_SEC = 0.5f;

    /// <summary>The index of the effect player for <see cref="PlaySeStartCallback"/>. Other effects do not use this player.</summary>
    const int SE_START_CALLBACK_CHANNEL = 0;
    /// <summary>The channel number for a sound that may use any free channel.</summary>
    const int AnyChannel = -1;

    readonly AudioPlayers bgm = new(BGM, 2), env = new(ENV, 2), jingles = new(ME, 1);
    readonly AudioPlayers se = new(SE, 5, isShort: true, firstFree: SE_START_CALLBACK_CHANNEL + 1), voice = new(VOICE, 4, isShort: true);
    readonly AudioPlayer[] players;

    readonly float[] optionVolumes = [1, 1, 1];
    /// <summary>A volume factor for each kind of sound. During a jingle, it is 0 for all other kinds.</summary>
    readonly MoveFloat[] jingleFades = [.. Enum.GetValues<AudioPlayer.Type>().Select(_ => new MoveFloat(1))];
    /// <summary>The effects that were started a moment ago. The value is the number of seconds since the start.</summary>
    readonly Dictionary<string, float> startedSe = [];

    /// <summary>The music that the game has chosen; null for none. Kept while music is turned off, so that it can start later.</summary>
    (string Key, int Channel)? playingBgm;
    /// <summary>The ambient sound that the game has chosen; null for none. The value stays while the player has turned music off.</summary>
    (string Key, int Channel)? playingEnv;
    bool isMutedForJingle, initialized;
    ILog? log;

    public SoundSystem() => players = [.. new[] { bgm, env, jingles, se, voice }.SelectMany(kind => kind.All)];

    public bool IsReady() => initialized;

    public bool PlayBgm(string key, int channel, float fSec) => PlayBgm(key, channel, AudioPlayer.DEFAULT_VOLUME, fSec);
    public bool PlayBgm(string key, int channel, float fVolume, float fSec) => PlayLongSound(bgm, key, channel, fVolume, fadeInSeconds: fSec);
    public bool PlayEnv(string key, int channel, float fSec) => PlayEnv(key, channel, AudioPlayer.DEFAULT_VOLUME, fSec);
    public bool PlayEnv(string key, int channel, float fVolume, float fSec) => PlayLongSound(env, key, channel, fVolume, fadeInSeconds: fSec);

    /// <summary>Plays a jingle. Music, ambient sounds, effects and voices are silent until the jingle ends.</summary>
    public bool PlayMe(string key, float fVolume = AudioPlayer.DEFAULT_VOLUME) => PlayLongSound(jingles, key, channel: 0, fVolume, fadeInSeconds: 0);

    /// <summary>Plays an effect. Returns false if the same effect was started a moment ago, or if no sounds can be played now.</summary>
    public bool PlaySe(string key, float fVolume = AudioPlayer.DEFAULT_SE_VOLUME)
    {
        if (!SoundAulo.Instance.CanPlay) return false;
        return optionVolumes[(int)OptionVolumeType.SE] == 0 || StartSe(key, AnyChannel, fVolume, startCallback: null);
    }

    public bool PlaySe(MESSAGE_MD_DATABASE_ASCII_SOUND key) => PlaySe(Words.Plain(new(key)));

    /// <summary>Plays an effect, and calls a method when the effect starts. The effect starts even if the player has turned effects off.</summary>
    public bool PlaySeStartCallback(string key, Action<PlayStartAudioNotice> startCallback, float fVolume = AudioPlayer.DEFAULT_SE_VOLUME) =>
        SoundAulo.Instance.CanPlay && StartSe(key, SE_START_CALLBACK_CHANNEL, fVolume, startCallback);

    /// <summary>Returns whether an effect that was started with <see cref="PlaySeStartCallback"/> is still playing.</summary>
    public bool IsPlaySeStartCallback(string key) => se.Choose(SE_START_CALLBACK_CHANNEL).IsPlayingSound(key);

    /// <summary>Plays a voice, and returns whether it is playing. Also returns true if the player has turned voices off.</summary>
    public bool PlayVoice(string key, float fVolume = AudioPlayer.DEFAULT_VOLUME, int channel = AnyChannel)
    {
        if (!SoundAulo.Instance.CanPlay) return false;
        if (optionVolumes[(int)OptionVolumeType.VOICE] == 0) return true;
        var player = voice.Choose(channel);
        player.Play(key, fVolume);
        return player.IsPlayingSound(key);
    }

    /// <summary>Plays a voice in the hub, and stops all other voices.</summary>
    public bool GroundPlayVoice(string key)
    {
        AllStopVoice();
        return PlayVoice(key);
    }

    public void StopBgm(int channel, float fSec)
    {
        playingBgm = null;
        Stop(bgm.Choose(channel), fSec);
    }

    public void StopEnv(int channel, float fSec)
    {
        playingEnv = null;
        Stop(env.Choose(channel), fSec);
    }

    public void StopMe() => Stop(jingles.Choose(0), 0);
    public void StopSe(string key, float fSec) => Stop(se, player => player.Symbol == key, fSec);
    public void StopVoice(string key, float fSec = DEFAULT_FADE_TIME) => Stop(voice, player => player.Symbol == key, fSec);
    public void AllStopVoice(float fSec = DEFAULT_FADE_TIME) => Stop(voice, _ => true, fSec);
    public void AllStop() => AllFadeout(0);
    public void AllFadeout(float fSec) => Array.ForEach(players, player => Stop(player, fSec));
    public void ChangeAllBgmVolume(float fVolume, float fSec) => Array.ForEach(bgm.Channels, player => player.ChangeVolume(fVolume, fSec));

    /// <summary>Mutes the music, for example during a movie with its own sound.</summary>
    /// <returns>An action that restores the volume.</returns>
    public Action MuteBgm()
    {
        var muted = Array.ConvertAll(bgm.Channels, player => (Player: player, player.Volume));
        ChangeAllBgmVolume(0, 0);
        return () => Array.ForEach(muted, music => music.Player.ChangeVolume(music.Volume, 0));
    }

    public void ChangeAllEnvVolume(float fVolume, float fSec) => Array.ForEach(env.Channels, player => player.ChangeVolume(fVolume, fSec));

    /// <summary>Remembers which music and ambient sounds are playing now.</summary>
    /// <returns>An action that plays them again, and stops all others.</returns>
    public Action RememberMusic()
    {
        // Music (bgm) and ambient sounds (env) have one volume in the options.
        bool wasMusicOff = optionVolumes[(int)OptionVolumeType.BGM] == 0;
        var chosenBgm = playingBgm;
        var chosenEnv = playingEnv;
        var keptSounds = new List<(AudioPlayers Kind, AudioPlayer Player, string Key, float Volume)>();
        foreach (var kind in new[] { bgm, env })
            foreach (var player in kind.Channels)
            {
                string playingSound = player.IsPlayingAndNotFading ? player.Symbol : "";
                keptSounds.Add((kind, player, playingSound, player.Volume));
            }
        return () =>
        {
            foreach (var (kind, player, key, volume) in keptSounds) RestoreSound(kind, player, key, volume);
            playingBgm = chosenBgm;
            playingEnv = chosenEnv;
            // If music was off before, no sound was playing that could be restored. Start the chosen music, in case the player has turned music on.
            if (wasMusicOff) ResumeMusic();
        };
    }

    /// <param name="key">The name of the sound to play; empty to stop this audio player.</param>
    void RestoreSound(AudioPlayers kind, AudioPlayer player, string key, float volume)
    {
        if (key == "")
        {
            Stop(player, MUSIC_RETURN_SEC);
            return;
        }
        int channel = Array.IndexOf(kind.Channels, player);
        bool canPlay = PlayLongSound(kind, key, channel, volume, MUSIC_RETURN_SEC);
        // If the sound has never stopped, PlayLongSound leaves it as it is. So also restore its volume.
        if (canPlay) player.ChangeVolume(volume, MUSIC_RETURN_SEC);
    }

    public bool IsPlayBgm(int channel) => bgm.Choose(channel).IsPlaying;
    public bool IsPlayEnv(int channel) => env.Choose(channel).IsPlaying;
    public bool IsAllPlayBgm() => bgm.Channels.Any(player => player.IsPlaying);
    public bool IsAllPlayEnv() => env.Channels.Any(player => player.IsPlaying);
    public bool IsAllPlayMe() => jingles.Choose(0).IsPlaying;
    public bool IsPlaySe(string key) => se.IsPlaying(key);
    public bool IsPlayVoice(string key) => voice.IsPlaying(key);

    public static bool IsBgmSymbol(string key) => key.StartsWith("BGM", StringComparison.Ordinal);
    public static bool IsSeSymbol(string key) => key.StartsWith("SE", StringComparison.Ordinal);
    public static bool IsMeSymbol(string key) => key.StartsWith("ME", StringComparison.Ordinal);
    public static bool IsVoiceSymbol(string key) => key.StartsWith("VO", StringComparison.Ordinal) || key.StartsWith("CH", StringComparison.Ordinal);

    /// <param name="step">The volume, from 0 to 5. For BGM, 0 stops music and ambient sounds until the volume rises again.</param>
    public void SetOptionVolume(OptionVolumeType type, int step)
    {
        if (type >= OptionVolumeType.MAX) return;
        bool wasOff = optionVolumes[(int)type] == 0;
        float volume = (float)step / OptionVolumeStepMax;
        optionVolumes[(int)type] = Math.Min(volume, 1);
        if (type != OptionVolumeType.BGM) return;
        if (step == 0) Array.ForEach([.. bgm.Channels, .. env.Channels], player => player.Stop());
        else if (wasOff) ResumeMusic();
    }

    /// <summary>Starts the chosen music and ambient sound after the player has turned music on again.</summary>
    void ResumeMusic()
    {
        if (playingBgm is { } music) PlayBgm(music.Key, music.Channel, 0);
        if (playingEnv is { } placeSound) PlayEnv(placeSound.Key, placeSound.Channel, 0);
    }

    /// <summary>Returns the volume that the player has chosen for a kind of sound, from 0 to 1.</summary>
    public float GetAllVolume(AudioPlayer.Type type) =>
        optionVolumes[(int)(type switch { SE => OptionVolumeType.SE, VOICE => OptionVolumeType.VOICE, _ => OptionVolumeType.BGM })];

    /// <summary>Returns the factor with which a jingle lowers the volume of this kind of sound: 1 for no change, 0 for silence.</summary>
    public float GetAdjustVolume(AudioPlayer.Type type) => jingleFades[(int)type].Get();

    public void SetLogInterface(ILog? log) => this.log = log;
    public void AddLog(string text) => log?.AddLog(text);

    /// <summary>Stops all sounds and unloads their banks. Then loads the bank for the title.</summary>
    public async Routine CloseGameMainMode()
    {
        if (!initialized || SoundAulo.Instance.Mode == SoundAulo.StartMode.Boot) return;
        AllStop();
        await SoundAulo.Instance.Close();
        await SoundAulo.Instance.StartBoot();
    }

    public void Update()
    {
        Array.ForEach(jingleFades, fade => fade.Tick());
        Array.ForEach(players, player => player.Update());
        // All other sounds are muted during a jingle. "Me" stands for jingles.
        bool isJinglePlaying = IsAllPlayMe();
        if (isMutedForJingle && !isJinglePlaying) MuteForJingle(false);
        // startedSe contains the seconds since the start of each effect. The effect cannot start again as long as it is in this list.
        foreach (string key in startedSe.Keys.ToArray())
        {
            startedSe[key] += Clock.Delta;
            if (startedSe[key] > RENZOKU_CHECK_TIME) startedSe.Remove(key);
        }
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        SoundAulo.CreateInstance(true);
    }

    protected override void OnStart() => Run(Start());

    async Routine Start()
    {
        await SoundAulo.Instance.StartBoot();
        initialized = true;
    }

    /// <summary>Plays music, an ambient sound or a jingle, unless it is already playing. Returns false if no sounds can be played.</summary>
    bool PlayLongSound(AudioPlayers kind, string key, int channel, float fVolume, float fadeInSeconds)
    {
        if (!SoundAulo.Instance.CanPlay) return false;
        var player = kind.Choose(channel);
        if (player.IsPlayingSound(key)) return true;
        player.Stop();
        if (kind == bgm) playingBgm = (key, channel);
        if (kind == env) playingEnv = (key, channel);
        // The player's volume for music also applies to ambient sounds and jingles.
        bool isMusicOff = optionVolumes[(int)OptionVolumeType.BGM] == 0;
        if (isMusicOff) return true;
        player.Play(key, fVolume, fadeInSeconds);
        if (kind == jingles) MuteForJingle(true);
        return true;
    }

    /// <summary>Starts an effect, and returns true. If the same effect was started a moment ago, does nothing and returns false.</summary>
    bool StartSe(string key, int channel, float fVolume, Action<PlayStartAudioNotice>? startCallback)
    {
        if (!startedSe.TryAdd(key, 0)) return false;
        se.Choose(channel).Play(key, fVolume, 0, startCallback);
        return true;
    }

    /// <summary>Fades out all sounds except the jingle, or fades them in again.</summary>
    void MuteForJingle(bool isMuted)
    {
        if (isMutedForJingle == isMuted) return;
        isMutedForJingle = isMuted;
        foreach (var kind in (AudioPlayer.Type[])[BGM, ENV, SE, VOICE]) jingleFades[(int)kind].Linear(isMuted ? 0 : 1, ME_CHANGE_SEC);
    }

    static void Stop(AudioPlayers kind, Func<AudioPlayer, bool> isWanted, float fSec)
    {
        foreach (var player in kind.Channels)
            if (player.IsPlaying && isWanted(player)) Stop(player, fSec);
    }

    static void Stop(AudioPlayer player, float fSec)
    {
        if (fSec > 0) player.StopFadeOut(fSec);
        else player.Stop();
    }
}
