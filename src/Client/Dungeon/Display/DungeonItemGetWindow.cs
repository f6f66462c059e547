using Quorlane.Client.Items;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>Tells what the party has picked up or bought. What comes soon after joins the row.</summary>
public sealed class DungeonItemGetWindow : Component, IUpdate
{
    const float WINDOW_IN_X = 0, WINDOW_OUT_X = 480, SlideTime = 0.3f, disp_durationtime = 2;
    const int MostShown = 4;

    readonly List<SceneObject> entries = [];
    double disp_starttime;
    bool is_disp;

    public SceneObject objWindow_ { get; set; } = null!;
    public SceneObject baseItem_ { get; set; } = null!;
    public Label itemGetTitle_ { get; set; } = null!;
    public Label itemName_ { get; set; } = null!;

    public void Show(Item item)
    {
        if (!is_disp)
        {
            Clear();
            objWindow_.Active = true;
            objWindow_.MoveXTo(WINDOW_IN_X, SlideTime).From(WINDOW_OUT_X);
        }
        (is_disp, disp_starttime) = (true, Clock.Now);
        var title = item.Price > 0 ? MESSAGE_MD_DUNGEON.ITEM_GET_INFO_BUY : MESSAGE_MD_DUNGEON.ITEM_GET_INFO_GET;
        itemGetTitle_.Text = Words.Of(title);
        itemName_.Text = item.Count > 1 ? $"{item.Name} ×{item.Count}" : item.Name;
        if (entries.Count == MostShown)
        {
            entries[0].Destroy();
            entries.RemoveAt(0);
        }
        var entry = baseItem_.Copy(baseItem_.Parent!);
        entry.Get<Image>()!.Sprite = IconManager.GetItemIcon(item.IconImage);
        entry.Active = true;
        entry.PunchScale(0.3f, SlideTime);
        entries.Add(entry);
    }

    public void Hide()
    {
        is_disp = false;
        objWindow_.Active = false;
    }

    public void Update()
    {
        if (!is_disp || Clock.Now < disp_starttime + disp_durationtime) return;
        is_disp = false;
        objWindow_.MoveXTo(WINDOW_OUT_X, SlideTime);
    }

    void Clear()
    {
        foreach (var entry in entries) entry.Destroy();
        entries.Clear();
    }
}
