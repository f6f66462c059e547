using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Hub;

/// <summary>The window with all rewards of a dungeon: for clearing it, for reaching certain floors, and from its boss.</summary>
public sealed class MapDungeonReward : Modal
{
    const int Kinds = 4;

    public PoolBehaviour RewardPool { get; set; } = null!;
    public PoolBehaviour ItemThumbnailPool { get; set; } = null!;
    public SceneObject ClearRewardList { get; set; } = null!;
    public SceneObject CheckpointRewardPanel { get; set; } = null!;
    public SceneObject CheckpointRewardList { get; set; } = null!;
    public SceneObject BossRewardPanel { get; set; } = null!;
    public SceneObject BossRewardList { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(dg.dungeon.DataInfo dungeon) => Open<MapDungeonReward>("menu/MapDungeonReward", window => window.Show(dungeon));

    void Show(dg.dungeon.DataInfo dungeon)
    {
        for (int i = 0; i < Kinds; i++)
            if (dungeon.Reward(i) is { } reward) AddReward(ClearRewardList, reward, dungeon.RewardText(i));
        ShowFloorRewards(dungeon);
        ShowBossRewards(dungeon);
    }

    void ShowFloorRewards(dg.dungeon.DataInfo dungeon)
    {
        var floorRewards = new List<(int Floor, KorvoRewardParameter Reward)>();
        for (int floor = 1; floor <= dungeon.MaxFloor; floor++)
            if (dungeon.StageReward.RewardByFloorNum(floor) is { } reward) floorRewards.Add((floor, reward));
        CheckpointRewardPanel.Active = floorRewards.Count > 0;
        foreach (var (floor, reward) in floorRewards)
            AddReward(CheckpointRewardList, reward, Words.Of(MESSAGE_MD_COMMON.MAP_DUNGEON_LIST_DETAILS__TEXT_REWARD_STAGE, ("floor0", floor)));
    }

    void ShowBossRewards(dg.dungeon.DataInfo dungeon)
    {
        uint[] guardedItems = [.. dungeon.PlaceItem.Where(index => index != 0)];
        BossRewardPanel.Active = guardedItems.Length > 0;
        foreach (uint index in guardedItems)
        {
            var row = ItemThumbnailPool.Create(BossRewardList, active: true);
            row.Part<ItemThumbnail>("ItemThumbnail").Item = Item.FromIndex((int)index);
        }
    }

    void AddReward(SceneObject list, KorvoRewardParameter reward, string text)
    {
        var row = RewardPool.Create(list, active: true);
        var thumbnail = row.Part<RewardThumbnail>("RwardThumbnail");
        if (reward.magicCount != 0) thumbnail.Vestrel = reward.magicCount;
        else thumbnail.Reward = reward;
        row.Part<Label>("Text").Text = text;
    }
}
