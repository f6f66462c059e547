using System.Numerics;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>A model that surrounds the camera, such as distant stars. It moves with the camera, but does not turn with it.</summary>
public sealed class SkyModel : NormalModel
{
    SkyModel(string file) : base(NATIVE_CONTROL_ID_NONE, $"{file}/{file}")
    {
        SetSpotDependent(SpotDependentType.NONE);
        MainCamera.Current?.AttachObject(TransformObject);
        TransformObject.Position = Vector3.Zero;
    }

    public static SkyModel Create(uint gfxSymbol) =>
        new(GraphicsSystem.Instance.GetFileNameFromNativeDatabase(gfxSymbol, GraphicsSystem.DatabaseGetFileType.GIMMICK));

    public override void Update()
    {
        base.Update();
        if (TransformObject.Parent is { } camera) TransformObject.Rotation = Quaternion.Inverse(camera.WorldRotation);
    }
}
