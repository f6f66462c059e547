using static Quorlane.Records.dg.item.kind.Index;

namespace Quorlane.Client.Dungeon;

/// <summary>The balloon that describes what stands in front of the leader, or what is under the player's finger.</summary>
public sealed class DungeonHintBalloon : Component
{
    const float SlideTime = 0.3f;
    const uint HasMarksFlag = 1, OverdriveFlag = 4;

    public SceneObject Card { get; set; } = null!;
    public Image Picture { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    /// <summary>A being's status or level, or an item's price or amount.</summary>
    public Label Detail { get; set; } = null!;
    /// <summary>The description of something that cannot be carried, such as a trap.</summary>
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
        bool isCreature = view.creatureIndex != 0;
        HPMeterBg.Active = isCreature;
        Tainted.Active = !isCreature && (view.flag & KorvoConst.ItemFlag.Cursed) != 0;
        About.Text = "";
        SetTouchable(false);
        if (isCreature) ShowCreature(view);
        else ShowItem(view);
    }

    public void Hide()
    {
        Card.Active = false;
    }

    /// <summary>Called when the player taps the balloon, which is only possible if it describes stairs. The party then goes there.</summary>
    public void OnClickCard() => GameData.Instance.dungeon!.GoToPlaceInBalloon();

    /// <summary>Sets whether the balloon can be tapped. If not, a tap goes to the floor behind the balloon.</summary>
    void SetTouchable(bool isTouchable) => Card.Get<Image>()!.HitTarget = isTouchable;

    void ShowItem(KorvoHintBalloonViewParameter view)
    {
        var item = new Item();
        item.ReadBaseParameterByIndex((int)view.itemIndex);
        item.Count = view.count;
        Picture.Sprite = IconManager.GetItemIcon(item.IconImage);
        Detail.Text = view.price > 0 ? Words.Of(MESSAGE_MD_DUNGEON.ITEM_PRICE, ("n", view.price)) : item.Amount;
        if (item.IsGimmick) About.Text = GameData.Instance.GetItemExplanationString((dg.item.Index)view.itemIndex);
        // If the item is a staircase, a tap on the balloon sends the party there.
        SetTouchable(item.KindIndex == STAIRS);
    }

    void ShowCreature(KorvoHintBalloonViewParameter view)
    {
        Picture.Sprite = DungeonStatusManager.FaceOf(view.creatureIndex);
        string state = GameData.KorvoCharToString(view.statusString);
        Detail.Text = state != "" ? state : $"Lv.{view.level}";
        // Only bosses have marks on their life gauge.
        bool isBoss = (view.flag & HasMarksFlag) != 0;
        bool isInOverdrive = isBoss && (view.flag & OverdriveFlag) != 0;
        // During overdrive, show how much damage is still needed to end the overdrive. At all other times, show the life.
        var (points, maxPoints) = isInOverdrive ? (view.nowPoint1, view.maxPoint1) : (view.nowPoint0, view.maxPoint0);
        DungeonStatusManager.Fill(HPMeter, points, maxPoints);
        HPMeter.Color = Theme.Color(isInOverdrive ? "amber" : "coral");
        HPText.Text = $"{points}/{maxPoints}";
        ShowMarks(view, isBoss && !isInOverdrive);
    }

    void ShowMarks(KorvoHintBalloonViewParameter view, bool hasMarks)
    {
        // Kusabi are the marks on the life gauge of a boss. When the life falls to a mark, the boss goes into overdrive.
        foreach (var (index, mark) in Kusabi.Index())
        {
            int lifeAtMark = view.odEdge[index];
            int fullLife = view.maxPoint0;
            mark.Active = hasMarks && lifeAtMark > 0;
            if (!mark.Active) continue;
            var gauge = HPMeterBg.Rect!;
            float distanceFromLeftEnd = gauge.Size.X * lifeAtMark / fullLife;
            mark.Position = mark.Position with { X = gauge.Min.X + distanceFromLeftEnd };
        }
    }
}
