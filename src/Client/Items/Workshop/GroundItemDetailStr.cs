using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that raises the level of a piece of equipment or, with a crystal, its maximum level (a limit break).</summary>
public sealed class GroundItemDetailStr : GearFrame
{
    /// <summary>The crystal that a limit break uses up; null if the screen raises the item's level instead.</summary>
    Item? crystal_;
    /// <summary>Whether the next tap raises the item by as many levels as the player can pay for, instead of one level.</summary>
    bool isMaxLevelMode_;

    public LevelResultUI resultLevelUI { get; set; } = null!;
    public Button maxlevelButton_ { get; set; } = null!;

    bool IsLimitBreak => crystal_ != null;

    protected override string Welcome => "VO_102_SHOP_12";
    protected override string Sound => IsLimitBreak ? "SE_SYS_CHARA_GENKAI" : "SE_SYS_ITEM_KYOUKA";
    protected override string Question => Words.Of(IsLimitBreak ? EQUIP_BREAKTHROUGH__DIALOG_CONFIRMATION : GAME_MENU_CRAFT_STR_CONF);
    protected override string Praise => Words.Of(IsLimitBreak ? EQUIP_BREAKTHROUGH__TEXT_SUCCESS : EQUIP_LEVEL_UP__TEXT_SUCCESS);

    public override void OnStartFrame(FrameOption opt)
    {
        crystal_ = (opt.Param as object?[])?.ElementAtOrDefault(2) as Item;
        isMaxLevelMode_ = false;
        opt.Caption = new XString.ID(IsLimitBreak ? EQUIP_BREAKTHROUGH__CAPTION : EQUIP_LEVEL_UP__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_strength_equip";
        base.OnStartFrame(opt);
    }

    /// <summary>If the player no longer has the crystal, goes back to the list where he can choose another one.</summary>
    public override async Routine AfterActivate(FrameOption opt)
    {
        if (crystal_ != null && Data.GetItemWarehouse().GetItem(crystal_.XId) == null) GroundMain.Back();
        await base.AfterActivate(opt);
    }

    public void OnMaxLevelButton()
    {
        isMaxLevelMode_ = !isMaxLevelMode_;
        Setup(item_!);
    }

    private protected override bool IsButtonAlwaysEnabled => false;

    private protected override GearGrowth NextStep(Item item, bool carriesOut)
    {
        if (crystal_ != null) return GearGrowth.HigherLimit(item, crystal_, carriesOut);
        return isMaxLevelMode_ ? GearGrowth.AllLevels(item, carriesOut) : GearGrowth.OneLevel(item, carriesOut);
    }

    private protected override void ShowNext(Item item, GearGrowth next)
    {
        // baseParamAttr_ shows the stars, the terrain and the level of the item.
        baseParamAttr_.ValueSet(item, IsLimitBreak);
        SceneObject terrainLabel = baseParamAttr_.areaObject_;
        SceneObject currentLevelLabel = baseParamAttr_.levelPatternNormal_;
        terrainLabel.Active = false;
        // Hide the label with the current level, because resultLevelUI shows both the current and the new level.
        currentLevelLabel.Active = false;
        resultLevelUI.Object.Active = true;
        // A limit break raises the maximum level of the item, and not its level.
        int levelAfter = IsLimitBreak ? next.MaxLevel : next.Level;
        resultLevelUI.SetResultLevels(item.Level, item.MaxLevel, levelAfter);
        ShowButtons(item);
    }

    void ShowButtons(Item item)
    {
        SetCaption(decideButton_, IsLimitBreak ? EQUIP_BREAKTHROUGH__BUTTON_DECISION : EQUIP_LEVEL_UP__BUTTON_DECISION);
        SetCaption(maxlevelButton_, isMaxLevelMode_ ? EQUIP_LEVEL_UP__BUTTON_SINGLE : EQUIP_LEVEL_UP__BUTTON_MAX);
        maxlevelButton_.Object.Active = !IsLimitBreak;
        // This button switches between one level and as many levels as the player can pay for (isMaxLevelMode_).
        maxlevelButton_.Interactable = isMaxLevelMode_ || CanAffordSeveralLevels(item);
    }

    static bool CanAffordSeveralLevels(Item item) => Data.IsEnableItemEnhanceLevelEx((int)item.XId, item.Level);

    private protected override async Routine Celebrate(Production show)
    {
        resultLevelUI.Object.Active = false;
        if (IsLimitBreak) await show.PlayScene("production/Infuse", Object, FillScene);
        else await base.Celebrate(show);

        void FillScene(SceneObject scene)
        {
            baseCommon_.ShowPictureOfItemIn(scene);
            scene.Part<Image>("Crystal").Show(IconManager.GetItemPicture(crystal_!.OnePictureImage, scene));
        }
    }

    private protected override async Routine ContinueAfterImprovement(Item itemBefore, Item item)
    {
        if (IsLimitBreak)
        {
            await CommonDialogItemLimitBreak.Open(itemBefore.MaxLevel, item.MaxLevel);
            // Go back two screens, and so skip the list of crystals for this item.
            GroundMain.Instance?.BackMulti(2);
        }
        else if (item.Level >= item.MaxLevel)
        {
            await TellThatMaxLevelIsReached(item);
            GroundMain.Back();
        }
        else
        {
            // Offer one more level, even if the player has just raised the item by several levels at a time (isMaxLevelMode_).
            isMaxLevelMode_ = false;
            Setup(item);
        }
    }

    static async Routine TellThatMaxLevelIsReached(Item item)
    {
        // Ask without a crystal, to find out whether the limit of the item can be broken at all.
        int limitBreak = Data.CheckItemEnhanceMaxLevel((int)item.XId, crystal: 0).result;
        bool hasNoMoreLimitBreak = limitBreak == (int)Const.ResultCode.ItemEnhanceLevelError_LimitLevel;
        await ShowNotice(Words.Of(hasNoMoreLimitBreak ? EQUIP_LEVEL_UP__DIALOG_LEVEL_MAX : GAME_MENU_CRAFT_STR_LIMIT_LEVEL));
    }

    static void SetCaption(Button button, MESSAGE_MD_COMMON caption) => button.Object.Part<Label>("Text").Text = Words.Of(caption);
}
