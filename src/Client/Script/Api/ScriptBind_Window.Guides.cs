using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Script.Api;

// How lessons lead the player through the hub. While one runs, the player can touch only what it lets through.
public sealed partial class ScriptBind_Window
{
    const float UnlockDelay = 0.2f, RevealPause = 0.3f;

    public Routine GuideDialog_(int msgId) => GuideDialog_(Text(msgId));
    public Routine GuideDialog_(string msg) => Window.GuideCore(msg, false);

    /// <summary>Words with names in them, such as that of <see cref="SetPlayerTag"/>.</summary>
    public Routine GuideDialogTagReplace_(string msg) => Window.GuideCore(msg, true);
    public void SetPlayerTag() => Window.SetPlayerTag();
    public void ClearTag() => Window.ClearTag();

    /// <summary>Waits until the player has tapped a control of the hub, by its <see cref="GuideMaskMarker"/>.</summary>
    public Routine WaitMask_(int msgId) => WaitMask_(Text(msgId));
    public async Routine WaitMask_(string msg)
    {
        if (GroundMain.Instance is { } hub) await hub.MaskController.WaitMask(msg);
    }

    /// <summary>Waits until a screen of the hub tells that something has happened.</summary>
    /// <param name="unlockTemporary">The player can touch the screen meanwhile.</param>
    public async Routine WaitTutorialEvent_(string msg, bool unlockTemporary)
    {
        if (GroundMain.Instance is { } hub) await hub.WaitMaskEvent(msg, unlockTemporary);
    }

    public void LockTutorial_() => ScreenLocker.LockForTutorial();
    public void UnlockTutorial_() => ScreenLocker.UnlockForTutorial(UnlockDelay);

    /// <summary>Opens a part of the hub, which the player sees. One that does not come opens all the same.</summary>
    public Routine UnlockUi_(int msgId) => UnlockUi_(Text(msgId));
    public async Routine UnlockUi_(string msg)
    {
        if (GroundMain.Instance is not { } hub) return;
        var letGo = ScreenLocker.Hold();
        try
        {
            if (await hub.MaskController.Await(msg) is { } marker)
            {
                await Wait.Seconds(RevealPause);
                await marker.UnlockMask();
            }
            else if (Enum.TryParse(msg, out GameOption.UiUnlock part)) GameOption.Instance.SetUiUnlock(part, true);
        }
        finally { letGo(); }
    }

    /// <summary>Opens a part at once, by the name of its mark.</summary>
    public void UnlockUiNow_(int msgId) => UnlockUiNow_(Text(msgId));
    public void UnlockUiNow_(string msg)
    {
        var part = Enum.Parse<GameOption.UiUnlock>(msg);
        GameOption.Instance.SetUiUnlock(part, true);
        if (part == GameOption.UiUnlock.DungeonEvent) UiaData.Instance.CacheHomeBanner.Initialize();
    }

    public async Routine SetFrame_(string url) => await GroundMain.SetFrameAndWait(url);

    /// <summary>Where the hub goes when the lesson is over.</summary>
    public void SetFrameLast_(string url) => GameData.Instance.TutorialSetFrameLast = url;
}
