using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;
using CGuildRecord = Quorlane.Client.Features.Guilds.UiaCacheGuild.CGuildRecord;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The screen that lists guilds which take new members, or finds guilds by name. The player can ask a guild to join it.</summary>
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

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Guild;

    public override void OnStartFrame(FrameOption opt)
    {
        string modeName = opt.GetStringParam("Mode", "");
        // In links, "Recruit" means the list of guilds that take new members.
        bool isRecruitList = modeName == "Recruit";
        var mode = modeName switch { "Search" => Mode.Search, "Sending" => Mode.Sending, _ => Mode.List };
        // Do not mix the results of a search with the guilds that take members.
        if (mode != mode_) guilds_ = [];
        mode_ = mode;
        opt.Caption = new XString.ID(isRecruitList ? GUILD_RECRUIT__CAPTION : GUILD_SEARCH__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
        HeaderSearch_.Active = mode_ == Mode.Search;
        if (guilds_.Length > 0) ListController.SetItems(guilds_);
        else ListController.AwaitItems();
        ListController.WhyEmpty = Words.Of(mode_ == Mode.Search ? GUILD_SEARCH__TEXT_HOW : GUILD_RECRUIT__TEXT_NONE);
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await ReloadList();
        ListController.ScrollView.NormalizedPosition = new(0, opt.GetFloatParam(Scroll, 1));
    }

    /// <summary>Redraws the list. If a guild has accepted the player in the meantime, the buttons for joining other guilds are disabled.</summary>
    public override void OnNews() => ListController.RedrawAll();

    /// <summary>Saves the scroll position, so that the player finds it again after looking at the members of a guild.</summary>
    public override void OnSaveState(FrameOption opt) => opt.UriParam[Scroll] = FormattableString.Invariant($"{ListController.ScrollView.NormalizedPosition.Y}");

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var guild = (CGuildRecord)item.Data!;
        var row = GuildListItemPool.Create(ListController.ScrollView.Content, active: true);
        row.Get<GroundGuildInfo>()!.SetInfo(GroundGuildInfo.Mode.List, guild, active: false);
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

    /// <summary>Called when the player presses Enter in the search field.</summary>
    public void OnSearchEntered()
    {
        if (Pointers.Enabled) OnSearchButtonClick();
    }

    async Routine Search()
    {
        bool isAnswered = await ReloadList();
        ListController.ScrollView.NormalizedPosition = new(0, 1);
        if (isAnswered && guilds_.Length == 0) await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GUILD_SEARCH__DIALOG_WARNING_SEARCH));
    }

    async Routine<bool> ReloadList()
    {
        bool isAnswered = await GetGuildList();
        if (isAnswered) ListController.SetItems(guilds_);
        ListController.RedrawAll();
        return isAnswered;
    }

    /// <summary>Loads the guilds for the current mode. If that fails, the player sees a message, and the list stays as it is.</summary>
    async Routine<bool> GetGuildList()
    {
        // In the mode "Sending", there is nothing to load.
        if (mode_ == Mode.Sending) return true;
        // Without a name to search for, the list is empty.
        if (mode_ == Mode.Search && search_word == "")
        {
            guilds_ = [];
            return true;
        }
        var request = mode_ == Mode.Search ? Data.GuildSearchByName(search_word) : Data.GetRecuroutingGuildList();
        await request.Settled();
        if (request.IsResolved) guilds_ = [.. Data.CacheGuildSearch.Records];
        return request.IsResolved;
    }

    async Routine Ask(CGuildRecord guild)
    {
        if (Data.Player.Guild.MyStatus.GetPenaltyMessage() is { Length: > 0 } hindrance)
        {
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, hindrance);
            return;
        }
        string question = Words.Of(GUILD_RECRUIT__DIALOG_JOIN, ("name", guild.Name ?? ""));
        bool agrees = await CommonDialog.Open(CommonDialog.Option.CONFIRM_OK_CANCEL, question) == CommonDialog.PositiveButton;
        if (!agrees) return;
        await SendRequest(guild);
    }

    async Routine SendRequest(CGuildRecord guild)
    {
        var request = Data.SendGuildRequest(guild.GuildId);
        await request.Settled();
        if (!request.IsResolved)
        {
            // Load the list again, because the guild may no longer exist, or may no longer take members.
            await ReloadList();
            return;
        }
        await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GUILD_RECRUIT__DIALOG_JOIN_COMPLETE));
        GroundGuildTop.Reopen();
    }
}
