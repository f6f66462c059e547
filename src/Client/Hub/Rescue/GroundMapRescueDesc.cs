using Quorlane.Client.Dungeon;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

/// <summary>The screen about the player's own defeated party, while it waits for rescue and after the rescue.</summary>
public sealed class GroundMapRescueDesc : FrameBase
{
    const int Yes = 0;
    const float FadeTime = 0.15f;

    GroundMapDungeonHeader? header_;

    public SceneObject HeaderHolder { get; set; } = null!;
    public GradationImage BgLine { get; set; } = null!;
    public DifficultyPlate DifficultyPanel { get; set; } = null!;
    public Label UserTeamNameText { get; set; } = null!;
    public Label LimitTimeText { get; set; } = null!;
    public SceneObject limitTimeRoot { get; set; } = null!;
    public SceneObject rescuedTextImage { get; set; } = null!;
    public Label MessageText { get; set; } = null!;
    public CharacterThumbnail[] CharacterThumbnails { get; set; } = [];
    public CharacterThumbnail guestThumbnail { get; set; } = null!;
    public SceneObject[] RewardHolders { get; set; } = [];
    /// <summary>The buttons that are only visible while the party waits for rescue.</summary>
    public SceneObject waitingButtons_ { get; set; } = null!;
    public AppButton giveUpButton_ { get; set; } = null!;
    public AppButton escapeButton_ { get; set; } = null!;
    public AppButton continueButton_ { get; set; } = null!;

    static GameData Data => GameData.Instance;
    static UiaData Server => UiaData.Instance;
    static UiaPlayer.CRescueRequest Request => Server.Player.RescueRequest;
    static bool IsRescued => Request.State == UiaPlayer.CRescueRequest.ERescueState.RESCUED;

