using Quorlane.Client.Items;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Client.Dungeon;

/// <summary>Says who or what stands in front of the leader, or under the player's finger.</summary>
public sealed class DungeonHintBalloon : Component
{
    const float SlideTime = 0.3f;

    public SceneObject Card { get; set; } = null!;
    public Image Picture { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    /// <summary>A level, a price or a state.</summary>
    public Label Detail { get; set; } = null!;
    public SceneObject HPMeterBg { get; set; } = null!;
    public Image HPMeter { get; set; } = null!;
    public Label HPText { get; set; } = null!;

    public void Show(KorvoHintBalloonViewParameter view)
    {
        if (!Card.Active) Card.MoveXTo(0, SlideTime).From(-Screen.CanvasSize.X);
        Card.Active = true;
        NameText.Text = GameData.KorvoCharToString(view.viewString);
        HPMeterBg.Active = view.creatureIndex != 0;
        if (view.creatureIndex != 0) ShowCreature(view);
        else
        {
            var item = new Item();
            item.ReadBaseParameterByIndex((int)view.itemIndex);
            Picture.Sprite = IconManager.GetItemIcon(item.IconImage);
            Detail.Text = view.price > 0 ? Words.Of(MESSAGE_MD_DUNGEON.ITEM_PRICE, ("n", view.price)) : view.count > 1 ? $"×{view.count}" : "";
        }
    }

    public void Hide()
    {
        Card.Active = false;
    }

    void ShowCreature(KorvoHintBalloonViewParameter view)
    {
        Picture.Sprite = DungeonStatusManager.FaceOf(view.creatureIndex);
        Detail.Text = GameData.KorvoCharToString(view.statusString) is not "" and var state ? state : $"Lv.{view.level}";
        DungeonStatusManager.Fill(HPMeter, view.nowPoint0, view.maxPoint0);
        HPText.Text = $"{view.nowPoint0}/{view.maxPoint0}";
    }
}
