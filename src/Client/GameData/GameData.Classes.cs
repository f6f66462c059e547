using Category = Quorlane.Records.dg.xclass.ability.category.Index;
using Node = Quorlane.Records.xd.ClassLevel.DataInfo;
using NodeIndex = Quorlane.Records.xd.ClassLevel.Index;
using ViewEffect = Quorlane.Records.xd.ClassLevel.ViewEffect;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client;

// The skill trees of the classes. lc_data has a bit for each learnt node. Pass 0 to use the nodes that the player himself has learnt.
public sealed partial class GameData
{
    /// <summary>The names of the bonuses, in the order of <see cref="ViewEffect"/>. The first name belongs to ViewEffect.Support.</summary>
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

    public dg.xclass.DataInfo GetClassDataInfo(dg.xclass.Index classIndex) => Read<dg.xclass.DataInfo>(MsgV8.ReadClassDataInfo, callSite: 141, (int)classIndex);
    public string GetClassName(dg.xclass.Index classindex) =>
        new XString.ID((MESSAGE_MD_DATABASE_CLASS_NAME)GetClassDataInfo(classindex).MessageId).GetString();

    /// <summary>Returns the classes that the game already offers, in the order in which lists show them.</summary>
    public List<dg.xclass.Index> GetDefinedClassIndexList() =>
        [.. ReadIndexes<dg.xclass.Index>(MsgV8.ReadExistClassIndexList, callSite: 98188330, Const.ArrayLimit.ClassIndex, GetNowQelTime())
            .Where(index => index != dg.xclass.Index.NONE).OrderBy(index => GetClassDataInfo(index).SortIndex)];

    /// <summary>Returns the classes that lists show: those before the first hidden class. Even visible classes after it are left out.</summary>
    public IEnumerable<dg.xclass.Index> GetShownClassIndexList() =>
        GetDefinedClassIndexList().TakeWhile(index => ((dg.xclass.Flags)GetClassDataInfo(index).Flags & dg.xclass.Flags.FLAGS_CLASS_VIEW_ENABLE) != 0);

    /// <summary>Returns the class that fights with this weapon; null if the item is no weapon of any class.</summary>
    public dg.xclass.DataInfo? GetClassIndexByItemArmIndex(dg.item.Index itemIndex)
    {
        uint kind = GetItemKindData((dg.item.kind.Index)ReadItemDataInfo(itemIndex).Kind).Index;
        return GetDefinedClassIndexList().Select(GetClassDataInfo).FirstOrDefault(row => row.Arms == kind);
    }

    public string GetClassRepresentativeCharacterThumbnailName(dg.xclass.Index classIndex) =>
        "LEADER_THUMBNAIL_" + ConvertKorvoString(GetClassDataInfo(classIndex).ClassThumbnailId);

    public List<Node> GetClassLevelDataInfoList(dg.xclass.Index classIndex) =>
        [.. ReadIndexes<NodeIndex>(MsgV8.ReadClassLevelIndexList, callSite: 159, Const.ArrayLimit.ClassLevelIndex, (int)classIndex)
            .Select(index => Read<Node>(MsgV8.ReadClassLevelDataInfo, callSite: 160, (int)index))];
    public Node GetClassLevelDataInfo(NodeIndex index) => Read<Node>(MsgV8.ReadClassLevelDataInfo, callSite: 161, (int)index);

    public bool IsRememberClassSkill(Node dataInfo, uint lc_data)
    {
        if (dataInfo.index == 0) return true;
        if (lc_data == 0) lc_data = Read<KorvoClassLevelParameter>(MsgV8.ReadClassLevel, callSite: 162).bitmap[dataInfo.classIndex];
        return (lc_data >> dataInfo.GetBitIndex() & 1) != 0;
    }

    public int GetClassRankMax(dg.xclass.Index classIndex) => GetClassLevelDataInfoList(classIndex).Count;

    /// <summary>Returns how many nodes of the class's skill tree the player has learnt.</summary>
    public int GetClassRankAll(dg.xclass.Index classIndex, uint lc_data) => CountLearnt(classIndex, lc_data, _ => true);
    /// <summary>Returns how many nodes with this kind of bonus the player has learnt in the class's skill tree.</summary>
    public int GetClassRankVieeEffect(dg.xclass.Index classIndex, uint lc_data, ViewEffect viewEffect) =>
        classIndex == dg.xclass.Index.NONE || viewEffect == ViewEffect.None ? 0
            : CountLearnt(classIndex, lc_data, node => node.GetViewEffect() == viewEffect);
    /// <summary>Returns how many nodes with skills of this category the player has learnt in the class's skill tree.</summary>
    public uint GetClassLevelByAbility(dg.xclass.Index classIndex, uint lc_data, Category abilityCategoryIndex) =>
        (uint)CountLearnt(classIndex, lc_data, node => HasAbility(node, abilityCategoryIndex));

