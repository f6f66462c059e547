using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.PlayerData;

/// <summary>Everything that the server keeps for the player.</summary>
public sealed partial class UiaData : SingletonComponent<UiaData>
{
    /// <summary>Tells the player what went wrong, and then goes back to the title.</summary>
    [Pending]
    public Promise ToBootstrap(MESSAGE_MD_BOOTSTRAP mmc, params KorvoXStringTag[] tags)
    {
        var values = tags.Select(tag => KorvoV8.GetStringByKorvoCharArray(tag.str));
        DebugSystem.PrintError($"The game should go back to the title: {mmc} {string.Join(' ', values)}");
        return Promise.Resolved();
    }
}
