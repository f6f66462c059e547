using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Guilds;

/// <summary>A row in the list of guild skills: the skill, and the guild level that unlocks it. A tap opens an explanation.</summary>
public sealed class GroundGuildSkillItem : Component
{
    dg.skill.Index skill_id_;

    public SkillThumbnail skillThumbnail_ { get; set; } = null!;
    public Label skillNameText_ { get; set; } = null!;
    public Label guildLevelText_ { get; set; } = null!;
    public Label statusText_ { get; set; } = null!;

    /// <summary>The background of the row while the guild has the skill.</summary>
    public SceneObject GetSkillBG_ { get; set; } = null!;
    /// <summary>The background of the row while the guild does not have the skill yet.</summary>
    public SceneObject NoGetSkillBG_ { get; set; } = null!;
    [NotAuthored] public SkillExplanationSkillWindowUI SkillExplain_ { get; private set; } = null!;

    /// <param name="window">The window that explains the skill after a tap. All rows of the list share it.</param>
    public void SetSkill(KorvoGuildSkillResult skill, SkillExplanationSkillWindowUI window)
    {
        skill_id_ = (dg.skill.Index)skill.skillIndex;
        SkillExplain_ = window;
        bool hasGuildSkill = skill.getMode != 0;
        skillThumbnail_.SkillIndex = skill_id_;
        skillNameText_.Text = GameData.Instance.GetSkillName(skill_id_);
        guildLevelText_.Text = Words.Of(GUILD_SKILL__TEXT_LEVEL, ("n0", skill.level));
        statusText_.Text = Words.Of(hasGuildSkill ? GUILD_SKILL__TEXT_KNOWN : GUILD_SKILL__TEXT_UNKNOWN);
        GetSkillBG_.Active = hasGuildSkill;
        NoGetSkillBG_.Active = !hasGuildSkill;
    }

    public void OnClick() => SkillExplain_.Open(GameData.Instance.GetSkillExplanationText(skill_id_), GameData.Instance.GetSkillName(skill_id_), null);
}
