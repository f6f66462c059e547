using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

/// <summary>A bag of items that the player has packed for dungeons. The game core saves each bag under its index.</summary>
public sealed class ItemBagSet : List<ItemBagSetItem>
{
    public string Name { get; set; } = "";
    public int Index { get; set; }

    /// <summary>Returns a copy that can be changed without changing the original bag.</summary>
    public ItemBagSet Copy()
    {
        var copy = new ItemBagSet { Name = Name, Index = Index };
        copy.AddRange(this.Select(item => item with { }));
        return copy;
    }

    public bool ContainsItem(uint xid) => Exists(item => item.XId == xid);
    public void AddItem(uint xid, uint index, byte nouse) => Add(new() { XId = xid, Index = index, NoUse = nouse });

    /// <summary>Removes an item from the bag. Returns whether the bag contained the item.</summary>
    public bool RemoveItem(uint xid)
    {
        int index = FindIndex(item => item.XId == xid);
        if (index < 0) return false;
        RemoveAt(index);
        return true;
    }

    public void UpdateBagSetFromNative()
    {
        Clear();
        var elements = GameData.ReadList<KorvoItemBagSetElementParameter>(MsgV8.ReadItemBagSet, callSite: 206, Const.GameData.ItemBagSetElementMax, Index);
        foreach (var item in elements)
            AddItem(item.xid, item.index, item.nouseFlag);
    }

    public void UpdateBagSetToNative() => GameData.Send(MsgV8.WriteItemBagSet, callSite: 207,
        this.Select(item => new KorvoItemBagSetElementParameter { xid = item.XId, index = item.Index, nouseFlag = item.NoUse }).ToArray(), Index);
}

/// <summary>An item in a packed bag.</summary>
public sealed record ItemBagSetItem
{
    public uint XId { get; set; }
    public uint Index { get; init; }
    /// <summary>1 if companions must not use the item; otherwise 0.</summary>
    public byte NoUse { get; set; }
}
