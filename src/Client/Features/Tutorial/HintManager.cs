using Quorlane.Client.Native;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Explains things when they first matter.</summary>
[Pending]
public sealed class HintManager : Singleton<HintManager>
{
    /// <summary>All hints come once more.</summary>
    public void AllClearFlag() { }

    /// <summary>Gives the hints that are due at an event, one after the other.</summary>
    public Promise CheckAndExecuteDialogFromTrigger(string trigger) => Promise.Resolved();

    /// <summary>The game core waits until the player has read it.</summary>
    public void ExecuteDialogForNative(uint hash, int nativeControlId) => ToNativeController.Instance.MakeCommand_FinishedHintDialog(nativeControlId);
}
