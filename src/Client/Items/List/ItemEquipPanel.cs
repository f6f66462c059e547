using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>A character, and how strong it would be with another piece of equipment.</summary>
public sealed class ItemEquipPanel : Component
{
    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    /// <summary>HP, speed, attack, attack by skills, defence, and defence from skills; beside each what changes.</summary>
    public Label[] paramEquipText_ { get; set; } = [];
    public Label[] subParamEquipText_ { get; set; } = [];

    /// <param name="then">The character as it would be; none shows it as it is.</param>
    public void Show(PartyStatus who, KorvoCreatureAttrParameterOnGround? then)
    {
        characterThumbnail_.PartyStatus = who;
        int[] now = [who.GetMaxHp(), who.GetAllSpeed(), who.GetAllPhysicalAttack(), who.GetAllSkillAttack(), who.GetAllPhysicalDefence(), who.GetAllSkillDefence()];
        int[] next = then == null ? now
            : [then.HpS + then.HpP, then.speedS + then.speedP, then.pAttackS + then.pAttackP, then.sAttackS + then.sAttackP,
                then.defenseS + then.defenseP, then.xDefenseS + then.xDefenseP];
        for (int i = 0; i < now.Length; i++)
        {
            int more = next[i] - now[i];
            paramEquipText_[i].Text = $"{next[i]}";
            subParamEquipText_[i].Text = more == 0 ? "" : $"({more:+0;-0})";
            paramEquipText_[i].Color = subParamEquipText_[i].Color = UIUtility.GetParamUpDownColor(more, isStatusValue: true, isNormalColor: true);
        }
    }
}
