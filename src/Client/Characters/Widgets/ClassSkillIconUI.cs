using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Thumbnails;
using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using ViewEffect = Quorlane.Records.xd.ClassLevel.ViewEffect;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows one ability of a character's class, such as a bonus on attacks: its icon, name, rank and value.</summary>
public sealed class ClassSkillIconUI : Component
{
    /// <summary>One ability of a class, such as a bonus on attacks. Its rank rises with each learnt node that belongs to it.</summary>
    public sealed class ClassSkillUISet
    {
        public ViewEffect ViewEffect { get; }
        public Category Index { get; }
        public string ClassSkillNameStr { get; } = "";
        public int Rank { get; }
        public int Point { get; }
        /// <summary>An ability can have several skills in the skill tree. This is the deepest one that the character has learnt; 0 if there is none.</summary>
        public dg.skill.Index AcquireLatestSkillIndex { get; }
        /// <summary>Whether at least one node of this ability is learnt.</summary>
        public bool IsLearnt => Index != 0;

        /// <param name="learntNodes">The learnt nodes, as bit flags, or <see cref="ClassFrame.NodesLearntByPlayer"/>.</param>
        /// <param name="ability">The ability that the icon shows. Its id is a category of skills.</param>
        /// <param name="allNodes">All nodes of the class's skill tree.</param>
        public ClassSkillUISet(dg.xclass.Index classIndex, uint learntNodes, Category ability, List<Node> allNodes)
        {
            var data = GameData.Instance;
            AcquireLatestSkillIndex = data.GetClassAcquireLatestSkill(learntNodes, allNodes, ability);
            // "ViewEffect" is the kind of bonus that the ability gives, such as a bonus on attacks.
            var (bonus, strongestValue) = FindBonus(classIndex, learntNodes, ability);
            string bonusName = data.GetSKillTreeViewEffectCategoryName(bonus);
            // The rank of an ability is the number of learnt nodes that give its bonus.
            int rank = data.GetClassRankVieeEffect(classIndex, learntNodes, bonus);
            bool isLearnt = rank > 0 && bonusName != "";
            if (!isLearnt) return;
            Index = ability;
            ViewEffect = bonus;
            ClassSkillNameStr = bonusName;
            Rank = rank;
            Point = strongestValue;
        }

        /// <summary>Returns the kind of bonus that an ability gives, and the value of its strongest learnt node; 0 if none is learnt.</summary>
        static (ViewEffect Bonus, int StrongestValue) FindBonus(dg.xclass.Index classIndex, uint learntNodes, Category ability)
        {
            var bonuses = GameData.Instance.GetClassViewEffectDict(classIndex, learntNodes, rememberOnly: true);
            var (bonus, valuesFromWeakest) = bonuses.GetValueOrDefault(ability, (ViewEffect.None, []));
            return (bonus, valuesFromWeakest.LastOrDefault());
        }
    }

    public SkillThumbnail SkillThumbnail { get; set; } = null!;
    public Label ClassSkillName { get; set; } = null!;
    public SceneObject Description { get; set; } = null!;
    public Label RankNum { get; set; } = null!;
    public Label Point { get; set; } = null!;

    /// <summary>Shows or hides the cursor that marks the icon as selected. SkillThumbnail.Active changes this cursor, and not the icon itself.</summary>
    internal bool HasCursor { set => SkillThumbnail.Active = value; }

    public static ClassSkillIconUI? CreateUI(SceneObject parentObj, string uiName) => MenuTemplate.Replace<ClassSkillIconUI>(parentObj, uiName);

    /// <param name="uiSet">The ability to show; null to show an empty slot.</param>
    /// <param name="skillWindowUI">The window that explains the skill when the player taps it.</param>
    public void SetClassParam(ClassSkillUISet? uiSet, SkillExplanationSkillWindowUI skillWindowUI)
    {
        bool isLearnt = uiSet is { IsLearnt: true };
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
        var newestSkill = ability.AcquireLatestSkillIndex;
        // An ability is identified by its category.
        var category = ability.Index;
        // Show the icon of the skill. If the ability has no skill, show the icon of its category.
        if (newestSkill != 0) SkillThumbnail.SkillIndex = newestSkill;
        else SkillThumbnail.categoryIndex = category;
        UIUtility.SetEventListener(SkillThumbnail.OnClick, () => Explain(ability, window));
        // All abilities have a number as their value, except the one that unlocks recipes.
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
        HasCursor = true;
        var newestSkill = ability.AcquireLatestSkillIndex;
        // An ability without a skill unlocks recipes.
        bool isForRecipes = newestSkill == 0;
        if (isForRecipes)
        {
            ExplainRecipes(window);
            return;
        }
        var skillTexts = DetailSkillIconAllUI.GetGroupParam(newestSkill);
        window.Open(skillTexts);
    }

    static void ExplainRecipes(SkillExplanationSkillWindowUI window)
    {
        // The first line of this text is the name. The rest is the explanation.
        string[] lines = Words.Of(MEMBER_DETAILS__DIALOG_RECIPE).ReplaceLineEndings("\n").Split('\n', 2);
        string name = lines[0];
        string explanation = lines.ElementAtOrDefault(1) ?? "";
        window.Open(explanation, name, spExplanation: "");
    }
}