    /// <summary>The player who has rescued the party; null if there is none yet, or if the server does not know this player any more.</summary>
    static UiaCacheRescueWorker.CRescueWorker? Rescuer => Server.CacheRescueWorker is [{ Succeed: true, OtherPlayer: not null } first, ..] ? first : null;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(RESCUE_CANCEL_TITLE_CAPTION).Get();
        opt.Subcaption = new XString.ID(RESCUE_CANCEL_TITLE_CAPTION_SECOND).Get();
        opt.InfoButtonEntry = "LIST_WORLDMAP";
        opt.HeaderItems = [HeaderItem.Stamina, HeaderItem.UnlockKey];
        opt.Particle = FrameParticleType.Ash;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await Server.UpdateRescueWait().Settled();
        bool isRescued = IsRescued;
        if (isRescued)
        {
            opt.Caption = new XString.ID(RESCUE_CANCEL_TITLE_REBORN_CAPTION).Get();
            opt.Subcaption = default;
        }
        foreach (var part in (SceneObject[])[giveUpButton_.Object, waitingButtons_, limitTimeRoot]) part.Active = !isRescued;
        foreach (var part in (SceneObject[])[escapeButton_.Object, continueButton_.Object, rescuedTextImage]) part.Active = isRescued;
        if (!isRescued) MessageText.Text = Words.Of(RESCUE_CANCEL__TEXT_WAITING);
        else if (Rescuer is { } rescuer) MessageText.Text = Words.Of(RESCUE_CANCEL__TEXT_HELPED, ("name", rescuer.OtherPlayer!.PublicData.Name));
        else MessageText.Text = Words.Of(RESCUE_CANCEL__TEXT_HELPED_BY_SOMEBODY);
        LimitTimeText.Text = Request.IsExpired ? Words.Of(RESCUE_CANCEL__TEXT_TIME_OUT)
            : PresentationUtil.DateTimeToSpanString(Request.ExpiredAt, PresentationUtil.SpanStringType.None);
        redraw();
    }

    public override void OnNews()
    {
        if (IsRescued) Run(ShowRescue());
    }

    async Routine ShowRescue()
    {
        var state = new FrameOption();
        await OnLoadFrame(state);
        GroundMain.SetHeader(state.Caption, state.Subcaption, noBackButton: false);
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        if (!IsRescued) await HintManager.Instance.CheckAndExecuteDialogFromTrigger("PARTY_FALLEN");
    }

    public void OnShareButtonClick() => DialogRescueRequestResult.Share();

    /// <summary>Sends another party to the same dungeon.</summary>
    public void OnOthersButtonClick() => Run(SendOthers());

    async Routine SendOthers()
    {
        if (await GroundMapDungeonListItem.CheckCanEnterDungeon(Data.GetDungeonDataInfo(Request.Place), isRescue: false))
            GroundMain.SetFrame($"menu/MapFriendSelect?Dungeon={(uint)Request.Place}");
    }

    public void OnGotoButtonClick() => CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(RESCUE_CANCEL_CONFIRMATION)).Done(answer =>
    {
        if (answer == Yes) Data.RescueGiveUp().AsPromise();
    });

    public void OnRebornButtonClick(bool isEscape) => Run(ContinueOrGoHome(isEscape));

    public void OnEditButtonClick() => GroundMain.SetFrame("menu/CharcterPartyEdit");

    void redraw()
    {
        var dungeon = Data.GetDungeonDataInfo(Request.Place);
        int partyIndex = Data.GetRescuePartyIndex();
        bool hasWaitingParty = partyIndex >= 0;
        // "Jcost" stands for the conditions for entering the dungeon. Hide them, because the party is already inside.
        GroundMapDungeonHeader.PlaceHeader(HeaderHolder, ref header_).Init(dungeon, Request.GetAreaDataInfo(), bgLine: BgLine, hideJcost: true);
        DifficultyPanel.Show(dungeon.Difficulty, Request.GetAreaDataInfo().ShowDifficultyPanel);
        GroundMapDungeonListItemBottom.ShowRewards(dungeon, RewardHolders);
        UserTeamNameText.Text = hasWaitingParty ? Server.Player.PlayerTeam.GetName(partyIndex) : "";
        // If the party has only two members, GetPartyUnitGuest3rd puts its guest into the third place.
        ShowParty(hasWaitingParty ? Data.GetPartyUnitGuest3rd(partyIndex) : null, dungeon);
    }

    /// <param name="party">The party. If its third place is empty, its guest takes this place, and is shown like a member.</param>
    void ShowParty(PartyUnit? party, dg.dungeon.DataInfo dungeon)
    {
        var members = party?.GetMemberPartyList(updateStatus: true) ?? [];
        for (int i = 0; i < CharacterThumbnails.Length; i++)
        {
            bool hasMember = i < members.Count && members[i].IsCharacterEnable();
            Show(CharacterThumbnails[i], hasMember ? members[i] : null);
        }
        var guest = party == null ? null : ReadFourthCharacter(party);
        guestThumbnail.Status = CharacterThumbnail.Stat.Guest;
        Show(guestThumbnail, guest);

        void Show(CharacterThumbnail thumbnail, PartyStatus? character)
        {
            thumbnail.Object.Active = character != null;
            if (character == null) return;
            character.SetMatchDungeon(dungeon.TerrainIndex);
            thumbnail.PartyStatus = character;
        }
    }

    /// <summary>Returns the guest of the party; null if it has none, or if the guest already takes the third place.</summary>
    static PartyStatus? ReadFourthCharacter(PartyUnit party)
    {
        if (party.GuestUniqueId < 1) return null;
        var guest = new PartyStatus();
        guest.readStatusByUniqueId(party.GuestUniqueId, PartyStatus.EXTRACT_TYPE.NOMARL);
        return guest;
    }

    /// <summary>Lets a rescued party continue its run or go home. Continuing is only possible if the game core allows it.</summary>
    async Routine ContinueOrGoHome(bool isEscape)
    {
        // The party was rescued. It either goes home, or continues its run.
        bool goesHome = isEscape;
        if (!goesHome && !await checkEnterDungeon((dg.dungeon.Index)Request.DungeonIndex, Data.GetRescuePartyIndex())) return;
        var question = goesHome ? RESCUE_REBORN__DIALOG_ESCAPE : RESCUE_REBORN_CONF_MESSAGE;
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(question)) != Yes) return;
        if (Rescuer is { } rescuer)
        {
            if (rescuer.RewardSendable && await CommonDialogRescueThankyou.Open(rescuer.OtherPlayer!) == Yes)
                await Server.SendRescueReward(Request.RescueId, rescuer.PlayerId).WithScreenLock().Settled();
            await FriendRequest.Offer(rescuer.OtherPlayer!);
        }
        // Do not run this as a routine of this screen, because the routine would stop when the screen closes.
        GoBack(isEscape).AsPromise();
    }

    static async Routine<bool> checkEnterDungeon(dg.dungeon.Index dungeon, int unitIndex)
    {
        ScreenLocker.Lock();
        try { return await DungeonEntering.CheckResult(Data.IsEnterDungeon_Reborn(dungeon, unitIndex)); }
        finally { ScreenLocker.Unlock(); }
    }

    /// <summary>Fades the screen to black and returns to the dungeon. If that fails, the player can try once more.</summary>
    static async Routine GoBack(bool isEscape)
    {
        ScreenLocker.Lock();
        try
        {
            Fader.Instance.Fadeout(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
            await Fader.Instance.WaitAll();
            Fader.Instance.RequestEnableLoading(true);
            // Open the dungeon, where the rescued party continues its run or, if isEscape is true, leaves for home with its items.
            var openDungeon = Server.RescueReborn(isEscape);
            await openDungeon.Settled();
            bool isLeavingHub = openDungeon.IsResolved || GameSceneManager.Instance.IsChanging;
            if (isLeavingHub) return;
            // The dungeon could not be opened, so show this screen again.
            Fader.Instance.RequestEnableLoading(false);
            Fader.Instance.Fadein(Fader.ColorType.BLACK, FadeTime, FadeConst.Pattern.TOP);
        }
        finally { ScreenLocker.Unlock(); }
    }
}
