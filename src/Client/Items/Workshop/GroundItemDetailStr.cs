using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;
using static Quorlane.Records.Const.ResultCode;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>A piece of equipment gains a level, or as many as can be paid. With a crystal it can reach higher ones.</summary>
public sealed class GroundItemDetailStr : FrameBase
{
    Item? item_;
    /// <summary>Is used up to break the item's limit.</summary>
    Item? crystal_;
    bool isMaxLevelMode_;

    public ItemDetailBaseCommon baseCommon_ { get; set; } = null!;
    /// <summary>Gives way to the show.</summary>
    public SceneObject targetPane_ { get; set; } = null!;
    public ItemDetailBaseParamAttr baseParamAttr_ { get; set; } = null!;
    public LevelResultUI resultLevelUI { get; set; } = null!;
    public ItemDetailBaseParamValue baseParamValue_ { get; set; } = null!;

    /// <summary>The way to the next step. A word of praise takes its place after each.</summary>
    public SceneObject Way { get; set; } = null!;
    public Label successEffect_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial baseSelectMaterial_ { get; set; } = null!;
    public Button maxlevelButton_ { get; set; } = null!;
    public Button decideButton_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    public override void OnStartFrame(FrameOption opt)
    {
        var param = opt.Param as object?[] ?? [];
        Data.RefreshWarehouse();
        item_ = param.FirstOrDefault() is Item { XId: var xid } ? Data.GetItemWarehouse().GetItem(xid)?.Copy() : null;
        (crystal_, isMaxLevelMode_) = (param.ElementAtOrDefault(2) as Item, false);
        opt.Caption = new XString.ID(crystal_ != null ? EQUIP_BREAKTHROUGH__CAPTION : EQUIP_LEVEL_UP__CAPTION).Get();
        (opt.HeaderItems, opt.Background, opt.Particle, opt.InfoButtonEntry) = ([HeaderItem.Gold], FrameBackgroundType.Craft, FrameParticleType.Fire, "talkhelp_strength_equip");
        if (item_ == null) return;
        Setup(item_);
        if (!opt.IsBack) SoundSystem.Instance.GroundPlayVoice("VO_102_SHOP_12");
    }

    /// <summary>What was sold or used up meanwhile cannot grow.</summary>
    public override async Routine AfterActivate(FrameOption opt)
    {
        if (item_ == null) GroundMain.SetFrame("menu/SchoolTop", new() { ClearHistory = true });
        await Wait.NextFrame;
    }

    public void OnMaxLevelButton()
    {
        isMaxLevelMode_ = !isMaxLevelMode_;
        Setup(item_!);
    }

    public void OnMaterialButton() => GroundMain.Instance?.OnOpenSozaiWindow();
    public void OnDecideSelectMaterial() => Grow(item_!).AsPromise();

    GearGrowth Read(Item item, bool isReal) => crystal_ != null ? GearGrowth.HigherLimit(item, crystal_, isReal)
        : isMaxLevelMode_ ? GearGrowth.AllLevels(item, isReal) : GearGrowth.OneLevel(item, isReal);

    void Setup(Item item)
    {
        var next = Read(item, isReal: false);
        Show(item, next);
        (Way.Active, successEffect_.Object.Active) = (true, false);
        baseSelectMaterial_.Setup(next.Materials, next.Counts, next.Money);
        decideButton_.Interactable = next.Result == NoError;
        decideButton_.Object.Find("Text")!.Get<Label>()!.Text = Words.Of(crystal_ != null ? EQUIP_BREAKTHROUGH__BUTTON_DECISION : EQUIP_LEVEL_UP__BUTTON_DECISION);
        maxlevelButton_.Object.Active = crystal_ == null;
        maxlevelButton_.Interactable = isMaxLevelMode_ || Data.IsEnableItemEnhanceLevelEx((int)item.XId, item.Level);
        maxlevelButton_.Object.Find("Text")!.Get<Label>()!.Text = Words.Of(isMaxLevelMode_ ? EQUIP_LEVEL_UP__BUTTON_SINGLE : EQUIP_LEVEL_UP__BUTTON_MAX);
    }

