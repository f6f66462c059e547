namespace Quorlane.Records;

/// <summary>An item in a set of items that the player has saved for packing bags.</summary>
[Record(0x62A4E3BF)]
public sealed partial class KorvoItemBagSetElementParameter
{
    public uint index, xid;
    /// <summary>Not 0 if companions must not use the item.</summary>
    public byte nouseFlag;
}

/// <summary>An item that the player packs into the bag of a party.</summary>
[Record(0x3FFBED8A)]
public sealed partial class KorvoMoveItemWarehouseToPartyUnitParameter
{
    public uint xid;
    public byte nouseFlag;
}
