using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using ViewEffect = Quorlane.Records.xd.ClassLevel.ViewEffect;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows one ability of a character's class: its newest skill, its rank and its present value.</summary>
public sealed class ClassSkillIconUI : Component
{
    /// <summary>One ability of a class, with what is learnt of it. If nothing is learnt, the name is empty and Index is 0.</summary>
    public sealed class ClassSkillUISet
    {
        public ViewEffect ViewEffect { get; }
        public Category Index { get; }
        public string ClassSkillNameStr { get; } = "";
        public int Rank { get; }
        public int Point { get; }
        public dg.skill.Index AcquireLatestSkillIndex { get; }

        /// <param name="learntSteps">The steps that the class has learnt, as bit flags, or <see cref="ClassFrame.OwnProgress"/>.</param>
        /// <param name="allSteps">All steps of the class.</param>
        public ClassSkillUISet(dg.xclass.Index classIndex, uint learntSteps, Category categoryIndex, List<Node> allSteps)
        {
            var data = GameData.Instance;
            AcquireLatestSkillIndex = data.GetClassAcquireLatestSkill(learntSteps, allSteps, categoryIndex);
            // "rememberOnly" leaves out the steps that are not learnt.
            var learntEffects = data.GetClassViewEffectDict(classIndex, learntSteps, rememberOnly: true);
            var (viewEffect, values) = learntEffects.GetValueOrDefault(categoryIndex, (ViewEffect.None, []));
            string name = data.GetSKillTreeViewEffectCategoryName(viewEffect);
            // The rank of an ability is the number of learnt steps with its effect.
            int rank = data.GetClassRankVieeEffect(classIndex, learntSteps, viewEffect);
            bool isLearnt = rank > 0 && name != "";
            if (!isLearnt) return;
            ViewEffect = viewEffect;
            Index = categoryIndex;
            ClassSkillNameStr = name;
            Rank = rank;
            Point = values.LastOrDefault();
        }
    }

    public SkillThumbnail SkillThumbnail { get; set; } = null!;
    public Label ClassSkillName { get; set; } = null!;
    public SceneObject Description { get; set; } = null!;
    public Label RankNum { get; set; } = null!;
    public Label Point { get; set; } = null!;

    public static ClassSkillIconUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<ClassSkillIconUI>(parentObj, uiName);

    /// <param name="uiSet">The ability to show; null to show an empty slot.</param>
    /// <param name="skillWindowUI">The window that explains the skill when the player taps it.</param>
    public void SetClassParam(ClassSkillUISet? uiSet, SkillExplanationSkillWindowUI skillWindowUI)
    {
        bool isLearnt = uiSet is { Index: not 0 };
        Description.Active = isLearnt;
        ClassSkillName.Text = uiSet?.ClassSkillNameStr ?? "";
        SkillThumbnail.OnClick.ClearListeners();
        // Without a skill, the icon shows an empty slot instead of being invisible.
        SkillThumbnail.NoneBlankMode = true;
        if (isLearnt)
        {
            ShowLearnt(uiSet!, skillWindowUI);
            return;
        }
        RankNum.Text = "";
        SkillThumbnail.SkillIndex = 0;
        Point.Object.Active = false;
    }

    void ShowLearnt(ClassSkillUISet ability, SkillExplanationSkillWindowUI window)
    {
        RankNum.Text = $"{ability.Rank}";
        if (ability.AcquireLatestSkillIndex != 0) SkillThumbnail.SkillIndex = ability.AcquireLatestSkillIndex;
        else SkillThumbnail.categoryIndex = ability.Index;
        UIUtility.SetEventListener(SkillThumbnail.OnClick, () => Explain(ability, window));
        bool hasValue = ability.ViewEffect != ViewEffect.Recipe;
        Point.Object.Active = hasValue;
        if (hasValue) ShowValue(ability);
    }

    void ShowValue(ClassSkillUISet ability)
    {
        bool isNegative = ability.Point < 0;
        bool isAbsolute = GameData.Instance.IsSKillTreeViewEffectValueTypeABS(ability.ViewEffect);
        var text = (isNegative, isAbsolute) switch
        {
            (false, true) => CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_VALUE_TYPE_ABS_PLUS,
            (false, false) => CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_VALUE_TYPE_PERCENT_PLUS,
            (true, true) => CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_VALUE_TYPE_ABS_MINUS,
            (true, false) => CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_VALUE_TYPE_PERCENT_MINUS,
        };
        Point.Color = Theme.Color(ability.Point > 0 ? "good" : "ink");
        Point.Text = Words.Of(text, ("n0", ability.Point));
    }

    void Explain(ClassSkillUISet ability, SkillExplanationSkillWindowUI window)
    {
        // Put the cursor on the icon.
        SkillThumbnail.Active = true;
        var newestSkill = ability.AcquireLatestSkillIndex;
        // An ability without a skill unlocks recipes.
        bool isForRecipes = newestSkill == 0;
        if (isForRecipes) ExplainRecipes(window);
        else window.Open(DetailSkillIconAllUI.GetGroupParam(newestSkill));
    }

    static void ExplainRecipes(SkillExplanationSkillWindowUI window)
    {
        // The first line of this text is the name. The rest is the explanation.
        string[] lines = Words.Of(MEMBER_DETAILS__DIALOG_RECIPE).ReplaceLineEndings("\n").Split('\n', 2);
        string explanation = lines.ElementAtOrDefault(1) ?? "";
        window.Open(explanation, lines[0], "");
    }
}
