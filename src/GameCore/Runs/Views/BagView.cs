using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoItemMenuParameterConstant;

namespace Quorlane.GameCore.Runs;

/// <summary>Fills the item menu: the bag, the item underfoot, and what the player can do with each of them.</summary>
static class BagView
{
    /// <summary>The client's numbers for what "use" means for an item. They decide the caption of the button.</summary>
    const byte Eat = 7, Swing = 8, Use = 9, Stairs = 12, Portal = 13;

    /// <summary>Returns the menu with all items in the bag, and the item underfoot.</summary>
    /// <param name="fromUnderfootButton">
    /// Whether the player has pressed the button for the item underfoot. If this is a portal or stairs, the client then takes them
    /// instead of showing the menu.
    /// </param>
    public static KorvoItemMenuParameter Of(Run run, bool fromUnderfootButton = false)
    {
        var view = Of(run, run.Bag.Items);
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            view.partyXID[place] = (uint)run.Party.Members[place].Id;
            run.Party.Members[place].Species.Name.Write(view.partyName, place);
        }
        if (run.Floor.ItemAt(run.Actor.At) is { IsSeen: true } item) ShowUnderfoot(run, item, view, fromUnderfootButton);
        return view;
    }

    static void ShowUnderfoot(Run run, Item item, KorvoItemMenuParameter view, bool fromUnderfootButton)
    {
        view.footFlag = (byte)(fromUnderfootButton ? 1 : 0);
        view.footItemXID = (uint)item.Id;
        view.footItemIndex = item.Type.Key();
        view.footItemKind = item.Type.Data()?.Kind ?? 0;
        view.footItemFlag = item.Flags(run);
        view.footItemCurse = (byte)(item.IsTainted ? 1 : 0);
        view.footItemPrice = Price(item);
        view.footItemCount = Short(item.Count);
        view.footItemLevel = Short(item.Level);
        view.footItemUseMode = UseMode(item);
        run.KnownNameOf(item.Type).Write(view.footItemName);
        view.footItemMethod = AllowedButtons(run, item, isUnderfoot: true);
        // If the button for the stairs or the portal is allowed, also allow the button "use", which does the same.
        if (item.Type.IsWayOut && view.footItemMethod != 0) view.footItemMethod |= MethodIndex_ItemUse;
    }

    /// <summary>Returns a menu that lists the given items.</summary>
    public static KorvoItemMenuParameter Of(Run run, IEnumerable<Item> items)
    {
        var view = new KorvoItemMenuParameter { BagUsefulSize = (byte)run.Bag.Size };
        // IC is the number of items for which the menu has room.
        foreach (var (place, item) in items.Take(KorvoItemMenuParameter.IC).Index()) ShowItem(run, item, view, place);
        return view;
    }

    static void ShowItem(Run run, Item item, KorvoItemMenuParameter view, int place)
    {
        var data = item.Type.Data();
        view.itemXID[place] = (uint)item.Id;
        view.itemIndex[place] = item.Type.Key();
        view.itemKind[place] = data?.Kind ?? 0;
        view.itemFlag[place] = item.Flags(run);
        view.itemPrice[place] = Price(item);
        view.itemSortKey[place] = data?.SortId[0] ?? 0;
        view.itemCount[place] = Short(item.Count);
        view.itemLevel[place] = Short(item.Level);
        view.itemMethod[place] = AllowedButtons(run, item, isUnderfoot: false);
        view.itemUseMode[place] = UseMode(item);
        run.KnownNameOf(item.Type).Write(view.itemName, place);
    }

    /// <summary>Returns whether a button only works for the thing underfoot: an item, stairs, a portal or a trap.</summary>
    public static bool IsForItemUnderfoot(uint method) =>
        method is MethodIndex_PickupFoot or MethodIndex_Kaidan or MethodIndex_Portal or MethodIndex_StepWana;

    /// <summary>Returns the command for a button of the client's menu; null if there is no such button.</summary>
    public static Command? CommandFor(uint method, int item) => method switch
    {
        MethodIndex_ItemUse => new(Act.Use, item),
        MethodIndex_Throw => new(Act.Throw, item),
        MethodIndex_Place => new(Act.LayDown, item),
        MethodIndex_Exchange => new(Act.Exchange, item),
        MethodIndex_PickupFoot => new(Act.PickUp),
        // "Kaidan" are stairs, and "Wana" is a trap.
        MethodIndex_Kaidan or MethodIndex_Portal => new(Act.Leave),
        MethodIndex_StepWana => new(Act.Spring),
        _ => null,
    };

    /// <summary>Returns the buttons that the rules allow for an item now, as bit flags.</summary>
    static uint AllowedButtons(Run run, Item item, bool isUnderfoot)
    {
        uint[] buttons = isUnderfoot ? ButtonsForUnderfoot(item) : [MethodIndex_ItemUse, MethodIndex_Throw, MethodIndex_Place, MethodIndex_Exchange];
        uint allowed = 0;
        foreach (uint method in buttons)
            if (run.Check(CommandFor(method, item.Id)!.Value) == Refusal.None) allowed |= method;
        return allowed;
    }

    static uint[] ButtonsForUnderfoot(Item item) => item.Type.Kind switch
    {
        ItemKind.Trap => [MethodIndex_StepWana],
        ItemKind.Portal => [MethodIndex_Portal],
        ItemKind.Stairs or ItemKind.Exit => [MethodIndex_Kaidan],
        _ => [MethodIndex_ItemUse, MethodIndex_Throw, MethodIndex_PickupFoot],
    };

    static int Price(Item item) => item.IsGoods ? item.Price : 0;

    static byte UseMode(Item item) => item.Type.IsMeal ? Eat : item.Type.Kind switch
    {
        ItemKind.Wand => Swing,
        ItemKind.Stairs or ItemKind.Exit => Stairs,
        ItemKind.Portal => Portal,
        _ => Use,
    };
}
