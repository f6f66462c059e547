using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>Shows the values of a character, and how another piece of equipment would change them.</summary>
public sealed class ItemEquipPanel : Component
{
    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    // The values in this order: HP, speed, physical attack, skill attack, physical defence, skill defence. The second row shows how each value
    // changes.
    public Label[] paramEquipText_ { get; set; } = [];
    public Label[] subParamEquipText_ { get; set; } = [];

    /// <param name="then">The character as it would be with the other equipment; null to show only its present values.</param>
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
