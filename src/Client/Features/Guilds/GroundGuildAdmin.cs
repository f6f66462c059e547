using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The screen where the master manages the guild, and where other members can leave it.</summary>
public sealed class GroundGuildAdmin : FrameBase
{
    const int MaxCounted = 99;
    const string Members = "menu/GuildMemberList";

    public SceneObject Secession { get; set; } = null!;
    public SceneObject Approval { get; set; } = null!;
    public SceneObject Expulsion { get; set; } = null!;
    public SceneObject Edit { get; set; } = null!;
    public SceneObject Resign { get; set; } = null!;
    public SceneObject Dissolution { get; set; } = null!;

    /// <summary>The badge with the number of players who ask to join the guild.</summary>
    public SceneObject guildRequestBadge_ { get; set; } = null!;

    static UiaData Online => UiaData.Instance;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Guild;
    protected override bool IsThere(FrameOption opt) => Online.Player.Guild.IsMember;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GUILD_ADMINISTRATION__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
        bool isMaster = Online.Player.Guild.IsMaster;
        bool isOnlyMember = Online.Player.Guild.GuildRecord.GetMemberCount() <= 1;
        // "Secession" is the button for leaving the guild. A master must hand the guild over or dissolve it instead.
        Secession.Active = !isMaster;
        Edit.Active = isMaster;
        Expulsion.Active = isMaster;
        Approval.Active = isMaster;
        Expulsion.Get<Control>()!.Interactable = !isOnlyMember;
        Resign.Active = isMaster && !isOnlyMember;
        Dissolution.Active = isMaster && isOnlyMember;
        int requests = Online.CacheGuildRequest.Records.Count;
        guildRequestBadge_.Active = isMaster && requests > 0;
        guildRequestBadge_.Part<Label>("Number").Text = UIUtility.GetBatchText(requests, MaxCounted);
    }

    public void OnApprovalListButtonClick() => GroundMain.SetFrame($"{Members}?Mode=Approval");
    public void OnExplusionListButtonClick() => GroundMain.SetFrame($"{Members}?Mode=Expulsion");
    public void OnEditGuildButtonClick() => GroundMain.SetFrame("menu/GuildInfoEdit?Mode=Edit");

    public void OnSecessionButtonClick() =>
        Run(ConfirmAndRun(GUILD_ADMINISTRATION__DIALOG_WARNING_SECESSION, Online.LeaveGuild, GUILD_ADMINISTRATION__DIALOG_SECESSION_COMPLETE));
    public void OnResignButtonClick() =>
        Run(ConfirmAndRun(GUILD_ADMINISTRATION__DIALOG_WARNING_CHANGE, Online.ResignGuildMaster, GUILD_ADMINISTRATION__DIALOG_CHANGE_COMPLEAT));
    public void OnDissolutionButtonClick() =>
        Run(ConfirmAndRun(GUILD_ADMINISTRATION__DIALOG_WARNING_DISSOLUTION, Online.DeleteGuild, GUILD_ADMINISTRATION__DIALOG_DISSOLUTION_COMPLEAT));

    /// <summary>Asks the player to confirm a step that cannot be undone, and carries it out. Then shows the guild's new state.</summary>
    static async Routine ConfirmAndRun(MESSAGE_MD_COMMON warning, Func<Promise> step, MESSAGE_MD_COMMON successText)
    {
        bool agrees = await CommonDialog.Open(CommonDialog.Option.CONFIRM_FOR_GOOD, Words.Of(warning)) == CommonDialog.PositiveButton;
        if (!agrees) return;
        var request = step();
        await request.Settled();
        if (request.IsResolved) await Online.DialogNotice(successText);
        GroundGuildTop.Reopen();
    }
}
