using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using NodeIndex = Quorlane.Records.xd.ClassLevel.Index;
using ViewEffect = Quorlane.Records.xd.ClassLevel.ViewEffect;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client;

// Each class has a tree of skills and bonuses that the player unlocks. What is learnt is a word with a bit for each node;
// operations that take it read it themselves when it is 0.
public sealed partial class GameData
{
    /// <summary>In the order of <see cref="ViewEffect"/>.</summary>
    static readonly MESSAGE_MD_COMMON[] viewEffectNames =
    [
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_SUPPORT, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_RECIPE,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_ADD_HP, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_ADD_PATTACK,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_ADD_PDEFENCE, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_ADD_SATTACK,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_ADD_SDEFENCE, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_PDEFENCE,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_SPEED, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_HEAL_HP,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_HEAL_SP, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_EXP,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_BELLY, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_CRITICAL,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_ZONBIE, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_CHASE,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_GUARD, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_HP,
        CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_PATTACK, CLASS_SKILL_TREE_STATUS__VIEW_EFFECT_CATEGORY_MULTI_SATTACK,
    ];

    public dg.xclass.DataInfo GetClassDataInfo(dg.xclass.Index classIndex) => Read<dg.xclass.DataInfo>(MsgV8.ReadClassDataInfo, 141, (int)classIndex);
    public string GetClassName(dg.xclass.Index classindex) =>
        new XString.ID((MESSAGE_MD_DATABASE_CLASS_NAME)GetClassDataInfo(classindex).MessageId).GetString();

    /// <summary>The classes that there are at present, in the order in which lists show them.</summary>
    public List<dg.xclass.Index> GetDefinedClassIndexList() =>
        [.. ReadIndexes<dg.xclass.Index>(MsgV8.ReadExistClassIndexList, 98188330, Const.ArrayLimit.ClassIndex, GetNowQelTime())
            .Where(index => index != dg.xclass.Index.NONE).OrderBy(index => GetClassDataInfo(index).SortIndex)];

    /// <summary>Those that lists show: the first that is hidden hides all after it.</summary>
    public IEnumerable<dg.xclass.Index> GetShownClassIndexList() =>
        GetDefinedClassIndexList().TakeWhile(index => ((dg.xclass.Flags)GetClassDataInfo(index).Flags & dg.xclass.Flags.FLAGS_CLASS_VIEW_ENABLE) != 0);

    /// <summary>The class that fights with a weapon; none for other items.</summary>
    public dg.xclass.DataInfo? GetClassIndexByItemArmIndex(dg.item.Index itemIndex)
    {
        uint kind = GetItemKindData((dg.item.kind.Index)ReadItemDataInfo(itemIndex).Kind).Index;
        return GetDefinedClassIndexList().Select(GetClassDataInfo).FirstOrDefault(row => row.Arms == kind);
    }

    public string GetClassRepresentativeCharacterThumbnailName(dg.xclass.Index classIndex) =>
        "LEADER_THUMBNAIL_" + ConvertKorvoString(GetClassDataInfo(classIndex).ClassThumbnailId);

    public List<Node> GetClassLevelDataInfoList(dg.xclass.Index classIndex) =>
        [.. ReadIndexes<NodeIndex>(MsgV8.ReadClassLevelIndexList, 159, Const.ArrayLimit.ClassLevelIndex, (int)classIndex)
            .Select(index => Read<Node>(MsgV8.ReadClassLevelDataInfo, 160, (int)index))];
    public Node GetClassLevelDataInfo(NodeIndex index) => Read<Node>(MsgV8.ReadClassLevelDataInfo, 161, (int)index);

    public bool IsRememberClassSkill(Node dataInfo, uint lc_data)
    {
        if (dataInfo.index == 0) return true;
        if (lc_data == 0) lc_data = Read<KorvoClassLevelParameter>(MsgV8.ReadClassLevel, 162).bitmap[dataInfo.classIndex];
        return (lc_data >> dataInfo.GetBitIndex() & 1) != 0;
    }

    public int GetClassRankMax(dg.xclass.Index classIndex) => GetClassLevelDataInfoList(classIndex).Count;

