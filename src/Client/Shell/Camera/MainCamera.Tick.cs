using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    /// <summary>The indexes of the camera's values in the array that the game core fills.</summary>
    enum NativeCameraParameter
    {
        EYE_X, EYE_Y, EYE_Z, AT_X, AT_Y, AT_Z, NEAR, FAR, FOV, NORMAL_TO_CIRCUIT_RATE,
        AUTO_CAMERA_ROTATE_PITCH_DEG, AUTO_CAMERA_ROTATE_YAW_DEG, AUTO_CAMERA_ROTATE_ROLL_DEG, FOV_RATE, MAX,
    }

    /// <summary>The numbers with which the game core tells that the normal or the far camera is in use. For the near camera, it sends 0.</summary>
    const float NormalCameraRate = 0.5f, FarCameraRate = 1;

    readonly float[] nativeCameraParameter_ = new float[(int)NativeCameraParameter.MAX];
    readonly int[] nativeCameraIntParameter_ = new int[1];
    Vector3 vMainCameraEye_, vMainCameraAt_;

    /// <summary>The position of the camera with the zoom applied; null without a zoom.</summary>
    Vector3? zoomedPosition;
    string? lastFailure;

    /// <summary>Whether the game core moves the camera.</summary>
    [NotAuthored] public bool NativeCameraUpdateEnable { get; set; }
    bool IsMovedByGameCore => NativeCameraUpdateEnable;

    /// <summary>The camera in use: 0 for the near one, 0.5 for the normal one, 1 for the far one, or a value in between.</summary>
    public float CircuitRate { get; private set; }

    public Vector3 GetMainCameraEye() => vMainCameraEye_;
    public Vector3 GetMainCameraAt() => vMainCameraAt_;

    /// <summary>Sets whether a cut-scene moves the camera. The root of the camera then stays at the origin.</summary>
    public void SetCutSceneOverWriteCamereMode(bool overwrite) => bCutSceneOverWriteCamereMode_ = overwrite;
    bool bCutSceneOverWriteCamereMode_;

    /// <summary>Runs one step of the game core, which needs 60 steps per second. An error is only logged.</summary>
    public void UpdateNativeData(float fFixDeltaTime, float fDeltaTime)
    {
        if (!bStarted_) return;
        try { StepAndPlaceCamera(fFixDeltaTime, fDeltaTime); }
        catch (Exception error)
        {
            // Log the same error only once, because it is likely to come again in every frame.
            if (error.Message != lastFailure) DebugSystem.PrintError($"The game core's step failed: {error}");
            lastFailure = error.Message;
        }
    }

    void StepAndPlaceCamera(float fFixDeltaTime, float fDeltaTime)
    {
        InputSystem.Instance.UpdateTouchInfoToNative();
        // While the game core moves the camera, tell it what the player touches in the 3D world, and where the party is on the screen.
        if (IsMovedByGameCore)
        {
            lunet.SceneObjectManager.Instance.SetDistanceCullingTarget(vMainCameraAt_);
            SendTouchRay();
        }
        StepNative(fFixDeltaTime, fDeltaTime);
        PlaceCamera();
        if (IsMovedByGameCore) SendScreenPositions();
    }

    /// <summary>Tells the game core which point of the floor and which models the finger touches.</summary>
    void SendTouchRay()
    {
        var input = InputSystem.Instance;
        var finger = new Vector2(input.LastTouchPosition.X, input.LastTouchPosition.Y);
        var ray = input.LastTouchPositionEnable ? mainCamera_.ScreenToRay(finger) : default;
        var floorPoint = Vector3.Zero;
        bool isHit = input.LastTouchPositionEnable && SimplePlane.CalcRayHit(out floorPoint, ray, Vector3.UnitY);
        var origin = ray.Origin;
        var direction = ray.Direction;
        Bind.Collision_SendNativeRay(origin.X, origin.Y, origin.Z, direction.X, direction.Y, direction.Z);
        if (isHit)
        {
            var touchedModels = CharactersAt(finger).Concat(ThingsOnFloorAt(finger));
            Bind.Collision_SendNativeTouchedModels([.. touchedModels.Select(model => model.NativeControlId)]);
        }
        Bind.Collision_SendNativeSimplePlaneHitPositionFromRay(isHit, floorPoint.X, floorPoint.Y, floorPoint.Z);
    }

    /// <summary>Returns the characters that a finger touches, the nearest first, and then those that it narrowly misses.</summary>
    /// <param name="pixel">In pixels from the lower left corner.</param>
    public IEnumerable<CharacterModel> CharactersAt(Vector2 pixel)
    {
        var finger = Screen.ToCanvas(pixel);
        // A hit on the collider is not enough, because the collider can be much larger than the visible body.
        return Rays.Cast(mainCamera_.ScreenToRay(pixel)).Select(hit => hit.Collider.Get<ColliderReferenceObject>()?.Character).OfType<CharacterModel>()
            .Where(character => character.IsTouched(finger)).OrderBy(character => !character.Covers(finger));
    }

    static IEnumerable<lunet.graphics.ModelBase> ThingsOnFloorAt(Vector2 pixel) =>
        lunet.SceneObjectManager.Instance.GetThings().Where(thing => thing.Covers(Screen.ToCanvas(pixel))).OrderBy(thing => thing.BoundsOnCanvas.Min.Y);

    /// <summary>Returns the visible characters at a point of the canvas. Does not check whether a control lies over them.</summary>
    public IEnumerable<CharacterModel> VisibleCharactersAt(Vector2 canvas) => CharactersAt(Screen.FromCanvas(canvas)).Where(character => character.IsVisibled);

    /// <summary>Runs one step of the game core, and then carries out the commands that the core has sent during this step.</summary>
    static void StepNative(float fFixDeltaTime, float fDeltaTime)
    {
        var commands = lunet.NativeController.Instance;
        commands.BeginCommandBuffer();
        Bind.Time_Update(fFixDeltaTime, fDeltaTime);
        // Give the game core the buffers into which it writes its 2D graphics.
        commands.FeedbackToNaitve();
        GameSystem.UpdateFromPlugin(started: true, (int)GraphicsSystem.ResolutionPattern, GraphicsSystem.BaseScreenW, GraphicsSystem.BaseScreenH,
            Screen.Pixels.X, Screen.Pixels.Y);
        // The game core expects this call at the end of each step, but has nothing to do in it.
        GameSystem.OnPostRenderFromPlugin();
        commands.EndCommandBuffer();
        // Carry out the commands that the game core has written in this step.
        commands.UpdateFromNaitve();
    }

    void PlaceCamera()
    {
        // In the last frame, a camera animation may have moved the camera. Undo this first.
        cameraAnimationCtrl_.RestoreRig();
        UpdateEyeAndTarget();
        // Turn the camera to its target if the game core moves it. The near camera already has the rotation of its preset.
        bool hasFixedRotation = NearCameraEnable;
        bool mustTurnToTarget = IsMovedByGameCore && !hasFixedRotation;
        mainTransform.Position = vMainCameraEye_;
        UpdateShakeParameter();
        var fromTargetToCamera = vMainCameraEye_ - vMainCameraAt_;
        if (mustTurnToTarget && fromTargetToCamera != Vector3.Zero) mainTransform.Rotation = Turn.Toward(-fromTargetToCamera);
        ApplyZoom(fromTargetToCamera);
        // If a camera animation is running, it now moves the camera away from this position.
        cameraAnimationCtrl_.CheckMainCameraAnimationOverwrite(vMainCameraAt_);
        // During a cut-scene, keep the root at the origin, so that the cut-scene can place the camera in world coordinates.
        if (bCutSceneOverWriteCamereMode_)
        {
            mainTransform.Position = Vector3.Zero;
            mainTransform.Rotation = Quaternion.Identity;
        }
    }

    /// <summary>Updates where the camera is, and the point at which it looks.</summary>
    void UpdateEyeAndTarget()
    {
        if (!IsMovedByGameCore)
        {
            ReadOwnTransform();
            return;
        }
        ReadNativeCamera();
        // CircuitRate tells which camera is in use. The near camera has the value 0.
        bool isNearCamera = CircuitRate == 0;
        if (isNearCamera) FollowParty();
        else StopFollowingParty();
    }

    /// <summary>Takes the camera's position from its own transform, which other code has set.</summary>
    void ReadOwnTransform()
    {
        // Ignore the position if it is only the result of the zoom.
        if (mainTransform.Position != zoomedPosition) vMainCameraEye_ = mainTransform.Position;
        vMainCameraAt_ = Vector3.Transform(Vector3.UnitZ, Object.WorldRotation) * mainCamera_.Far;
        vAutoCameraTempAt_ = vMainCameraAt_;
    }

    void ApplyZoom(Vector3 fromTargetToCamera)
    {
        float zoom = mfMainCameraZoomRate_.Get();
        zoomedPosition = zoom == 1 ? null : vMainCameraAt_ + fromTargetToCamera * zoom;
        if (zoomedPosition != null) mainTransform.Position = zoomedPosition.Value;
    }

    /// <summary>Takes the position and the projection of the camera from the game core.</summary>
    void ReadNativeCamera()
    {
        GameSystem.UpdateCameraParameterFromPlugin(nativeCameraIntParameter_, nativeCameraParameter_);
        vMainCameraEye_ = new(Read(NativeCameraParameter.EYE_X), Read(NativeCameraParameter.EYE_Y), Read(NativeCameraParameter.EYE_Z));
        vMainCameraAt_ = new(Read(NativeCameraParameter.AT_X), Read(NativeCameraParameter.AT_Y), Read(NativeCameraParameter.AT_Z));
        SetLens(Read(NativeCameraParameter.FOV), Read(NativeCameraParameter.NEAR), Read(NativeCameraParameter.FAR));
        // Read the side from which the near camera looks at the party. The game core sends whole numbers in a separate array.
        int sideOfNearCamera = nativeCameraIntParameter_[0];
        eNearCameraDirection_ = (Const.NearCameraDirection)Math.Clamp(sideOfNearCamera, 0, (int)Const.NearCameraDirection.Right);
        // CircuitRate tells which camera is in use: 0 is the near one, 0.5 the normal one, 1 the far one. Animations use the normal one.
        CircuitRate = cameraAnimationCtrl_.IsPlaying ? NormalCameraRate : Read(NativeCameraParameter.NORMAL_TO_CIRCUIT_RATE);
    }

    float Read(NativeCameraParameter what) => nativeCameraParameter_[(int)what];

    void SetLens(float fieldOfView, float near, float far)
    {
        mainCamera_.FieldOfView = fieldOfView * Read(NativeCameraParameter.FOV_RATE) * GraphicsSystem.AspectYMag;
        mainCamera_.Near = near;
        mainCamera_.Far = far;
    }
}
