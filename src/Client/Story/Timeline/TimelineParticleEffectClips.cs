using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Story;

/// <summary>A track with an effect of its own, which it has from the moment that the cut-scene is bound. Its group, or else the track, has the effect's name.</summary>
[Word("Effects")]
public sealed class TimelineParticleEffectPlayableTrackAsset : PlayableTrack
{
    [NotAuthored] public BMEffect? Effect { get; private set; }

    public void BindCutscene(Vector3 at)
    {
        Effect = BMEffect.Create(Group?.Name ?? Name, at, Vector3.Zero);
        Effect.SetAutoDestroy(false);
        Effect.SetPosition(at with { Y = 0 });
    }

    public void UnbindCutscene()
    {
        Frame.Destroy(Effect);
        Effect = null;
    }
}

/// <summary>The track's effect as long as the clip lasts.</summary>
[Word("Effect")]
public sealed class TimelineParticleEffectPlayableAsset : TimelineAttachedEffectPlayableAsset<TimelineParticleEffectPlayableBehaviour>;

/// <summary>It begins, and goes on until it ends by itself or by a clip.</summary>
[Word("EffectStart")]
public sealed class TimelineParticleEffectStartPlayableAsset : TimelineAttachedEffectPlayableAsset<TimelineParticleEffectStartPlayableBehaviour>;
[Word("EffectEnd")]
public sealed class TimelineParticleEffectEndPlayableAsset : TimelineQelBasePlayableAsset<TimelineParticleEffectEndPlayableBehaviour>;

public abstract class TimelineAttachedEffectPlayableAsset<T> : TimelineQelBasePlayableAsset<T>, IAttachesEffect
    where T : TimelineQelBasePlayableBehaviour, new()
{
    public string AttachCharacterSymbol { get; set; } = "";
    public string BoneName { get; set; } = "";
}

/// <summary>Whom and which bone the effect follows. Without both it stays in the middle of the stage.</summary>
interface IAttachesEffect
{
    string AttachCharacterSymbol { get; }
    string BoneName { get; }
}

public class TimelineParticleEffectStartPlayableBehaviour : TimelineQelBasePlayableBehaviour
{
    protected BMEffect? Effect => (Track as TimelineParticleEffectPlayableTrackAsset)?.Effect;

    protected override void OnPlay()
    {
        if (Effect is not { } effect) return;
        var (symbol, bone) = ((IAttachesEffect)Clip.Asset is var to) ? (to.AttachCharacterSymbol, to.BoneName) : default;
        if (symbol != "" && bone != "" && CutsceneSystem.Current?.FindProductionCharacterModel(symbol) is { } actor)
        {
            var target = actor.GetBoneTransform(bone) ?? actor.GetBoneTransform("PG_root") ?? actor.ModelObject;
            // Weapons and the like reach farther than the bone that holds them.
            effect.AttachBoneObject(target, target.FromWorld(actor.GetBonePosition(bone)));
        }
        effect.StartEffect();
    }
}

public sealed class TimelineParticleEffectPlayableBehaviour : TimelineParticleEffectStartPlayableBehaviour
{
    protected override void OnPause() => Effect?.Retire();
}

public sealed class TimelineParticleEffectEndPlayableBehaviour : TimelineQelBasePlayableBehaviour
{
    protected override void OnPlay() => (Track as TimelineParticleEffectPlayableTrackAsset)?.Effect?.Retire();
}
