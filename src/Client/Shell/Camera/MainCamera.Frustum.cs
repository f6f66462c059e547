using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    readonly float[] aCameraFrustumBuffer_ = new float[256];
    int nCameraFrustumStreamPoint_;

    void CameraFrustumStream_Begin() => nCameraFrustumStreamPoint_ = 0;
    void CameraFrustumStream_WriteF32(float value) => aCameraFrustumBuffer_[nCameraFrustumStreamPoint_++] = value;

    void CameraFrustumStream_WriteVector3(Vector3 value)
    {
        for (int i = 0; i < 3; i++) CameraFrustumStream_WriteF32(value[i]);
    }

    /// <summary>Writes a matrix transposed, because the game core multiplies matrices with column vectors.</summary>
    void CameraFrustumStream_WriteMatrix44F32(Matrix4x4 value)
    {
        for (int row = 0; row < 4; row++)
            for (int column = 0; column < 4; column++)
                CameraFrustumStream_WriteF32(value[column, row]);
    }

    /// <summary>Writes the view matrix of the camera, with the x axis reversed, as the game core needs it.</summary>
    void CameraFrustumStream_WriteConvertNativeCameraMatrix44F32(Matrix4x4 value) =>
        CameraFrustumStream_WriteMatrix44F32(value * Matrix4x4.CreateScale(-1, 1, 1));

    /// <summary>Sends the matrices and the field of view of the camera to the game core. Called just before the camera draws.</summary>
    void SendViewToGameCore()
    {
        if (!bStarted_ || !GameSystem.IsValid) return;
        CameraFrustumStream_Begin();
        CameraFrustumStream_WriteMatrix44F32(mainCamera_.Projection);
        CameraFrustumStream_WriteConvertNativeCameraMatrix44F32(mainCamera_.View);
        CameraFrustumStream_WriteF32(mainCamera_.Near);
        CameraFrustumStream_WriteF32(mainCamera_.Far);
        CameraFrustumStream_WriteF32(mainCamera_.FieldOfView);
        CameraFrustumStream_WriteF32(mainCamera_.Pixels.X / mainCamera_.Pixels.Y);
        CameraFrustumStream_WriteVector3(NearPreset.vEye);
        CameraFrustumStream_WriteVector3(NearPreset.vRotateDegree);
        CameraFrustumStream_WriteF32(NearPreset.fFOV);
        CameraFrustumStream_WriteF32(NearPreset.fNear);
        CameraFrustumStream_WriteF32(NearPreset.fFar);
        Bind.MainCamera_UpdateEngineFrustum(aCameraFrustumBuffer_, nCameraFrustumStreamPoint_);
    }
}
