using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

// The skills of the leader. The game core waits until the player uses a skill or closes the panel.
public sealed partial class DungeonMain
{
    public DungeonSkillDialog skillDialog_ { get; set; } = null!;
    public bool isOpenSkillMenu_ => skillDialog_.Panel.IsOpen;
    /// <summary>Whether the player is looking at the skills, and can still touch the floor to aim the selected skill.</summary>
    bool IsAiming => isOpenSkillMenu_ && !MustChooseTarget && Clock.Now >= settledTime && !ScreenLocker.IsModaled;

    /// <summary>Opens the panel with the skills. If it is open already, shows the skills of the new leader.</summary>
    void OpenSkills()
    {
        // If a skill can only be used on one member, the panel shows this skill alone, and the player chooses the member.
        bool asksForTarget = MustChooseTarget;
        bool isOnlyUpdated = isOpenSkillMenu_ && !asksForTarget;
        if (!isOnlyUpdated) PrepareForMenu();
        PlaySe("SE_SYS_WINDOW");
        if (asksForTarget) ShowSkillThatNeedsTarget();
        else ShowSkillsOfLeader();
        ShowPanel(skillDialog_.Panel, OnClickSkillCloseButton);
        if (isOnlyUpdated) return;
        int selectedMember = asksForTarget ? SuggestedMember : LeaderIndex;
        SetCurrentChara(selectedMember);
    }

    /// <summary>Shows a single skill. The player then chooses its target in the party.</summary>
    void ShowSkillThatNeedsTarget()
    {
        // "Dareni" stands for the choice of the skill's target in the party.
        bool canChooseAnyMember = IsDareniSelectable;
        skillDialog_.OpenFor((dg.skill.Index)MemberRequest.useSkillIndex, canChooseAnyMember);
    }

    void ShowSkillsOfLeader()
    {
        skillDialog_.Open(GameData.Instance.skillData_);
        ReportSkill();
    }

    /// <param name="number">The number of the skill in the list, starting at 1.</param>
    public void selectCurrentSkill(int number)
    {
        PlaySe("SE_SYS_DUN_TAP");
        skillDialog_.Select(number - 1);
        if (!MustChooseTarget) ReportSkill();
    }

    public void OnClickSkillShotButton()
    {
        // Read the chosen member now, because closing the panel clears the choice.
        uint chosenMember = SelectCharaXID;
        // Ignore a press while the panel moves, because the player may not have read its new content yet.
        if (!isOpenSkillMenu_ || skillDialog_.Panel.IsMoving) return;
        bool lacksTarget = MustChooseTarget && chosenMember == 0;
        if (lacksTarget || !skillDialog_.Selected.IsUsable) return;
        NotifyTutorial();
        PlaySe("SE_SYS_DECIDE");
        HidePanel(skillDialog_.Panel);
        if (MustChooseTarget) AnswerTarget(chosenMember);
        else GameData.AnswerSkillMenu(SkillShotMenuResultCode.Shot, (uint)skillDialog_.Selected.Skill);
    }

    public void OnClickSkillCloseButton()
    {
        if (!isOpenSkillMenu_ || skillDialog_.Panel.IsMoving) return;
        PlaySe("SE_SYS_CANCEL");
        NotifyTutorial();
        HidePanel(skillDialog_.Panel);
        if (MustChooseTarget) AnswerTarget(NoMember);
        else GameData.AnswerSkillMenu(SkillShotMenuResultCode.Cancel, skill: 0);
    }

    /// <summary>Tells the game core which skill is selected. The floor then shows which cells the skill would reach.</summary>
    void ReportSkill()
    {
        const int OnlySelected = 0;
        GameData.AnswerSkillMenu(OnlySelected, (uint)skillDialog_.Selected.Skill);
    }

    void OpenRequestedSkillMenu()
    {
        if (!GameData.Instance.IsNeedOpenSkillMenu()) return;
        GameData.Instance.SetOpenSkillMenu(false);
        MustChooseTarget = false;
        OpenSkills();
    }
}
