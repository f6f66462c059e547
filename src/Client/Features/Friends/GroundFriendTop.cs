using Quorlane.Client.Backend;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>The screen with buttons for the lists of friends and friend requests, the search for players, and the secret areas.</summary>
public sealed class GroundFriendTop : FrameBase
{
    /// <summary>Shows the number of friend requests that the player has not answered yet.</summary>
    public SceneObject FriendAllowBadge { get; set; } = null!;
    /// <summary>Opens the player's wish list of secret areas. The button is locked until the player can discover such areas.</summary>
    public AppButton GotoFriendDungeonListButton { get; set; } = null!;

    protected override bool TakesLinks => true;
    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.PlayerInfo;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(FRIEND_TOP__CAPTION).Get();
        opt.Subcaption = new XString.ID(FRIEND_TOP__CAPTION_SECOND).Get();
        opt.InfoButtonEntry = "talkhelp_friend";
        opt.Particle = FrameParticleType.Ash;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await UiaData.Instance.CheckFriendInfoForFriendTop().Settled();
        int received = UiaData.Instance.Player.Friend.ReceivedCount;
        FriendAllowBadge.Active = received > 0;
        FriendAllowBadge.Part<Label>("NumberText").Text = $"{received}";
        GotoFriendDungeonListButton.Refusal = UiaData.Instance.IsFriendDungeonOpen ? null : Words.Of(FRIEND_TOP__PLACES_CLOSED, ("n0", SkProbability.FD_OPEN_LEVEL));
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("FRIEND_TOP_START");

    public void OnListButtonClick() => GroundMain.SetFrame("menu/FriendList?Mode=List");
    public void OnAllowButtonClick() => GroundMain.SetFrame("menu/FriendList?Mode=Allow");
    public void OnSendingButtonClick() => GroundMain.SetFrame("menu/FriendList?Mode=Sending");
    public void OnSearchButtonClick() => GroundMain.SetFrame("menu/FriendSearch");
    public void OnFriendDungeonListClick() => GroundMain.SetFrame("menu/FriendDungeonList");
}
