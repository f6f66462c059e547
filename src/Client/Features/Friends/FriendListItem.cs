using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Friends;

/// <summary>A large row about another player, with the character that he lends and its values, equipment or skills.</summary>
public sealed class FriendListItem : Component
{
    public enum Mode { None, Status, Equip, Skill }

    /// <summary>Functions that read the character's values, in the order of NumberTexts.</summary>
    static readonly Func<PartyStatus, (int Total, int FromEquipment)>[] values =
    [
        character => (character.GetMaxHp(), character.GetAddHpValue()),
        character => (character.GetAllPhysicalAttack(), character.GetAddPhysicalAttack()),
        character => (character.GetAllPhysicalDefence(), character.GetAddPhysicalDefence()),
        character => (character.GetAllSpeed(), character.GetAddSpeed()),
        character => (character.GetAllSkillAttack(), character.GetAddSkillAttack()),
        character => (character.GetAllSkillDefence(), character.GetAddSkillDefence()),
    ];

    /// <summary>A mark that is visible while the row is selected.</summary>
    public SceneObject? Cursor { get; set; }
    public CharacterThumbnail CharacterThumbnail { get; set; } = null!;
    public SceneObject StatusPanel { get; set; } = null!;
    public SceneObject EquipPanel { get; set; } = null!;
    public SceneObject SkillPanel { get; set; } = null!;
    public Label UserNameText { get; set; } = null!;
    public Label TimeText { get; set; } = null!;
    public Label? SchoolLevelNumberText { get; set; }
    /// <summary>The texts for HP, attack, defence, speed, special attack and special defence.</summary>
    public Label[] NumberTexts { get; set; } = [];
    public Label[] EquTexts { get; set; } = [];
    public ItemThumbnail[] ItemThumbnails { get; set; } = [];
    public SkillThumbnail[] SkillThumbnails { get; set; } = [];
    /// <summary>The picture below the ring's icon. It shows whether the character can wear a ring.</summary>
    public Image? NonAccessoryBtn { get; set; }

    public void SetUser(Mode mode, UiaOtherPlayer user, bool active)
    {
        var character = user.PartyStatus;
        OtherPlayerRow.SetObjectName(Object, user);
        UserNameText.Text = user.PublicData.Name;
        CharacterThumbnail.Mode = CharacterThumbnail.ViewMode.Large;
        CharacterThumbnail.ShowLock = false;
        CharacterThumbnail.PartyStatus = character;
        TimeText.Text = OtherPlayerRow.LastAccessOf(user);
        ShowPanel(mode, character);
        // "School level" and "home level" both mean the level of the player.
        if (mode != Mode.None && SchoolLevelNumberText != null) SchoolLevelNumberText.Text = $"{user.PublicData.HomeLevel}";
        // The cursor marks the selected row.
        if (Cursor != null) Cursor.Active = active;
    }

    void ShowPanel(Mode mode, PartyStatus character)
    {
        StatusPanel.Active = mode == Mode.Status;
        EquipPanel.Active = mode == Mode.Equip;
        SkillPanel.Active = mode == Mode.Skill;
        if (mode == Mode.Status) ShowStatus(character);
        else if (mode == Mode.Equip) ShowEquipment(character);
        else if (mode == Mode.Skill)
            for (int i = 0; i < SkillThumbnails.Length; i++) SkillThumbnails[i].SkillIndex = character.GetSkillIndex(i);
    }

    public static void setEquText(Label? text, int num)
    {
        if (text == null) return;
        text.Text = $"({num:+0;-0;+0})";
        text.Color = UIUtility.GetParamUpDownColor(num, isStatusValue: false, isNormalColor: true);
    }

    void ShowStatus(PartyStatus character)
    {
        for (int i = 0; i < values.Length; i++)
        {
            // Each function in "values" reads one number of the character, and how much of it comes from equipment.
            var (total, fromEquipment) = values[i](character);
            if (i < NumberTexts.Length) NumberTexts[i].Text = $"{total}";
            setEquText(EquTexts.ElementAtOrDefault(i), fromEquipment);
        }
    }

    void ShowEquipment(PartyStatus character)
    {
        foreach (var (item, thumbnail) in character.GetItemObjectArray().Zip(ItemThumbnails)) thumbnail.Item = item is { Id: not 0 } ? item : null;
        if (NonAccessoryBtn == null) return;
        bool canWearRing = character.GetRarity() >= Const.GameData.EquipAccessoryRarity;
        NonAccessoryBtn.Sprite = IconManager.GetUiICon(canWearRing ? "UI_NotEquippedIcon_Accessories" : "UI_EquippedIcon_Lock");
    }
}
