using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Missions;

/// <summary>The screen with the player's bingo cards, one at a time. It hands out earned rewards when it opens.</summary>
public sealed partial class BingoMain : FrameBase
{
    List<BingoCardState> bingoCards = [];
    int bingoCardNo;

    /// <summary>Whether rewards are being received. Until that is done, the player can do nothing else on this screen.</summary>
    bool isReceiving;

    /// <summary>The parent of everything that belongs to a card. Hidden if the player has no card.</summary>
    public SceneObject card_ { get; set; } = null!;
    /// <summary>The message that the player has no bingo card.</summary>
    public SceneObject noCard_ { get; set; } = null!;
    public Label captionText_ { get; set; } = null!;
    public Label Comp_CompensationText_ { get; set; } = null!;
    public AppButton pageLeftButton_ { get; set; } = null!;
    public AppButton pageRightButton_ { get; set; } = null!;

    /// <summary>Creates the page dots, one for each card.</summary>
    public PoolBehaviour pageMark_ { get; set; } = null!;

    /// <summary>The nine squares of the card, row by row.</summary>
    public BingoSheetImpl[] panelObject { get; set; } = [];

    /// <summary>The eight lines of the card: rows, columns and diagonals.</summary>
    public Image[] lineSet_ { get; set; } = [];

    /// <summary>Shows for how many lines of the card the player has already received a reward.</summary>
    public Label molecule_ { get; set; } = null!;

    public SceneObject selectDetailDone_ { get; set; } = null!;
    public RewardThumbnail selectDetailReward_ { get; set; } = null!;
    public Label selectDetailCaption_ { get; set; } = null!;
    public Label selectDetailInformation_ { get; set; } = null!;
    public Label selectDetailAchievementCount_ { get; set; } = null!;
    public AppButton ChallengeButton_ { get; set; } = null!;

    static UiaData Online => UiaData.Instance;
    static GameData Data => GameData.Instance;
    BingoCardState Current => bingoCards[bingoCardNo];

    protected override bool TakesLinks => true;

    public override void OnInitializeFrame(FrameOption opt)
    {
        foreach (var panel in panelObject) panel.sheetButton_.Click.Add(() => SelectDetailMission(panel.mission!));
        ChallengeButton_.Click.Add(() => GroundMain.SetFrame(MissionSub.LinkTo(SelectedMission!, "fromBingo")));
    }

    public override void OnStartFrame(FrameOption opt)
    {
        isReceiving = true;
        opt.Caption = new XString.ID(MISSION_SELECT_SYSTEM__BINGO_CAPTION).Get();
        opt.Background = FrameBackgroundType.Bingo;
        opt.InfoButtonEntry = "talkhelp_mission";
        opt.Particle = FrameParticleType.Fire;
    }

    /// <summary>Loads the cards. Shows the card that was open before if the player comes back from another screen.</summary>
    public override async Routine OnLoadFrame(FrameOption opt)
    {
        await Online.UpdateMissionInfoForGroundMissionSelectSystem().Settled();
        UpdateBingoCards();
        if (!opt.IsBack && opt.GetStringParam("IsBack", "") != "true") bingoCardNo = 0;
        Redraw();
    }

    public override async Routine AfterActivate(FrameOption opt)
    {
        await HintManager.Instance.CheckAndExecuteDialogFromTrigger("BINGO_MAIN_START");
        await ReceiveAll();
    }

    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        opt.CancelBack = isReceiving;
        return null;
    }

    public void OnClickPageLeftButton() => Turn(-1);
    public void OnClickPageRightButton() => Turn(1);

    public void OnClickCompensationButton()
    {
        if (!isReceiving) BingoPresentDialog.Open(Current);
    }

    void Turn(int step)
    {
        if (isReceiving) return;
        bingoCardNo = (bingoCardNo + step + bingoCards.Count) % bingoCards.Count;
        Redraw();
    }

    /// <summary>Reads all cards from the game core. The next card of the same season replaces a finished one.</summary>
    void UpdateBingoCards()
    {
        var cards = BingoCardState.ReadAll();
        var finished = cards.FindAll(card => card.IsFinished);
        // Put the next card of the same season in the place of each finished card.
        foreach (var card in finished) Data.StepMissionBingo(card.Group);
        if (finished.Count > 0) cards = BingoCardState.ReadAll();
        bingoCards = [.. cards.OrderBy(card => Data.GetMissionGroupData((xd.MissionGroup.Index)card.Group).GetPriority())];
        if (bingoCardNo >= bingoCards.Count) bingoCardNo = 0;
    }

    void Redraw()
    {
        card_.Active = bingoCards.Count > 0;
        noCard_.Active = bingoCards.Count == 0;
        if (bingoCards.Count == 0) return;
        var group = Data.GetMissionGroupData((xd.MissionGroup.Index)Current.Group);
        captionText_.Text = TextOf(group.messageId);
        // Despite its name, Comp_CompensationText_ shows the explanation of the card.
        Comp_CompensationText_.Text = TextOf(group.explanationId);
        foreach (var (panel, mission) in panelObject.Zip(Current.Squares)) panel.Set(mission, isReceivedNow: false);
        for (int line = 0; line < lineSet_.Length; line++) SetBingoLine(line, Current.IsRewarded(line));
        // molecule_ shows for how many lines of the card the player has already received a reward.
        molecule_.Text = $"{Current.LinesRewarded}";
        var middleSquare = Current.Squares[Current.Squares.Count / 2];
        SelectDetailMission(middleSquare);
        ShowPages();

        static string TextOf(uint text) => new XString.ID((MESSAGE_MD_DATABASE_MISSION_GROUP_STRING)text).GetString();
    }

    void SetBingoLine(int line, bool isDone) => lineSet_[line].Color = Theme.Color(isDone ? "bingo-line-done" : "bingo-line");

    void ShowPages()
    {
        bool hasPages = bingoCards.Count > 1;
        pageRightButton_.Object.Active = hasPages;
        pageLeftButton_.Object.Active = hasPages;
        pageMark_.ReleaseAll();
        if (!hasPages) return;
        for (int i = 0; i < bingoCards.Count; i++)
        {
            // pageMark_ is a pool that creates the page dots, one for each card.
            var dot = pageMark_.Create(pageMark_.Object.Parent, active: true).Get<Image>()!;
            bool isOpenCard = i == bingoCardNo;
            dot.Sprite = IconManager.GetUiICon(isOpenCard ? "PageDotOn" : "PageDot");
        }
    }

    KorvoMissionStateParameter? SelectedMission { get; set; }

    void SelectDetailMission(KorvoMissionStateParameter mission)
    {
        SelectedMission = mission;
        selectDetailCaption_.Text = GameData.KorvoCharToString(mission.caption);
        selectDetailInformation_.Text = GameData.KorvoCharToString(Data.GetMissionStateString((int)mission.xid).expla);
        selectDetailReward_.Show(MissionRewards.RewardOf(mission), MissionList.IsReceived(mission));
        selectDetailAchievementCount_.Text = MissionImageWindowParam.ProgressOf(mission);
        bool isDone = MissionList.IsAchieved(mission) || MissionList.IsReceived(mission);
        selectDetailDone_.Active = isDone;
        ChallengeButton_.Object.Active = !isDone && MissionSub.ScreenFor(mission) != "";
        foreach (var panel in panelObject) panel.SetSelect(panel.mission == mission);
    }
}
