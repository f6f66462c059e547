using System.Numerics;

namespace Quorlane.Client.Graphics;

// Touches on figures, and big monsters that become transparent while they hide another figure in a boss fight.
public sealed partial class CharacterModel
{
    /// <summary>A figure counts as big if the longer side of its shadow has at least this length, in metres.</summary>
    const float MinBigShadow = 1.25f;
    /// <summary>How far from its middle a big monster reacts to touches, in metres. Limbs that extend farther do not react.</summary>
    const float MaxReachOfBig = 1.5f;
    /// <summary>How far from its middle a small monster reacts to touches, in metres.</summary>
    const float MaxReach = 0.35f;
    const float OCCLUSION_ALPHA_VALUE = 0.5f;
    /// <summary>A big monster only becomes transparent to show figures that are at most this many cells away from it.</summary>
    const int MaxHidingDistance = 2;

    /// <summary>The height of the point that must stay visible, from 0 for the figure's feet to 1 for the top of its head.</summary>
    const float ChestHeight = 0.75f;

    /// <summary>How far outside the rectangle around a figure a tap may be, in units of the canvas. Figures move, so they are hard to hit.</summary>
    const float MaxTapDistanceToBody = 20;

    /// <summary>How far outside the visible shape of a small monster a tap may be, in units of the canvas.</summary>
    const float MaxTapDistanceToShape = 30;

    static readonly List<CharacterModel> bigFigures = [];

    public bool BigMonster { get; }

    public override void LastUpdate()
    {
        bool canBeHidden = !BigMonster && IsVisibled && bigFigures.Count > 0;
        if (!canBeHidden || lunet.SceneObjectManager.Instance.IsCutSceneProduction) return;
        if (MainCamera.Current is not { } camera || camera.CameraAnimationCtrl.IsPlaying) return;
        bool isBossFight = camera.GetCameraMode() == MainCamera.CameraMode.CAMERA_MODE_BOSS;
        if (!isBossFight) return;
        var eye = camera.GetMainCameraEye();
        // Go from the lower left corner of the rectangle around the figure up to the chest, and to the right by the same share.
        var (lowerLeft, upperRight) = BoundsOnCanvas;
        var chest = Vector2.Lerp(lowerLeft, upperRight, ChestHeight);
        foreach (var big in bigFigures)
            if (IsHiddenBy(big, chest, eye)) big.SetOcclusionAlpha(OCCLUSION_ALPHA_VALUE);
    }

    /// <param name="chest">The point of this figure on the canvas that must stay visible.</param>
    /// <param name="eye">The position of the camera.</param>
    bool IsHiddenBy(CharacterModel big, Vector2 chest, Vector3 eye)
    {
        var place = TransformObject.WorldPosition;
        var bigPlace = big.TransformObject.WorldPosition;
        // Monsters that stand below the floor and reach up from there hide no figure.
        if (bigPlace.Y < 0) return false;
        bool isInFront = Vector3.Distance(bigPlace, eye) < Vector3.Distance(place, eye);
        bool isClose = GetCoordDistance(place, bigPlace) <= MaxHidingDistance;
        return isInFront && isClose && big.Covers(chest);
    }

    /// <summary>Returns whether a tap is meant for the figure. Monsters need a more exact tap, so that the ground beside them can be tapped, too.</summary>
    public bool IsTouched(Vector2 onCanvas)
    {
        if (!Covers(onCanvas, MaxTapDistanceToBody)) return false;
        return !IsMonster || IsOnShape(onCanvas, BigMonster ? 0 : MaxTapDistanceToShape);
    }

    /// <summary>The positions of the model's vertices on the canvas, calculated in the frame with the number verticesFrame.</summary>
    Vector2[] vertices = [];
    int verticesFrame;

    /// <summary>Returns whether a point of the canvas lies on the visible shape of the model, or very close to it.</summary>
    bool IsOnShape(Vector2 onCanvas, float maxDistance)
    {
        UpdateVertices();
        var toVertices = vertices.Select(vertex => vertex - onCanvas);
        return toVertices.Any(toVertex => toVertex.Length() < maxDistance) || AreAllAround(toVertices);
    }

    void UpdateVertices()
    {
        // Calculate the positions only once per frame, because several touches can ask for them.
        if (verticesFrame == Clock.Frame) return;
        var worldVertices = ModelObject.GetBelow<MeshRenderer>().SelectMany(part => part.Corners);
        vertices = [.. worldVertices.Select(vertex => MainCamera.Instance.OnCanvas(vertex))];
        verticesFrame = Clock.Frame;
    }

    /// <summary>Returns whether the directions point to all sides: each gap between neighbouring directions must be smaller than 180 degrees.</summary>
    static bool AreAllAround(IEnumerable<Vector2> directions)
    {
        float[] angles = [.. directions.Select(direction => MathF.Atan2(direction.Y, direction.X)).Order()];
        if (angles.Length == 0) return false;
        // After the last angle comes the first one again, a full turn later.
        var nextAngles = angles.Skip(1).Append(angles[0] + MathF.Tau);
        return angles.Zip(nextAngles, (angle, next) => next - angle).Max() < MathF.PI;
    }

    /// <summary>Returns how many steps apart the cells of two positions are. A diagonal step counts as one.</summary>
    public static int GetCoordDistance(Vector3 src0, Vector3 src1) =>
        (int)MathF.Max(MathF.Abs(MathF.Floor(src0.X) - MathF.Floor(src1.X)), MathF.Abs(MathF.Floor(src0.Z) - MathF.Floor(src1.Z)));
}
