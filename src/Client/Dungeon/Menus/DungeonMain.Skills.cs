using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

// The skills of the leader. The game core is told which skill the player looks at, and waits until the player uses a skill or closes the panel.
public sealed partial class DungeonMain
{
    public DungeonSkillDialog skillDialog_ { get; set; } = null!;
    public bool isOpenSkillMenu_ => skillDialog_.Panel.IsOpen;
    /// <summary>Whether the player is looking at the skills, and can still touch the floor to aim the selected skill.</summary>
    bool IsAiming => isOpenSkillMenu_ && !MustChooseMember && Clock.Now >= settledTime && !ScreenLocker.IsModaled;

    /// <summary>Opens the panel with the skills. If it is open already, shows the skills of the new leader.</summary>
    void OpenSkills()
    {
        bool asksForMember = MustChooseMember;
        bool isOnlyUpdated = isOpenSkillMenu_ && !asksForMember;
        if (!isOnlyUpdated) PrepareForMenu();
        PlaySe("SE_SYS_WINDOW");
        if (asksForMember) ShowSkillForMember();
        else ShowSkillsOfLeader();
        ShowPanel(skillDialog_.Panel, OnClickSkillCloseButton);
        if (isOnlyUpdated) return;
        int selectedMember = asksForMember ? SuggestedMember : LeaderIndex;
        SetCurrentChara(selectedMember);
    }

    /// <summary>Shows a single skill, for which the player has to choose a member.</summary>
    void ShowSkillForMember()
    {
        // "Dareni" is the choice of a member.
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
        if (!MustChooseMember) ReportSkill();
    }

    public void OnClickSkillShotButton()
    {
        // Read the chosen member now, because closing the panel clears the choice.
        uint chosenMember = SelectCharaXID;
        // Ignore a press while the panel moves, because the player may not have read its new content yet.
        if (!isOpenSkillMenu_ || skillDialog_.Panel.IsMoving) return;
        bool lacksTarget = MustChooseMember && chosenMember == 0;
        if (lacksTarget || !skillDialog_.Selected.IsUsable) return;
        ContinueLesson();
        PlaySe("SE_SYS_DECIDE");
        HidePanel(skillDialog_.Panel);
        if (MustChooseMember) AnswerTarget(chosenMember);
        else GameData.AnswerSkillMenu(SkillShotMenuResultCode.Shot, (uint)skillDialog_.Selected.Skill);
    }

    public void OnClickSkillCloseButton()
    {
        if (!isOpenSkillMenu_ || skillDialog_.Panel.IsMoving) return;
        PlaySe("SE_SYS_CANCEL");
        ContinueLesson();
        HidePanel(skillDialog_.Panel);
        if (MustChooseMember) AnswerTarget(member: 0);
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
        MustChooseMember = false;
        OpenSkills();
    }
}
