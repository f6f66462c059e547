using Quorlane.Client.Features.Friends;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Sorting;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The screen with the members of a guild. The guild's master also accepts new members and expels members here.</summary>
public sealed class GroundGuildMemberList : PlayerListFrame
{
    public enum Mode { List, Approval, Expulsion }

    const int RequestsShown = 30, OldestFirst = 1;

    /// <summary>The height of a row with the buttons for accepting or expelling a player.</summary>
    const int HighRow = 258;
    /// <summary>The height of a row without buttons.</summary>
    const int LowRow = 168;

    Mode mode;
    int guildId_;
    (int Now, int Most) members_;

    static UiaData Data => UiaData.Instance;
    static UiaPlayer.CGuild Guild => Data.Player.Guild;

    protected override SortOption.Mode Sorting => SortOption.Mode.CharacterGuildList;
    protected override MESSAGE_MD_COMMON TextWhenEmpty => mode == Mode.Approval ? GUILD_APPROVAL__TEXT_NOBODY : GUILD_MEMBERLIST__TEXT_NOBODY;

    protected override bool IsThere(FrameOption opt) => ModeOf(opt) == Mode.List ? GuildOf(opt) > 0 : Guild.IsMaster;

    public override void OnStartFrame(FrameOption opt)
    {
        mode = ModeOf(opt);
        guildId_ = GuildOf(opt);
        opt.Caption = new XString.ID(mode switch
        {
            Mode.Approval => GUILD_MEMBERLIST_CAPTION_ALLOW, Mode.Expulsion => GUILD_EXPULSION__CAPTION, _ => GUILD_MEMBERLIST_CAPTION,
        }).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        ListController.ItemHeight = mode == Mode.List ? LowRow : HighRow;
        // Until the server answers, show the member count and the limit of the player's own guild.
        members_ = (Guild.GuildRecord.GetMemberCount(), Guild.GuildRecord.MemberLimitNum);
        base.OnStartFrame(opt);
    }

    protected override async Routine<IReadOnlyList<UiaOtherPlayer>> Load()
    {
        await LoadGuild();
        if (mode != Mode.List && !Guild.IsMaster)
        {
            // Leave this screen, because another member has become the master. Only the master may accept and expel members.
            GroundGuildTop.Reopen();
            return [];
        }
        return mode == Mode.Approval ? await LoadApplicants() : await LoadMembers();
    }

    async Routine LoadGuild()
    {
        var guildRequest = Data.GetGuildRecord(guildId_);
        await guildRequest.Settled();
        if (!guildRequest.IsResolved) return;
        members_ = (guildRequest.Value.GetMemberCount(), guildRequest.Value.MemberLimitNum);
        // Keep the data for other screens, unless the screen only lists members. It can show another guild then.
        if (mode != Mode.List) Guild.GuildRecord = guildRequest.Value;
    }

    async Routine<IReadOnlyList<UiaOtherPlayer>> LoadApplicants()
    {
        await Data.GetGuildRequests(1, RequestsShown, OldestFirst).Settled();
        return [.. Data.CacheGuildRequest.Records];
    }

    async Routine<IReadOnlyList<UiaOtherPlayer>> LoadMembers()
    {
        var membersRequest = Data.GetOtherGuildMembers(guildId_);
        await membersRequest.Settled();
        return membersRequest.IsResolved ? [.. Data.CacheOtherGuildMember.Records] : [];
    }

    protected override (int Now, int Most) Count() => members_;

    /// <summary>Returns the time of the last change to the player's data, because the server does not tell when he joined.</summary>
    protected override DateTime DateAddedOf(UiaOtherPlayer player) => player.UpdatedAt;

    protected override (FriendRow.Deed? Join, FriendRow.Deed? Leave) DeedsFor(UiaOtherPlayer player) => mode switch
    {
        Mode.Approval => (new(GUILD_APPROVAL__BUTTON_APPROVAL, () => Run(ReloadAfter(Data.AcceptGuildRequest(player.PlayerId), Guild.GuildRecord.AddMember))),
            new(GUILD_APPROVAL___BUTTON_REFUSE, () => Run(ReloadAfter(Data.RejectGuildRequest(player.PlayerId))))),
        Mode.Expulsion when player.PlayerId != Data.Player.PlayerId => (null, new(GUILD_EXPULSION___BUTTON_EXPULSION, () => Run(Expel(player)))),
        _ => (null, null),
    };

    async Routine Expel(UiaOtherPlayer member)
    {
        string name = member.PublicData.Name;
        string question = Words.Of(GUILD_ADMINISTRATION__DIALOG_WARNING_EXPULSION, ("name", name));
        bool agrees = await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, question) == CommonDialog.PositiveButton;
        if (!agrees) return;
        if (await ReloadAfter(Data.DeleteGuildMember(member.PlayerId), Guild.GuildRecord.SubtractMember))
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GUILD_ADMINISTRATION__DIALOG_EXPULSION_COMPLEAT, ("name", name)));
    }

    static Mode ModeOf(FrameOption opt) => Enum.TryParse(opt.GetStringParam("Mode", ""), true, out Mode wanted) && Enum.IsDefined(wanted) ? wanted : Mode.List;

    /// <summary>Returns the id of the guild that the screen shows: the player's own unless the request names another; 0 for none.</summary>
    static int GuildOf(FrameOption opt)
    {
        int id = opt.GetIntParam("Id", 0);
        if (id > 0) return id;
        return Guild.IsMember ? Guild.MyStatus.GuildId : 0;
    }
}
