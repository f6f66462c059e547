using System.Numerics;

namespace Quorlane.Engine;

/// <summary>Reads the attributes that place an object, and other attributes that every object can have.</summary>
static class LayoutPlacement
{
    /// <summary>Returns the order in which an attribute is applied, because some depend on others; lower numbers come first.</summary>
    public static int Rank(string name) => name switch { "anchor" => 0, "pivot" => 1, "at" => 2, _ => 3 };

    /// <summary>Applies an attribute. Returns false for an attribute that only some objects can have.</summary>
    public static bool Set(SceneObject target, string name, string text)
    {
        var rect = target.GetOrAddRect();
        switch (name)
        {
            case "anchor": SetAnchors(rect, text); break;
            case "pivot": rect.Pivot = ReadVector(text); break;
            case "at": SetPosition(rect, ReadVector(text)); break;
            case "size": SetSize(rect, ReadVector(text)); break;
            case "width": SetSize(rect, new(ReadNumber(text), rect.SizeOffset.Y)); break;
            case "height": SetSize(rect, new(rect.SizeOffset.X, ReadNumber(text))); break;
            case "margin": SetMargin(rect, ValueReader.ReadEdges(text)); break;
            case "scale": target.Scale = new(ReadVector(text), 1); break;
            case "turn": target.Angles = new(0, 0, ReadNumber(text)); break;
            case "active": target.Active = (bool)ValueReader.Read(typeof(bool), text)!; break;
            case "layer": target.Layer = (int)ReadNumber(text); break;
            case "slot": target.Add<Slot>(); break;
            case "clip": target.GetOrAdd<ClipMask>(); break;
            case "alpha": target.GetOrAdd<AlphaGroup>().Alpha = ReadNumber(text); break;
            case "unarranged": target.GetOrAdd<Unarranged>(); break;
            case "grow": target.GetOrAdd<Grow>().Share = ReadNumber(text); break;
            case "fit": SetFit(target.GetOrAdd<FitContent>(), text); break;
            default: return false;
        }
        return true;
    }

    static Vector2 ReadVector(string text) => new(ValueReader.Numbers(text, 2));
    /// <summary>Returns the number in a text. A second number is ignored.</summary>
    static float ReadNumber(string text) => ReadVector(text).X;

    /// <summary>Sets the position of an object. On an axis on which the object is stretched to its parent, 0 keeps the present position.</summary>
    static void SetPosition(UiRect rect, Vector2 position)
    {
        bool keepsX = position.X == 0 && rect.AnchorMin.X != rect.AnchorMax.X;
        bool keepsY = position.Y == 0 && rect.AnchorMin.Y != rect.AnchorMax.Y;
        rect.AnchoredPosition = new(keepsX ? rect.AnchoredPosition.X : position.X, keepsY ? rect.AnchoredPosition.Y : position.Y);
    }

    /// <summary>Sets the width and height of an object. Leaves out a width or height that is stretched to the parent.</summary>
    static void SetSize(UiRect rect, Vector2 size) => rect.SizeOffset = new(
        rect.AnchorMin.X == rect.AnchorMax.X ? size.X : rect.SizeOffset.X,
        rect.AnchorMin.Y == rect.AnchorMax.Y ? size.Y : rect.SizeOffset.Y);

    /// <summary>Attaches an object and its pivot to an edge or corner of its parent, or stretches it to the parent.</summary>
    static void SetAnchors(UiRect rect, string text)
    {
        var min = new Vector2(0.5f);
        var max = new Vector2(0.5f);
        var pivot = new Vector2(0.5f);
        foreach (string word in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            switch (word)
            {
                case "left": AttachX(0); break;
                case "right": AttachX(1); break;
                case "bottom": AttachY(0); break;
                case "top": AttachY(1); break;
                case "center": break;
                case "wide": (min.X, max.X) = (0, 1); break;
                case "tall": (min.Y, max.Y) = (0, 1); break;
                case "fill": (min, max) = (Vector2.Zero, Vector2.One); break;
                default: throw new FormatException($"\"{word}\" is none of left, right, top, bottom, center, wide, tall, fill.");
            }
        }
        rect.AnchorMin = min;
        rect.AnchorMax = max;
        rect.Pivot = pivot;
        StretchToParent(rect, hasWidthOfParent: min.X != max.X, hasHeightOfParent: min.Y != max.Y);

        void AttachX(float x)
        {
            min.X = x;
            max.X = x;
            pivot.X = x;
        }

        void AttachY(float y)
        {
            min.Y = y;
            max.Y = y;
            pivot.Y = y;
        }
    }

    /// <summary>Gives the object exactly the width or the height of its parent.</summary>
    static void StretchToParent(UiRect rect, bool hasWidthOfParent, bool hasHeightOfParent)
    {
        if (hasWidthOfParent) rect.SizeOffset = new(0, rect.SizeOffset.Y);
        if (hasHeightOfParent) rect.SizeOffset = new(rect.SizeOffset.X, 0);
    }

    /// <summary>Sets the distances between an object and the edges of its parent, in the directions in which it is stretched.</summary>
    static void SetMargin(UiRect rect, Edges margin)
    {
        bool hasWidthOfParent = rect.AnchorMin.X != rect.AnchorMax.X;
        bool hasHeightOfParent = rect.AnchorMin.Y != rect.AnchorMax.Y;
        // SizeOffset is the difference to the size of the parent. It is negative, because margins make the object smaller.
        if (hasWidthOfParent) rect.SizeOffset = new(-margin.Width, rect.SizeOffset.Y);
        if (hasHeightOfParent) rect.SizeOffset = new(rect.SizeOffset.X, -margin.Height);
        // Calculate how far the margins move the pivot. A pivot at the left edge moves by the left margin, and one at the right edge by the right margin.
        float x = margin.Left * (1 - rect.Pivot.X) - margin.Right * rect.Pivot.X;
        float y = margin.Bottom * (1 - rect.Pivot.Y) - margin.Top * rect.Pivot.Y;
        rect.AnchoredPosition = new(hasWidthOfParent ? x : rect.AnchoredPosition.X, hasHeightOfParent ? y : rect.AnchoredPosition.Y);
    }

    static void SetFit(FitContent fit, string text)
    {
        fit.Width = text == "both" || text.Contains("width");
        fit.Height = text == "both" || text.Contains("height");
    }
}