    /// <param name="next">What it becomes; none when it has just grown.</param>
    void Show(Item item, GearGrowth? next)
    {
        baseCommon_.SetCommon(item);
        baseParamAttr_.ValueSet(item, crystal_ != null);
        baseParamAttr_.levelPatternNormal_.Active = next == null;
        resultLevelUI.Object.Active = next != null;
        if (next != null) resultLevelUI.SetResultLevels(item.Level, item.MaxLevel, next.NewLevel, next.NewLimit);
        resultLevelUI.SetNextLevelActive(crystal_ == null);
        if (next?.Values is { } values) baseParamValue_.ValueSet(item, values);
        else baseParamValue_.ValueSet(item);
    }

    async Routine Grow(Item item)
    {
        if (await CommonDialog.Open(CommonDialog.Option.CONFIRM_YES_NO, Words.Of(crystal_ != null ? EQUIP_BREAKTHROUGH__DIALOG_CONFIRMATION : GAME_MENU_CRAFT_STR_CONF)) != 0) return;
        var (money, junk, limit) = (Data.GetMoneyForLog(), Data.GetGarakutaPoint(), item.MaxLevel);
        var growth = Read(item, isReal: true);
        if (growth.Result != NoError)
        {
            if (growth.Result is ItemEnhanceLevelError_LessMaterial or ItemEnhanceLevelError_LessMoney)
                SoundSystem.Instance.GroundPlayVoice(growth.Result == ItemEnhanceLevelError_LessMaterial ? "VO_102_SHOP_03" : "VO_102_SHOP_04");
            await GameData.ShowRefusal(growth.Result);
            return;
        }
        growth.Log(money, junk);
        Data.GetMoneyForLog();
        SoundSystem.Instance.GroundPlayVoice("VO_102_SHOP_05");
        await ItemSale.Save();
        await Production.Play(targetPane_, crystal_ != null ? "SE_SYS_CHARA_GENKAI" : "SE_SYS_ITEM_KYOUKA", Celebrate, () => ShowSuccess(item));
        await Settle(item, limit);
    }

    async Routine Celebrate(Production show)
    {
        baseCommon_.Object.Active = false;
        await show.Scene(crystal_ != null ? "hub/Infuse" : "hub/Forge", Object, PutPictures);
        await show.Scene("hub/Unveil", Object, PutPictures);
    }

    void PutPictures(SceneObject scene)
    {
        scene.Find("Picture")!.Get<Image>()!.Sprite = baseCommon_.itemOnePictureImage_.Sprite;
        if (crystal_ != null && scene.Find("Crystal") is { } crystal) crystal.Get<Image>()!.Sprite = IconManager.GetItemIcon(crystal_.OnePictureImage);
    }

    void ShowSuccess(Item item)
    {
        item.ReadBaseParameterByXid((int)item.XId);
        baseCommon_.Object.Active = true;
        Show(item, null);
        (Way.Active, successEffect_.Object.Active) = (false, true);
        successEffect_.Text = Words.Of(crystal_ != null ? EQUIP_BREAKTHROUGH__TEXT_SUCCESS : EQUIP_LEVEL_UP__TEXT_SUCCESS);
        SoundSystem.Instance.GroundPlayVoice(Random.Shared.Next(2) == 0 ? "VO_102_SHOP_13" : "VO_102_SHOP_14");
    }

    /// <summary>Goes on with the next level, or leaves when there is none.</summary>
    async Routine Settle(Item item, int limit)
    {
        if (crystal_ != null)
        {
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(EQUIP_BREAKTHROUGH__DIALOG_RESULT, ("n0", limit), ("n1", item.MaxLevel)));
            // The crystal is gone, and so is the list of crystals for this item.
            GroundMain.Instance?.BackMulti(2);
        }
        else if (item.Level >= item.MaxLevel)
        {
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GAME_MENU_CRAFT_STR_LIMIT_LEVEL));
            GroundMain.Back();
        }
        else
        {
            isMaxLevelMode_ = false;
            Setup(item);
        }
    }
}
