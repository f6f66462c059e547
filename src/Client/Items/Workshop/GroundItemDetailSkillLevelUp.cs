using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>The skill grows that came with an item's awakening.</summary>
public sealed class GroundItemDetailSkillLevelUp : GearFrame
{
    public Label skillNowLevelText_ { get; set; } = null!;

    protected override string Welcome => "VO_102_SHOP_18";
    protected override string Sound => "SE_SYS_ITEM_KYOUKA";
    protected override string Question => Words.Of(EQUIP_AWAKENING_LEVEL_UP__DIALOG_LEVELUP);
    protected override string Praise => Words.Of(EQUIP_AWAKENING_LEVEL_UP__TEXT_SUCCESS);

    public override void OnStartFrame(FrameOption opt)
    {
        (opt.Caption, opt.InfoButtonEntry) = (new XString.ID(GAME_MENU_CRAFT_SKILL_LEVEL_CAPTION).Get(), "talkhelp_strength_equip_skill");
        base.OnStartFrame(opt);
    }

    private protected override GearGrowth Read(Item item, bool isReal) => GearGrowth.Awakening(item, item.TerrainIndex, isReal);

    private protected override void ShowNext(Item item, GearGrowth next) =>
        skillNowLevelText_.Text = Words.Of(GAME_MENU_CRAFT_SKILL_LEVEL_NEXT, ("skill_name0", Data.GetSkillName(item.AwakeSkillIndex)), ("n0", item.UpperLevel), ("n1", next.SkillLevel));

    private protected override async Routine Settle(Item before, Item item)
    {
        await Tell(Words.Of(GAME_MENU_CRAFT_SKILL_LEVEL_RESULT_LEVEL_UP, ("skill_name0", Data.GetSkillName(item.AwakeSkillIndex)),
            ("skill_explanation", Data.GetSkillExplanationText(item.AwakeSkillIndex))));
        if (GearGrowth.Awakening(item, item.TerrainIndex, isReal: false).Result != Const.ResultCode.ItemEnhanceAwakeError_LimitLevel)
        {
            Setup(item);
            return;
        }
        await Tell(Words.Of(GAME_MENU_CRAFT_SKILL_LEVEL_RESULT_MAX));
        GroundMain.Back();
    }
}
