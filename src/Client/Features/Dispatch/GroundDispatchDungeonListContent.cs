using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>Describes a dungeon for errands: its area, its difficulty, the duration and the rewards.</summary>
public sealed class GroundDispatchDungeonListContent : Component
{
    const int BossReward = 3, EveryReward = 2;
    /// <summary>The table adds this number to a recommended level that means "this level or higher".</summary>
    const int OpenEnded = 1000;

    public Label NameText { get; set; } = null!;
    public Label DifficultyText { get; set; } = null!;
    public Label AreaNumberText { get; set; } = null!;
    public Label TimeText { get; set; } = null!;
    public Label FloorText { get; set; } = null!;
    public Image AreaIcon { get; set; } = null!;
    public Image AreaImage { get; set; } = null!;

    // The icons and lines of the rewards: from the boss, for each time the dungeon is cleared, and for an errand.
    public RewardThumbnail ItemIconBossDrop { get; set; } = null!;
    public RewardThumbnail ItemIconClearReward { get; set; } = null!;
    public RewardThumbnail ItemIconEtcReward { get; set; } = null!;
    public SceneObject ItemLineBossDrop { get; set; } = null!;
    public SceneObject ItemLineClearReward { get; set; } = null!;
    public SceneObject ItemLineEtcReward { get; set; } = null!;

    /// <summary>Covers a dungeon that the player has not cleared yet.</summary>
    public SceneObject Block { get; set; } = null!;

    [NotAuthored] public Action? OnChoose { get; set; }

    public void Choose() => OnChoose?.Invoke();

    public void Show(world.area.DataInfo area, dg.dungeon.DataInfo dungeon)
    {
        // OpenEnded is added to a level that means "this level or higher". Remove it, so that the player only sees the level.
        int recommendedLevel = dungeon.RightLevel % OpenEnded;
        NameText.Text = dungeon.Name;
        DifficultyText.Text = $"{recommendedLevel}";
        FloorText.Text = Words.Of(MESSAGE_MD_COMMON.QUEST_DUNGEON__FLOOR_MAX_TEXT, ("n0", dungeon.MaxFloor));
        uint numberInArea = dungeon.Sort[1];
        // "FillNumber" is the number of the area; 0 if it has none. The second dungeon of area 3 is shown as "3-2".
        AreaNumberText.Text = area.FillNumber != 0 ? $"{area.FillNumber}-{numberInArea}" : $"{numberInArea}";
        TimeText.Text = GroundDispatchUtil.CreateDeliveryMinuteString(dungeon.DeliveryMinute);
        AreaIcon.Sprite = IconManager.GetTerrainIcon(dungeon.TerrainIndex);
        AreaImage.Sprite = IconManager.GetIcon("uiground", $"Ui_WorldMap_DungeonCategory_Image_{dungeon.TerrainIndex}");
        Show(ItemLineBossDrop, ItemIconBossDrop, dungeon.Reward(BossReward));
        Show(ItemLineClearReward, ItemIconClearReward, dungeon.Reward(EveryReward));
        Show(ItemLineEtcReward, ItemIconEtcReward, dungeon.DeliveryItem == 0 ? null : GroundDispatchUtil.ItemReward(dungeon.DeliveryItem, 1));
    }

    /// <summary>Shows a reward, or hides its line if there is none. A tap shows details, unless the row is itself a button.</summary>
    void Show(SceneObject line, RewardThumbnail icon, KorvoRewardParameter? reward)
    {
        line.Active = reward != null;
        icon.ShowDetailOnClick = OnChoose == null;
        icon.Reward = reward;
    }
}
