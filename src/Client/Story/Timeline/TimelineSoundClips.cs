using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>Plays a sound effect. The sound does not stop at the end of the clip, but fades out when the cut-scene ends.</summary>
[Word("Sound")]
public sealed class TimelineQelSoundPlayableAsset : TimelineQelBasePlayableAsset<TimelineQelSoundPlayableBehaviour>
{
    public string PlaySE { get; set; } = "";
}

/// <summary>Calls a script function.</summary>
[Word("Event")]
public sealed class TimelineQelEventPlayableAsset : TimelineQelBasePlayableAsset<TimelineQelEventPlayableBehaviour>
{
    /// <summary>The name of the function without "EffectFunction_" at its beginning.</summary>
    public string Command { get; set; } = "";
}

/// <summary>Plays the voice of a boss who appears.</summary>
[Word("BossVoice")]
public sealed class TimelineCharacterSoundEventPlayBossVoiceAppearancePlayableAsset
    : TimelineQelBasePlayableAsset<TimelineCharacterSoundEventPlayBossVoiceAppearancePlayableBehaviour>;

/// <summary>Plays the voice of a boss who leaves.</summary>
[Word("BossFarewell")]
public sealed class TimelineCharacterSoundEventPlayBossVoiceExitPlayableAsset
    : TimelineQelBasePlayableAsset<TimelineCharacterSoundEventPlayBossVoiceExitPlayableBehaviour>;

public sealed class TimelineQelSoundPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineQelSoundPlayableAsset>
{
    const float FadeOut = 0.3f;

    protected override void OnPlay()
    {
        // Do not play the sound that has started together with the cut-scene, because it is already playing.
        if (SoundSystem.Current is { } system && !system.IsPlaySeStartCallback(Asset.PlaySE)) system.PlaySe(Asset.PlaySE);
    }

    protected override void OnGraphStop() => SoundSystem.Current?.StopSe(Asset.PlaySE, FadeOut);
}

public sealed class TimelineQelEventPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineQelEventPlayableAsset>
{
    protected override void OnPlay() => BMEffect.ExecuteProductionScript(Asset.Command);
}

/// <summary>Plays a voice of a boss, if the boss has it.</summary>
/// <param name="voice">0 for the voice when the boss appears, 1 for the one when the boss leaves.</param>
public abstract class TimelineCharacterSoundEventPlayBossVoiceBasePlayableBehaviour(int voice) : TimelineQelBasePlayableBehaviour
{
    protected override void OnPlay()
    {
        foreach (var (_, actor) in Actors)
        {
            if (actor.CreatureIndex == 0) continue;
            var data = GameData.Instance;
            var creature = data.ReadCreatureDataInfo(actor.CreatureIndex);
            var voiceSet = data.GetVoiceSetDataInfo((dg.voice.set.Index)creature.VoiceSet);
            if (voiceSet == null) continue;
            var sound = data.GetSoundDataInfo((dg.sound.Index)voiceSet.BossVoice[voice]);
            if (sound == null) continue;
            // The names of all sounds are in a table of texts. SymbolId is the id of this sound's name.
            var idOfName = (MESSAGE_MD_DATABASE_ASCII_SOUND)sound.SymbolId;
            string voiceName = Words.Plain(new(idOfName));
            SoundSystem.Current?.PlayVoice(voiceName);
        }
    }
}

public sealed class TimelineCharacterSoundEventPlayBossVoiceAppearancePlayableBehaviour() : TimelineCharacterSoundEventPlayBossVoiceBasePlayableBehaviour(0);
public sealed class TimelineCharacterSoundEventPlayBossVoiceExitPlayableBehaviour() : TimelineCharacterSoundEventPlayBossVoiceBasePlayableBehaviour(1);
