namespace Quorlane.Client.Hub;

// All screens and states that the player has opened. The back button goes through them in reverse order.
public sealed partial class GroundMain
{
    List<FrameOption> frameHistory_ = [];

    /// <param name="result">The result that the previous screen gets as <see cref="FrameOption.BackResult"/>; null for none.</param>
    public static void Back(object? result = null) => Instance?.backToPrevious(result);

    /// <summary>Goes back to the screen with this path, and skips all screens that were opened after it.</summary>
    public static void BackToFrame(string path) => Instance?.QueueChange(() =>
    {
        Instance.RemoveHistorySincePath(path);
        return Instance.StepBack(null);
    });

    /// <summary>Lets the back button lead to the last screen with this path. Forgets the screens between that screen and the current one.</summary>
    public static void ClearHistorySince(string path) => Instance?.QueueChange(() =>
    {
        var newest = Instance.frameHistory_[^1];
        Instance.RemoveHistorySincePath(path);
        Instance.frameHistory_[^1] = newest;
        return null;
    });

    /// <summary>Goes back one step. Does nothing while a screen is opening, so that a second press of the button does not go back twice.</summary>
    public void OnBackButtonClick()
    {
        if (!isChanging) backToPrevious(null);
    }

    public void backToPrevious(object? result) => QueueChange(() => StepBack(result));

    /// <summary>Leaves the current screen, including all its earlier states, such as other tabs.</summary>
    public static void LeaveScreen() => Instance?.QueueChange(() =>
    {
        // Forget the newest entries with IsPushState, because they are only states of the current screen, such as other tabs.
        while (Instance.frameHistory_ is [_, .., { IsPushState: true }]) Instance.KeepFirstScreens(Instance.frameHistory_.Count - 1);
        return Instance.StepBack(null);
    });

    /// <summary>Goes back several steps at once.</summary>
    public void BackMulti(int back_count, object? result = null) => QueueChange(() =>
    {
        // Keep one entry after the screen to which the player returns, because StepBack removes the last entry.
        int keptScreens = frameHistory_.Count - back_count + 1;
        KeepFirstScreens(Math.Max(keptScreens, 2));
        return StepBack(result);
    });

    /// <summary>Removes the newest entries until only one is left after the last screen with this path. The caller removes or replaces that one.</summary>
    public void RemoveHistorySincePath(string path)
    {
        int index = findHistoryIndex(path);
        KeepFirstScreens(index >= 0 ? index + 2 : 3);
    }

    public int findHistoryIndex(string path) => frameHistory_.FindLastIndex(entry => entry.LocalPath == "/" + path.TrimStart('/'));

    /// <summary>The dungeon that the current screen is about, such as the next one to enter; NONE if there is none.</summary>
    public dg.dungeon.Index ChosenDungeon
    {
        get
        {
            if (frameHistory_ is not [.., var newest]) return dg.dungeon.Index.NONE;
            // Screens use three different names for this parameter, so try each of them.
            int dungeon = newest.GetIntParam("dungeonIndex", 0);
            dungeon = newest.GetIntParam("DungeonIndex", dungeon);
            return (dg.dungeon.Index)newest.GetIntParam("Dungeon", dungeon);
        }
    }

    /// <summary>Stores whose details are open over the current screen, so that they open again when the player comes back.</summary>
    public void SetModalOption(FrameOption.CharacterModalOption option)
    {
        if (frameHistory_ is [.., var newest]) newest.modalOption = option;
    }

    public bool ClearModalOption()
    {
        if (frameHistory_ is not [.., var newest]) return false;
        newest.modalOption = null;
        return true;
    }

    protected override void OnBackKeyPushed()
    {
        bool isOnlyHomeOpen = frameHistory_ is [var only] && only.LocalPath.Contains("SchoolTop");
        if (Menu.IsOpen) Menu.Close(true);
        else if (isOnlyHomeOpen) AskToQuit();
        else OnBackButtonClick();
    }

    void KeepFirstScreens(int count) => frameHistory_ = [.. frameHistory_.Take(count)];

    async Routine StepBack(object? result)
    {
        if (frameHistory_ is not [.., var newest]) return;
        // On a new day, send the player home. But a result must reach the previous screen, so go back with it as usual.
        if (result == null && SendHomeOnNewDay(option: null)) return;
        // Step runs the screen's method and logs its errors.
        if (CurrentScreen is { } screen) await Step(() => screen.OnBackKeyPushed(newest));
        // The screen sets CancelBack in OnBackKeyPushed if the player has to stay.
        bool isStaying = newest.CancelBack;
        newest.CancelBack = false;
        if (isStaying) return;
        bool hasPrevious = frameHistory_.Count > 1;
        if (hasPrevious) await changeFrame(older: frameHistory_[^2], newer: newest, isBack: true, result);
        else SetFrame(newest.UpperFrameUrl ?? Home, new() { ClearHistory = true });
    }
}
