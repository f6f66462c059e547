using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>A ring of banners. The selected one is in the middle, between dimmed ones. Dots below show its position.</summary>
public sealed class AppRotationView : Component
{
    /// <summary>The opacity of the banners beside the selected one.</summary>
    const float Dimmed = 0.2f;
    /// <summary>The distance between the dots that show which banner is selected.</summary>
    const float DotPitch = 30;
    /// <summary>The index of the middle banner among the visible ones. The selected banner always moves there.</summary>
    const int MiddleIndex = 2;

    /// <summary>The positions of the visible banners relative to the selected one, from right to left.</summary>
    static readonly int[] places = [2, 1, 0, -1, -2];

    readonly List<SceneObject> banners = [];
    /// <summary>The index of the selected banner in <see cref="banners"/>.</summary>
    int selected;
    bool isRotating;

    public SceneObject content { get; set; } = null!;
    public SceneObject pageMarkContent_ { get; set; } = null!;
    /// <summary>The template for the dots. Its first child is the mark of the selected banner.</summary>
    public SceneObject pageMarkObject_ { get; set; } = null!;
    public float itemWidth { get; set; }
    public float itemSpaceing { get; set; }
    /// <summary>Seconds for the movement from one banner to the next.</summary>
    public float rotateSpeed { get; set; } = 0.3f;

    float Pitch => itemWidth + itemSpaceing;

    /// <summary>Adds a banner to the ring. The object itself is hidden, because the ring shows copies of it.</summary>
    public void Add(SceneObject obj)
    {
        obj.SetParent(Object, keepWorld: true);
        obj.Active = false;
        banners.Add(obj);
        Redraw();
    }

    public void Remove(SceneObject obj)
    {
        if (!banners.Remove(obj)) return;
        obj.Destroy();
        Redraw();
    }

    public void RemoveAt(int no)
    {
        if ((uint)no < banners.Count) Remove(banners[no]);
    }

    public void RemoveAll()
    {
        foreach (var banner in banners) banner.Destroy();
        banners.Clear();
        Redraw();
    }

    public int GetSelect() => selected;
    public void SetSelect(SceneObject obj) => SetSelect(banners.Contains(obj) ? banners.IndexOf(obj) : selected);

    public void SetSelect(int no)
    {
        selected = no;
        Redraw();
    }

    /// <summary>Returns a new copy of the selected banner, which the caller may change and destroy; null if there are no banners.</summary>
    public SceneObject? GetCurrentBannerCloneObject() => banners.Count > 0 ? banners[selected].Copy() : null;

    public Routine ToRight() => Rotate(1);
    public Routine ToLeft() => Rotate(-1);

    /// <param name="step">1 to select the banner on the right, -1 for the one on the left.</param>
    async Routine Rotate(int step)
    {
        // While the ring is already rotating, do not start again, but wait for its end.
        if (isRotating || banners.Count < 2)
        {
            await Wait.For(() => !isRotating);
            return;
        }
        isRotating = true;
        // content shows copies of the banners, in order from right to left. So the next one on the right has a lower index.
        var shownBanners = content.Children.ToArray();
        var oldSelection = shownBanners[MiddleIndex];
        var newSelection = shownBanners[MiddleIndex - step];
        foreach (var banner in shownBanners) banner.MoveXTo(banner.Position.X - step * Pitch, rotateSpeed);
        oldSelection.FadeTo(Dimmed, rotateSpeed);
        await newSelection.FadeTo(1, rotateSpeed);
        isRotating = false;
        if (IsAlive) SetSelect(selected + step);
    }

    void Redraw()
    {
        Clear(content);
        Clear(pageMarkContent_);
        selected = banners.Count == 0 ? 0 : IndexInRing(selected);
        // Place 0 is the middle, where the selected banner is.
        if (banners.Count == 1) Show(place: 0);
        if (banners.Count < 2) return;
        foreach (int place in places) Show(place);
        for (int i = 0; i < banners.Count; i++)
        {
            float x = (i - (banners.Count - 1) / 2f) * DotPitch;
            var dot = Copy(pageMarkObject_, pageMarkContent_, x);
            dot.Children[0].Active = i == selected;
        }
    }

    /// <summary>Returns the index of a banner for a number that can be negative or too large, because the ring has no end.</summary>
    int IndexInRing(int number) => (number % banners.Count + banners.Count) % banners.Count;

    void Show(int place)
    {
        var banner = banners[IndexInRing(selected + place)];
        var copy = Copy(banner, content, place * Pitch);
        copy.GetOrAdd<AlphaGroup>().Alpha = place == 0 ? 1 : Dimmed;
        // Use the click event of the original banner. The event of the copy lacks the actions that were added at run time.
        if (banner.Get<AppButton>() is { } button) copy.Get<AppButton>()!.Click = button.Click;
    }

    static SceneObject Copy(SceneObject template, SceneObject parent, float x)
    {
        var copy = template.Copy(parent);
        copy.Position = new(x, 0, 0);
        copy.Scale = Vector3.One;
        copy.Active = true;
        return copy;
    }

    static void Clear(SceneObject parent)
    {
        foreach (var old in parent.Children.ToArray()) old.DestroyNow();
    }
}
