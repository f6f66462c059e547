using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Sounds load, play and end.</summary>
static class SoundCommands
{
    public static IEnumerable<Receiver> Receivers =>
    [
        SOUND__LOAD.To(bank => SoundSystem.Instance.RequestLoadBank(bank, true)),
        SOUND__LOAD_BANK_FOR_CHARACTER_VOICE.To(creature => SoundSystem.Instance.RequestLoadBankForCharacterVoice(creature, true)),
        SOUND__ALL_CLEAR_BANK.To(banks => Array.ForEach(banks, SoundSystem.Instance.DestroyBank)),
        SOUND__CLEAR_BANK.To(bank => SoundSystem.Instance.DestroyBank(bank)),
        SOUND__PLAY_SE.To(key =>
        {
            if (key.StartsWith("VO", StringComparison.Ordinal)) SoundSystem.Instance.PlayVoice(key);
            else if (key.StartsWith("SE", StringComparison.Ordinal)) SoundSystem.Instance.PlaySe(key);
        }),
        SOUND__PLAY_BGM.To((key, channel, fade) => SoundSystem.Instance.PlayBgm(key, channel, 1, fade)),
        SOUND__STOP_BGM.To((channel, fade) => SoundSystem.Instance.StopBgmFromNative(channel, fade)),
        SOUND__PAUSE.To(_ => { }),
        SOUND__UNPAUSE.To(_ => { }),
        SOUND__SET_VOLUME.To(_ => { }),
        SOUND__CHECK_LOAD_DATA.To(bank => ToNativeController.Instance.MakeCommand_SoundLoadFinished(bank)),
    ];
}
