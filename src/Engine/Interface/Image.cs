using System.Numerics;

namespace Quorlane.Engine;

/// <summary>From which side an image fills up. "None" always shows the whole image, and "Round" fills it clockwise from the top.</summary>
public enum FillWay { None, FromLeft, FromRight, FromBottom, FromTop, Round }

/// <summary>A picture on the interface. If its sprite has borders, they keep their width when the picture is stretched.</summary>
public class Image : Graphic
{
    Sprite? sprite, stateSprite;
    /// <summary>The picture that was last given to <see cref="Show"/>. It is null again when that picture is visible, or when another sprite was set.</summary>
    Promise<Sprite?>? loadingPicture;
    float fill = 1;
    FillWay fillWay;
    bool keepAspect;

    public Sprite? Sprite
    {
        get => sprite;
        set
        {
            if (sprite == value && loadingPicture == null) return;
            sprite = value;
            loadingPicture = null;
            MarkDirty();
        }
    }

    /// <summary>The sprite with which a control shows its state, such as while it is pressed; null if the normal sprite is visible.</summary>
    [NotAuthored]
    public Sprite? StateSprite
    {
        get => stateSprite;
        set { if (stateSprite != value) { stateSprite = value; MarkDirty(); } }
    }

    public FillWay FillWay
    {
        get => fillWay;
        set { fillWay = value; MarkDirty(); }
    }

