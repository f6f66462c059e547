using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the menu in which the player chooses the item that another item is used on.</summary>
static class PickView
{
    public static KorvoDoreoMenuParameter Of(Run run, Question question)
    {
        // "Doreo" in the names below stands for the menu in which the player chooses an item from the bag.
        var choices = run.Bag.Items.Where(item => question.Choices.Contains(item.Id)).ToArray();
        var view = BagView.Of(run, choices).CopyTo(new KorvoDoreoMenuParameter());
        int usedItemId = question.Command.Subject;
        var usedItem = run.Bag.Find(usedItemId) ?? run.Floor.ItemAt(run.Actor.At);
        if (usedItem == null) return view;
        ShowUsedItem(run, usedItem, view);
        // To merge bundles of stones, the player chooses twice: first the bundle that grows (MultiCrystalBase), and then those to add (Material).
        bool choosesBundlesToAdd = question.Ask == Ask.Material;
        bool mergesBundles = usedItem.Type.Effects.Any(effect => effect is Merge);
        bool choosesGrowingBundle = mergesBundles && !choosesBundlesToAdd;
        if (choosesGrowingBundle) view.SelectMode = DoreoMenuSelectMode.MultiCrystalBase;
        // The player adds several bundles to the one that he has used.
        if (choosesBundlesToAdd) LetChooseSeveral(growingBundle: usedItem, maxChosen: choices.Length, view);
        return view;
    }

    /// <summary>Lets the player choose several bundles of stones to add to another bundle, until that bundle is full.</summary>
    static void LetChooseSeveral(Item growingBundle, int maxChosen, KorvoDoreoMenuParameter view)
    {
        view.SelectMode = DoreoMenuSelectMode.MultiCrystal;
        view.MultiBaseItemXID = (uint)growingBundle.Id;
        view.MultiBaseCount = growingBundle.Count;
        view.MultiLimitItemCount = maxChosen;
        view.MultiLimitParameterCount = Bag.MaxInBundle;
    }

    static void ShowUsedItem(Run run, Item usedItem, KorvoDoreoMenuParameter view)
    {
        // BagView already finds out what a menu shows about an item. Use it for this item alone, and copy the values.
        var usedView = BagView.Of(run, [usedItem]);
        view.useItemXID = usedView.itemXID[0];
        view.useItemIndex = usedView.itemIndex[0];
        view.useItemKind = usedView.itemKind[0];
        view.useItemFlag = usedView.itemFlag[0];
        view.useItemCount = usedView.itemCount[0];
        view.useItemLevel = usedView.itemLevel[0];
        view.useItemPrice = usedView.itemPrice[0];
        view.useItemCurse = (byte)(usedItem.IsTainted ? 1 : 0);
        run.KnownNameOf(usedItem.Type).Write(view.useItemName);
    }
}
