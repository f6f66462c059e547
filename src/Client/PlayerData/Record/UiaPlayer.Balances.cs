using Quorlane.Client.Backend;

namespace Quorlane.Client.PlayerData;

// Money that the server keeps.
public sealed partial class UiaPlayer
{
    /// <summary>The player's premium currency; none until the server has told it.</summary>
    [Pending]
    public CVirtualCurrency? GetVestrel() => null;

    /// <param name="sjn">Any reply of the server. Most tell what the player has now.</param>
    [Pending]
    public void SetVirtualCurrency(SkJsonNode sjn) { }

    public sealed class CVirtualCurrency
    {
        public int Total => 0;
    }
}
