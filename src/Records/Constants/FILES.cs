namespace Quorlane.Records;

/// <summary>Files that the client reads from the game core as a whole.</summary>
public static class FILES
{
    /// <summary>Which sound bank has which sounds.</summary>
    public const ulong SOUND__DIC_AULO_BIN = 0x0B19C004418A9E12;
}
