using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the menu in which the player chooses the item that another item is used on.</summary>
static class PickView
{
    public static KorvoDoreoMenuParameter Of(Run run, Question question)
    {
        var fitting = run.Bag.Items.Where(item => question.Choices.Contains(item.Id)).ToArray();
        var view = BagView.Of(run, fitting).CopyTo(new KorvoDoreoMenuParameter());
        // The subject of the command is the item that the player uses or, while he adds stones to a bundle, this bundle.
        int usedItemId = question.Command.Subject;
        var used = run.Bag.Find(usedItemId) ?? run.Floor.ItemAt(run.Actor.At);
        if (used == null) return view;
        ShowUsedItem(run, used, view);
        // Stones are merged in two menus: the player first picks the bundle that grows, and then the stones to add.
        bool picksStonesToAdd = question.Ask == Ask.Material;
        bool picksBundle = !picksStonesToAdd && used.Type.Effects.Any(effect => effect is Merge);
        if (picksBundle) view.SelectMode = DoreoMenuSelectMode.MultiCrystalBase;
        if (picksStonesToAdd) LimitStonesToAdd(bundle: used, stoneCount: fitting.Length, view);
        return view;
    }

    /// <summary>Lets the player pick several stones, until the bundle is full.</summary>
    static void LimitStonesToAdd(Item bundle, int stoneCount, KorvoDoreoMenuParameter view)
    {
        view.SelectMode = DoreoMenuSelectMode.MultiCrystal;
        view.MultiBaseItemXID = (uint)bundle.Id;
        view.MultiBaseCount = bundle.Count;
        view.MultiLimitItemCount = stoneCount;
        view.MultiLimitParameterCount = Bag.MaxInBundle;
    }

    static void ShowUsedItem(Run run, Item used, KorvoDoreoMenuParameter view)
    {
        var usedView = BagView.Of(run, [used]);
        view.useItemXID = usedView.itemXID[0];
        view.useItemIndex = usedView.itemIndex[0];
        view.useItemKind = usedView.itemKind[0];
        view.useItemFlag = usedView.itemFlag[0];
        view.useItemCount = usedView.itemCount[0];
        view.useItemLevel = usedView.itemLevel[0];
        view.useItemPrice = usedView.itemPrice[0];
        view.useItemCurse = (byte)(used.IsTainted ? 1 : 0);
        run.Guises.NameOf(used.Type).Write(view.useItemName);
    }
}
