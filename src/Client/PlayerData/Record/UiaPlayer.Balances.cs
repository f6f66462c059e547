namespace Quorlane.Client.PlayerData;

// Money that the server keeps.
public sealed partial class UiaPlayer
{
    /// <summary>The player's premium currency; none until the server has told it.</summary>
    [Pending]
    public CVirtualCurrency? GetVestrel() => null;

    public sealed class CVirtualCurrency
    {
        public int Total => 0;
    }
}
