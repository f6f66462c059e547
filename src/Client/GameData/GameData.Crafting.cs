using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using Category = Quorlane.Records.dg.item.category.Index;

namespace Quorlane.Client;

public sealed partial class GameData
{
    const int RecipeMax = 1000, MaterialMax = 10_000;

    /// <summary>Stands for the category of all items that are not equipment.</summary>
    const int NotEquipment = int.MaxValue;

    // These methods return recipes. Recipes that the player has not unlocked are left out, unless ignoreUnlock is true.
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListAll(bool ignoreUnlock) =>
        GetSynthItemRecipeIndexListCore((int)Category.NONE, ignoreUnlock, dg.xclass.Index.NONE);
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListItemCategory(
        Category categoryIndex, bool ignoreUnlock, dg.xclass.Index classIndex) =>
        GetSynthItemRecipeIndexListCore((int)categoryIndex, ignoreUnlock, classIndex);
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListArms(dg.xclass.Index classIndex) =>
        GetSynthItemRecipeIndexListCore((int)Category.ARMS, false, classIndex);
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListArmor() =>
        GetSynthItemRecipeIndexListCore((int)Category.ARMOR, false, dg.xclass.Index.NONE);
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListRing() =>
        GetSynthItemRecipeIndexListCore((int)Category.RING, false, dg.xclass.Index.NONE);
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListExpendables() =>
        GetSynthItemRecipeIndexListCore(NotEquipment, false, dg.xclass.Index.NONE);

    /// <summary>Returns the recipes of a category.</summary>
    /// <param name="ignoreUnlock">Whether to include recipes that the player has not unlocked yet.</param>
    /// <param name="classIndex">Only recipes for the weapons of this class; NONE for all recipes.</param>
    public List<KorvoSynthItemIndexParameter> GetSynthItemRecipeIndexListCore(int categoryIndex, bool ignoreUnlock, dg.xclass.Index classIndex) =>
        [.. ReadList<KorvoSynthItemIndexParameter>(MsgV8.ReadSynthItemRecipeIndexList, callSite: 152, RecipeMax, categoryIndex, 0, (int)classIndex)
            .Where(recipe => ignoreUnlock || recipe.unlockFlag == 1)];

    public bool IsAcquiringItemRecipe(dg.item.kind.Index setIndex) => Send(MsgV8.ReadSynthItemRecipeLockState, callSite: 148, (int)setIndex) != 0;
    public void ClearSynthItemRecileNewIconFlag(int recipeIndex) => Send(MsgV8.ClearSynthItemRecipeNewIconFlag, callSite: 551551551, recipeIndex);

    /// <summary>Returns how many unlocked recipes are marked as new, for each group of items.</summary>
    public KorvoSynthItemRecipeAttentionNumberResult ReadSynthItemRecipeAttentionNumber() =>
        Read<KorvoSynthItemRecipeAttentionNumberResult>(MsgV8.ReadSynthItemRecipeAttentionNumber, callSite: 551551552);

    public string GetRecipeNameByItemIndex(dg.item.Index itemIndex) => GetRecipeNameCore((int)itemIndex);
    public string GetRecipeNameByRecipeIndex(xd.SynthItemRecipe.Index recipeIndex) => GetRecipeNameCore((int)recipeIndex);
    public string GetRecipeNameCore(int id) => KorvoCharToString(Read<KorvoSynthItemRecipeName>(MsgV8.ReadSynthItemRecipeName, callSite: 15156, id).str);

    /// <summary>Always returns an empty list. Recipes only use up home items such as materials, and never equipment.</summary>
    public uint[] GetSynthItemEnableItemXIDArray(int recipeIndex) =>
        ReadIndexes<uint>(MsgV8.ReadSynthItemEnableItemXID, callSite: 149, MaterialMax, recipeIndex);
    public xd.SynthItemRecipe.DataInfo GetSynthItemRecipeDataInfo(xd.SynthItemRecipe.Index index) =>
        Read<xd.SynthItemRecipe.DataInfo>(MsgV8.ReadSynthItemRecipeDataInfo, callSite: 150, (int)index);

    public ResultCode CheckCreateSynthItem(int recipeIndex) => SynthItem(MsgV8.CheckSynthItem, recipeIndex);
    public ResultCode ExecuteCreateSynthItem(int recipeIndex) => SynthItem(MsgV8.ExecuteSynthItem, recipeIndex);
    static ResultCode SynthItem(MsgV8 message, int recipe) => (ResultCode)Read<KorvoSynthItemResult>(message, callSite: 153, recipe).result;
}
