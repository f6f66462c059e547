using System.Numerics;
using Quorlane.Client.Ui.Gestures;

namespace Quorlane.Client.Characters;

/// <summary>Shows the large picture of a character, which the player can zoom from head and shoulders to the whole figure.</summary>
public sealed class CharacterOnePicture : Component
{
    public enum ZOOM_MODE { TYPE_NORMAL, TYPE_FULL }

    const float MoveTime = 0.25f;

    readonly record struct View(Vector2 Position, Vector2 Size);

    View nearView, fullView;
    Vector2 nearPosition;
    string requestedFile = "";

    /// <summary>The zoom: 0 shows head and shoulders, 1 shows the whole figure, and values between them show more or less of it.</summary>
    float zoom;

    /// <summary>An object with the position and size that the whole figure shall have.</summary>
    public SceneObject Whole { get; set; } = null!;

    /// <summary>The scale of the picture while it shows head and shoulders.</summary>
    public float Nearness { get; set; } = 1;

    [NotAuthored] public ZOOM_MODE ZoomMode { get; private set; }

    /// <summary>Whether the player can zoom the picture with two fingers.</summary>
    public bool IsPinchable { set => Pinch.Enabled = value; }

    Image Picture => Get<Image>()!;
    PinchInOutController Pinch => Get<PinchInOutController>()!;

    /// <summary>Shows the picture of a character. If the character has no picture, nothing is shown.</summary>
    public void SetOnePicture(PartyStatus character)
    {
        requestedFile = character.OnePictureFileName;
        Picture.Show(requestedFile == "" ? Promise.Resolved<Sprite?>(null) : Load(requestedFile).AsPromise().WithScreenLock());
    }

    /// <summary>Zooms the picture to head and shoulders, or to the whole figure.</summary>
    public void ChangeMode(ZOOM_MODE mode)
    {
        ZoomMode = mode;
        Object.Tween(zoom, mode == ZOOM_MODE.TYPE_FULL ? 1 : 0, MoveTime, ApplyZoom).AtEnd(() =>
        {
            // Set the gesture to the same zoom, so that the next pinch begins there.
            if (ZoomMode == ZOOM_MODE.TYPE_FULL) Pinch.SetPinchInOutMax();
            else Pinch.SetPinchInOutMin();
        });
    }

    public void OnPinch()
    {
        ApplyZoom(Pinch.PinchResult);
        if (Pinch.PinchResult >= Pinch.PinchResultMax) ZoomMode = ZOOM_MODE.TYPE_FULL;
        if (Pinch.PinchResult <= Pinch.PinchResultMin) ZoomMode = ZOOM_MODE.TYPE_NORMAL;
    }

    protected override void OnCreate()
    {
        nearPosition = new(Object.Position.X, Object.Position.Y);
        IsPinchable = false;
    }

    async Routine<Sprite?> Load(string fileName)
    {
        var picture = await IconManager.GetLargeImageCharacterDetailFullForDetail(fileName, Object);
        var headAndShoulders = await IconManager.GetLargeImageCharacterDetailNomarl(fileName, Object);
        // Drop the picture if another character was requested while it was loading.
        bool isOutdated = !IsAlive || requestedFile != fileName;
        if (isOutdated || picture == null) return null;
        nearView = NearViewOf(picture, headAndShoulders);
        // The layout marks the place for the whole figure with the object "Whole".
        var position = new Vector2(Whole.Position.X, Whole.Position.Y);
        fullView = new View(position, Whole.Rect!.Size);
        ApplyZoom(zoom);
        return picture;
    }

    /// <summary>Returns the enlarged view of the full picture.</summary>
    /// <param name="headAndShoulders">The part of the picture to show in the middle; null for its centre.</param>
    View NearViewOf(Sprite picture, Sprite? headAndShoulders)
    {
        float scale = Nearness;
        var distanceFromMiddle = headAndShoulders == null ? Vector2.Zero : MiddleOf(headAndShoulders) - MiddleOf(picture);
        return new(nearPosition - distanceFromMiddle * scale, picture.Size * scale);
    }

    /// <summary>Returns the middle of a sprite in canvas units. Textures count y from the top, and positions from the bottom.</summary>
    static Vector2 MiddleOf(Sprite sprite) => new Vector2(sprite.Area.X + sprite.Area.Z / 2, -(sprite.Area.Y + sprite.Area.W / 2)) / sprite.Density;

    void ApplyZoom(float toWhole)
    {
        zoom = toWhole;
        Object.Position = new(Vector2.Lerp(nearView.Position, fullView.Position, zoom), 0);
        Picture.Rect.Size = Vector2.Lerp(nearView.Size, fullView.Size, zoom);
    }
}
