using System.Numerics;

namespace Quorlane.Client.Graphics;

// In a fight with a boss, nobody is lost behind somebody big.
public sealed partial class CharacterModel
{
    /// <summary>The width of a shadow from which somebody hides others.</summary>
    const float BigSize = 1.25f;
    /// <summary>Limbs that reach farther hide nobody.</summary>
    const float BigReach = 1.5f;
    const float OCCLUSION_ALPHA_VALUE = 0.5f;
    /// <summary>Cells between somebody and whoever hides him.</summary>
    const int Near = 2;

    static readonly List<CharacterModel> bigOnes = [];

    public bool BigMonster { get; }

    public override void LastUpdate()
    {
        if (BigMonster || bigOnes.Count == 0 || lunet.SceneObjectManager.Instance.IsCutSceneProduction) return;
        if (MainCamera.Current is not { } camera || camera.CameraAnimationCtrl.IsPlaying || camera.GetCameraMode() != MainCamera.CameraMode.CAMERA_MODE_BOSS) return;
        var from = TransformObject.WorldPosition;
        var sight = new Ray(from, camera.GetMainCameraEye() - from);
        foreach (var big in bigOnes)
        {
            // Whoever reaches up from below the floor is in nobody's way.
            var place = big.TransformObject.WorldPosition;
            if (place.Y >= 0 && GetCoordDistance(from, place) <= Near && big.ModelObject.Get<BoxCollider>() is { } room && Rays.Meet(room, sight) != null)
                big.SetOcclusionAlpha(OCCLUSION_ALPHA_VALUE);
        }
    }

    /// <summary>How many steps it is from one place to another.</summary>
    public static int GetCoordDistance(Vector3 src0, Vector3 src1) =>
        (int)MathF.Max(MathF.Abs(MathF.Floor(src0.X) - MathF.Floor(src1.X)), MathF.Abs(MathF.Floor(src0.Z) - MathF.Floor(src1.Z)));
}
