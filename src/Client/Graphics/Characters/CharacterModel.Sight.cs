using System.Numerics;

namespace Quorlane.Client.Graphics;

// Which figures cover others on the screen. In a fight with a boss, big monsters become transparent where they would hide another figure.
public sealed partial class CharacterModel
{
    /// <summary>From this width of its shadow on, in metres, a figure counts as big and can hide others.</summary>
    const float BigSize = 1.25f;
    /// <summary>
    /// How far a monster can be touched from its middle, in metres: a big one, and any other. Limbs and tools that reach farther do not react.
    /// </summary>
    const float BigReach = 1.5f, Reach = 0.35f;
    const float OCCLUSION_ALPHA_VALUE = 0.5f;
    /// <summary>How many cells a figure may stand away from a big monster that becomes transparent for it.</summary>
    const int Near = 2;

    /// <summary>The height of the point that must stay visible, as a share of the figure's height on the screen.</summary>
    const float Chest = 0.75f;

    /// <summary>
    /// How far a finger may miss, in units of the canvas: the box around a figure, and
    /// the visible shape of a monster. Figures and the camera are always moving a little.
    /// </summary>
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
            // Skip monsters that stand below the floor and reach up from there. They hide no figure.
            var place = big.TransformObject.WorldPosition;
            if (place.Y >= 0 && GetCoordDistance(from, place) <= Near && Vector3.Distance(place, eye) < Vector3.Distance(from, eye) && big.Covers(chest))
                big.SetOcclusionAlpha(OCCLUSION_ALPHA_VALUE);
        }
    }

    /// <summary>
    /// Returns whether a finger at this point means the figure. For monsters it must be
    /// close to their visible shape, because the ground beside them can be meant too.
    /// </summary>
    public bool IsTouched(Vector2 onCanvas) => Covers(onCanvas, FingerRoom) && (!IsMonster || Shows(onCanvas, BigMonster ? 0 : SightRoom));

    /// <summary>Where the corners of all parts of the model are on the canvas, as calculated in the frame drawnAt.</summary>
    Vector2[] outline = [];
    int drawnAt;

    /// <summary>Returns whether a point of the canvas lies on the visible shape of the model, or at most this far from one of its corners.</summary>
    bool Shows(Vector2 onCanvas, float room)
    {
        if (drawnAt != Clock.Frame) outline = [.. from part in ModelObject.GetBelow<MeshRenderer>() from corner in part.Corners select MainCamera.Instance.OnCanvas(corner)];
        drawnAt = Clock.Frame;
        var ways = outline.Select(corner => corner - onCanvas);
        if (ways.Any(way => way.Length() < room)) return true;
        // Sort the directions from the point to all corners. A gap of half a turn or more means that the point lies outside the shape.
        float[] directions = [.. ways.Select(way => MathF.Atan2(way.Y, way.X)).Order()];
        return directions.Length > 0 && directions.Zip(directions.Skip(1).Append(directions[0] + MathF.Tau), (one, next) => next - one).Max() < MathF.PI;
    }

    /// <summary>Returns the number of steps between the cells of two places, where a diagonal step counts as one.</summary>
    public static int GetCoordDistance(Vector3 src0, Vector3 src1) =>
        (int)MathF.Max(MathF.Abs(MathF.Floor(src0.X) - MathF.Floor(src1.X)), MathF.Abs(MathF.Floor(src0.Z) - MathF.Floor(src1.Z)));
}
