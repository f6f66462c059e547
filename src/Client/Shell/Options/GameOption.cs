using Quorlane.Client.Sound;

namespace Quorlane.Client.Shell;

/// <summary>The player's options, and some values about his progress. Volumes and graphics quality stay on the device.</summary>
public sealed partial class GameOption : Singleton<GameOption>
{
    const string CONFIG_SOUND_BGM_SYMBOL = "ConfigSoundBGMVolume", CONFIG_SOUND_SE_SYMBOL = "ConfigSoundSEVolume",
        CONFIG_SOUND_VOICE_SYMBOL = "ConfigSoundVoiceVolume", CONFIG_GENERAL_QUALITY_SYMBOL = "ConfigGeneralQuality";

    const int MaxVolume = 5, UsualQuality = 1, BestQuality = 2;

    /// <summary>The volume of the music, from 0 for silence to 5.</summary>
    public int SoundVolumeBGM
    {
        get => Read(CONFIG_SOUND_BGM_SYMBOL, MaxVolume, MaxVolume);
        set => SetVolume(CONFIG_SOUND_BGM_SYMBOL, SoundSystem.OptionVolumeType.BGM, value);
    }

    public int SoundVolumeSE
    {
        get => Read(CONFIG_SOUND_SE_SYMBOL, MaxVolume, MaxVolume);
        set => SetVolume(CONFIG_SOUND_SE_SYMBOL, SoundSystem.OptionVolumeType.SE, value);
    }

    public int SoundVolumeVOICE
    {
        get => Read(CONFIG_SOUND_VOICE_SYMBOL, MaxVolume, MaxVolume);
        set => SetVolume(CONFIG_SOUND_VOICE_SYMBOL, SoundSystem.OptionVolumeType.VOICE, value);
    }

    /// <summary>The graphics quality: 0 for low, 1 for medium, 2 for high.</summary>
    public int GeneralQuality
    {
        get => Read(CONFIG_GENERAL_QUALITY_SYMBOL, UsualQuality, BestQuality);
        set
        {
            KeyValueStore.Shared.Set(CONFIG_GENERAL_QUALITY_SYMBOL, value);
            GameData.Current?.SetQualityNo(value, bForce: false);
        }
    }

    public void UpdateSoundVolueFromOptionParameter()
    {
        if (SoundSystem.Current is not { } sounds) return;
        sounds.SetOptionVolume(SoundSystem.OptionVolumeType.BGM, SoundVolumeBGM);
        sounds.SetOptionVolume(SoundSystem.OptionVolumeType.SE, SoundVolumeSE);
        sounds.SetOptionVolume(SoundSystem.OptionVolumeType.VOICE, SoundVolumeVOICE);
    }

    /// <summary>Reads an integer from the settings file, and clamps it to the valid range, because the file can be edited by hand.</summary>
    static int Read(string key, int defaultValue, int max) => Math.Clamp(KeyValueStore.Shared.GetInt(key, defaultValue), 0, max);

    static void SetVolume(string key, SoundSystem.OptionVolumeType kind, int value)
    {
        KeyValueStore.Shared.Set(key, value);
        SoundSystem.Current?.SetOptionVolume(kind, value);
    }
}
