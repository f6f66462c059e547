using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Lets earlier frames shine through, each a little larger, as if everything rushed by.</summary>
public sealed class MotionBlur : PostPass
{
    /// <summary>The highest opacity of earlier frames. At 1, they would hide the new frame.</summary>
    const float MaxOpacity = 0.95f;

    /// <summary>The opacity of the enlarged last frame, which is drawn over the new one, from 0 to 1.</summary>
    public float EnlargedOpacity { get; set; } = 0.6f;
    /// <summary>The scale at which the last frame is drawn over the new one; 1 for the same size.</summary>
    public float EnlargedScale { get; set; } = 1.03f;

    /// <summary>The opacity of a second copy of the last frame, which is drawn over the new one in its normal size; 0 for no copy.</summary>
    public float UnscaledOpacity { get; set; }

    /// <summary>Whether the last frame is blurred before it is drawn over the new one.</summary>
    public bool SoftensLastFrame { get; set; }

    /// <summary>The render target that contains the last frame; null if there is none.</summary>
    RenderTarget? storeOfLastFrame;

    internal override void Apply(Camera camera, RenderTarget picture)
    {
        var frameStore = GetTarget(0, picture.Width, picture.Height);
        // After a change of size, GetTarget returns a new, empty render target.
        bool hasLastFrame = frameStore == storeOfLastFrame;
        if (hasLastFrame)
        {
            if (SoftensLastFrame) Soften(frameStore);
            Painter.SetTarget(picture);
            Draw(lastFrame: frameStore);
        }
        // Keep this frame for the next one.
        storeOfLastFrame = frameStore;
        Redraw(from: picture, to: frameStore, Solid);
        Painter.SetTarget(picture);
    }

    void Draw(RenderTarget lastFrame)
    {
        // The last frame is drawn larger, so it reaches beyond the edges of the picture on all sides.
        var overhang = new Vector2((EnlargedScale - 1) / 2);
        var enlargedColor = Color.White.WithAlpha(Math.Clamp(EnlargedOpacity, 0, MaxOpacity));
        ScreenQuad.Draw(material: null, lastFrame.Sprite, enlargedColor, from: -overhang, to: Vector2.One + overhang);
        // Draw the last frame once more in its own size, so that all movements seem to lag behind.
        if (UnscaledOpacity > 0) ScreenQuad.Draw(material: null, lastFrame.Sprite, Color.White.WithAlpha(MathF.Min(UnscaledOpacity, MaxOpacity)));
    }

    void Soften(RenderTarget frameStore)
    {
        var small = GetTarget(1, frameStore.Width / 4, frameStore.Height / 4);
        // The frame becomes soft because it loses its details in the small render target.
        Redraw(from: frameStore, to: small, Solid);
        Redraw(from: small, to: frameStore, Solid);
    }
}
