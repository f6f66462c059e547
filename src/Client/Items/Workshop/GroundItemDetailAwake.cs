using Quorlane.Client.Hub;
using Quorlane.Client.Shell;
using Quorlane.Engine;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Items;

/// <summary>A piece of equipment awakens to a terrain that the player chooses, and gains a skill by chance.</summary>
public sealed class GroundItemDetailAwake : GearFrame
{
    dg.terrain.Index area_;

    public ItemDetailBaseSelectArea baseSelectArea_ { get; set; } = null!;

    protected override string Welcome => "VO_102_SHOP_16";
    protected override string Sound => "SE_SYS_CHARA_KAKUSEI";
    protected override string Question => Words.Of(EQUIP_AWAKENING__DIALOG_AWAKENING, ("area", Data.GetTerrainName(area_)));
    protected override string Praise => Words.Of(EQUIP_AWAKENING__TEXT_SUCCESS);

    public override void OnStartFrame(FrameOption opt)
    {
        area_ = dg.terrain.Index.INDOOR;
        (opt.Caption, opt.InfoButtonEntry) = (new XString.ID(EQUIP_AWAKENING_SELECT__CAPTION).Get(), "talkhelp_strength_equip_awake");
        base.OnStartFrame(opt);
    }

    public void OnChangeSelectArea(SceneObject button)
    {
        area_ = ItemDetailBaseSelectArea.TerrainOf(button);
        Setup(item_!);
    }

    public void OnConfirmSkill() => GroundItemDetailAwakeSkillWindow.Open(item_!);

    private protected override GearGrowth Read(Item item, bool isReal) => GearGrowth.Awakening(item, area_, isReal);

    private protected override void ShowNext(Item item, GearGrowth next)
    {
        baseSelectArea_.Setup(next.Terrains, area_);
        baseParamAttr_.AreaSet(area_);
    }

    private protected override async Routine Celebrate(Production show) => await show.Scene("hub/Unveil", Object, PutPicture);

    private protected override async Routine Settle(Item before, Item item)
    {
        await Tell(Words.Of(GAME_MENU_CRAFT_AWAKE_RESULT_ADD_SKILL, ("skill_name0", Data.GetSkillName(item.AwakeSkillIndex)),
            ("skill_explanation", Data.GetSkillExplanationText(item.AwakeSkillIndex))));
        GroundMain.Back();
    }
}
