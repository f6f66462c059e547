using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;

namespace Quorlane.Client.Story;

/// <summary>A track that plays an effect. The track's group has the name of the effect. If the track is in no group, the track itself has this name.</summary>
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

/// <summary>Shows the effect of the track from the beginning of the clip to its end.</summary>
[Word("Effect")]
public sealed class TimelineParticleEffectPlayableAsset : TimelineAttachedEffectPlayableAsset<TimelineParticleEffectPlayableBehaviour>;

/// <summary>Starts the effect of the track. It goes on after the clip, until it ends by itself or another clip ends it.</summary>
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

/// <summary>The actor and the bone that the effect follows. If one is empty, the effect stays in its place.</summary>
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
        var asset = (IAttachesEffect)Clip.Asset;
        string symbol = asset.AttachCharacterSymbol, bone = asset.BoneName;
        bool isAttached = symbol != "" && bone != "";
        if (isAttached && CutsceneSystem.Current?.FindProductionCharacterModel(symbol) is { } actor)
        {
            var target = actor.GetBoneTransform(bone) ?? actor.GetBoneTransform("PG_root") ?? actor.ModelObject;
            // Use the position that the actor gives for the bone. For a hand that holds a weapon, this is a point on the weapon.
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
