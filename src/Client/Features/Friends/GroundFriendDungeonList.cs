using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Client.PlayerData.UiaPlayer.CFriendDungeon;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>The screen with the secret areas that the player wishes to find. They are more likely to be discovered.</summary>
public sealed class GroundFriendDungeonList : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    /// <summary>The number of secret areas that the player can look for at the same time.</summary>
    public const int MaxWishes = 3;

    public PoolBehaviour FriendDungeonListItemPool { get; set; } = null!;
    public ScrollListBehaviour ListController { get; set; } = null!;

    /// <summary>Returns the player's wish list: the secret areas that he wants to discover, and an empty entry for each free place.</summary>
    public static CAttention[] ReadWishes() =>
        [.. UiaData.Instance.Player.FriendDungeon.AttentionList.Concat(Enumerable.Repeat(new CAttention(), MaxWishes)).Take(MaxWishes)];

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(FRIEND_DUNGEON_LIST__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_friend";
        opt.Particle = FrameParticleType.Ash;
        ListController.SetItems(ReadWishes());
    }

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var wish = (CAttention)item.Data!;
        var row = FriendDungeonListItemPool.Create(ListController.ScrollView.Content, active: true).Get<FriendDungeonListItem>()!;
        row.Show(item.Index, wish.IsValid ? wish.Area.Name : Words.Of(FRIEND_DUNGEON_LIST__TEXT_EMPTY), wish.IsValid ? Item.FromIndex(wish.ItemIndex) : null,
            () => GroundMain.SetFrame($"menu/FriendDungeonSelect?Index={item.Index}"));
        return row.Object;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => FriendDungeonListItemPool.Release(item.Obj!);
}
