/*
 * Fetches the guild's event rewards and shows them, with the guild's event points, as rows of a
 * scrolling list. OnLoadFrame sorts the shared reward list in UiaData and hands it to the list
 * controller, which gets its rows through CreateItem and gives them back through DeleteItem.
 * OnFinishFrame clears the "new" marks and empties the list.
 */
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The screen with the rewards of the guild's event. Members need not take them: the game core hands them out.</summary>
public sealed class GroundGuildEventReward : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public PoolBehaviour missionImageWindowPool_ { get; set; } = null!;
    public ScrollListBehaviour listController_ { get; set; } = null!;
    public Label GuildEventPoint { get; set; } = null!;

    static UiaData Online => UiaData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Guild;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GUILD_TOP__BUTTON_REMUNERATION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        // Settled also completes when the request fails, so the code below then shows the rewards
        // and points that UiaData already holds.
        await Online.UpdateGuildRewardInfo().Settled();
        Online.GuildRewardlist.SortBySortId();
        // The format groups thousands and keeps a zero visible: 12500 becomes "12,500" in an
        // English culture, and 0 becomes "0".
        GuildEventPoint.Text = $"{Online.Player.Guild.GuildEvent.Point:#,0}";
        listController_.SetItems(Online.GuildRewardlist);
        listController_.ResetScrollBar(resetScrollPos: true);
    }

    public override async Routine OnFinishFrame()
    {
        // Clearing the flags only on leaving keeps them set while the player looks at the list.
        Online.GuildRewardlist.ClearNewFlags();
        await Wait.NextFrame;
        listController_.SetItems([]);
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = missionImageWindowPool_.Create(listController_.ScrollView.Content, active: true);
        var reward = row.Get<MissionImageWindowParam>()!;
        // The cast relies on SetItems receiving only GuildRewardlist or an empty list.
        reward.Setup((KorvoMissionStateParameter)item.Data!);
        // Hide the button for taking the reward. Players receive it automatically, as soon as they have room for it.
        reward.buttonGetItem_.Object.Active = false;
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => missionImageWindowPool_.Release(item.Obj!);
}
