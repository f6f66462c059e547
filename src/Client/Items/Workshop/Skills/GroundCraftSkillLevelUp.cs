using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that raises a skill's level. Unlike <see cref="GroundItemDetailSkillLevelUp"/>, it plays no scene.</summary>
public sealed class GroundCraftSkillLevelUp : FrameBase
{
    Item itemInstance_ = new();

    public ItemThumbnail itemThum_ { get; set; } = null!;
    public Label itemNameText_ { get; set; } = null!;
    public SkillThumbnail skillThum_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;
    public LevelResultUI SkillLevel { get; set; } = null!;
    public Label beforeSkillExp_ { get; set; } = null!;
    public Label afterSkillExp_ { get; set; } = null!;
    public ItemDetailBaseSelectMaterial Price { get; set; } = null!;
    public Button excuteButton_ { get; set; } = null!;

    static GameData Data => GameData.Instance;

    protected override bool IsThere(FrameOption opt) => opt.Param is Item;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GAME_MENU_CRAFT_SKILL_LEVEL_CAPTION).Get();
        opt.HeaderItems = [HeaderItem.Gold, HeaderItem.Garakuta];
        opt.Background = FrameBackgroundType.Craft;
        opt.Particle = FrameParticleType.Fire;
        itemInstance_ = ((Item)opt.Param!).Copy();
        Show(itemInstance_, PreviewNextLevel());
    }

    public void OnClickExcuteSkillLevelUp() => Improve(itemInstance_).AsPromise();

    GearGrowth PreviewNextLevel() => GearGrowth.PreviewAwakening(itemInstance_, itemInstance_.TerrainIndex);
    GearGrowth RaiseLevel() => GearGrowth.Awakening(itemInstance_, itemInstance_.TerrainIndex, carriesOut: true);

    void Show(Item item, GearGrowth next)
    {
        var skill = item.AwakeSkillIndex;
        itemThum_.Item = item;
        itemNameText_.Text = item.Name;
        skillThum_.SkillIndex = skill;
        skillNameText_.Text = Data.GetSkillName(skill);
        // An awakened item has an extra skill, and UpperLevel is the level of this skill.
        int currentLevel = item.UpperLevel;
        SkillLevel.SetResultLevels(currentLevel, GroundItemDetailSkillLevelUp.MaxSkillLevel, next.SkillLevel);
        beforeSkillExp_.Text = Data.GetSkillExplanationText(skill);
        afterSkillExp_.Text = Data.GetSkillExplanationText(next.Skill);
        Price.Setup(next.Materials, next.Counts, next.Money, next.Junk);
        excuteButton_.Interactable = next.Result == Const.ResultCode.NoError;
    }

    async Routine Improve(Item item)
    {
        // An awakened item has an extra skill, and UpperLevel is the level of this skill.
        int levelBefore = item.UpperLevel;
        bool isImproved = await GearGrowth.AskAndCarryOut(Words.Of(EQUIP_AWAKENING_LEVEL_UP__DIALOG_LEVELUP), PreviewNextLevel, RaiseLevel);
        if (!isImproved) return;
        item.ReadBaseParameterByXid((int)item.XId);
        await DialogItemAwakeResult.OpenLevelUp(item.AwakeSkillIndex, levelBefore, item.UpperLevel);
        if (item.UpperLevel == GroundItemDetailSkillLevelUp.MaxSkillLevel)
            await CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GAME_MENU_CRAFT_SKILL_LEVEL_RESULT_MAX));
        GroundMain.BackToFrame("menu/GroundItemList");
    }
}
