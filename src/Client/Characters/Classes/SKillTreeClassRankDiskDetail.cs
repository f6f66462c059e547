using Quorlane.Client.Characters.Widgets;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The window that shows what a class has learnt so far, with one entry for each ability.</summary>
public sealed class SKillTreeClassRankDiskDetail : Modal
{
    /// <summary>The picture of a character who represents the class.</summary>
    public Image ClassImage { get; set; } = null!;
    public Image ClassIconImage { get; set; } = null!;
    public Label ClassName { get; set; } = null!;
    public Label RankValue { get; set; } = null!;
    public Label InfoText { get; set; } = null!;
    public ClassSkillIconUI[] Skills { get; set; } = [];
    public SceneObject ExplanationPos { get; set; } = null!;

    public static Promise<ScreenLocker.ModalInfo> Open(dg.xclass.Index classIndex) =>
        Open<SKillTreeClassRankDiskDetail>("menu/Class/SkillTreeClassRankDiskDetail", detail => detail.Show(classIndex));

    void Show(dg.xclass.Index classIndex)
    {
        var explanationWindow = CreateExplanationWindow();
        ShowClass(classIndex);
        ShowSkills(classIndex, explanationWindow);
    }

    SkillExplanationSkillWindowUI CreateExplanationWindow()
    {
        // This window opens at a fixed place, and not beside the last touch.
        var window = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: false)!;
        window.CloseButton.Click.Add(() =>
        {
            foreach (var skill in Skills) skill.HasCursor = false;
        });
        return window;
    }

    void ShowClass(dg.xclass.Index classIndex)
    {
        var data = GameData.Instance;
        ClassIconImage.Sprite = IconManager.GetClassIcon(classIndex);
        ClassName.Text = data.GetClassName(classIndex);
        int learntNodes = data.GetClassRankAll(classIndex, ClassFrame.NodesLearntByPlayer);
        RankValue.Text = $"{learntNodes}";
        ClassImage.Show(IconManager.GetLargeImage(data.GetClassRepresentativeCharacterThumbnailName(classIndex), Object));
        InfoText.Text = Words.Of(CLASS_SKILL__TEXT_SUPPLEMENT, ("class_name1", ClassName.Text));
    }

    void ShowSkills(dg.xclass.Index classIndex, SkillExplanationSkillWindowUI explanationWindow)
    {
        var allNodes = GameData.Instance.GetClassLevelDataInfoList(classIndex);
        // Each icon shows one ability of the class. An ability is identified by its category; 0 stands for no ability.
        foreach (var (icon, ability) in Skills.Zip(GameData.Instance.GetClassDataInfo(classIndex).ClassAbilityCategory))
        {
            bool hasAbility = ability != 0;
            icon.Object.Active = hasAbility;
            var shownAbility = hasAbility
                ? new ClassSkillIconUI.ClassSkillUISet(classIndex, learntNodes: ClassFrame.NodesLearntByPlayer, (Category)ability, allNodes)
                : null;
            icon.SetClassParam(shownAbility, explanationWindow);
        }
    }
}
