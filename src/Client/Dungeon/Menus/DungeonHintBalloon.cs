using static Quorlane.Records.dg.item.kind.Index;

namespace Quorlane.Client.Dungeon;

/// <summary>The balloon that describes what stands in front of the leader, or what is under the player's finger.</summary>
public sealed class DungeonHintBalloon : Component
{
    const float SlideTime = 0.3f;
    const uint HasWedges = 1, Seethes = 4;

    public SceneObject Card { get; set; } = null!;
    public Image Picture { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    /// <summary>A character's level or state, or an item's price or number.</summary>
    public Label Detail { get; set; } = null!;
    /// <summary>The description of something that cannot be carried, such as a trap. The player cannot look at its description in the bag.</summary>
    public Label About { get; set; } = null!;
    public SceneObject HPMeterBg { get; set; } = null!;
    public Image HPMeter { get; set; } = null!;
    public Label HPText { get; set; } = null!;
    /// <summary>The marks on a boss's life gauge. When the life falls to a mark, the boss goes into overdrive.</summary>
    public SceneObject[] Kusabi { get; set; } = [];
    /// <summary>The sign for tainted items.</summary>
    public SceneObject Tainted { get; set; } = null!;

    public void Show(KorvoHintBalloonViewParameter view)
    {
        if (!Card.Active) Card.MoveXTo(0, SlideTime).From(-Screen.CanvasSize.X);
        Card.Active = true;
        NameText.Text = GameData.KorvoCharToString(view.viewString);
        HPMeterBg.Active = view.creatureIndex != 0;
        Tainted.Active = view.creatureIndex == 0 && (view.flag & KorvoConst.ItemFlag.Cursed) != 0;
        About.Text = "";
        TakesTouches(false);
        if (view.creatureIndex != 0) ShowCreature(view);
        else
        {
            var item = new Item();
            item.ReadBaseParameterByIndex((int)view.itemIndex);
            item.Count = view.count;
            Picture.Sprite = IconManager.GetItemIcon(item.IconImage);
            Detail.Text = view.price > 0 ? Words.Of(MESSAGE_MD_DUNGEON.ITEM_PRICE, ("n", view.price)) : item.Amount;
            if (item.IsGimmick) About.Text = GameData.Instance.GetItemExplanationString((dg.item.Index)view.itemIndex);
            TakesTouches(item.KindIndex == STAIRS);
        }
    }

    public void Hide()
    {
        Card.Active = false;
    }

    /// <summary>Called when the player taps the balloon. It then describes stairs, and the party goes there.</summary>
    public void OnClickCard() => GameData.Instance.dungeon!.GoToTold();

    /// <summary>Sets whether the balloon can be tapped. Otherwise a tap goes to the floor behind it.</summary>
    void TakesTouches(bool takes) => Card.Get<Image>()!.HitTarget = takes;

    void ShowCreature(KorvoHintBalloonViewParameter view)
    {
        Picture.Sprite = DungeonStatusManager.FaceOf(view.creatureIndex);
        Detail.Text = GameData.KorvoCharToString(view.statusString) is not "" and var state ? state : $"Lv.{view.level}";
        bool seethes = (view.flag & (HasWedges | Seethes)) == (HasWedges | Seethes), hasWedges = !seethes && (view.flag & HasWedges) != 0;
        var (now, most) = seethes ? (view.nowPoint1, view.maxPoint1) : (view.nowPoint0, view.maxPoint0);
        DungeonStatusManager.Fill(HPMeter, now, most);
        HPMeter.Color = Theme.Color(seethes ? "amber" : "coral");
        HPText.Text = $"{now}/{most}";
        foreach (var (at, wedge) in Kusabi.Index())
        {
            wedge.Active = hasWedges && view.odEdge[at] > 0;
            if (wedge.Active) wedge.Position = wedge.Position with { X = HPMeterBg.Rect!.Min.X + HPMeterBg.Rect.Size.X * view.odEdge[at] / view.maxPoint0 };
        }
    }
}
