/*
 * Checks the counters that decide whether the screen takes input. Normal and tutorial locks are
 * counted apart, and input is on when neither count is above zero. It returns with a delay after
 * the last unlock, so the tests run frames before they look at `Pointers`. The last test covers
 * modals, whose waiting code releases locks of its own when everything is dropped.
 */
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class ScreenLockerTests : EngineTest
{
    /// <summary>
    /// Each letter stands for one call, so a case can spell a sequence: "LLU" locks twice, unlocks
    /// once and leaves a count of 1.
    /// </summary>
    static readonly Dictionary<char, Action> doings = new()
    {
        ['L'] = ScreenLocker.Lock, ['U'] = ScreenLocker.Unlock,
        ['T'] = ScreenLocker.LockForTutorial, ['t'] = () => ScreenLocker.UnlockForTutorial(0),
        ['D'] = ScreenLocker.Lock2, ['d'] = ScreenLocker.Unlock2,
        ['A'] = ScreenLocker.UnlockAll,
        ['G'] = () =>
        {
            // The hold is given back twice, but it may count once. Otherwise "GL" would end with 0
            // in place of 1.
            var giveBack = ScreenLocker.Hold();
            giveBack();
            giveBack();
        },
        ['F'] = () => ScreenLocker.Instance.RestoreForceUnlock(ScreenLocker.Instance.ForceUnlock()),
    };

    public ScreenLockerTests() => ScreenLocker.CreateInstance(true);

    /// <summary>
    /// An unlock without a lock is remembered, so "UL" ends at 0. `UnlockAll` clears the normal
    /// locks and keeps that of the tutorial, and a forced unlock puts both back when it is
    /// restored.
    /// </summary>
    [Theory]
    [InlineData("LLU", 1, 0)]
    [InlineData("LU", 0, 0)]
    [InlineData("UL", 0, 0)]
    [InlineData("GL", 1, 0)]
    [InlineData("TTt", 0, 1)]
    [InlineData("DDdd", 0, 1)]
    [InlineData("LLTA", 0, 1)]
    [InlineData("LLTF", 2, 1)]
    public void Locks_are_counted(string calls, int normal, int tutorial)
    {
        foreach (char call in calls) doings[call]();
        Frames(4);
        Assert.Equal((normal, tutorial), (ScreenLocker.Instance.lockCount_, ScreenLocker.Instance.lockCountTutorial_));
        Assert.Equal(normal <= 0 && tutorial <= 0, Pointers.Enabled);
    }

    [Fact]
    public void Input_returns_two_frames_after_the_last_unlock()
    {
        Frames(3);
        ScreenLocker.Lock();
        ScreenLocker.Unlock();
        Frames();
        // One frame is not enough for input to return; it takes the second.
        Assert.False(Pointers.Enabled);
        Frames();
        Assert.True(Pointers.Enabled);
        ScreenLocker.Lock();
        // Deleting the locker gives input back at once, although a lock is still held.
        ScreenLocker.DeleteInstance(destroy: true);
        Assert.True(Pointers.Enabled);
    }

    /// <summary>`UnlockAll` cancels all modals. Code that waits for a modal then releases its own lock, and this lock must not be released twice.</summary>
    [Fact]
    public void Dropping_everything_calls_off_whoever_waits()
    {
        var under = ScreenLocker.Modal();
        var over = ScreenLocker.Modal(new SceneObject("card"));
        ScreenLocker.Lock();
        over.Done(_ => { });
        // This stands for code that locks and then unlocks when its modal ends. `UnlockAll` has to
        // end the modal without letting this unlock push the count below 0.
        over.Finally(ScreenLocker.Unlock);
        ScreenLocker.UnlockAll();
        Assert.Equal((false, 0), (ScreenLocker.IsModaled, ScreenLocker.Instance.lockCount_));
        Assert.All([under, over], modal => Assert.IsType<OperationCanceledException>(modal.Error));
        Assert.Null(Scenes.FindObject("card"));
        // With no modal left, this call must do nothing, while taking away a back key handler that
        // is not there is an error.
        ScreenLocker.Unmodal();
        Assert.Throws<InvalidOperationException>(() => ScreenLocker.PopBackKeyHandler(() => { }));
    }
}
