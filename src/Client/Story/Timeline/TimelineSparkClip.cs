using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>Shows an effect on each of the actors. The effect ends by itself.</summary>
[Word("Spark")]
public sealed class TimelineSparkPlayableAsset : TimelineQelBasePlayableAsset<TimelineSparkPlayableBehaviour>
{
    /// <summary>The name of a row in effects.tsv.</summary>
    public string Effect { get; set; } = "";
    public float Size { get; set; } = 1;
}

public sealed class TimelineSparkPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineSparkPlayableAsset>
{
    readonly List<BMEffect> sparks = [];

    protected override void OnPlay()
    {
        foreach (var (_, actor) in Actors)
        {
            var spark = BMEffect.Create(Asset.Effect, actor.TransformObject.WorldPosition, Vector3.Zero);
            // Place the effect on the actor's body.
            spark.SetMasterAttachOrAppearCharacterModelForDefaultParameter(actor);
            spark.SetScale(Asset.Size, Asset.Size, Asset.Size);
            spark.StartEffect();
            sparks.Add(spark);
        }
    }

    /// <summary>Ends the effects that would go on after the cut-scene.</summary>
    protected override void OnGraphStop() => sparks.ForEach(spark => spark.Retire());
}
