using System.Numerics;
using Quorlane.Client.Graphics;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    public enum CameraPositionType { NEAR, MIDDLE, FAR }

    /// <summary>The position, rotation and projection of a camera.</summary>
    public sealed record CameraParameter
    {
        public Vector3 translate { get; init; }

        /// <summary>The rotation in degrees.</summary>
        public Vector3 rotationDegree { get; init; }
        public float fov { get; init; }
        public float near { get; init; }
        public float far { get; init; }

        /// <summary>The camera's position in the drawing order. Cameras with higher values draw later.</summary>
        public int depth { get; init; }
    }

    /// <summary>Added to the angles of the near camera, in degrees, to look down more steeply.</summary>
    static readonly Vector3 extraTilt = new(8, 0, 0);

    readonly GraphicsSystem.CameraDatabaseParameter[,] aNearCameraParameter_ = new GraphicsSystem.CameraDatabaseParameter[(int)CameraMode.MAX, 3];
    readonly GraphicsSystem.CameraDatabaseParameter[] aNormalCameraParameter_ = new GraphicsSystem.CameraDatabaseParameter[(int)CameraMode.MAX],
        aFarCameraParameter_ = new GraphicsSystem.CameraDatabaseParameter[(int)CameraMode.MAX];
    Const.NearCameraDirection eNearCameraDirection_;
    CameraMode cameraMode_;
    bool bEffectTestCamera_;

    /// <summary>The settings for the rooms of the home screens.</summary>
    public CameraParameter DefaultCameraParameter { get; } =
        new() { translate = new(0, 3.1f, 7), rotationDegree = new(23, 180, 0), fov = 36, near = 0.3f, far = 60 };

    public CameraMode GetCameraMode() => cameraMode_;

    public void SetCameraMode(CameraMode mode)
    {
        if (mode is >= 0 and < CameraMode.MAX) cameraMode_ = mode;
        else DebugSystem.Warning($"The camera has no mode {mode}.");
    }

    public CameraPositionType GetCameraPositionType()
    {
        if (CircuitRate >= FarCameraRate) return CameraPositionType.FAR;
        return CircuitRate >= NormalCameraRate ? CameraPositionType.MIDDLE : CameraPositionType.NEAR;
    }

    public bool IsCameraFar => !NearCameraEnable && !bEffectTestCamera_ && CircuitRate == 0;

    /// <summary>Returns 1 if the land far below the floor must fade into the background colour; otherwise 0.</summary>
    public float CalcDownPlaneOutColorParameter() => cameraMode_ == CameraMode.CAMERA_MODE_NORMAL && CircuitRate >= NormalCameraRate ? 0 : 1;

    GraphicsSystem.CameraDatabaseParameter NearPreset => aNearCameraParameter_[(int)cameraMode_, (int)eNearCameraDirection_];
    GraphicsSystem.CameraDatabaseParameter NormalPreset => aNormalCameraParameter_[(int)cameraMode_];

    /// <summary>The settings of the near camera: its position relative to the party, its rotation and its projection.</summary>
    public GraphicsSystem.CameraDatabaseParameter _NearCameraParameter => NearPreset;
    public GraphicsSystem.CameraDatabaseParameter GetFarCameraParameter() => aFarCameraParameter_[(int)cameraMode_];
    public GraphicsSystem.CameraDatabaseParameter _CurrentCameraParameter
    {
        get
        {
            if (NearCameraEnable) return NearPreset;
            // The near camera is not in use here. So a CircuitRate of 0 means that the client places the camera, and not the game core.
            bool isPlacedByClient = CircuitRate == 0;
            return isPlacedByClient ? GetFarCameraParameter() : NormalPreset;
        }
    }

    public void SetMainCameraDefaultParameter()
    {
        ResetNodes();
        SetLens(DefaultCameraParameter);
    }

    public void SetMainCameraDungeonAutoModeParameter() => SetAutoMode(Vector3.Zero);
    public void SetMainCameraDungeonAutoModeParameter2() => SetAutoMode(extraTilt);

    public void SetMainCameraDungeonNormalModeParameter() =>
        SetMode(new() { translate = new(0, 9.7f, 7.3f), rotationDegree = new(53, 180, 0), fov = 60, near = 0.3f, far = 30 });

    public void SetMainCameraDungeonFarModeParameter()
    {
        var far = GetFarCameraParameter();
        SetMode(Parameter(far, far.vEye, far.vRotateDegree, GraphicsSystem.AspectYMag));
    }

    public void SetMainCameraEffectViewerModeParameter()
    {
        SetMode(Parameter(GetFarCameraParameter(), new(0, 1, 6.6f), new(0, -180, 0), GraphicsSystem.AspectYMag));
        bEffectTestCamera_ = true;
    }

    void SetAutoMode(Vector3 turn)
    {
        SetMode(Parameter(NearPreset, NearPreset.vEye, NearPreset.vRotateDegree + turn, aspect: 1));
        NearCameraEnable = true;
    }

    static CameraParameter Parameter(GraphicsSystem.CameraDatabaseParameter preset, Vector3 eye, Vector3 angles, float aspect) =>
        new() { translate = eye, rotationDegree = angles, fov = preset.fFOV * aspect, near = preset.fNear, far = preset.fFar };

    void SetMode(CameraParameter parameter)
    {
        NearCameraEnable = false;
        bEffectTestCamera_ = false;
        ResetNodes();
        Place(parameter);
    }

    void ResetNodes()
    {
        Object.Position = Vector3.Zero;
        Object.Rotation = Quaternion.Identity;
        mainTransform.Scale = Vector3.One;
    }

    void SetLens(CameraParameter parameter) => Place(parameter with { fov = parameter.fov * GraphicsSystem.AspectYMag });

    void Place(CameraParameter parameter)
    {
        mainTransform.Position = parameter.translate;
        mainTransform.Angles = parameter.rotationDegree;
        mainCamera_.FieldOfView = parameter.fov;
        mainCamera_.Near = parameter.near;
        mainCamera_.Far = parameter.far;
        mainCamera_.Order = DefaultCameraParameter.depth;
    }

    /// <summary>Loads the settings of all cameras. In a boss fight, the near camera always looks from the middle, never from the left or right.</summary>
    void LoadPresets()
    {
        // One row for each camera mode, and one column for each side from which the camera can look: left, centre and right.
        string[,] near =
        {
            { "CAMERA_NEAR_LEFT", "CAMERA_NEAR_CENTER", "CAMERA_NEAR_RIGHT" },
            { "CAMERA_BOSS_NEAR_CENTER", "CAMERA_BOSS_NEAR_CENTER", "CAMERA_BOSS_NEAR_CENTER" },
            { "CAMERA_BG_BOSS_NEAR_CENTER", "CAMERA_BG_BOSS_NEAR_CENTER", "CAMERA_BG_BOSS_NEAR_CENTER" },
        };
        // One entry for each camera mode.
        string[] normal = ["CAMERA_NORMAL", "CAMERA_NORMAL", "CAMERA_BG_BOSS_NORMAL"];
        string[] far = ["CAMERA_FAR", "CAMERA_BOSS_FAR", "CAMERA_BOSS_FAR"];
        var graphics = GraphicsSystem.Instance;
        for (int mode = 0; mode < (int)CameraMode.MAX; mode++)
        {
            for (int side = 0; side < near.GetLength(1); side++)
                aNearCameraParameter_[mode, side] = graphics.GetCameraParameterFromNativeDatabase(near[mode, side]);
            aNormalCameraParameter_[mode] = graphics.GetCameraParameterFromNativeDatabase(normal[mode]);
            aFarCameraParameter_[mode] = graphics.GetCameraParameterFromNativeDatabase(far[mode]);
        }
    }
}
