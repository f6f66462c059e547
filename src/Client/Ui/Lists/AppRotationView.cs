using System.Numerics;

namespace Quorlane.Client.Ui.Lists;

/// <summary>Banners in a ring: the selected one in the middle, its neighbours dimmed beside it, and a dot for each below.</summary>
public sealed class AppRotationView : Component
{
    const float Dimmed = 0.2f, DotPitch = 30;

    /// <summary>From the right to the left, so that the selected one is the third.</summary>
    static readonly int[] places = [2, 1, 0, -1, -2];

    readonly List<SceneObject> list = [];
    int select;
    bool busy;

    public SceneObject content { get; set; } = null!;
    public SceneObject pageMarkContent_ { get; set; } = null!;
    /// <summary>A dot; its first child marks the selected one.</summary>
    public SceneObject pageMarkObject_ { get; set; } = null!;
    public float itemWidth { get; set; }
    public float itemSpaceing { get; set; }
    /// <summary>Seconds from one banner to the next.</summary>
    public float rotateSpeed { get; set; } = 0.3f;

    float Pitch => itemWidth + itemSpaceing;

    /// <summary>Takes a banner over. What shows are copies of it.</summary>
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

    /// <summary>A new copy of the selected banner, which belongs to the caller.</summary>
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
        // A copy does not know what code has bound to the banner.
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
