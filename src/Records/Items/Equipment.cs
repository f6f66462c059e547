namespace Quorlane.Records;

/// <summary>The request to let a character wear an item.</summary>
[Record(0x20F10697)]
public sealed partial class KorvoItemEquipParameter
{
    /// <summary>Where the item is worn. One of <see cref="KorvoConst.ItemEquipMethod"/>.</summary>
    public int method;
    public uint itemXID, partyXID;
}

/// <summary>An item that a character wears.</summary>
[Record(0x4EB6822A)]
public sealed partial class KorvoItemEquipXIDParameter
{
    public uint ownerXID, XID, itemflag;
    public byte personflag;
    /// <summary>Where the item is worn. One of <see cref="KorvoConst.ItemEquipMethod"/>.</summary>
    public byte method;
}

/// <summary>An item that a character can wear.</summary>
[Record(0x589A5901)]
public sealed partial class KorvoItemEquipEnableListParameter
{
    /// <summary>Where the item can be worn. One of <see cref="KorvoConst.ItemEquipMethod"/>.</summary>
    public int method;
    public uint itemXID;
}
