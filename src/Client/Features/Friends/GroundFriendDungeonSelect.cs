using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Client.PlayerData.UiaPlayer.CFriendDungeon;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>The screen where the player chooses a secret area that he wishes to find.</summary>
public sealed class GroundFriendDungeonSelect : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    sealed record Place(world.area.DataInfo Area, int Item);

    CAttention[] wishes = [];
    int targetIndex_;

    public PoolBehaviour FriendDungeonListItemPool { get; set; } = null!;
    public ScrollListBehaviour ListController { get; set; } = null!;

    static UiaPlayer.CFriendDungeon Found => UiaData.Instance.Player.FriendDungeon;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(FRIEND_DUNGEON__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_friend";
        opt.Particle = FrameParticleType.Ash;
        // The player has a short list of areas that he wishes to find. This screen changes the wish at targetIndex_.
        targetIndex_ = Math.Clamp(opt.GetIntParam("Index", 0), 0, GroundFriendDungeonList.MaxWishes - 1);
        wishes = GroundFriendDungeonList.ReadWishes();
        var now = GameData.GetNow();
        // Add a row for each item that can be found in an area. PlaceItem contains the items of a dungeon, and 0 for none.
        ListController.SetItems(
            from area in GameData.Instance.GetWorldAreaDataInfoList((world.Index)WorldIndex.EVENT)
            where area.IsValidFriendDungeon(now)
            from item in area.Dungeons.SelectMany(dungeon => dungeon.PlaceItem).Where(item => item != 0).Distinct()
            select new Place(area, (int)item));
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var place = (Place)item.Data!;
        var row = FriendDungeonListItemPool.Create(ListController.ScrollView.Content, active: true).Get<FriendDungeonListItem>()!;
        row.Show(WishIndexOf(place), place.Area.Name, Item.FromIndex(place.Item), () => Run(Choose(place)));
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => FriendDungeonListItemPool.Release(item.Obj!);

    int WishIndexOf(Place place) => Array.FindIndex(wishes, wish => wish.AreaIndex == place.Area.Index);

    async Routine Choose(Place place)
    {
        // The attention list contains the secret areas that the player wishes to find.
        var previousWishes = Found.AttentionList;
        var newWish = new CAttention((int)place.Area.Index, place.Item);
        Found.SetAttentionList([.. Put(wishes, targetIndex_, newWish)]);
        var save = UiaData.Instance.SaveGameDataJSONtoServer();
        await save.Settled();
        if (save.IsResolved) GroundMain.Back();
        // The game could not be saved, so restore the player's previous wish list.
        else Found.SetAttentionList(previousWishes);
    }

    /// <summary>
    /// Returns the list with the new wish at index <paramref name="target"/>. If its area is already at another index, the two entries are swapped.
    /// </summary>
    internal static CAttention[] Put(CAttention[] wishes, int target, CAttention wish)
    {
        CAttention[] changed = [.. wishes];
        int previousIndex = Array.FindIndex(wishes, other => other.AreaIndex == wish.AreaIndex);
        if (previousIndex >= 0) changed[previousIndex] = wishes[target];
        changed[target] = wish;
        return changed;
    }
}
