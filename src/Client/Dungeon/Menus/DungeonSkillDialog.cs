using Quorlane.Client.Ui.Thumbnails;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>The panel with the skills of the leader. It also shows a single skill, when the player has to choose a member for it.</summary>
public sealed class DungeonSkillDialog : Component
{
    const float FullSp = 100;

    readonly List<(dg.skill.Index Skill, bool IsUsable)> skills = [];
    int selectedIndex;
    /// <summary>Whether the player has to choose the target of a skill in the party.</summary>
    bool isChoosingTarget;

    public DungeonPanel Panel { get; set; } = null!;
    public DungeonSkillRow[] Rows { get; set; } = [];
    public AppButton ShotButton { get; set; } = null!;
    public Label ShotText { get; set; } = null!;
    public Label Info { get; set; } = null!;
    /// <summary>The text that asks the player on which member to use the skill. It is only visible while he has to choose one.</summary>
    public SceneObject MessageBoard { get; set; } = null!;
    public SceneObject EmptyText { get; set; } = null!;
    public Image SpBar { get; set; } = null!;
    public Label SpNumber { get; set; } = null!;

    public (dg.skill.Index Skill, bool IsUsable) Selected => skills.ElementAtOrDefault(selectedIndex);

    /// <summary>Shows the skills of a member, and selects one that can be used now.</summary>
    public void Open(KorvoSkillShotMenuParameter menu)
    {
        // The player may just have cancelled the choice of a member for a skill. The panel of this choice is then still closing.
        bool hasCancelledChoice = isChoosingTarget && Panel.IsMoving;
        var skillBefore = hasCancelledChoice ? Selected.Skill : 0;
        // Use the id from the menu, because viewData_ can still name the previous leader.
        ShowSp(menu.XID);
        var allSkills = menu.skillIndex.Zip(menu.shotEnable, (skill, usable) => (Skill: (dg.skill.Index)skill, IsUsable: usable != 0));
        Fill(allSkills.Where(entry => entry.Skill != 0), asksForTarget: false);
        // After a cancelled choice, select the same skill as before. Otherwise select the first skill that can be used now.
        int index = skillBefore != 0 ? skills.FindIndex(entry => entry.Skill == skillBefore) : skills.FindIndex(entry => entry.IsUsable);
        Select(Math.Max(0, index));
    }

    /// <param name="canChoose">Whether there is at least one member that the skill can be used on.</param>
    public void OpenFor(dg.skill.Index skill, bool canChoose)
    {
        ShowSp(GameData.Instance.viewData_.XID[GameData.Instance.viewData_.currentFaceIndex]);
        Fill([(skill, canChoose)], asksForTarget: true);
        Select(0);
    }

    public void Select(int index)
    {
        selectedIndex = index;
        foreach (var (rowIndex, row) in Rows.Index()) row.Cursor.Active = rowIndex == index;
        bool isUsable = Selected.IsUsable;
        ShotButton.Interactable = isUsable;
        // While the player chooses a member for the skill, the button confirms the choice. At all other times, the button uses the skill.
        if (isChoosingTarget) ShotText.Text = Words.Of(isUsable ? ITEM_COMMAND_DECIDE : ITEM_COMMAND_DISABLE_DECIDE);
        else ShotText.Text = Words.Of(isUsable ? ITEM_COMMAND_USE : ITEM_COMMAND_DISABLE_USE);
        Info.Text = Selected.Skill == 0 ? "" : GameData.Instance.GetSkillExplanationText(Selected.Skill);
    }

    void Fill(IEnumerable<(dg.skill.Index, bool)> newSkills, bool asksForTarget)
    {
        skills.Clear();
        skills.AddRange(newSkills);
        isChoosingTarget = asksForTarget;
        MessageBoard.Active = isChoosingTarget;
        EmptyText.Active = skills.Count == 0;
        foreach (var (rowIndex, row) in Rows.Index())
        {
            row.Object.Active = rowIndex < skills.Count;
            if (row.Object.Active) row.Show(skills[rowIndex].Skill, skills[rowIndex].IsUsable);
        }
    }

    /// <summary>Shows how many skill points a member has.</summary>
    void ShowSp(uint memberId)
    {
        var view = GameData.Instance.viewData_;
        int memberIndex = Array.IndexOf(view.XID, memberId);
        int sp = memberIndex >= 0 ? view.sp[memberIndex] : 0;
        SpBar.Fill = sp / FullSp;
        SpNumber.Text = $"{sp}";
    }
}

/// <summary>A row in the list of skills. It shows the name and the cost of a skill.</summary>
public sealed class DungeonSkillRow : Component
{
    public SkillThumbnail Thumbnail { get; set; } = null!;
    public Label NameText { get; set; } = null!;
    public Label Cost { get; set; } = null!;
    public SceneObject Cursor { get; set; } = null!;

    public void Show(dg.skill.Index skill, bool isUsable)
    {
        Thumbnail.SkillIndex = skill;
        NameText.Text = GameData.Instance.GetSkillName(skill);
        Cost.Text = $"SP {GameData.Instance.GetSkillDataInfo(skill).UseTp}";
        Object.GetOrAdd<AlphaGroup>().Alpha = isUsable ? 1 : 0.75f;
    }
}
