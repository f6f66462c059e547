using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>
/// A ring of banners. The selected banner is in the middle, with dimmed neighbours at its sides. Below, there is a dot for each banner.
/// </summary>
public sealed class AppRotationView : Component
{
    const float Dimmed = 0.2f, DotPitch = 30;

    /// <summary>The places of the visible banners, from right to left. The selected banner has place 0, and must be the third in this list.</summary>
    static readonly int[] places = [2, 1, 0, -1, -2];

    readonly List<SceneObject> list = [];
    int select;
    bool busy;

    public SceneObject content { get; set; } = null!;
    public SceneObject pageMarkContent_ { get; set; } = null!;
    /// <summary>The template for the dots. Its first child is the mark of the selected banner.</summary>
    public SceneObject pageMarkObject_ { get; set; } = null!;
    public float itemWidth { get; set; }
    public float itemSpaceing { get; set; }
    /// <summary>Seconds for the movement from one banner to the next.</summary>
    public float rotateSpeed { get; set; } = 0.3f;

    float Pitch => itemWidth + itemSpaceing;

    /// <summary>Adds a banner to the ring. The given object itself stays hidden, because the ring shows copies of it.</summary>
    public void Add(SceneObject obj)
    {
        obj.SetParent(Object, keepWorld: true);
        obj.Active = false;
        list.Add(obj);
        Redraw();
    }

    public void Remove(SceneObject obj)
    {
        if (!list.Remove(obj)) return;
        obj.Destroy();
        Redraw();
    }

    public void RemoveAt(int no)
    {
        if ((uint)no < list.Count) Remove(list[no]);
    }

    public void RemoveAll()
    {
        foreach (var banner in list) banner.Destroy();
        list.Clear();
        Redraw();
    }

    public int GetSelect() => select;
    public void SetSelect(SceneObject obj) => SetSelect(list.Contains(obj) ? list.IndexOf(obj) : select);

    public void SetSelect(int no)
    {
        select = no;
        Redraw();
    }

    /// <summary>Returns a new copy of the selected banner, which the caller may change and destroy; null if there are no banners.</summary>
    public SceneObject? GetCurrentBannerCloneObject() => list.Count > 0 ? list[select].Copy() : null;

    public Routine ToRight() => Rotate(1);
    public Routine ToLeft() => Rotate(-1);

    async Routine Rotate(int by)
    {
        if (busy || list.Count < 2)
        {
            await Wait.For(() => !busy);
            return;
        }
        busy = true;
        var copies = content.Children.ToArray();
        foreach (var copy in copies) copy.MoveXTo(copy.Position.X - by * Pitch, rotateSpeed);
        var leaving = copies[2];
        var coming = copies[2 - by];
        leaving.FadeTo(Dimmed, rotateSpeed);
        await coming.FadeTo(1, rotateSpeed);
        busy = false;
        if (IsAlive) SetSelect(select + by);
    }

    void Redraw()
    {
        Clear(content);
        Clear(pageMarkContent_);
        select = list.Count == 0 ? 0 : (select % list.Count + list.Count) % list.Count;
        foreach (int place in list.Count > 1 ? places : list.Count == 1 ? [0] : []) Show(place);
        for (int i = 0; i < list.Count && list.Count > 1; i++)
        {
            var dot = Copy(pageMarkObject_, pageMarkContent_, (i - (list.Count - 1) / 2f) * DotPitch);
            dot.Children[0].Active = i == select;
        }
    }

    void Show(int place)
    {
        var banner = list[(select + place + 2 * list.Count) % list.Count];
        var copy = Copy(banner, content, place * Pitch);
        copy.GetOrAdd<AlphaGroup>().Alpha = place == 0 ? 1 : Dimmed;
        // Use the event of the original banner, because a copy lacks the actions that code has added.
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
