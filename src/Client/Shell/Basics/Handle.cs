namespace Quorlane.Client.Shell;

/// <summary>Identifies an object by its id and a serial number, because ids of deleted objects are reused.</summary>
public sealed class Handle<T>
{
    public const int MAX_UNIQUE_ID = ushort.MaxValue;

    static ushort s_uUniqueId;

    ushort id, uniqueId;

    public bool IsNull => id == 0;
    public ushort GetId() => id;
    public ushort GetUniqueId() => uniqueId;
    public uint GetHandle() => id;

    public void Initialize(int id)
    {
        this.id = (ushort)id;
        uniqueId = ++s_uUniqueId;
    }

    /// <summary>Resets the id to 0, but keeps the serial number.</summary>
    public void SetNull() => id = 0;
}
