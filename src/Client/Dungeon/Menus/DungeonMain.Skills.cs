using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Dungeon;

// The skills of whoever leads. The game core hears which one is looked at, and waits for one answer.
public sealed partial class DungeonMain
{
    public DungeonSkillDialog skillDialog_ { get; set; } = null!;
    public bool isOpenSkillMenu_ => skillDialog_.Panel.IsOpen;
    /// <summary>Whoever looks at a skill can still point at where it shall go.</summary>
    bool IsAiming => isOpenSkillMenu_ && !IsDareni && Clock.Now >= settled && !ScreenLocker.IsModaled;

    /// <summary>Opens the skills, or shows those of another leader while they are open.</summary>
    void openSkillMenu()
    {
        bool isRefresh = isOpenSkillMenu_ && !IsDareni;
        if (!isRefresh) TakeStage();
        PlaySe("SE_SYS_WINDOW");
        if (IsDareni) skillDialog_.OpenFor((dg.skill.Index)ParamDareni.useSkillIndex, IsDareniSelectable);
        else
        {
            skillDialog_.Open(GameData.Instance.skillData_);
            TellSkill();
        }
        ShowPanel(skillDialog_.Panel, OnClickSkillCloseButton);
        if (!isRefresh) SetCurrentChara(IsDareni ? FirstTarget : LeaderIndex);
    }

    /// <param name="no">From 1 on.</param>
    public void selectCurrentSkill(int no)
    {
        PlaySe("SE_SYS_DUN_TAP");
        skillDialog_.Select(no - 1);
        if (!IsDareni) TellSkill();
    }

    public void OnClickSkillShotButton()
    {
        uint chosen = SelectCharaXID;
        // Where this button is, the answer to the next question will be, and nobody has read that yet.
        if (!isOpenSkillMenu_ || skillDialog_.Panel.IsMoving || !skillDialog_.Selected.IsUsable || IsDareni && chosen == 0) return;
        maskManager_?.Check();
        PlaySe("SE_SYS_DECIDE");
        HidePanel(skillDialog_.Panel);
        if (IsDareni) AnswerTarget(chosen);
        else GameData.AnswerSkillMenu(SkillShotMenuResultCode.Shot, (uint)skillDialog_.Selected.Skill);
    }

    public void OnClickSkillCloseButton()
    {
        if (!isOpenSkillMenu_ || skillDialog_.Panel.IsMoving) return;
        PlaySe("SE_SYS_CANCEL");
        maskManager_?.Check();
        HidePanel(skillDialog_.Panel);
        if (IsDareni) AnswerTarget(0);
        else GameData.AnswerSkillMenu(SkillShotMenuResultCode.Cancel, 0);
    }

    void TellSkill() => GameData.AnswerSkillMenu(0, (uint)skillDialog_.Selected.Skill);

    void OpenRequestedSkillMenu()
    {
        if (!GameData.Instance.IsNeedOpenSkillMenu()) return;
        GameData.Instance.SetOpenSkillMenu(false);
        IsDareni = false;
        openSkillMenu();
    }
}
