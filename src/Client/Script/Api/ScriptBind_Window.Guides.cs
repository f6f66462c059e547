using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Script.Api;

// Functions for lessons in the hub. During a lesson, the player can only touch what the lesson allows.
public sealed partial class ScriptBind_Window
{
    const float UnlockDelay = 0.2f, RevealPause = 0.3f;

    public Routine GuideDialog_(int msgId) => GuideDialog_(Text(msgId));
    public Routine GuideDialog_(string msg) => Window.GuideCore(msg, false);

    /// <summary>Shows a text of the guide, and replaces its tags by values, such as the player's name after <see cref="SetPlayerTag"/>.</summary>
    public Routine GuideDialogTagReplace_(string msg) => Window.GuideCore(msg, true);
    public void SetPlayerTag() => Window.SetPlayerTag();
    public void ClearTag() => Window.ClearTag();

    /// <summary>Highlights the control whose <see cref="GuideMaskMarker"/> has this text as its name, and waits for a tap on it.</summary>
    public Routine WaitMask_(int msgId) => WaitMask_(Text(msgId));
    public async Routine WaitMask_(string control)
    {
        if (GroundMain.Instance is { } hub) await hub.MaskController.WaitMask(control);
    }

    /// <summary>Waits until a screen of the hub reports an event.</summary>
    /// <param name="unlockTemporary">Whether the player can touch the screen during this time.</param>
    public async Routine WaitTutorialEvent_(string eventName, bool unlockTemporary)
    {
        if (GroundMain.Instance is { } hub) await hub.WaitMaskEvent(eventName, unlockTemporary);
    }

    public void LockTutorial_() => ScreenLocker.LockForTutorial();
    public void UnlockTutorial_() => ScreenLocker.UnlockForTutorial(UnlockDelay);

    /// <summary>Unlocks the feature of the hub that this text names, and reveals its button if it is on the current screen.</summary>
    public Routine UnlockUi_(int msgId) => UnlockUi_(Text(msgId));
    public async Routine UnlockUi_(string featureName)
    {
        if (GroundMain.Instance is not { } hub) return;
        // Ignore taps while the feature is being unlocked.
        var allowTaps = ScreenLocker.Hold();
        try
        {
            var featureButton = await hub.MaskController.WaitForControl(featureName);
            if (featureButton != null)
            {
                await Wait.Seconds(RevealPause);
                // Unlocks the feature permanently, and plays an animation on its button.
                await featureButton.UnlockMask();
            }
            else if (Enum.TryParse(featureName, out GameOption.UiUnlock feature)) GameOption.Instance.SetUiUnlock(feature, true);
        }
        finally { allowTaps(); }
    }

    /// <summary>Unlocks a feature of the hub immediately. The text with this id is the feature's name in <see cref="GameOption.UiUnlock"/>.</summary>
    public void UnlockUiNow_(int msgId) => UnlockUiNow_(Text(msgId));
    public void UnlockUiNow_(string featureName)
    {
        var feature = Enum.Parse<GameOption.UiUnlock>(featureName);
        GameOption.Instance.SetUiUnlock(feature, true);
        if (feature == GameOption.UiUnlock.DungeonEvent) UiaData.Instance.CacheHomeBanner.Initialize();
    }

    public async Routine SetFrame_(string url) => await GroundMain.SetFrameAndWait(url);

    /// <summary>Sets the screen that the hub opens after the lesson.</summary>
    public void SetFrameLast_(string url) => GameData.Instance.TutorialSetFrameLast = url;
}
