using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Story;

/// <summary>A camera shot. If a property has two numbers, they are for the beginning and the end of the shot.</summary>
[Word("Shot")]
public sealed class TimelineShotPlayableAsset : TimelineQelBasePlayableAsset<TimelineShotPlayableBehaviour>
{
    /// <summary>The symbols of the shown actors, separated by spaces. "ENEMY_" stands for all symbols that begin with it.</summary>
    public string Of { get; set; } = "ENEMY_01";

    /// <summary>The share of the screen that the actors fill, at the beginning (X) and the end (Y) of the shot. Above 1, they do not fit.</summary>
    public Vector2 Size { get; set; } = new(0.7f);

    /// <summary>The height at which the camera looks, at the beginning (X) and the end (Y) of the shot: 0 for the actors' feet, 1 for their heads.</summary>
    public Vector2 Aim { get; set; } = new(0.5f);

    /// <summary>The horizontal angle of the camera in degrees, at the beginning (X) and the end (Y) of the shot. 0 shows the actors from the front.</summary>
    public Vector2 Side { get; set; }
    /// <summary>The angle in degrees at which the camera looks down on the actors, at the beginning (X) and the end (Y) of the shot.</summary>
    public Vector2 Rise { get; set; } = new(10);

    /// <summary>How far the camera is tilted to one side in degrees, at the beginning (X) and the end (Y) of the shot.</summary>
    public Vector2 Lean { get; set; }

    /// <summary>The vertical field of view in degrees. A small angle makes the scene look flat, and a large one makes it look deep.</summary>
    public float Lens { get; set; } = 36;

    /// <summary>How far the camera shakes at the beginning of the shot, in metres.</summary>
    public float Shake { get; set; }
    public Ease Ease { get; set; } = Ease.InOutSine;
}

public sealed class TimelineShotPlayableBehaviour : TimelineQelBasePlayableBehaviour<TimelineShotPlayableAsset>
{
    const float ShakeTime = 0.5f, ShakeSpeed = 70, MinDistance = 0.5f;

    /// <summary>Walls must not hide the actors, nor the ground up to this many metres beside them.</summary>
    const float VisibleMargin = 1.2f;
    /// <summary>The distance in metres between the points that are tested for walls in front of the actors.</summary>
    const float TestDistance = 0.4f;

    Box? actorsBox;

    protected override void OnPlay()
    {
        // Asset.Of lists the names of the actors in the shot, such as "PLAYER_01 ENEMY_01".
        CharacterModel[] shown = [.. Asset.Of.Split(' ').SelectMany(CutsceneSystem.Instance.FindActors).Select(actor => actor.Model)];
        actorsBox = BoxAround(shown);
        // Hide the companions, unless they belong to the shot. Otherwise, they would be visible behind the actor.
        foreach (var (symbol, friend) in CutsceneSystem.Instance.FindActors("PLAYER_"))
        {
            bool isLeader = symbol == "PLAYER_01";
            bool isHidden = !shown.Contains(friend);
            if (!isLeader) SetHidden(friend, isHidden);
        }
        if (actorsBox is not { } box || Target?.Get<Camera>() is not { } camera) return;
        HideFoesInFront(shown, camera, box);
        HideWallsInFront(camera, box);
    }

    /// <summary>Returns the box around all these actors; null if there are none.</summary>
    static Box? BoxAround(CharacterModel[] shown)
    {
        Box? boxAroundAll = null;
        foreach (var actor in shown)
        {
            var bounds = LentActor.BoundsOf(actor);
            boxAroundAll = boxAroundAll is { } box ? box + bounds : bounds;
        }
        return boxAroundAll;
    }

    /// <summary>Hides foes that stand between the camera and the actors. Foes beside and behind them stay visible.</summary>
    void HideFoesInFront(CharacterModel[] shown, Camera camera, Box box)
    {
        var cameraPosition = MoveCamera(camera, box, moment: 0);
        var toCamera = Vector3.Normalize((cameraPosition - box.Center) with { Y = 0 });
        foreach (var (_, foe) in CutsceneSystem.Instance.FindActors("ENEMY_"))
        {
            var fromActorsToFoe = LentActor.BoundsOf(foe).Center - box.Center;
            // How many metres the foe is closer to the camera than the actors.
            float lead = Vector3.Dot(fromActorsToFoe, toCamera);
            bool isHidden = lead > MinDistance && !shown.Contains(foe);
            SetHidden(foe, isHidden);
        }
    }

