namespace Quorlane.Records.korvotest;

public enum Index { NONE, MAX = 2 }

/// <summary>A row for tests. It contains each type of value that a row can have.</summary>
[Row(0x7521D792)]
public sealed partial class DataInfo
{
    public float FloatValue;
    public int Int32Value;
    public uint Uint32Value;
    public short Int16Value;
    public ushort Uint16Value;
    public readonly short[] Int16Array = new short[5];
    public sbyte Int8Value;
    public byte Uint8Value;
    public readonly sbyte[] StringValue = new sbyte[16];
}
