using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>Guilds that look for members, or those of a name. The player can ask each to join.</summary>
public sealed class GroundGuildList : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public enum Mode { List, Sending, Search }

    const string Scroll = "Scroll";

    Mode mode_;
    string search_word = "";
    CGuildRecord[] guilds_ = [];

    public PoolBehaviour GuildListItemPool { get; set; } = null!;
    public ScrollListBehaviour ListController { get; set; } = null!;
    public SceneObject HeaderSearch_ { get; set; } = null!;
    public TextInput searchField_ { get; set; } = null!;

    static UiaData Data => UiaData.Instance;

    protected override GameOption.UiUnlock UnlockFor(FrameOption opt) => GameOption.UiUnlock.Guild;

    public override void OnStartFrame(FrameOption opt)
    {
        string wanted = opt.GetStringParam("Mode", "");
        var mode = wanted switch { "Search" => Mode.Search, "Sending" => Mode.Sending, _ => Mode.List };
        // What was searched for is not what recruits.
        if (mode != mode_) guilds_ = [];
        mode_ = mode;
        opt.Caption = new XString.ID(wanted == "Recruit" ? GUILD_RECRUIT__CAPTION : GUILD_SEARCH__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
        HeaderSearch_.Active = mode_ == Mode.Search;
        if (guilds_.Length > 0) ListController.SetItems(guilds_);
        else ListController.AwaitItems();
        ListController.WhyEmpty = Words.Of(mode_ == Mode.Search ? GUILD_SEARCH__TEXT_HOW : GUILD_RECRUIT__TEXT_NONE);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await LookAgain();
        ListController.ScrollView.NormalizedPosition = new(0, opt.GetFloatParam(Scroll, 1));
    }

    /// <summary>Whoever has been let into a guild meanwhile can ask no other one.</summary>
    public override void OnNews() => ListController.RedrawAll();

    /// <summary>Whoever looks at the members of a guild finds the list again where it was.</summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam[Scroll] = FormattableString.Invariant($"{ListController.ScrollView.NormalizedPosition.Y}");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var guild = (CGuildRecord)item.Data!;
        var row = GuildListItemPool.Create(ListController.ScrollView.Content, true);
        row.Get<GroundGuildInfo>()!.SetInfo((GroundGuildInfo.Mode)(mode_ + 1), guild, false);
        var join = row.Part<AppButton>("Join");
        join.Interactable = mode_ != Mode.Sending && guild.IsRecruiting && !Data.Player.Guild.IsMember;
        UIUtility.SetEventListener(join.Click, () => Run(Ask(guild)));
        return row;
    }

    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => GuildListItemPool.Release(item.Obj!);

    public void OnSearchButtonClick()
    {
        search_word = searchField_.Text;
        Run(Search());
    }

    /// <summary>Enter does what the button does, and no more.</summary>
    public void OnSearchEntered()
    {
        if (Pointers.Enabled) OnSearchButtonClick();
    }

    async Routine Search()
    {
        bool isAnswered = await LookAgain();
        ListController.ScrollView.NormalizedPosition = new(0, 1);
        if (isAnswered && guilds_.Length == 0) await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GUILD_SEARCH__DIALOG_WARNING_SEARCH));
    }

    async Routine<bool> LookAgain()
    {
        bool isAnswered = await GetGuildList();
        if (isAnswered) ListController.SetItems(guilds_);
        ListController.RedrawAll();
        return isAnswered;
    }

    /// <summary>Without an answer, of which the player has heard, the list stays as it is.</summary>
    async Routine<bool> GetGuildList()
    {
        if (mode_ == Mode.Sending) return true;
        if (mode_ == Mode.Search && search_word == "")
        {
            guilds_ = [];
            return true;
        }
        var search = mode_ == Mode.Search ? Data.GuildSearchByName(search_word) : Data.GetRecuroutingGuildList();
        await search.Settled();
        if (search.IsResolved) guilds_ = [.. Data.CacheGuildSearch.Records];
        return search.IsResolved;
    }

    async Routine Ask(CGuildRecord guild)
    {
        if (Data.Player.Guild.MyStatus.GetPenaltyMessage() is { Length: > 0 } hindrance)
        {
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, hindrance);
            return;
        }
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, Words.Of(GUILD_RECRUIT__DIALOG_JOIN, ("name", guild.Name ?? ""))) != 0) return;
        var request = Data.SendGuildRequest(guild.GuildId);
        await request.Settled();
        if (!request.IsResolved)
        {
            // The guild may be gone, or take nobody any more.
            await LookAgain();
            return;
        }
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GUILD_RECRUIT__DIALOG_JOIN_COMPLETE));
        GroundGuildTop.Reopen();
    }
}
