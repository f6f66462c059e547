using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>
/// A shot of the camera, told like one of a film: whom it shows, how large and from where. So it fits whoever acts, small or great, and
/// any screen. Two numbers are those at its beginning and at its end.
/// </summary>
[Word("Shot")]
public sealed class TimelineShotPlayableAsset : TimelineQelBasePlayableAsset<TimelineShotPlayableBehaviour>
{
    /// <summary>An actor's symbol, or the beginning of several; or more than one of these.</summary>
    public string Of { get; set; } = "ENEMY_01";

    /// <summary>The part of the picture that the figure fills, at its width or height; more than 1 for a face.</summary>
    public Vector2 Size { get; set; } = new(0.7f);

    /// <summary>What is in the middle of the picture, from the soles at 0 to the crown at 1.</summary>
    public Vector2 Aim { get; set; } = new(0.5f);

    /// <summary>Degrees that the camera stands to the side of the figure, and above it.</summary>
    public Vector2 Side { get; set; }
    public Vector2 Rise { get; set; } = new(10);

    /// <summary>Degrees that the camera leans.</summary>
    public Vector2 Lean { get; set; }

    /// <summary>Degrees from the lower to the upper edge: few flatten the picture, many throw it open.</summary>
    public float Lens { get; set; } = 36;

    /// <summary>Metres by which a blow at the beginning shakes it.</summary>
    public float Shake { get; set; }
    public Ease Ease { get; set; } = Ease.InOutSine;
}

public sealed class TimelineShotPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineShotPlayableAsset>
{
    const float ShakeTime = 0.5f, ShakeSpeed = 70, MinDistance = 0.5f;

    /// <summary>Metres beside the figure in which no wall shall stand either, and between two looks there.</summary>
    const float Margin = 1.2f, Stride = 0.4f;

    Box? room;

    protected override void OnPlay()
    {
        CharacterModel[] shown = [.. Asset.Of.Split(' ').SelectMany(CutsceneSystem.Instance.FindActors).Select(actor => actor.Model)];
        room = shown.Select(LentActor.RoomOf).Aggregate((Box?)null, (all, next) => all + next ?? next);
        // Friends would look out from behind whoever the shot is about.
        foreach (var (symbol, friend) in CutsceneSystem.Instance.FindActors("PLAYER_"))
            if (symbol != "PLAYER_01") friend.SetProductionVisibleOff(!shown.Contains(friend));
        if (room is not { } box || Target?.Get<Camera>() is not { } camera) return;
        // A foe between the camera and the figure would hide it. Those beside and behind it stay.
        var toCamera = Vector3.Normalize((Look(camera, box, 0) - box.Center) with { Y = 0 });
        foreach (var (_, foe) in CutsceneSystem.Instance.FindActors("ENEMY_"))
            foe.SetProductionVisibleOff(!shown.Contains(foe) && Vector3.Dot(LentActor.RoomOf(foe).Center - box.Center, toCamera) > MinDistance);
        (CutsceneSystem.Instance.ProductionMap as NodeRenderMapModel)?.PutWallsAside(
            from way in (float[])[0, 0.5f, 1]
            let eye = Look(camera, box, way)
            from at in Enumerable.Range(0, (int)((box.Size.X + 2 * Margin) / Stride) + 1)
            select (new Vector3(box.Min.X - Margin + at * Stride, 0, box.Max.Z), eye));
    }

    protected override void Process(float time, float weight)
    {
        if (room is not { } box || Target?.Get<Camera>() is not { } camera) return;
        Look(camera, box, Asset.Ease.At(Clip.Length > 0 ? time / Clip.Length : 1));
        camera.Object.Position += Tremble(time);
    }

    /// <summary>Turns the camera to the figure, and answers where it stands.</summary>
    /// <param name="way">The part of the shot that is over.</param>
    Vector3 Look(Camera camera, Box box, float way)
    {
        float size = At(Asset.Size), side = float.DegreesToRadians(At(Asset.Side)), rise = float.DegreesToRadians(At(Asset.Rise));
        float slope = MathF.Tan(float.DegreesToRadians(Asset.Lens) / 2), aspect = camera.Pixels.X / camera.Pixels.Y;
        float across = Seen(box.Size.X, box.Size.Z, side);
        float along = Seen(box.Size.Z, box.Size.X, side);
        float distance = MathF.Max(Seen(box.Size.Y, along, rise), across / aspect) / (2 * slope * size);
        var aim = box.Center with { Y = float.Lerp(box.Min.Y, box.Max.Y, At(Asset.Aim)) };
        var toCamera = new Vector3(MathF.Sin(side) * MathF.Cos(rise), MathF.Sin(rise), MathF.Cos(side) * MathF.Cos(rise));
        camera.FieldOfView = Asset.Lens;
        camera.Object.Rotation = Turn.Toward(-toCamera) * Turn.Degrees(new(0, 0, At(Asset.Lean)));
        return camera.Object.Position = aim + toCamera * MathF.Max(distance, along / 2 + MinDistance);

        float At(Vector2 span) => float.Lerp(span.X, span.Y, way);
    }

    /// <summary>How broad something looks that is turned.</summary>
    static float Seen(float broad, float deep, float turn) => broad * MathF.Abs(MathF.Cos(turn)) + deep * MathF.Abs(MathF.Sin(turn));

    Vector3 Tremble(float time)
    {
        float left = Asset.Shake * MathF.Max(0, 1 - time / ShakeTime);
        return new(MathF.Sin(time * ShakeSpeed) * left, MathF.Cos(time * ShakeSpeed * 0.8f) * left, 0);
    }
}
