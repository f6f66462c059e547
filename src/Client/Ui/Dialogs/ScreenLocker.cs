using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Ui.Dialogs;

/// <summary>
/// The one gate for touches and the back key. While somebody holds a lock, no control reacts; touches come back two frames after the last unlock,
/// so that a tap can never slip between two locks. It also keeps the open modals and those who answer the back key.
/// </summary>
public sealed partial class ScreenLocker : SingletonComponent<ScreenLocker>, IUpdate
{
    const int FramesUntilInput = 2;

    readonly List<Action> backKeyHandlers_ = [];
    int lastUnlockTime, timesDropped;

    /// <summary>Locks held now. Below 0 after an unlock too many; the next lock then counts up from there.</summary>
    public int lockCount_ { get; private set; }
    public int lockCountTutorial_ { get; private set; }

    /// <summary>While true, the back key leaves no screen. It only closes what the player has opened over another modal.</summary>
    [NotAuthored] public bool BackKeyDisabled { get; set; }

    /// <summary>Writes every lock and unlock to the log.</summary>
    public static bool LogEnabled { get; set; }

    /// <summary>The dungeon list holds its lock.</summary>
    public static bool LockForNewDungeon { get; private set; }

    /// <summary>Somebody holds a lock, or the newest modal is a barrier with nothing on it.</summary>
    public static bool IsLocked => Instance.HoldsLock || Instance.modals_ is [.., var top] && !top.Target.IsAlive();

    /// <summary>The screen below cannot be touched, because of a lock or a modal.</summary>
    public static bool IsModaled => IsLocked || Instance.modals_.Count > 0;
    public static bool IsLockedOrModal => IsModaled;
    public static bool IsEventSystemEnabled => Pointers.Enabled;

    bool HoldsLock => lockCount_ > 0 || lockCountTutorial_ > 0;

    /// <summary>A lock for whoever cannot know whether <see cref="UnlockAll"/> comes in between, as each change of the hub's screen does.</summary>
    /// <returns>Gives the lock back, once, unless it was dropped with all others.</returns>
    public static Action Hold()
    {
        var locker = Instance;
        int held = locker.timesDropped;
        bool isHeld = true;
        locker.DoLock();
        return () =>
        {
            if (isHeld && held == locker.timesDropped) locker.DoUnlock();
            isHeld = false;
        };
    }

    public static void Lock() => Instance.DoLock();
    public static void Unlock() => Instance.DoUnlock();
    public static void LockForTutorial() => Instance.Change(0, 1);

    /// <param name="delay">Seconds until it takes effect.</param>
    public static void UnlockForTutorial(float delay)
    {
        var locker = Instance;
        PromiseFactory.StartDelay(delay).Done(() => locker.Change(0, -1));
    }

    /// <summary>The lock of the dungeon list while it presents a new dungeon.</summary>
    public static void Lock2()
    {
        LockForNewDungeon = true;
        LockForTutorial();
    }

    public static void Unlock2()
    {
        if (!LockForNewDungeon) return;
        LockForNewDungeon = false;
        Instance.Change(0, -1);
    }

    public void DoLock()
    {
        if (LogEnabled) DebugSystem.Log($"Lock:Count:{lockCount_}");
        Change(1, 0);
    }

    public void DoUnlock()
    {
        if (LogEnabled) DebugSystem.Log($"UnLock:Count:{lockCount_}");
        Change(-1, 0);
    }

    /// <summary>Suspends all locks; <see cref="RestoreForceUnlock"/> takes them back.</summary>
    public (int Normal, int Tutorial) ForceUnlock()
    {
        var counts = (lockCount_, lockCountTutorial_);
        Change(-lockCount_, -lockCountTutorial_);
        return counts;
    }

    public void RestoreForceUnlock((int Normal, int Tutorial) counts) => Change(counts.Normal, counts.Tutorial);

    /// <summary>Drops every modal, and then all normal locks that are left.</summary>
    public static void UnlockAll()
    {
        Instance.DropModals();
        Instance.timesDropped++;
        Instance.Change(-Instance.lockCount_, 0);
    }

    public void UpdateLastUnlockTime() => lastUnlockTime = Clock.Frame;

    /// <summary>From now on this handler answers the back key, until it is popped.</summary>
    public static void PushBackKeyHandler(Action callback) => Instance.backKeyHandlers_.Add(callback);

    public static void PopBackKeyHandler(Action callback)
    {
        if (Instance.backKeyHandlers_.Count == 0) throw new InvalidOperationException("too many pops back key handler");
        Instance.backKeyHandlers_.Remove(callback);
    }

    public void Update()
    {
        if (Input.BackPressed) AnswerBackKey();
        if (!HoldsLock && !Pointers.Enabled && Clock.Frame >= lastUnlockTime + FramesUntilInput) Pointers.Enabled = true;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        MakeRoots();
    }

    /// <summary>Without a locker nobody would ever give input back.</summary>
    protected override void OnDestroy()
    {
        LockForNewDungeon = false;
        Pointers.Enabled = true;
    }

    void Change(int normal, int tutorial)
    {
        if (!IsAlive) return;
        lockCount_ += normal;
        lockCountTutorial_ += tutorial;
        if (HoldsLock)
        {
            Pointers.Enabled = false;
            // A second tap can have slipped in between.
            if (Clock.Frame - lastUnlockTime is 2 or 3) DebugSystem.Warning($"The screen was locked only {Clock.Frame - lastUnlockTime} frames after the last tap or unlock.");
        }
        else if (!Pointers.Enabled) lastUnlockTime = Clock.Frame;
    }

    void AnswerBackKey()
    {
        if (IsLocked || BackKeyDisabled && modals_.Count < 2) RefuseBackKey();
        else if (modals_ is [.., var top])
        {
            if (top.Handler is { } modal) modal.OnModalBackKeyPushed();
            else RefuseBackKey();
        }
        else if (backKeyHandlers_ is [.., var handler]) handler();
        else RefuseBackKey();
    }

    internal static void RefuseBackKey()
    {
        // The boot scene answers in its own way.
        if (BootstrapBase.Instance != null) return;
        // A notice waits until the window is gone, and is no longer true then.
        if (IsShaded) SoundSystem.Current?.PlaySe("SE_SYS_NO_SELECT");
        else NotificationWindow.Current?.ShowMessage(Words.Of(MESSAGE_MD_COMMON.GAME_MENU_BACKKEY_DISABLE));
    }
}
