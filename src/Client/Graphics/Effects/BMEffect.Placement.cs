using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

// Places effects on a figure's body, or in front of the camera.
public sealed partial class BMEffect
{
    /// <summary>How far in front of the camera an effect stands, in metres. It is so close that no other object hides the effect.</summary>
    const float CameraDistance = 1;

    /// <summary>The point on a bone or another object that the effect follows; null if the effect does not move with an object.</summary>
    SceneObject? followedPoint;

    /// <summary>Sets the model that the effect belongs to. The effect can move with it, and disappear with it in the dark.</summary>
    public void SetMaster(NormalModel? model) => master = model;

    /// <summary>Places the effect on a part of the model's body. If its graphics data says so, the effect then follows that part.</summary>
    public void SetMasterAttachOrAppearCharacterModelForDefaultParameter(CharacterModel? model)
    {
        SetMaster(model);
        AttachOrAppearCharacterModelForDefaultParameter(description.bBodyAttach);
    }

    /// <summary>Places the effect on a part of its model's body. The data of the effect say on which part.</summary>
    /// <param name="bAttach">Whether to follow the part of the body, instead of staying where the part is now.</param>
    public void AttachOrAppearCharacterModelForDefaultParameter(bool bAttach)
    {
        if (master is not CharacterModel character) return;
        var partOfBody = PartOf(description.ePlacementType);
        // Some effects belong to no part of the body.
        if (partOfBody == null) return;
        // For example, an effect appears at the mouth, but moves with the bone of the neck.
        var (boneToFollow, pointToAppearAt) = partOfBody.Value;
        var worldPosition = character.GetBonePosition(pointToAppearAt);
        if (bAttach)
        {
            var bone = character.GetBoneTransform(boneToFollow) ?? character.ModelObject;
            AttachBoneObject(bone, offset: bone.FromWorld(worldPosition));
            return;
        }
        // Place the effect where the part of the body is now. It stays there, even if the character moves on.
        var localPosition = placeObject.Parent!.FromWorld(worldPosition);
        SetPosition(localPosition);
    }

    /// <summary>Lets the effect follow an object, from the end of this frame on.</summary>
    /// <param name="offset">The position of the effect, in the object's local coordinates.</param>
    public void AttachBoneObject(SceneObject transform, Vector3 offset)
    {
        DetachBoneObject();
        followedPoint = new("attach_" + placeObject.Name, transform) { Position = offset };
    }

    public override void LastUpdate()
    {
        if (IsCameraEffect()) UpdatePositionFromCamera();
        else if (followedPoint.IsAlive())
        {
            if (description.bBodyAttachContinueRotate) placeObject.WorldRotation = followedPoint.WorldRotation;
            if (description.bBodyAttachContinueScale) placeObject.Scale = followedPoint.WorldScale;
            placeObject.WorldPosition = followedPoint.WorldPosition;
        }
    }

    /// <summary>Returns the bone that the effect follows, and the point of the body where it appears; null if it has none.</summary>
    internal static (string Bone, string Point)? PartOf(PlacementType type) => type switch
    {
        PlacementType.ROOT or PlacementType.FOOT or PlacementType.ATTACH_ROOT => ("PG_root", "PG_root"),
        PlacementType.CENTER or PlacementType.ATTACH_CENTER => ("PG_root", "Center"),
        PlacementType.HEAD or PlacementType.EYE or PlacementType.ATTACH_HEAD or PlacementType.ATTACH_EYE => ("PG_Neck", "Head"),
        PlacementType.NECK => ("PG_Neck", "PG_Neck"),
        PlacementType.MOUTH or PlacementType.ATTACH_MOUTH => ("PG_Neck", "Mouth"),
        PlacementType.R_HAND or PlacementType.ATTACH_R_HAND => ("PT_R_Hand", "PT_R_Hand"),
        PlacementType.L_HAND or PlacementType.ATTACH_L_HAND => ("PT_L_Hand", "PT_L_Hand"),
        PlacementType.WEAPON => ("PT_R_Hand", "PT_Weapon"),
        PlacementType.Ex_SP1 => ("EX_SP1", "EX_SP1"),
        PlacementType.Ex_SP2 => ("EX_SP2", "EX_SP2"),
        PlacementType.Ex_SP3 => ("EX_SP3", "EX_SP3"),
        _ => null,
    };

    void UpdatePositionFromCamera()
    {
        if (MainCamera.Current is not { } mainCamera) return;
        if (IsAutoScale) PlaceInFrontOf(mainCamera);
        else PlaceWhereItLooks(mainCamera);
    }

    void PlaceInFrontOf(MainCamera mainCamera)
    {
        var camera = mainCamera.GetMainCamera();
        placeObject.WorldPosition = camera.Object.WorldPosition + Forward(camera) * CameraDistance;
        // Scale the effect with the field of view, so that it always fills the same part of the screen.
        placeObject.Scale = new(HalfHeightOfView(camera.FieldOfView) / HalfHeightOfView(DEFAULT_FOVY) * CameraDistance);
        if (!IsBillboard) return;
        var target = mainCamera.billboardTarget ?? camera.Object;
        placeObject.WorldRotation = Turn.Toward(target.WorldPosition - placeObject.WorldPosition);

        static float HalfHeightOfView(float degrees) => MathF.Tan(float.DegreesToRadians(degrees) / 2);
    }

    void PlaceWhereItLooks(MainCamera mainCamera)
    {
        var eye = mainCamera.GetMainCameraEye();
        var lookedAt = mainCamera.GetMainCameraAtForEffect();
        bool isOnGround = description.ePlacementType == PlacementType.CAMERA_LAND && eye != lookedAt;
        placeObject.WorldPosition = isOnGround ? GroundPoint(new(eye, Vector3.Normalize(lookedAt - eye)), mainCamera.GetMainCamera().Far) : lookedAt;
        placeObject.Scale = new(mainCamera.IsCameraFar ? MainCamera.EffectCameraScale : 1);
    }

    /// <summary>Returns the point where a line of sight meets the ground. If it does not meet the ground, returns its far end.</summary>
    static Vector3 GroundPoint(Ray sight, float length) =>
        SimplePlane.CalcRayHit(out var ground, sight, Vector3.UnitY) ? ground : sight.At(length);

    static Vector3 Forward(Camera camera) => Vector3.Transform(Vector3.UnitZ, camera.Object.WorldRotation);

    void DetachBoneObject()
    {
        if (followedPoint.IsAlive()) followedPoint.Destroy();
        followedPoint = null;
    }
}
