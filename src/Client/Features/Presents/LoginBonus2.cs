using Quorlane.Client.Assets;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Presents;

/// <summary>The dialog with a login bonus. It first shows today's prize, and then the prize for the next day.</summary>
public sealed class LoginBonus2 : Modal
{
    public enum BonusType { NORMAL, SPECIAL }

    const string Mascot = "system/quibbertan_01";
    const float FoldTime = 0.2f;

    LoginBonus bonus = null!;
    Action onPress = () => { };
    bool isOpen;

    public Label captionText_ { get; set; } = null!;
    public Label titleText_ { get; set; } = null!;
    public Label specialInfoText_ { get; set; } = null!;

    /// <summary>The icon of the prize that the mascot presents.</summary>
    public RewardThumbnail rewardThumbnail_ { get; set; } = null!;
    public Label RewardName { get; set; } = null!;
    public SceneObject divu_ { get; set; } = null!;
    public SceneObject divuBalloonToday_ { get; set; } = null!;
    public SceneObject divuBalloonNext_ { get; set; } = null!;
    /// <summary>The mascot's speech balloon, which shows a prize.</summary>
    SceneObject MascotsBalloon => divuBalloonToday_.Parent!;

    public SceneObject bonusItems_ { get; set; } = null!;

    /// <summary>The stamps on the days of the card. A stamp is visible if the player has received the prize of that day.</summary>
    public SceneObject[] bonusMarks_ { get; set; } = [];
    public AppButton button_ { get; set; } = null!;
    public Label buttonText_ { get; set; } = null!;

    /// <summary>Opens the dialog with a login bonus that the player has not seen yet. Does nothing if there is none.</summary>
    /// <returns>Resolves when the dialog is closed.</returns>
    public static Promise LoginBonusOpen(BonusType type)
    {
        var data = UiaData.Instance;
        var bonus = type == BonusType.NORMAL ? data.CacheLoginBonusNormal : data.CacheLoginBonusSpecial.FirstOrDefault();
        if (bonus == null) return Promise.Resolved();
        if (type == BonusType.SPECIAL) data.CacheLoginBonusSpecial.RemoveAt(0);
        return Open<LoginBonus2>("menu/other/LoginBonus_Catalog", window => window.DoLoginBonusOpen(type, bonus));
    }

    /// <summary>Allows touches while the dialog is open, because a lesson may have blocked them.</summary>
    public override void OnModalOpen()
    {
        isOpen = true;
        ScreenLocker.UnlockForTutorial(FoldTime);
        SoundSystem.Instance.PlaySe("SE_SYS_BINGO_PANEL");
    }

    public override void OnModalBackKeyPushed() => onPress();

    public override void OnModalClose() => UiaData.Instance.CacheLoginBonusNormal = null;

    protected override void OnDestroy()
    {
        if (isOpen && ScreenLocker.IsValid) ScreenLocker.LockForTutorial();
    }

    void DoLoginBonusOpen(BonusType type, LoginBonus newBonus)
    {
        bonus = newBonus;
        bool isSpecial = type == BonusType.SPECIAL;
        captionText_.Text = Words.Of(isSpecial ? SPECIAL_BONUS__CAPTION_EN : LOGINBONUS__CAPTION_EN);
        titleText_.Text = bonus.Name;
        specialInfoText_.Text = isSpecial ? bonus.Message : "";
        specialInfoText_.Object.Active = isSpecial;
        // "Divu" is the mascot, who presents the prize.
        ResourceCache.LoadSync<SceneObject>(Mascot)?.Copy(divu_);
        for (int i = 0; i < bonusMarks_.Length; i++) ShowDay(bonusMarks_[i], bonus.ItemList.ElementAtOrDefault(i));
        ShowPrize(bonus.GetTodayBonus(), isToday: true);
        // The button opens the prize for the next day. On the last day of a festival there is none, so it closes the dialog.
        SetButton(LOGINBONUS__BUTTON_GET, isSpecial && bonus.IsLastBonus() ? Close : OnLoginBonusGet);
    }

    void ShowDay(SceneObject stamp, LoginBonus.LoginBonusItem? item)
    {
        stamp.Parent!.Active = item != null;
        if (item != null) ShowPrizeOfDay(stamp, item, item.ReceivedFlag);
    }

    void ShowPrizeOfDay(SceneObject stamp, LoginBonus.LoginBonusItem item, bool isReceived)
    {
        stamp.Active = isReceived;
        var icon = PrizeIconOf(stamp).Get<RewardThumbnail>()!;
        icon.ShowDisable = isReceived;
        Show(icon, item);
    }

    /// <summary>Returns the icon of the prize for the day to which a stamp belongs.</summary>
    static SceneObject PrizeIconOf(SceneObject stamp) => stamp.Parent!.Part("Thing");

    /// <summary>Shows the next card, which is still empty except for its first prize. The client does not know the other prizes yet.</summary>
    void BeginNewCard()
    {
        foreach (var stamp in bonusMarks_)
        {
            PrizeIconOf(stamp).Active = false;
            stamp.Active = false;
        }
        // Show only the first prize of the next card, because the client does not know the others yet.
        var firstStamp = bonusMarks_[0];
        PrizeIconOf(firstStamp).Active = true;
        ShowPrizeOfDay(firstStamp, bonus.ItemList[0], isReceived: false);
    }

    void OnLoginBonusGet()
    {
        onPress = () => { };
        Run(TurnToNext());
    }

    /// <summary>Folds up the mascot's balloon, and unfolds it with the prize for the next day.</summary>
    async Routine TurnToNext()
    {
        // If the player has received the prizes of all days, the next prize is on a new card.
        if (bonusMarks_.All(stamp => stamp.Active)) BeginNewCard();
        var balloon = MascotsBalloon;
        await balloon.Tween(1, 0, FoldTime, OnUpdateBalloonScale);
        ShowPrize(bonus.GetNextBonus(), isToday: false);
        await balloon.Tween(0, 1, FoldTime, OnUpdateBalloonScale);
        SetButton(LOGINBONUS__BUTTON_CLOSE, Close);

        void OnUpdateBalloonScale(float scale) => balloon.Scale = new(1, scale, 1);
    }

    void ShowPrize(LoginBonus.LoginBonusItem? item, bool isToday)
    {
        divuBalloonToday_.Active = isToday;
        divuBalloonNext_.Active = !isToday;
        rewardThumbnail_.Object.Active = item != null;
        if (item == null) return;
        RewardName.Text = Show(rewardThumbnail_, item);
    }

    void SetButton(MESSAGE_MD_COMMON caption, Action action)
    {
        buttonText_.Text = Words.Of(caption);
        onPress = action;
        UIUtility.SetEventListener(button_.Click, () => onPress());
    }

    static string Show(RewardThumbnail icon, LoginBonus.LoginBonusItem item) => icon.ShowPresent(item.ItemValue, item.ItemIndex, item.Count);
}