    /// <summary>How much of the picture is visible, from 0 to 1. The rest is cut off. A nine-slice picture (with borders) is drawn smaller instead.</summary>
    public float Fill
    {
        get => fill;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (fill != value) { fill = value; MarkDirty(); }
        }
    }

    /// <summary>Whether the picture keeps its proportions. It may not fill the whole rectangle then.</summary>
    public bool KeepAspect
    {
        get => keepAspect;
        set { keepAspect = value; MarkDirty(); }
    }

    Sprite? ShownSprite => stateSprite ?? sprite;

    public override Texture Texture => ShownSprite?.Texture ?? Texture.White;
    public override Vector2 Measure(float width) => sprite?.Size ?? Vector2.Zero;

    /// <summary>Shows a picture as soon as it has loaded. Until then, nothing is drawn.</summary>
    /// <returns>The given promise. Handlers that are added to it now are called when the picture is visible.</returns>
    public Promise<Sprite?> Show(Promise<Sprite?> picture)
    {
        sprite = null;
        loadingPicture = picture;
        MarkDirty();
        picture.Done(loaded =>
        {
            // Ignore the picture if the image has been given another one meanwhile.
            if (IsAlive && loadingPicture == picture && loaded != null) Sprite = loaded;
        });
        return picture;
    }

    /// <summary>Gives the rectangle the natural size of the picture.</summary>
    public void SetNativeSize()
    {
        if (sprite != null) Rect.Size = sprite.Size;
    }

    protected override void Populate(UiMesh mesh)
    {
        var shown = ShownSprite;
        bool isWaitingForPicture = shown == null && loadingPicture != null;
        if (isWaitingForPicture) return;
        var (min, max) = (Rect.Min, Rect.Min + Rect.Size);
        if (keepAspect && shown != null) (min, max) = Fit(min, max, shown.Size);
        if (shown is { Overhang.IsEmpty: false }) (min, max) = AddOverhang(min, max, shown);
        var (uvFrom, uvTo) = shown?.Uv ?? (Vector2.Zero, Vector2.One);
        uint color = ShownColor.Packed;
        if (fillWay == FillWay.Round) RoundFill.Add(mesh, min, max, uvFrom, uvTo, fill, color);
        // With a fill of 0, nothing is visible, unless the image always shows the whole picture.
        else if (fill > 0 || fillWay == FillWay.None) AddFilledPart(mesh, shown, min, max, uvFrom, uvTo, color);
    }

    /// <summary>Adds the visible part of a picture that is filled in one direction.</summary>
    void AddFilledPart(UiMesh mesh, Sprite? shown, Vector2 min, Vector2 max, Vector2 uvFrom, Vector2 uvTo, uint color)
    {
        var (low, high) = FilledPart;
        (min, max) = (min + (max - min) * low, min + (max - min) * high);
        // A partly filled picture works like a gauge. If it has borders, shrink it to the filled part. Otherwise, cut off the rest.
        if (shown is { Border.IsEmpty: false })
        {
            AddNineParts(mesh, shown, min, max, uvFrom, uvTo, color);
            return;
        }
        var uvUpperLeft = PointInTexture(low.X, high.Y);
        var uvLowerRight = PointInTexture(high.X, low.Y);
        mesh.AddQuad(min, max, uvUpperLeft, uvLowerRight, color);

        // Converts a point of the picture to texture coordinates. In the picture, y grows upwards, and in the texture downwards.
        Vector2 PointInTexture(float x, float y)
        {
            var uvSize = uvTo - uvFrom;
            return new(uvFrom.X + uvSize.X * x, uvTo.Y - uvSize.Y * y);
        }
    }

    /// <summary>The visible part of the picture, from (0, 0) at its lower left to (1, 1) at its upper right corner.</summary>
    (Vector2 Low, Vector2 High) FilledPart => fillWay switch
    {
        FillWay.FromLeft => (Vector2.Zero, new Vector2(fill, 1)),
        FillWay.FromRight => (new Vector2(1 - fill, 0), Vector2.One),
        FillWay.FromBottom => (Vector2.Zero, new Vector2(1, fill)),
        FillWay.FromTop => (new Vector2(0, 1 - fill), Vector2.One),
        _ => (Vector2.Zero, Vector2.One),
    };

    /// <summary>Adds a picture in three rows of three parts, so that its corners and edges keep their width.</summary>
    static void AddNineParts(UiMesh mesh, Sprite shown, Vector2 min, Vector2 max, Vector2 uvFrom, Vector2 uvTo, uint color)
    {
        var border = shown.Border;
        var size = Vector2.Max(max - min, Vector2.Zero);
        const float NotZero = 0.01f;
        // If opposite borders together are larger than the rectangle, shrink all borders.
        float borderScale = MathF.Min(1, MathF.Min(size.X / MathF.Max(border.Width, NotZero), size.Y / MathF.Max(border.Height, NotZero)));
        var drawnBorder = border * borderScale;
        Span<float> columnEdges = [min.X, min.X + drawnBorder.Left, max.X - drawnBorder.Right, max.X];
        Span<float> rowEdges = [max.Y, max.Y - drawnBorder.Top, min.Y + drawnBorder.Bottom, min.Y];
        var spaceBetweenBorders = size - new Vector2(drawnBorder.Width, drawnBorder.Height);
        // Calculate how many pixels of the inner part fit between the borders. If it has more, its ends are cut off. If it has fewer, it is stretched.
        // The inner part has the same scale as the borders. Density is the number of texture pixels for one unit of the picture.
        var fittingPixels = spaceBetweenBorders / borderScale * shown.Density;
        var pixelBorder = border * shown.Density;
        var textureSize = shown.Texture.Size;
        Span<(float Start, float End)> uvColumns = stackalloc (float, float)[3];
        Span<(float Start, float End)> uvRows = stackalloc (float, float)[3];
        CutTexture(uvColumns, uvFrom.X, uvTo.X, pixelBorder.Left, pixelBorder.Right, fittingPixels.X, textureSize.X);
        CutTexture(uvRows, uvFrom.Y, uvTo.Y, pixelBorder.Top, pixelBorder.Bottom, fittingPixels.Y, textureSize.Y);
        AddGrid(mesh, columnEdges, rowEdges, uvColumns, uvRows, color);
    }

    /// <summary>Adds three rows of three quads, beginning with the upper row.</summary>
    static void AddGrid(UiMesh mesh, Span<float> columnEdges, Span<float> rowEdges, Span<(float Start, float End)> uvColumns,
        Span<(float Start, float End)> uvRows, uint color)
    {
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
            {
                var lowerLeft = new Vector2(columnEdges[column], rowEdges[row + 1]);
                var upperRight = new Vector2(columnEdges[column + 1], rowEdges[row]);
                bool isEmpty = upperRight.X <= lowerLeft.X || upperRight.Y <= lowerLeft.Y;
                if (isEmpty) continue;
                mesh.AddQuad(lowerLeft, upperRight, new(uvColumns[column].Start, uvRows[row].Start), new(uvColumns[column].End, uvRows[row].End), color);
            }
    }

    /// <summary>Cuts a texture along one axis into three parts: the first border, the inner part and the last border.</summary>
    /// <param name="uvParts">Receives the texture coordinates of the three parts.</param>
    /// <param name="fittingPixels">How many pixels of the inner part fit between the drawn borders. The others are cut off.</param>
    static void CutTexture(Span<(float Start, float End)> uvParts, float uvFrom, float uvTo, float firstBorder, float lastBorder, float fittingPixels,
        float texturePixels)
    {
        // Dividing pixels by the size of the texture converts them to texture coordinates (uv).
        float innerStart = uvFrom + firstBorder / texturePixels;
        float innerEnd = uvTo - lastBorder / texturePixels;
        float innerSize = uvTo - uvFrom - (firstBorder + lastBorder) / texturePixels;
        float fittingSize = fittingPixels / texturePixels;
        // If the inner part is too long, cut off both of its ends. Shrinking it would blur its outlines.
        float cutAtEachEnd = MathF.Max(innerSize - fittingSize, 0) / 2;
        uvParts[0] = (uvFrom, innerStart);
        uvParts[1] = (innerStart + cutAtEachEnd, innerEnd - cutAtEachEnd);
        uvParts[2] = (innerEnd, uvTo);
    }

    /// <summary>Returns the corners of the picture with its overhang, such as a shadow. In a picture with borders, the overhang keeps its size.</summary>
    static (Vector2, Vector2) AddOverhang(Vector2 min, Vector2 max, Sprite shown)
    {
        var over = shown.Overhang;
        var scale = shown.Border.IsEmpty ? (max - min) / shown.Size : Vector2.One;
        return (min - new Vector2(over.Left, over.Bottom) * scale, max + new Vector2(over.Right, over.Top) * scale);
    }

    /// <summary>Returns the corners of the largest picture with the natural proportions that fits between the given corners.</summary>
    static (Vector2, Vector2) Fit(Vector2 min, Vector2 max, Vector2 naturalSize)
    {
        var room = max - min;
        float scale = MathF.Min(room.X / naturalSize.X, room.Y / naturalSize.Y);
        var middle = (min + max) / 2;
        return (middle - naturalSize * scale / 2, middle + naturalSize * scale / 2);
    }
}

