using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>Locks the screen against touches and the back key. Also manages the open modals and the handlers of the back key.</summary>
public sealed partial class ScreenLocker : SingletonComponent<ScreenLocker>, IUpdate
{
    /// <summary>Touches only work this many frames after the last unlock, so that the player cannot tap between two locks.</summary>
    const int FramesUntilInput = 2;

    readonly List<Action> backKeyHandlers_ = [];
    /// <summary>The number of the frame in which the screen was unlocked or a button was clicked last.</summary>
    int lastUnlockFrame;
    /// <summary>How often <see cref="UnlockAll"/> was called.</summary>
    int unlockAllCount;

    /// <summary>The number of normal screen locks. Extra unlocks make it negative. The next locks then have no effect until it is above 0.</summary>
    public int lockCount_ { get; private set; }
    /// <summary>The number of screen locks of the tutorial, which <see cref="UnlockAll"/> does not release.</summary>
    public int lockCountTutorial_ { get; private set; }

    /// <summary>Whether the back key is disabled. Has no effect while several modals are open: the key can then close the newest one.</summary>
    [NotAuthored] public bool BackKeyDisabled { get; set; }

    /// <summary>Whether each lock and unlock is written to the log.</summary>
    public static bool LogEnabled { get; set; }

    /// <summary>Whether the screen is locked while the dungeon list and the map show news, such as the animation for a new dungeon.</summary>
    public static bool LockForNewDungeon { get; private set; }

    /// <summary>Whether all input is blocked: by a screen lock, or because the newest modal is an invisible one that only blocks input.</summary>
    public static bool IsLocked => Instance.HasAnyLock || NewestModal is { HasTarget: false };

    /// <summary>Whether a lock or a modal keeps the player from using the screen.</summary>
    public static bool IsModaled => IsLocked || Instance.modals_.Count > 0;
    public static bool IsLockedOrModal => IsModaled;
    public static bool IsEventSystemEnabled => Pointers.Enabled;

    bool HasAnyLock => lockCount_ > 0 || lockCountTutorial_ > 0;

    /// <summary>Locks the screen. Use this method if <see cref="UnlockAll"/> may be called before the unlock.</summary>
    /// <returns>An action that unlocks the screen. It works only once, and does nothing after <see cref="UnlockAll"/>.</returns>
    public static Action Hold()
    {
        var locker = Instance;
        int unlockAllCountBefore = locker.unlockAllCount;
        bool isHeld = true;
        locker.DoLock();
        return () =>
        {
            bool isReleasedByUnlockAll = locker.unlockAllCount != unlockAllCountBefore;
            if (isHeld && !isReleasedByUnlockAll) locker.DoUnlock();
            isHeld = false;
        };
    }

    public static void Lock() => Instance.DoLock();
    public static void Unlock() => Instance.DoUnlock();
    public static void LockForTutorial() => Instance.ChangeLockCounts(normal: 0, tutorial: 1);

    /// <param name="delay">Seconds until the screen is unlocked.</param>
    public static void UnlockForTutorial(float delay)
    {
        var locker = Instance;
        PromiseFactory.StartDelay(delay).Done(() => locker.ChangeLockCounts(normal: 0, tutorial: -1));
    }

    /// <summary>Locks the screen while the dungeon list and the map show news, such as the animation for a new dungeon.</summary>
    public static void Lock2()
    {
        LockForNewDungeon = true;
        LockForTutorial();
    }

    public static void Unlock2()
    {
        if (!LockForNewDungeon) return;
        LockForNewDungeon = false;
        Instance.ChangeLockCounts(normal: 0, tutorial: -1);
    }

    public void DoLock()
    {
        if (LogEnabled) DebugSystem.Log($"Lock:Count:{lockCount_}");
        ChangeLockCounts(normal: 1, tutorial: 0);
    }

    public void DoUnlock()
    {
        if (LogEnabled) DebugSystem.Log($"UnLock:Count:{lockCount_}");
        ChangeLockCounts(normal: -1, tutorial: 0);
    }

