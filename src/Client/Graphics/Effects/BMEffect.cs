using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Native;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;

namespace Quorlane.Client.Graphics;

/// <summary>A particle effect in the world, on a figure's body or in front of the camera.</summary>
public sealed partial class BMEffect : Frame
{
    /// <summary>How many seconds an effect takes to fade out if the caller gives no time.</summary>
    public const float DEFAULT_RETIRE_TIME = 0.25f;

    /// <summary>The field of view, in degrees, for which the effects in front of the camera were designed.</summary>
    public const float DEFAULT_FOVY = 60;

    readonly GraphicsSystem.EffectDatabaseParameter description;
    readonly Effect? particles;

    /// <summary>The outer object, which stands at the position of the effect in the world.</summary>
    readonly SceneObject placeObject;

    /// <summary>The object below placeObject, for an offset that the game core sets.</summary>
    readonly SceneObject offsetObject;

    /// <summary>The object below offsetObject, which contains the particles.</summary>
    readonly SceneObject contentObject;

    NormalModel? master;
    bool isVisible = true, isSpotVisibleOff;

    BMEffect(int nativeControlId, uint symbol, Vector3 pos, Vector3 rotateDegree, GraphicsSystem.LayerId layerId = GraphicsSystem.LayerId.DEFAULT)
        : base(nativeControlId)
    {
        description = GraphicsSystem.Instance.GetEffectDataFromNativeDatabase(symbol);
        string file = description.stFileName;
        placeObject = new("effect_" + file, SceneObjectManager.Instance.Root) { Position = pos, Angles = rotateDegree };
        offsetObject = new("native_offset", placeObject);
        contentObject = Bundles.Find<SceneObject>($"effect/{file}")?.Copy(offsetObject) ?? new("none", offsetObject);
        particles = contentObject.GetBelow<Effect>().FirstOrDefault();
        if (particles == null)
        {
            Log.WarnOnce($"There is no effect \"{file}\" (0x{symbol:X8}).");
            return;
        }
        particles.PlaysAtOnce = false;
        particles.Clear();
        particles.Loops = description.bLoop;
        if (IsNativeControl && AnimationController.FIXED_MODE_FRAME_RATE > 0) particles.FixedStep = 1 / AnimationController.FIXED_MODE_FRAME_RATE;
        foreach (var part in contentObject.Tree()) part.Layer = (int)layerId;
    }

    public static BMEffect CreateFromNative(int nativeControlId, uint hashSymbol, Vector3 pos, Vector3 rotateDegree) =>
        new(nativeControlId, hashSymbol, pos, rotateDegree);

    public static BMEffect Create(string symbol, Vector3 pos, Vector3 rotateDegree) => new(NATIVE_CONTROL_ID_NONE, Crc32.Of(symbol), pos, rotateDegree);

    public static BMEffect Create(uint gfxSymbol, Vector3 pos, Vector3 rotateDegree, GraphicsSystem.LayerId layerId) =>
        new(NATIVE_CONTROL_ID_NONE, gfxSymbol, pos, rotateDegree, layerId);

    /// <summary>Creates an effect that starts at once, and is removed when it is finished.</summary>
    public static BMEffect CreateOnce(string symbol, Vector3 pos) => CreateOnce(Crc32.Of(symbol), pos);
    public static BMEffect CreateOnce(uint gfxSymbol, Vector3 pos) => CreateOnce(gfxSymbol, pos, GraphicsSystem.LayerId.DEFAULT);

    /// <summary>Creates an effect on the layer for effects in render textures.</summary>
    public static BMEffect CreateOnceForRenderTexture(string symbol, Vector3 pos) =>
        CreateOnce(Crc32.Of(symbol), pos, GraphicsSystem.LayerId.RENDER_TARGET_ADD_EFFECT);

    static BMEffect CreateOnce(uint gfxSymbol, Vector3 pos, GraphicsSystem.LayerId layerId)
    {
        var effect = Create(gfxSymbol, pos, Vector3.Zero, layerId);
        effect.StartEffect();
        return effect;
    }

    public Effect? GetBody() => particles;
    public GraphicsSystem.EffectDatabaseParameter BaseParameter => description;
    public SceneObject TransformObject => placeObject;
    public SceneObject LocalTransformObject => contentObject;

    /// <summary>Whether the effect has particles, and is not finished.</summary>
    public bool IsValid => particles.IsAlive() && IsEnable && !IsFinished;

    /// <summary>Whether the position of the effect depends only on the camera.</summary>
    public bool IsCameraEffect() => description.ePlacementType is >= PlacementType.CAMERA_DEPTH_OFF and <= PlacementType.CAMERA;
    public bool IsAutoPosition => IsCameraEffect();

    /// <summary>Whether the effect always fills the same part of the screen, even if the camera's field of view changes.</summary>
    public bool IsAutoScale => description.ePlacementType is PlacementType.CAMERA_DEPTH_OFF or PlacementType.CAMERA_DEPTH_OFF_BILLBOARD;
    public bool IsBillboard => description.ePlacementType == PlacementType.CAMERA_DEPTH_OFF_BILLBOARD;

    /// <summary>Whether the effect stays when all effects are removed.</summary>
    public bool DestroyGuard { get; set; }

    public void SetPosition(float x, float y, float z) => SetPosition(new(x, y, z));
    public void SetPosition(Vector3 v)
    {
        if (IsValid && !IsCameraEffect()) placeObject.Position = v;
    }

    public void SetRotation(Quaternion q)
    {
        if (IsValid && !IsBillboard) placeObject.Rotation = q;
    }

    /// <summary>Does the same as SetRotation, because the game core always sends the whole rotation, not only the change.</summary>
    public void Rotate(Quaternion q) => SetRotation(q);

    public void SetScale(float x, float y, float z)
    {
        if (!IsAutoScale) placeObject.Scale = new(x, y, z);
    }

    public void SetNativeLocalScale(float x, float y, float z)
    {
        if (IsValid && !IsAutoScale) offsetObject.Scale = new(x, y, z);
    }

    public void SetLocalScale(float x, float y, float z)
    {
        if (IsValid && !IsAutoScale) particles!.Object.Scale = new(x, y, z);
    }

    public void SetNativeLocalPosition(float x, float y, float z) => SetNativeLocalPosition(new(x, y, z));
    public void SetNativeLocalPosition(Vector3 v)
    {
        if (IsValid) offsetObject.Position = v;
    }

    public void SetLocalPosition(float x, float y, float z) => SetLocalPosition(new(x, y, z));
    public void SetLocalPosition(Vector3 v)
    {
        if (IsValid) contentObject.Position = v;
    }

    public void AddLocalPosition(Vector3 v) => SetLocalPosition(contentObject.Position + v);

    public bool IsVisible => isVisible;
    public void SetVisible(bool bEnable) => isVisible = bEnable;
    public void SetSpotVisibleOff(bool bEnable) => isSpotVisibleOff = bEnable;

    /// <summary>Clears the cached effect files, so that new effects read them again.</summary>
    public static void ClearResourceCache() => ResourceCache.GetBundle("effect").ClearCache();

    protected override void OnTerminate()
    {
        DetachBoneObject();
        if (placeObject.IsAlive) placeObject.Destroy();
    }

    void TellEnd()
    {
        if (IsNativeControl) Bind.NativeController_EffectEventCallback(NativeControlId, Bind.EffectEventType.EFFECT__FINISHED);
    }
}
