using System.Numerics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Native;
using Quorlane.Engine;

namespace Quorlane.Client.Graphics;

/// <summary>Particles at a place or on a model. The game core hears of their end.</summary>
public sealed class BMEffect : Frame
{
    readonly SceneObject root, body;
    readonly Effect? effect;
    ModelBase? master;

    BMEffect(int nativeControlId, string name) : base(nativeControlId)
    {
        root = new(name, SceneObjectManager.Instance.Root);
        body = Bundles.Find<SceneObject>($"effect/{name}")?.Copy(root) ?? new SceneObject("none", root);
        effect = body.Get<Effect>();
        if (effect == null) Log.WarnOnce($"There is no effect \"{name}\".");
    }

    public static BMEffect CreateFromNative(int nativeControlId, uint hashSymbol, Vector3 vPosition, Vector3 vRotateDegree)
    {
        var made = new BMEffect(nativeControlId, GraphicsSystem.Instance.GetEffectDataFromNativeDatabase(hashSymbol).stFileName);
        (made.root.Position, made.root.Angles) = (vPosition, vRotateDegree);
        return made;
    }

    /// <summary>It hangs on the camera and not in the world.</summary>
    [Pending] public bool IsCameraEffect() => false;

    public void StartEffect()
    {
        if (effect != null) effect.Play().Finally(TellEnd);
        else TellEnd();
    }

    public void SetPosition(float x, float y, float z) => root.Position = new(x, y, z);
    public void SetNativeLocalPosition(float x, float y, float z) => body.Position = new(x, y, z);
    public void SetNativeLocalScale(float x, float y, float z) => body.Scale = new(x, y, z);
    public void SetRotation(Quaternion rotation) => root.Rotation = rotation;
    public void Rotate(Quaternion rotation) => root.Rotation *= rotation;
    public void SetVisible(bool bVisible) => root.Active = bVisible;

    /// <summary>Goes with a model from now on.</summary>
    public void SetMaster(NormalModel? model) => master = model;
    [Pending] public void SetMasterAttachOrAppearCharacterModelForDefaultParameter(CharacterModel? model) => master = model;
    [Pending] public void SetEffectiveSpot(bool bEnable, bool bMasterDepend) { }

    /// <summary>Nothing new comes any more.</summary>
    public void Retire() => effect?.Stop();

    [Pending] public static void ClearResourceCache() { }
    [Pending] public static void ExecuteProductionScript(string func) { }

    /// <summary>Goes on when everything else of its kind is cleared away.</summary>
    public bool DestroyGuard { get; set; }

    public override void Update() { }

    public override void LastUpdate()
    {
        if (master is { IsEnable: true }) root.Position = master.TransformObject.Position;
    }

    protected override void OnTerminate()
    {
        if (root.IsAlive) root.Destroy();
    }

    void TellEnd()
    {
        if (NativeControlId != NATIVE_CONTROL_ID_NONE)
            Bind.NativeController_EffectEventCallback(NativeControlId, Bind.EffectEventType.EFFECT__FINISHED);
    }
}