/// <summary>Draws a part of a picture that grows clockwise from the top, like the area that the hand of a clock passes.</summary>
static class RoundFill
{
    public static void Add(UiMesh mesh, Vector2 min, Vector2 max, Vector2 uvFrom, Vector2 uvTo, float fill, uint color)
    {
        const int Steps = 8;
        var middle = Corner(0, 0);
        // Add a slice for each eighth of the circle. Each slice reaches from the centre to the edge of the rectangle.
        for (int i = 0; i < Steps && i < fill * Steps; i++)
        {
            float end = MathF.Min((i + 1f) / Steps, fill);
            // The slice is a triangle, so the last two corners of its quad are in the same place.
            mesh.AddQuad(middle, Edge((float)i / Steps), Edge(end), Edge(end));
        }

        // Returns the point on the edge of the picture at an angle, which is measured clockwise from the top. 1 is a full turn.
        QuadVertex Edge(float turn)
        {
            var (x, y) = MathF.SinCos(turn * MathF.Tau);
            float reach = MathF.Max(MathF.Abs(x), MathF.Abs(y));
            return Corner(x / reach, y / reach);
        }

        // Returns the point at x and y, which go from -1 to 1 between the edges of the picture.
        QuadVertex Corner(float x, float y)
        {
            var part = new Vector2((x + 1) / 2, (y + 1) / 2);
            var position = min + (max - min) * part;
            // In the texture, y points down.
            var uv = new Vector2(uvFrom.X + (uvTo.X - uvFrom.X) * part.X, uvTo.Y - (uvTo.Y - uvFrom.Y) * part.Y);
            return new(position.X, position.Y, uv, color);
        }
    }
}
