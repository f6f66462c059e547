using Quorlane.GameCore.Growth;
using Category = Quorlane.Records.dg.item.category.Index;

namespace Quorlane.GameCore;

// Answers messages about recipes, and about the items that are made by them. A recipe has the same key as its item.
sealed partial class Answers
{
    /// <summary>In requests of the client, this value stands for all categories of items that characters cannot wear.</summary>
    const int Consumables = int.MaxValue;
    const int MaxRecipes = 1000;

    static Category CategoryOf(dg.item.DataInfo item) => (Category)Tables.Row<dg.item.kind.DataInfo>(item.Kind)!.Category;
    static bool IsGear(Category category) => category is >= Category.ARMS and <= Category.RING;
    bool Knows(uint recipe) => Player.Purse.Recipes.Contains(CodeOfItem(recipe));
    bool IsNew(uint recipe) => Player.Purse.NewRecipes.Contains(CodeOfItem(recipe));

    /// <summary>Lists the recipes for the category in Argument0. If Argument2 is the key of a character class, lists only recipes for its weapons.</summary>
    public int ReadSynthItemRecipeIndexList(in Message message)
    {
        int wantedCategory = message.Argument0;
        var wantedClass = Tables.Row<dg.xclass.DataInfo>((uint)message.Argument2);
        var recipes = Tables.Rows<xd.SynthItemRecipe.DataInfo>().Where(recipe => IsWanted(ItemRow(recipe.index)));
        return message.AnswerList([.. recipes.Take(MaxRecipes).Select(RecordOf)]);

        // Arms is the kind of weapon that the class uses.
        bool IsWanted(dg.item.DataInfo item) => (wantedClass == null || wantedClass.Arms == item.Kind) && IsInCategory(item, wantedCategory);
    }

    static bool IsInCategory(dg.item.DataInfo item, int wantedCategory)
    {
        const int AllCategories = 0;
        var category = CategoryOf(item);
        return wantedCategory switch
        {
            AllCategories => true,
            Consumables => !IsGear(category),
            _ => (int)category == wantedCategory,
        };
    }

    KorvoSynthItemIndexParameter RecordOf(xd.SynthItemRecipe.DataInfo recipe)
    {
        var item = ItemRow(recipe.index);
        bool canMake = new Crafting(Player, recipe).Check() == Const.ResultCode.NoError;
        var record = new KorvoSynthItemIndexParameter
        {
            index = (int)recipe.index, rarity = item.Rarity,
            unlockFlag = Flag(Knows(recipe.index)), newIconFlag = Flag(IsNew(recipe.index)), executeEnableFlag = Flag(canMake),
        };
        KorvoV8.SetStringToKorvoCharArray(NameOf(item), record.name);
        return record;

        static byte Flag(bool value) => (byte)(value ? 1 : 0);
    }

    /// <summary>Returns 1 if the player has a recipe for any item of this kind, and 0 otherwise.</summary>
    public int ReadSynthItemRecipeLockState(in Message message)
    {
        int kind = message.Argument0;
        return Tables.Rows<xd.SynthItemRecipe.DataInfo>().Any(recipe => ItemRow(recipe.index).Kind == kind && Knows(recipe.index)) ? 1 : 0;
    }

    public int ClearSynthItemRecipeNewIconFlag(in Message message)
    {
        if (Tables.Of<xd.SynthItemRecipe.DataInfo>().CodeOf((uint)message.Argument0) is { } recipe) Player.Purse.NewRecipes.Remove(recipe);
        return 0;
    }

    /// <summary>Counts the new recipes at which the player has not looked yet.</summary>
    public int ReadSynthItemRecipeAttentionNumber(in Message message)
    {
        var newRecipes = Tables.Rows<xd.SynthItemRecipe.DataInfo>().Where(recipe => IsNew(recipe.index));
        var items = newRecipes.Select(recipe => ItemRow(recipe.index)).ToLookup(CategoryOf);
        var answer = new KorvoSynthItemRecipeAttentionNumberResult
        {
            newIconWeaponCount = items[Category.ARMS].Count(), newIconArmorCount = items[Category.ARMOR].Count(),
            newIconAccessoryCount = items[Category.RING].Count(), newIconAllCount = newRecipes.Count(),
            // Despite the name, this includes all items that characters cannot wear.
            newIconPotionCount = items.Where(group => !IsGear(group.Key)).Sum(group => group.Count()),
        };
        foreach (var characterClass in Tables.Rows<dg.xclass.DataInfo>())
            // Arms is the kind of weapon that the class uses.
            answer.newIconWeaponClassCount[characterClass.Index] = items[Category.ARMS].Count(item => item.Kind == characterClass.Arms);
        return message.Answer(answer);
    }

    /// <summary>Always returns 0, because recipes only use up materials, and no items with ids of their own.</summary>
    public int ReadSynthItemEnableItemXID(in Message message) => 0;

    public int CheckSynthItem(in Message message) => MakeItem(message, isCheck: true);
    public int ExecuteSynthItem(in Message message) => MakeItem(message, isCheck: false);

    int MakeItem(in Message message, bool isCheck)
    {
        var answer = new KorvoSynthItemResult { result = (int)Const.ResultCode.SynthItemError_LockRecipe };
        if (Tables.Row<xd.SynthItemRecipe.DataInfo>((uint)message.Argument0) is { } recipe) MakeItem(recipe, isCheck, answer);
        message.Answer(answer);
        return answer.result;
    }

    /// <summary>Makes the item of a recipe, or only checks whether this is possible. Writes the result into the answer.</summary>
    void MakeItem(xd.SynthItemRecipe.DataInfo recipe, bool isCheck, KorvoSynthItemResult answer)
    {
        var change = new Crafting(Player, recipe);
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        bool isMade = !isCheck && answer.result == 0;
        if (isMade)
        {
            // Update the missions first, so that the item counts for the day on which it was made.
            RenewMissions();
            CountDeed(xd.MissionItem.Type.Craft);
        }
        string name = NameOf(ItemRow(recipe.index));
        answer.itemIndex = recipe.index;
        answer.itemCount = 1;
        answer.itemLevel = 1;
        KorvoV8.SetStringToKorvoCharArray(name, answer.itemName);
        KorvoV8.SetStringToKorvoCharArray(name, answer.itemIconName);
        answer.itemXID = (uint)(change.Made?.Id ?? 0);
    }

    /// <summary>Answers with the name of the item that a recipe makes.</summary>
    public int ReadSynthItemRecipeName(in Message message)
    {
        var answer = new KorvoSynthItemRecipeName();
        if (Tables.Row<dg.item.DataInfo>((uint)message.Argument0) is { } row) KorvoV8.SetStringToKorvoCharArray(NameOf(row), answer.str);
        return message.Answer(answer);
    }
}
