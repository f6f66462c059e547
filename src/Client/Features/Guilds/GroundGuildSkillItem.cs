using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>A skill of the guild, and the level with which it comes. A tap explains it.</summary>
public sealed class GroundGuildSkillItem : Component
{
    dg.skill.Index skill_id_;

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;
    public Label guildLevelText_ { get; set; } = null!;
    public Label statusText_ { get; set; } = null!;

    /// <summary>Behind what the guild can do, and behind what it will learn.</summary>
    public SceneObject GetSkillBG_ { get; set; } = null!;
    public SceneObject NoGetSkillBG_ { get; set; } = null!;
    [NotAuthored] public SkillExplanationSkillWindowUI SkillExplain_ { get; private set; } = null!;

    /// <param name="window">All rows of a list share one.</param>
    public void SetSkill(KorvoGuildSkillResult skill, SkillExplanationSkillWindowUI window)
    {
        skill_id_ = (dg.skill.Index)skill.skillIndex;
        SkillExplain_ = window;
        bool isKnown = skill.getMode != 0;
        skillThumbnail_.SkillIndex = skill_id_;
        skillNameText_.Text = GameData.Instance.GetSkillName(skill_id_);
        guildLevelText_.Text = Words.Of(GUILD_SKILL__TEXT_LEVEL, ("n0", skill.level));
        statusText_.Text = Words.Of(isKnown ? GUILD_SKILL__TEXT_KNOWN : GUILD_SKILL__TEXT_UNKNOWN);
        GetSkillBG_.Active = isKnown;
        NoGetSkillBG_.Active = !isKnown;
    }

    public void OnClick() => SkillExplain_.Open(GameData.Instance.GetSkillExplanationText(skill_id_), GameData.Instance.GetSkillName(skill_id_), null);
}
