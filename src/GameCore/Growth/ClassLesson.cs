/*
 * Marks a skill node as learnt in the player's progress and hands over the recipe tied to it, if
 * any. Each class has one number in ClassLevels, in which each node owns a bit. Hindrance reads
 * these bits for the node and its parent, and Apply sets the node's bit after Execute has taken
 * the price.
 */
using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore.Growth;

/// <summary>The learning of one node in the skill tree of a character class. The node before it must be learnt first.</summary>
sealed class ClassLesson(Player player, xd.ClassLevel.DataInfo node) : Change(player)
{
    public override Price Price => new(node.GetVellin())
    {
        Materials = [.. from item in node.itemIndex.Index()
                        where item.Item != 0
                        select (MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(item.Item)!, node.GetItemCount(item.Index))],
    };

    protected override (ResultCode, ResultCode, ResultCode) PriceErrors =>
        (ResultCode.ClassLevelError_LessMaterial, ResultCode.ClassLevelError_LessMoney, default);

    /// <summary>
    /// A hidden node, one already learnt and one whose parent is not learnt all give the same code.
    /// </summary>
    protected override ResultCode Hindrance =>
        node.IsHidden() || HasLearnt(node) || !HasLearntParent ? ResultCode.ClassLevelError_MissingPedigreeChart : ResultCode.NoError;

    /// <summary>
    /// A parent index of 0 marks a node that needs no other before it.
    /// </summary>
    bool HasLearntParent => node.parentIndex == 0 || HasLearnt(MasterTables.Shared.Row<xd.ClassLevel.DataInfo>(node.parentIndex)!);

    /// <summary>
    /// Shifts the node's bit to the lowest place and tests it. With the value 5 (binary 101), bit 2
    /// counts as learnt and bit 1 does not.
    /// </summary>
    bool HasLearnt(xd.ClassLevel.DataInfo other) => (Player.Progress.ClassLevels[other.classIndex] >> other.GetBitIndex() & 1) != 0;

    protected override void Apply()
    {
        // The OR keeps the bits of the nodes learnt earlier.
        Player.Progress.ClassLevels[node.classIndex] |= 1u << node.GetBitIndex();
        if (MasterTables.Shared.Of<xd.SynthItemRecipe.DataInfo>().CodeOf(node.recipeIndex) is { } recipe)
            Player.Receive(new(RewardSort.Recipe, recipe));
    }
}
