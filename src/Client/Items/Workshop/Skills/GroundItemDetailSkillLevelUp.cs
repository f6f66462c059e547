/*
 * Raises the level of an awakened item's extra skill by applying an awakening for the terrain the
 * item already has. The overrides plug into GearFrame: one builds the growth step, and others
 * display it, play its scene and handle the result. After an improvement the screen is set up
 * again with the improved item, until the skill reaches MaxSkillLevel and the player goes back to
 * the item list.
 */
using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The screen that raises the level of the skill that an item got when it awakened.</summary>
public sealed class GroundItemDetailSkillLevelUp : GearFrame
{
    public const int MaxSkillLevel = 5;

    public Label SkillName { get; set; } = null!;
    public LevelResultUI SkillLevel { get; set; } = null!;

    protected override string Welcome => "VO_102_SHOP_18";
    protected override string Sound => "SE_SYS_ITEM_SKILL";
    protected override string Question => Words.Of(EQUIP_AWAKENING_LEVEL_UP__DIALOG_LEVELUP);
    protected override string Praise => Words.Of(EQUIP_AWAKENING_LEVEL_UP__TEXT_SUCCESS);

    public override void OnStartFrame(FrameOption opt)
    {
        // Caption and help entry are set first, so the base method receives them already filled
        // in.
        opt.Caption = new XString.ID(GAME_MENU_CRAFT_SKILL_LEVEL_CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_strength_equip_skill";
        base.OnStartFrame(opt);
    }

    private protected override GearGrowth NextStep(Item item, bool carriesOut) => GearGrowth.Awakening(item, item.TerrainIndex, carriesOut);

    private protected override void ShowNext(Item item, GearGrowth next)
    {
        SkillName.Text = Data.GetSkillName(item.AwakeSkillIndex);
        SkillLevel.SetResultLevels(item.UpperLevel, MaxSkillLevel, next.SkillLevel);
        // At level 4 the next level is still shown as active; at level 5 it is not, because 5 < 5
        // is false.
        SkillLevel.SetNextLevelActive(item.UpperLevel < MaxSkillLevel);
    }

    private protected override async Routine Celebrate(Production show) => await show.PlayScene("production/Polish", Object, scene =>
    {
        baseCommon_.ShowPictureOfItemIn(scene);
        scene.Part<SkillThumbnail>("Skill").SkillIndex = item_!.AwakeSkillIndex;
    });

    private protected override async Routine ContinueAfterImprovement(Item itemBefore, Item item)
    {
        // An awakened item has an extra skill, and UpperLevel is the level of this skill.
        await DialogItemAwakeResult.OpenLevelUp(item.AwakeSkillIndex, itemBefore.UpperLevel, item.UpperLevel);
        // Going from 3 to 4 stays here for another round, while going from 4 to 5 skips this block
        // and leaves the screen after the notice.
        if (item.UpperLevel < MaxSkillLevel)
        {
            Setup(item);
            return;
        }
        await ShowNotice(Words.Of(GAME_MENU_CRAFT_SKILL_LEVEL_RESULT_MAX));
        GroundMain.BackToFrame("menu/GroundItemList");
    }
}
