using System.Numerics;

namespace Quorlane.Client.Graphics;

// What a figure covers, and what covers it. In a fight with a boss, nobody is lost behind somebody big.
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
    const float Chest = 0.6f;

    static readonly List<CharacterModel> bigOnes = [];

    public bool BigMonster { get; }

    /// <summary>The room that it takes up at rest, as its model sees it.</summary>
    public Box Body => body_ ??= Models.RoomOf(ModelObject);
    Box? body_;

    /// <summary>The part of the canvas that it covers, from the lower left to the upper right, whichever way it looks.</summary>
    public (Vector2 Min, Vector2 Max) OnCanvas
    {
        get
        {
            if (lookedAt == Clock.Frame) return onCanvas;
            lookedAt = Clock.Frame;
            var (middle, size) = (Vector3.Transform(Body.Center, ModelObject.ToWorld), Body.Size * ModelObject.WorldScale);
            float around = (size.X + size.Z) / 4;
            // Seen from above, it ends below with what it turns to the camera.
            Vector2 one = Place(middle + new Vector3(-around, -size.Y / 2, around * 0.7f)), other = Place(middle + new Vector3(around, size.Y / 2, 0));
            return onCanvas = (Vector2.Min(one, other), Vector2.Max(one, other));

            static Vector2 Place(Vector3 at)
            {
                var pixel = MainCamera.Instance.GetMainCameraWorldToScreen(at);
                return Screen.ToCanvas(new(pixel.X, pixel.Y));
            }
        }
    }
    (Vector2, Vector2) onCanvas;
    int lookedAt;

    public override void LastUpdate()
    {
        if (BigMonster || bigOnes.Count == 0 || !IsVisibled || lunet.SceneObjectManager.Instance.IsCutSceneProduction) return;
        if (MainCamera.Current is not { } camera || camera.CameraAnimationCtrl.IsPlaying || camera.GetCameraMode() != MainCamera.CameraMode.CAMERA_MODE_BOSS) return;
        var (from, eye) = (TransformObject.WorldPosition, camera.GetMainCameraEye());
        var (low, high) = OnCanvas;
        var chest = Vector2.Lerp(low, high, Chest);
        foreach (var big in bigOnes)
        {
            // Whoever reaches up from below the floor is in nobody's way.
            var place = big.TransformObject.WorldPosition;
            if (place.Y >= 0 && GetCoordDistance(from, place) <= Near && Vector3.Distance(place, eye) < Vector3.Distance(from, eye) && big.Hides(chest))
                big.SetOcclusionAlpha(OCCLUSION_ALPHA_VALUE);
        }
    }

    bool Hides(Vector2 onCanvas) => Vector2.Clamp(onCanvas, OnCanvas.Min, OnCanvas.Max) == onCanvas;

    /// <summary>How many steps it is from one place to another.</summary>
    public static int GetCoordDistance(Vector3 src0, Vector3 src1) =>
        (int)MathF.Max(MathF.Abs(MathF.Floor(src0.X) - MathF.Floor(src1.X)), MathF.Abs(MathF.Floor(src0.Z) - MathF.Floor(src1.Z)));
}