    /// <summary>Returns for each class how many nodes of its skill tree the player could learn now.</summary>
    public short[] GetClassRankEnableAttentionNumber() =>
        Read<KorvoClassLevelEnableAttentionNumber>(MsgV8.ReadClassLevelEnableAttentionNumber, callSite: 15616222).count;
    /// <summary>Returns how many nodes the player could learn now in the skill trees of all classes together.</summary>
    public int GetClassRankEnableAttentionNumberAll()
    {
        var counts = GetClassRankEnableAttentionNumber();
        return GetDefinedClassIndexList().Sum(index => counts[(int)index]);
    }

    /// <summary>Returns the bonuses of a class by ability category, each with its values from the weakest to the strongest.</summary>
    /// <param name="rememberOnly">Whether to leave out nodes that the player has not learnt.</param>
    public Dictionary<Category, (ViewEffect Effect, List<int> Values)> GetClassViewEffectDict(
        dg.xclass.Index classIndex, uint lc_data, bool rememberOnly)
    {
        var nodes = GetClassLevelDataInfoList(classIndex);
        // The second category of each class contains the recipes that the class can learn.
        var recipeCategory = (Category)GetClassDataInfo(classIndex).ClassAbilityCategory[1];
        var effectOfCategory = new Dictionary<Category, ViewEffect>();
        foreach (var node in nodes) effectOfCategory[CategoryOf(node)] = node.GetViewEffect();

        var countedNodes = nodes.Where(node => !rememberOnly || IsRememberClassSkill(node, lc_data));
        var valuesOfEffect = countedNodes.ToLookup(node => node.GetViewEffect(), node => node.GetViewValue());
        return effectOfCategory.ToDictionary(entry => entry.Key, entry => (entry.Value, FromWeakest(valuesOfEffect[entry.Value])));

        Category CategoryOf(Node node)
        {
            if (node.skillIndex != 0) return GetAbilityCategoryIndex((dg.skill.Index)node.skillIndex);
            return node.recipeIndex != 0 ? recipeCategory : default;
        }

        // Sorts values by their effect. Negative values are reductions, so the lowest one is the strongest.
        static List<int> FromWeakest(IEnumerable<int> values)
        {
            var sorted = values.Order().ToList();
            if (sorted is [< 0, ..]) sorted.Reverse();
            return sorted;
        }
    }

    /// <summary>Returns the learnt skill of this category that is deepest in the tree; 0 if there is none.</summary>
    public dg.skill.Index GetClassAcquireLatestSkill(uint lc_data, List<Node> infoList, Category categoryIndex)
    {
        var learnt = infoList.Where(node => HasAbility(node, categoryIndex) && IsRememberClassSkill(node, lc_data));
        var deepest = learnt.OrderBy(node => node.GetYp()).LastOrDefault();
        return (dg.skill.Index)(deepest?.skillIndex ?? 0);
    }

    public string GetSKillTreeViewEffectCategoryName(ViewEffect viewEffect) =>
        viewEffect is >= ViewEffect.Support and <= ViewEffect.MultiSAttack ? Words.Of(viewEffectNames[viewEffect - ViewEffect.Support]) : "";

    /// <summary>Returns whether the bonus is an absolute value. All other bonuses are percentages.</summary>
    public bool IsSKillTreeViewEffectValueTypeABS(ViewEffect viewEffect) => viewEffect is >= ViewEffect.Support and <= ViewEffect.AddSDefense;

    /// <summary>Returns the price of a node, and whether the player can learn the node now.</summary>
    public KorvoClassLevelResult CheckClassLevelResult(NodeIndex classLevelIndex) =>
        Read<KorvoClassLevelResult>(MsgV8.CheckClassLevel, callSite: 2102017, (int)classLevelIndex);
    /// <summary>Learns a node of the tree and pays its price.</summary>
    public KorvoClassLevelResult ModifyClassLevel(NodeIndex classLevelIndex) =>
        Read<KorvoClassLevelResult>(MsgV8.ModifyClassLevel, callSite: 2102018, (int)classLevelIndex);

    int CountLearnt(dg.xclass.Index classIndex, uint lc_data, Func<Node, bool> counts) =>
        GetClassLevelDataInfoList(classIndex).Count(node => counts(node) && IsRememberClassSkill(node, lc_data));

    bool HasAbility(Node node, Category category) =>
        node.skillIndex != 0 && GetAbilityCategoryIndex((dg.skill.Index)node.skillIndex) == category;
}