    static void SetHidden(CharacterModel character, bool isHidden) => character.SetProductionVisibleOff(isHidden);

    /// <summary>Lowers the walls that would hide the actors at the beginning, in the middle or at the end of the shot.</summary>
    void HideWallsInFront(Camera camera, Box box)
    {
        (CutsceneSystem.Instance.ProductionMap as NodeRenderMapModel)?.LowerWallsBetween(LinesOfSight());

        IEnumerable<(Vector3 Ground, Vector3 Camera)> LinesOfSight()
        {
            // The box encloses all actors of the shot. Its edge at Max.Z is in front of them.
            float frontEdge = box.Max.Z;
            float left = box.Min.X - VisibleMargin;
            float width = box.Size.X + 2 * VisibleMargin;
            int pointCount = (int)(width / TestDistance) + 1;
            float[] moments = [0, 0.5f, 1];
            foreach (float moment in moments)
            {
                // Move the camera to its place at this moment of the shot, only to learn the position. The running shot places the camera anew in each frame.
                var cameraPosition = MoveCamera(camera, box, moment);
                for (int i = 0; i < pointCount; i++) yield return (new(left + i * TestDistance, 0, frontEdge), cameraPosition);
            }
        }
    }

    protected override void Process(float time, float weight)
    {
        if (actorsBox is not { } box || Target?.Get<Camera>() is not { } camera) return;
        MoveCamera(camera, box, Asset.Ease.At(Clip.Length > 0 ? time / Clip.Length : 1));
        camera.Object.Position += ShakeAt(time);
    }

    /// <summary>Places the camera for a moment of the shot, and returns its position.</summary>
    /// <param name="moment">0 at the beginning of the shot, 1 at its end.</param>
    Vector3 MoveCamera(Camera camera, Box box, float moment)
    {
        float side = float.DegreesToRadians(ValueNow(Asset.Side));
        float rise = float.DegreesToRadians(ValueNow(Asset.Rise));
        var (width, height, depth) = SizeFromCamera(box.Size, side, rise);
        float distance = DistanceToFill(share: ValueNow(Asset.Size), width, height, camera);
        var aim = box.Center with { Y = float.Lerp(box.Min.Y, box.Max.Y, ValueNow(Asset.Aim)) };
        var toCamera = new Vector3(MathF.Sin(side) * MathF.Cos(rise), MathF.Sin(rise), MathF.Cos(side) * MathF.Cos(rise));
        camera.FieldOfView = Asset.Lens;
        camera.Object.Rotation = Turn.Toward(-toCamera) * Turn.Degrees(new(0, 0, ValueNow(Asset.Lean)));
        // Keep the camera outside the box around the actors, even if the shot is very close.
        float closestDistance = depth / 2 + MinDistance;
        camera.Object.Position = aim + toCamera * MathF.Max(distance, closestDistance);
        return camera.Object.Position;

        float ValueNow(Vector2 startAndEnd) => float.Lerp(startAndEnd.X, startAndEnd.Y, moment);
    }

    /// <summary>Returns the distance at which something of the given size fills this share of the screen.</summary>
    float DistanceToFill(float share, float width, float height, Camera camera)
    {
        float aspect = camera.Pixels.X / camera.Pixels.Y;
        // The height of the area that the camera sees at a distance of one metre.
        float heightPerMetre = 2 * MathF.Tan(float.DegreesToRadians(Asset.Lens) / 2);
        return MathF.Max(height, width / aspect) / (heightPerMetre * share);
    }

    /// <summary>Returns how large a box looks to a camera with these angles in radians.</summary>
    static (float Width, float Height, float Depth) SizeFromCamera(Vector3 size, float side, float rise)
    {
        float width = SizeWhenTurned(size.X, size.Z, side);
        float depth = SizeWhenTurned(size.Z, size.X, side);
        float height = SizeWhenTurned(size.Y, depth, rise);
        return (width, height, depth);
    }

    /// <summary>Returns how wide a box looks when it is turned by this angle in radians.</summary>
    static float SizeWhenTurned(float size, float depth, float angle) => size * MathF.Abs(MathF.Cos(angle)) + depth * MathF.Abs(MathF.Sin(angle));

    Vector3 ShakeAt(float time)
    {
        float strength = Asset.Shake * MathF.Max(0, 1 - time / ShakeTime);
        return new(MathF.Sin(time * ShakeSpeed) * strength, MathF.Cos(time * ShakeSpeed * 0.8f) * strength, 0);
    }
}
