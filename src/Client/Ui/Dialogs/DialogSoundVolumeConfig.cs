using Quorlane.Client.Sound;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>The dialog for the volume of music, effects or voices. The player hears each change at once.</summary>
public sealed class DialogSoundVolumeConfig : Modal<int[]>
{
    const int MaxVolume = 5;

    GameConfig.Kind mode_;
    int volume_;

    public Label targetVolume_ { get; set; } = null!;
    public Slider targetVolumeBar_ { get; set; } = null!;

    protected override int[] BackAnswer => [1, volume_];

    /// <param name="arg_mode">The volume to change, as a <see cref="GameConfig.Kind"/>.</param>
    /// <returns>The id of the button that closed the dialog, followed by the chosen volume.</returns>
    public static Promise<int[]> Open(int arg_mode, int arg_vol) =>
        Open<DialogSoundVolumeConfig>("System/DialogSoundVolumeConfig", dialog => dialog.DoOpen((GameConfig.Kind)arg_mode, arg_vol));

    /// <summary>Called when the player moves the slider.</summary>
    public void OnChangeValue(float value)
    {
        if ((int)value == volume_) return;
        SetVolume((int)value);
        PlaySample();
    }

    public void OnAddValue(int _val)
    {
        SetVolume(Math.Clamp(volume_ + _val, 0, MaxVolume));
        if (mode_ == GameConfig.Kind.SOUND_VOICE) PlaySample();
        SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
    }

    public void OnButtonClick(int buttonId) => Close([buttonId, volume_]);

    void DoOpen(GameConfig.Kind mode, int volume)
    {
        mode_ = mode;
        volume_ = volume;
        Show();
    }

    void SetVolume(int volume)
    {
        volume_ = volume;
        Show();
        var options = GameOption.Instance;
        if (mode_ == GameConfig.Kind.SOUND_BGM) options.SoundVolumeBGM = volume;
        else if (mode_ == GameConfig.Kind.SOUND_SE) options.SoundVolumeSE = volume;
        else options.SoundVolumeVOICE = volume;
    }

    void PlaySample()
    {
        if (mode_ == GameConfig.Kind.SOUND_SE) SoundSystem.Instance.PlaySe("SE_SYS_DECIDE");
        if (mode_ == GameConfig.Kind.SOUND_VOICE) SoundSystem.Instance.PlayVoice("VO_090_AI_02");
    }

    void Show()
    {
        targetVolume_.Text = $"{volume_}";
        targetVolumeBar_.Value = volume_;
    }
}
