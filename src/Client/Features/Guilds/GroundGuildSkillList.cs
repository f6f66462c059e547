using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.Ui.Lists;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>The screen with the skills that a guild gives its members as its level rises.</summary>
public sealed class GroundGuildSkillList : FrameBase, ScrollListBehaviour.IScrollListOwner
{
    public PoolBehaviour skillItemPool_ { get; set; } = null!;
    public ScrollListBehaviour listController_ { get; set; } = null!;
    public SkillExplanationSkillWindowUI SkillExplain_ { get; set; } = null!;

    protected override GameOption.UiUnlock RequiredFeature(FrameOption opt) => GameOption.UiUnlock.Guild;

    protected override void OnCreate() => SkillExplain_.Init(chaseTocuhPointEnable: true);

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(GUILD_SKILL__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_guild";
        opt.Particle = FrameParticleType.Ash;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        listController_.SetItems(GameData.Instance.ReadGuildSkills());
        await Wait.NextFrame;
    }

    SceneObject ScrollListBehaviour.IScrollListOwner.CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = skillItemPool_.Create(listController_.ScrollView.Content, active: true);
        row.Get<GroundGuildSkillItem>()!.SetSkill((KorvoGuildSkillResult)item.Data!, SkillExplain_);
        return row;
    }

    void ScrollListBehaviour.IScrollListOwner.DeleteItem(ScrollListBehaviour.ScrollItem item) => skillItemPool_.Release(item.Obj!);
}
