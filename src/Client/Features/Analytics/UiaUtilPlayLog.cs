namespace Quorlane.Client.Features.Analytics;

/// <summary>Collects what the server gets to know of how the game is played.</summary>
[Pending]
public sealed partial class UiaUtilPlayLog
{
    /// <summary>A run may begin now.</summary>
    public void EnterDungen() => GameData.Instance.WriteNativeTimer();
}
