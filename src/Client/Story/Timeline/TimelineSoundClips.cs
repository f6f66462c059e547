using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Story;

/// <summary>A sound effect. It goes on after the clip, and fades when the cut-scene ends.</summary>
[Word("Sound")]
public sealed class TimelineQelSoundPlayableAsset : TimelineQelBasePlayableAsset<TimelineQelSoundPlayableBehaviour>
{
    public string PlaySE { get; set; } = "";
}

/// <summary>Runs a function of the staging script.</summary>
[Word("Event")]
public sealed class TimelineQelEventPlayableAsset : TimelineQelBasePlayableAsset<TimelineQelEventPlayableBehaviour>
{
    /// <summary>Its name without "EffectFunction_".</summary>
    public string Command { get; set; } = "";
}

/// <summary>What somebody great says on appearing.</summary>
[Word("BossVoice")]
public sealed class TimelineCharacterSoundEventPlayBossVoiceAppearancePlayableAsset
    : TimelineQelBasePlayableAsset<TimelineCharacterSoundEventPlayBossVoiceAppearancePlayableBehaviour>;

/// <summary>And on leaving.</summary>
[Word("BossFarewell")]
public sealed class TimelineCharacterSoundEventPlayBossVoiceExitPlayableAsset
    : TimelineQelBasePlayableAsset<TimelineCharacterSoundEventPlayBossVoiceExitPlayableBehaviour>;

public sealed class TimelineQelSoundPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineQelSoundPlayableAsset>
{
    const float FadeOut = 0.3f;

    protected override void OnPlay()
    {
        // The one that the cut-scene has begun with sounds already.
        if (SoundSystem.Current is { } system && !system.IsPlaySeStartCallback(Asset.PlaySE)) system.PlaySe(Asset.PlaySE);
    }

    protected override void OnGraphStop() => SoundSystem.Current?.StopSe(Asset.PlaySE, FadeOut);
}

public sealed class TimelineQelEventPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineQelEventPlayableAsset>
{
    protected override void OnPlay() => BMEffect.ExecuteProductionScript(Asset.Command);
}

/// <summary>One of the two things that a boss says. Many say nothing.</summary>
public abstract class TimelineCharacterSoundEventPlayBossVoiceBasePlayableBehaviour(int voice) : TimelineQelBasePlayableBehaviour
{
    protected override void OnPlay()
    {
        foreach (var (_, actor) in Actors)
        {
            if (actor.CreatureIndex == 0) continue;
            var data = GameData.Instance;
            var set = data.GetVoiceSetDataInfo((dg.voice.set.Index)data.ReadCreatureDataInfo(actor.CreatureIndex).VoiceSet);
            if (set?.BossVoice[voice] is not { } sound || data.GetSoundDataInfo((dg.sound.Index)sound) is not { } said) continue;
            SoundSystem.Current?.PlayVoice(Words.Plain(new((MESSAGE_MD_DATABASE_ASCII_SOUND)said.SymbolId)));
        }
    }
}

public sealed class TimelineCharacterSoundEventPlayBossVoiceAppearancePlayableBehaviour() : TimelineCharacterSoundEventPlayBossVoiceBasePlayableBehaviour(0);
public sealed class TimelineCharacterSoundEventPlayBossVoiceExitPlayableBehaviour() : TimelineCharacterSoundEventPlayBossVoiceBasePlayableBehaviour(1);