    /// <summary>Releases all locks, and returns how many there were of each kind. <see cref="RestoreForceUnlock"/> sets them again.</summary>
    public (int Normal, int Tutorial) ForceUnlock()
    {
        var counts = (lockCount_, lockCountTutorial_);
        ChangeLockCounts(-lockCount_, -lockCountTutorial_);
        return counts;
    }

    public void RestoreForceUnlock((int Normal, int Tutorial) counts) => ChangeLockCounts(counts.Normal, counts.Tutorial);

    /// <summary>Closes all modals without an answer, and releases all locks except those of the tutorial.</summary>
    public static void UnlockAll()
    {
        Instance.DropModals();
        Instance.unlockAllCount++;
        Instance.ChangeLockCounts(-Instance.lockCount_, tutorial: 0);
    }

    /// <summary>Saves the time of a click. If the screen is locked a few frames later, a warning is logged, because the player could tap twice.</summary>
    public void UpdateLastUnlockTime() => lastUnlockFrame = Clock.Frame;

    /// <summary>Adds a handler for the back key. The key always calls the handler that was added last.</summary>
    public static void PushBackKeyHandler(Action callback) => Instance.backKeyHandlers_.Add(callback);

    public static void PopBackKeyHandler(Action callback)
    {
        if (Instance.backKeyHandlers_.Count == 0) throw new InvalidOperationException("too many pops back key handler");
        Instance.backKeyHandlers_.Remove(callback);
    }

    public void Update()
    {
        if (Input.BackPressed) AnswerBackKey();
        bool hasWaitedLongEnough = Clock.Frame >= lastUnlockFrame + FramesUntilInput;
        if (!HasAnyLock && !Pointers.Enabled && hasWaitedLongEnough) Pointers.Enabled = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MakeRoots();
    }

    /// <summary>Enables touches again if they are locked. Without this object, nothing else could enable them.</summary>
    protected override void OnDestroy()
    {
        LockForNewDungeon = false;
        Pointers.Enabled = true;
    }

    /// <summary>Adds to the numbers of locks, and disables touches while there is any lock. <see cref="Update"/> enables them again.</summary>
    void ChangeLockCounts(int normal, int tutorial)
    {
        if (!IsAlive) return;
        lockCount_ += normal;
        lockCountTutorial_ += tutorial;
        if (!HasAnyLock)
        {
            // Note the time of this unlock. Update enables touches again FramesUntilInput frames later.
            if (!Pointers.Enabled) lastUnlockFrame = Clock.Frame;
            return;
        }
        Pointers.Enabled = false;
        WarnIfLockedTooLate();
    }

    /// <summary>Logs a warning if this lock comes a little too late after a click or an unlock, so that the player could tap in between.</summary>
    void WarnIfLockedTooLate()
    {
        int framesSinceUnlock = Clock.Frame - lastUnlockFrame;
        // Touches work again FramesUntilInput frames after an unlock. A lock in that frame or the next one comes a little too late.
        bool isLittleTooLate = framesSinceUnlock is FramesUntilInput or FramesUntilInput + 1;
        if (isLittleTooLate) DebugSystem.Warning($"The screen was locked only {framesSinceUnlock} frames after the last tap or unlock.");
    }

    void AnswerBackKey()
    {
        bool hasModalOverAnother = modals_.Count > 1;
        // Even a disabled back key can close a modal that lies over another one.
        bool isDisabled = BackKeyDisabled && !hasModalOverAnother;
        if (IsLocked || isDisabled)
        {
            RefuseBackKey();
            return;
        }
        if (NewestModal is { } modal)
        {
            if (modal.Handler is { } handler) handler.OnModalBackKeyPushed();
            else RefuseBackKey();
            return;
        }
        if (backKeyHandlers_.Count > 0) backKeyHandlers_[^1]();
        else RefuseBackKey();
    }

    internal static void RefuseBackKey()
    {
        // Do nothing while the game is starting, because the boot scene handles the back key itself.
        if (BootstrapBase.Instance != null) return;
        // If a modal darkens the screen, only play a sound. A notice would be hidden behind the modal.
        if (IsShaded) SoundSystem.Current?.PlaySe("SE_SYS_NO_SELECT");
        else NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.GAME_MENU_BACKKEY_DISABLE));
    }
}
