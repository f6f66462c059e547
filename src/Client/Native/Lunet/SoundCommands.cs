/*
 * Passes the game core's sound commands to SoundSystem, which loads banks and plays voices,
 * effects and music. The receivers hold no state of their own. SOUND__CHECK_LOAD_DATA is the one
 * command that is answered, through ToNativeController.
 */
using Quorlane.Client.Native;
using Quorlane.Client.Sound;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for sounds and music.</summary>
static class SoundCommands
{
    /// <summary>
    /// The pause and volume entries accept one value and ignore it, which keeps these commands from
    /// being reported as unknown.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        SOUND__LOAD.To(bank => SoundSystem.Instance.RequestLoadBank(bank, true)),
        SOUND__LOAD_BANK_FOR_CHARACTER_VOICE.To(creature => SoundSystem.Instance.RequestLoadBankForCharacterVoice((dg.creature.Index)creature, true)),
        SOUND__ALL_CLEAR_BANK.To(banks => Array.ForEach(banks, SoundSystem.Instance.DestroyBank)),
        SOUND__CLEAR_BANK.To(bank => SoundSystem.Instance.DestroyBank(bank)),
        SOUND__PLAY_SE.To(key =>
        {
            // The voice test comes first, so a key that passes both tests plays as a voice. A key
            // that passes neither plays nothing.
            if (SoundSystem.IsVoiceSymbol(key)) SoundSystem.Instance.PlayVoice(key);
            else if (SoundSystem.IsSeSymbol(key)) SoundSystem.Instance.PlaySe(key, AudioPlayer.DEFAULT_VOLUME);
        }),
        SOUND__PLAY_BGM.To((key, channel, fade) => SoundSystem.Instance.PlayBgm(key, channel, fade)),
        SOUND__STOP_BGM.To((channel, fade) => SoundSystem.Instance.StopBgm(channel, fade)),
        SOUND__PAUSE.To(_ => { }),
        SOUND__UNPAUSE.To(_ => { }),
        SOUND__SET_VOLUME.To(_ => { }),
        SOUND__CHECK_LOAD_DATA.To(bank => ToNativeController.Instance.MakeCommand_SoundLoadFinished(bank)),
    ];
}
