using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.GameCore.Runs.Fields;
using static Quorlane.Records.KorvoItemMenuParameterConstant;

namespace Quorlane.GameCore.Runs;

/// <summary>The bag with what can be done with each thing now, and what lies underfoot.</summary>
static class BagView
{
    const byte Eat = 7, Swing = 8, Use = 9, Stairs = 12, Portal = 13;

    /// <param name="takesWay">The player asked for what lies underfoot: stairs and portals are then taken without a menu.</param>
    public static KorvoItemMenuParameter Of(Run run, bool takesWay = false)
    {
        var view = Of(run, run.Bag.Items);
        for (int place = 0; place < run.Party.Members.Count; place++)
        {
            view.partyXID[place] = (uint)run.Party.Members[place].Id;
            run.Party.Members[place].Species.Name.Write(view.partyName, place);
        }
        if (run.Floor.ItemAt(run.Actor.At) is not { IsSeen: true } foot) return view;
        (view.footFlag, view.footItemXID, view.footItemIndex, view.footItemKind) = ((byte)(takesWay ? 1 : 0), (uint)foot.Id, foot.Type.Key(), foot.Type.Data()?.Kind ?? 0);
        (view.footItemFlag, view.footItemCurse, view.footItemPrice) = (foot.Flags(run), (byte)(foot.IsTainted ? 1 : 0), Price(foot));
        (view.footItemCount, view.footItemLevel, view.footItemUseMode) = (Short(foot.Count), Short(foot.Level), UseMode(foot));
        run.Guises.NameOf(foot.Type).Write(view.footItemName);
        view.footItemMethod = Allowed(run, foot, isUnderfoot: true);
        if (foot.Type.IsWayOut && view.footItemMethod != 0) view.footItemMethod |= MethodIndex_ItemUse;
        return view;
    }

    /// <summary>Some things in the places of the bag.</summary>
    public static KorvoItemMenuParameter Of(Run run, IEnumerable<Item> items)
    {
        var view = new KorvoItemMenuParameter { BagUsefulSize = (byte)run.Bag.Size };
        int place = 0;
        foreach (var item in items.Take(KorvoItemMenuParameter.IC))
        {
            var data = item.Type.Data();
            (view.itemXID[place], view.itemIndex[place], view.itemKind[place]) = ((uint)item.Id, item.Type.Key(), data?.Kind ?? 0);
            (view.itemFlag[place], view.itemPrice[place], view.itemSortKey[place]) = (item.Flags(run), Price(item), data?.SortId[0] ?? 0);
            (view.itemCount[place], view.itemLevel[place]) = (Short(item.Count), Short(item.Level));
            (view.itemMethod[place], view.itemUseMode[place]) = (Allowed(run, item, isUnderfoot: false), UseMode(item));
            run.Guises.NameOf(item.Type).Write(view.itemName, place++);
        }
        return view;
    }

    /// <summary>What the client's buttons stand for.</summary>
    public static Command? CommandFor(uint method, int item) => method switch
    {
        MethodIndex_ItemUse => new(Act.Use, item),
        MethodIndex_Throw => new(Act.Throw, item),
        MethodIndex_Place => new(Act.LayDown, item),
        MethodIndex_Exchange => new(Act.Exchange, item),
        MethodIndex_PickupFoot => new(Act.PickUp),
        MethodIndex_Kaidan or MethodIndex_Portal => new(Act.Leave),
        MethodIndex_StepWana => new(Act.Spring),
        _ => null,
    };

    /// <summary>Only what the rules allow now. Some acts share a button, so that each thing offers one of them.</summary>
    static uint Allowed(Run run, Item item, bool isUnderfoot)
    {
        uint[] offered = !isUnderfoot ? [MethodIndex_ItemUse, MethodIndex_Throw, MethodIndex_Place, MethodIndex_Exchange] : item.Type.Kind switch
        {
            ItemKind.Trap => [MethodIndex_StepWana],
            ItemKind.Portal => [MethodIndex_Portal],
            ItemKind.Stairs or ItemKind.Exit => [MethodIndex_Kaidan],
            _ => [MethodIndex_ItemUse, MethodIndex_Throw, MethodIndex_PickupFoot],
        };
        uint allowed = 0;
        foreach (uint method in offered)
            if (run.Check(CommandFor(method, item.Id)!.Value) == Refusal.None) allowed |= method;
        return allowed;
    }

    static int Price(Item item) => item.IsGoods ? item.Price : 0;

    static byte UseMode(Item item) => item.Type.IsMeal ? Eat : item.Type.Kind switch
    {
        ItemKind.Wand => Swing,
        ItemKind.Stairs or ItemKind.Exit => Stairs,
        ItemKind.Portal => Portal,
        _ => Use,
    };
}
