using System.Numerics;
using Quorlane.Client.Assets;

namespace Quorlane.Client.Story;

/// <summary>An object that is updated once a frame while a story plays.</summary>
public interface ISpriteObject { void Update(); }

/// <summary>An image in a story, which can switch between sprites. To move or scale it, change <see cref="TransformObject"/>.</summary>
public partial class SpriteObject : ISpriteObject
{
    const int MAX_CONTAINER = 4;

    readonly SceneObject object_, transformObject_;
    readonly Sprite?[] aSpriteContainer_ = new Sprite?[MAX_CONTAINER];
    readonly MoveColor moveColor_ = new();
    readonly MoveFloat moveBrightness_ = new(1);

    /// <summary>The image on the top object of the layout; null if that object has none. Sprites and colours then have no effect.</summary>
    readonly Image? image_;

    /// <param name="templateBundlePath">The bundle that contains the layout. If it is empty, the bundle "system" is used.</param>
    public SpriteObject(string templatePath, string templateBundlePath, string objectName)
    {
        string bundle = templateBundlePath == "" ? "system" : templateBundlePath;
        var template = ResourceCache.LoadSync<SceneObject>(bundle, templatePath)
            ?? throw new InvalidDataException($"There is no layout \"{templatePath}\" for a story's picture.");
        transformObject_ = new("Sprite", GameSystem.Instance.CommonCanvas);
        object_ = template.Copy(transformObject_);
        object_.Name = objectName;
        image_ = object_.Get<Image>();
        SpriteObjectManager.Instance.Register(this);
    }

    public static SpriteObject Create(string templatePath, string objectName) => new(templatePath, "", objectName);

    public static void Destroy(SpriteObject obj)
    {
        obj.Terminate();
        SpriteObjectManager.Current?.Unregister(obj);
    }

    public SceneObject TransformObject => transformObject_;
    public SceneObject GetSceneObject() => object_;

    public void Terminate()
    {
        OnTerminate();
        Array.Clear(aSpriteContainer_);
        transformObject_.Destroy();
    }

    /// <summary>Destroys this object after all updates of this frame, so that it can call this method in its own update.</summary>
    public void SelfDestroy() => SpriteObjectManager.Instance.AddSelfDestroy(this);

    public void SetVisible(bool visible) => object_.Active = visible;
    public bool IsVisible() => object_.Active;

    public void LoadResource(int slotId, string bundleName, string path) => aSpriteContainer_[slotId] = IconManager.GetIcon(bundleName, path);
    public Sprite? GetResource(int slotId) => aSpriteContainer_[slotId];

    /// <summary>Shows the sprite of this slot in its original size.</summary>
    public void SetResource(int slotId)
    {
        if (image_ == null) return;
        image_.Sprite = aSpriteContainer_[slotId];
        image_.SetNativeSize();
    }

    /// <summary>Sets the colour for this frame. The next update replaces it with the colour of <see cref="MoveToColor"/>.</summary>
    public void SetColor(Color color)
    {
        if (image_ != null) image_.Color = color;
    }

    public Color GetColor() => image_?.Color ?? Color.White;

    /// <summary>The colour of the image before <see cref="SetBrightness"/> makes it darker.</summary>
    public Color OwnColor => moveColor_.Get();

    public void MoveToColor(Color color, float fSec)
    {
        moveColor_.Linear(color, fSec);
        SetColor(moveColor_.Get());
    }

    public bool IsMoveColor() => moveColor_.IsMove;

    public void SetBrightness(float f) => moveBrightness_.Set(f);
    public void MoveToBrightness(float f, float fSec) => moveBrightness_.Linear(f, fSec);
    public float GetBrightness() => moveBrightness_.Get();
    public bool IsMoveBrightness() => moveBrightness_.IsMove;

    public virtual void Update()
    {
        moveColor_.Tick();
        moveBrightness_.Tick();
        var color = moveColor_.Get();
        float bright = moveBrightness_.Get();
        SetColor(new(color.R * bright, color.G * bright, color.B * bright, color.A));
    }

    protected virtual void OnTerminate() { }
}
