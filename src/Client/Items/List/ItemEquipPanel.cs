using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Items;

/// <summary>Shows the values of a character, and how another piece of equipment would change them.</summary>
public sealed class ItemEquipPanel : Component
{
    public CharacterThumbnail characterThumbnail_ { get; set; } = null!;
    /// <summary>The new values: HP, speed, physical attack, skill attack, physical defence, skill defence.</summary>
    public Label[] paramEquipText_ { get; set; } = [];
    /// <summary>How much each value changes, such as "(+5)".</summary>
    public Label[] subParamEquipText_ { get; set; } = [];

    /// <param name="characterAfter">The values that the character would have with the chosen item; null to show only the current values.</param>
    public void Show(PartyStatus character, KorvoCreatureAttrParameterOnGround? characterAfter)
    {
        characterThumbnail_.PartyStatus = character;
        int[] now = ValuesOf(character);
        int[] next = characterAfter == null ? now : ValuesOf(characterAfter);
        for (int i = 0; i < now.Length; i++)
        {
            int change = next[i] - now[i];
            var color = UIUtility.GetParamUpDownColor(change, isStatusValue: true, isNormalColor: true);
            paramEquipText_[i].Text = $"{next[i]}";
            subParamEquipText_[i].Text = change == 0 ? "" : $"({change:+0;-0})";
            subParamEquipText_[i].Color = color;
            paramEquipText_[i].Color = color;
        }
    }

    static int[] ValuesOf(PartyStatus character) =>
    [
        character.GetMaxHp(), character.GetAllSpeed(), character.GetAllPhysicalAttack(), character.GetAllSkillAttack(),
        character.GetAllPhysicalDefence(), character.GetAllSkillDefence(),
    ];

    static int[] ValuesOf(KorvoCreatureAttrParameterOnGround character) =>
    [
        character.HpS + character.HpP, character.speedS + character.speedP, character.pAttackS + character.pAttackP, character.sAttackS + character.sAttackP,
        character.defenseS + character.defenseP, character.xDefenseS + character.xDefenseP,
    ];
}