    /// <summary>How much of the tree is learnt.</summary>
    public int GetClassRankAll(dg.xclass.Index classIndex, uint lc_data) => CountLearnt(classIndex, lc_data, _ => true);
    public int GetClassRankVieeEffect(dg.xclass.Index classIndex, uint lc_data, ViewEffect viewEffect) =>
        classIndex == dg.xclass.Index.NONE || viewEffect == ViewEffect.None ? 0
            : CountLearnt(classIndex, lc_data, node => node.GetViewEffect() == viewEffect);
    public uint GetClassLevelByAbility(dg.xclass.Index classIndex, uint lc_data, Category abilityCategoryIndex) =>
        (uint)CountLearnt(classIndex, lc_data, node => HasAbility(node, abilityCategoryIndex));

    /// <summary>For each class, how many nodes could be learnt now.</summary>
    public short[] GetClassRankEnableAttentionNumber() =>
        Read<KorvoClassLevelEnableAttentionNumber>(MsgV8.ReadClassLevelEnableAttentionNumber, 15616222).count;
    public int GetClassRankEnableAttentionNumberAll()
    {
        var counts = GetClassRankEnableAttentionNumber();
        return GetDefinedClassIndexList().Sum(index => counts[(int)index]);
    }

    /// <summary>The bonuses of a class: for each ability category its effect, with the values from the weakest on.</summary>
    public Dictionary<Category, (ViewEffect Effect, List<int> Values)> GetClassViewEffectDict(
        dg.xclass.Index classIndex, uint lc_data, bool rememberOnly)
    {
        var nodes = GetClassLevelDataInfoList(classIndex);
        uint recipes = GetClassDataInfo(classIndex).ClassAbilityCategory[1];
        var effects = new Dictionary<Category, ViewEffect>();
        foreach (var node in nodes) effects[CategoryOf(node)] = node.GetViewEffect();
        var values = nodes.Where(node => !rememberOnly || IsRememberClassSkill(node, lc_data))
            .ToLookup(node => node.GetViewEffect(), node => node.GetViewValue());
        return effects.ToDictionary(entry => entry.Key, entry => (entry.Value, FromWeakest(values[entry.Value])));

        Category CategoryOf(Node node) =>
            node.skillIndex != 0 ? GetAbilityCategoryIndex((dg.skill.Index)node.skillIndex) : (Category)(node.recipeIndex != 0 ? recipes : 0);

        // Values below 0 take something away.
        static List<int> FromWeakest(IEnumerable<int> values)
        {
            var sorted = values.Order().ToList();
            if (sorted is [< 0, ..]) sorted.Reverse();
            return sorted;
        }
    }

    /// <summary>The skill that stands deepest in the tree among those of a category that are learnt.</summary>
    public dg.skill.Index GetClassAcquireLatestSkill(uint lc_data, List<Node> infoList, Category categoryIndex) =>
        (dg.skill.Index)(infoList.Where(node => HasAbility(node, categoryIndex) && IsRememberClassSkill(node, lc_data))
            .OrderBy(node => node.GetYp()).LastOrDefault()?.skillIndex ?? 0);

    public string GetSKillTreeViewEffectCategoryName(ViewEffect viewEffect) =>
        viewEffect is >= ViewEffect.Support and <= ViewEffect.MultiSAttack ? Words.Of(viewEffectNames[viewEffect - ViewEffect.Support]) : "";

    /// <summary>The value is added as it is. All others are percentages.</summary>
    public bool IsSKillTreeViewEffectValueTypeABS(ViewEffect viewEffect) => viewEffect is >= ViewEffect.Support and <= ViewEffect.AddSDefense;

    public KorvoClassLevelResult CheckClassLevelResult(NodeIndex classLevelIndex) =>
        Read<KorvoClassLevelResult>(MsgV8.CheckClassLevel, 2102017, (int)classLevelIndex);
    /// <summary>Unlocks a node for its price.</summary>
    public KorvoClassLevelResult ModifyClassLevel(NodeIndex classLevelIndex) =>
        Read<KorvoClassLevelResult>(MsgV8.ModifyClassLevel, 2102018, (int)classLevelIndex);

    int CountLearnt(dg.xclass.Index classIndex, uint lc_data, Func<Node, bool> counts) =>
        GetClassLevelDataInfoList(classIndex).Count(node => counts(node) && IsRememberClassSkill(node, lc_data));

    bool HasAbility(Node node, Category category) =>
        node.skillIndex != 0 && GetAbilityCategoryIndex((dg.skill.Index)node.skillIndex) == category;
}
