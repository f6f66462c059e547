namespace Quorlane.Records;

/// <summary>An entry of a packed bag.</summary>
[Record(0x62A4E3BF)]
public sealed partial class KorvoItemBagSetElementParameter
{
    public uint index, xid;
    /// <summary>The companions must not use it.</summary>
    public byte nouseFlag;
}

/// <summary>An item that the party takes along.</summary>
[Record(0x3FFBED8A)]
public sealed partial class KorvoMoveItemWarehouseToPartyUnitParameter
{
    public uint xid;
    public byte nouseFlag;
}
