using System.Numerics;

namespace Quorlane.Client.Graphics;

// What covers a figure. In a fight with a boss, nobody is lost behind somebody big.
public sealed partial class CharacterModel
{
    /// <summary>The width of a shadow from which somebody hides others.</summary>
    const float BigSize = 1.25f;
    /// <summary>Limbs and tools that reach farther catch no touch.</summary>
    const float BigReach = 1.5f, Reach = 0.35f;
    const float OCCLUSION_ALPHA_VALUE = 0.5f;
    /// <summary>Cells between somebody and whoever hides him.</summary>
    const int Near = 2;

    /// <summary>The part of somebody's height up to which others may hide him.</summary>
    const float Chest = 0.75f;

    /// <summary>On the canvas, around the room that somebody takes up and around what one sees of him. The picture may move below a finger, and nobody stands quite still.</summary>
    const float FingerRoom = 20, SightRoom = 30;

    static readonly List<CharacterModel> bigOnes = [];

    public bool BigMonster { get; }

    public override void LastUpdate()
    {
        if (BigMonster || bigOnes.Count == 0 || !IsVisibled || lunet.SceneObjectManager.Instance.IsCutSceneProduction) return;
        if (MainCamera.Current is not { } camera || camera.CameraAnimationCtrl.IsPlaying || camera.GetCameraMode() != MainCamera.CameraMode.CAMERA_MODE_BOSS) return;
        var from = TransformObject.WorldPosition;
        var eye = camera.GetMainCameraEye();
        var (low, high) = OnCanvas;
        var chest = Vector2.Lerp(low, high, Chest);
        foreach (var big in bigOnes)
        {
            // Whoever reaches up from below the floor is in nobody's way.
            var place = big.TransformObject.WorldPosition;
            if (place.Y >= 0 && GetCoordDistance(from, place) <= Near && Vector3.Distance(place, eye) < Vector3.Distance(from, eye) && big.Covers(chest))
                big.SetOcclusionAlpha(OCCLUSION_ALPHA_VALUE);
        }
    }

    /// <summary>Whether a finger there means it. The ground that one sees beside a monster is not his, and somebody big is easily met.</summary>
    public bool IsTouched(Vector2 onCanvas) => Covers(onCanvas, FingerRoom) && (!IsMonster || Shows(onCanvas, BigMonster ? 0 : SightRoom));

    /// <summary>All its corners on the canvas, in the picture with this number.</summary>
    Vector2[] outline = [];
    int drawnAt;

    /// <summary>Whether it is seen there as it stands now, or so near.</summary>
    bool Shows(Vector2 onCanvas, float room)
    {
        if (drawnAt != Clock.Frame) outline = [.. from part in ModelObject.GetBelow<MeshRenderer>() from corner in part.Corners select MainCamera.Instance.OnCanvas(corner)];
        drawnAt = Clock.Frame;
        var ways = outline.Select(corner => corner - onCanvas);
        if (ways.Any(way => way.Length() < room)) return true;
        // Whoever stands outside of a crowd has all of it on one side.
        float[] directions = [.. ways.Select(way => MathF.Atan2(way.Y, way.X)).Order()];
        return directions.Length > 0 && directions.Zip(directions.Skip(1).Append(directions[0] + MathF.Tau), (one, next) => next - one).Max() < MathF.PI;
    }

    /// <summary>How many steps it is from one place to another.</summary>
    public static int GetCoordDistance(Vector3 src0, Vector3 src1) =>
        (int)MathF.Max(MathF.Abs(MathF.Floor(src0.X) - MathF.Floor(src1.X)), MathF.Abs(MathF.Floor(src0.Z) - MathF.Floor(src1.Z)));
}
