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
        // "About" is the command for which the player picks an item, and "What" the item that it uses.
        int usedItemId = question.Command.Subject;
        var used = run.Bag.Find(usedItemId) ?? run.Floor.ItemAt(run.Actor.At);
        if (used == null) return view;
        ShowUsedItem(run, used, view);
        // Materials are added in two menus: the player first picks the item that gets them, and then the materials.
        bool picksMaterials = question.Ask == Ask.Material;
        bool picksItemForMaterials = !picksMaterials && used.Type.Effects.Any(effect => effect is Merge);
        if (picksItemForMaterials) view.SelectMode = DoreoMenuSelectMode.MultiCrystalBase;
        if (picksMaterials)
        {
            // The player can pick several materials, until the bundle is full.
            view.SelectMode = DoreoMenuSelectMode.MultiCrystal;
            view.MultiBaseItemXID = (uint)used.Id;
            view.MultiBaseCount = used.Count;
            view.MultiLimitItemCount = fitting.Length;
            view.MultiLimitParameterCount = Bag.MaxInBundle;
        }
        return view;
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
