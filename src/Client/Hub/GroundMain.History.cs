namespace Quorlane.Client.Hub;

// The history of the hub: all screens and states that the player has opened. The back button goes through them in reverse order.
public sealed partial class GroundMain
{
    List<FrameOption> frameHistory_ = [];

    /// <param name="result">The result for the previous screen, which receives it as <see cref="FrameOption.BackResult"/>; null for none.</param>
    public static void Back(object? result = null) => Instance?.backToPrevious(result);

    /// <summary>Goes back to the screen with this path, and skips all screens that were opened after it.</summary>
    public static void BackToFrame(string path) => Instance?.InTurn(() =>
    {
        Instance.RemoveHistorySincePath(path);
        return Instance.StepBack(null);
    });

    /// <summary>
    /// Removes all screens between the screen with this path and the newest one from the history, so that the back button leads from here to that path.
    /// </summary>
    public static void ClearHistorySince(string path) => Instance?.InTurn(() =>
    {
        var newest = Instance.frameHistory_[^1];
        Instance.RemoveHistorySincePath(path);
        Instance.frameHistory_[^1] = newest;
        return null;
    });

    /// <summary>
    /// Goes back one step, unless a change of the screen is under way. A screen may take some time to close, and a second press must not go back twice.
    /// </summary>
    public void OnBackButtonClick()
    {
        if (!isChanging) backToPrevious(null);
    }

    public void backToPrevious(object? result) => InTurn(() => StepBack(result));

    /// <summary>Goes back to the previous screen. Skips all earlier states of the current screen, such as other tabs.</summary>
    public static void LeaveScreen() => Instance?.InTurn(() =>
    {
        while (Instance.frameHistory_ is [_, .., { IsPushState: true }]) Instance.KeepFirst(Instance.frameHistory_.Count - 1);
        return Instance.StepBack(null);
    });

    /// <summary>Goes back several steps at once.</summary>
    public void BackMulti(int back_count, object? result = null) => InTurn(() =>
    {
        KeepFirst(Math.Max(frameHistory_.Count - back_count + 1, 2));
        return StepBack(result);
    });

    /// <summary>Removes the screens after the one with this path from the history, except for one. The caller uses that one for its last step back.</summary>
    public void RemoveHistorySincePath(string path) => KeepFirst(findHistoryIndex(path) is >= 0 and var index ? index + 2 : 3);

    public int findHistoryIndex(string path) => frameHistory_.FindLastIndex(entry => entry.LocalPath == "/" + path.TrimStart('/'));

    /// <summary>The dungeon for which the player makes a choice on the current screen; NONE on most screens.</summary>
    public dg.dungeon.Index ChosenDungeon
    {
        get
        {
            if (frameHistory_ is not [.., var newest]) return dg.dungeon.Index.NONE;
            // The screens have different names for this parameter.
            int dungeon = newest.GetIntParam("dungeonIndex", 0);
            dungeon = newest.GetIntParam("DungeonIndex", dungeon);
            return (dg.dungeon.Index)newest.GetIntParam("Dungeon", dungeon);
        }
    }

    /// <summary>
    /// Stores the character whose detail is open over the current screen. The detail opens again when the player comes back to this screen.
    /// </summary>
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

    void KeepFirst(int count) => frameHistory_ = [.. frameHistory_.Take(count)];

    async Routine StepBack(object? result)
    {
        if (frameHistory_ is not [.., var newest]) return;
        // Skip the check for a new day if the player brings back a result, because the result would be lost. The next change of the screen checks
        // again.
        if (result == null && SendHomeOnNewDay(null)) return;
        if (CurrentScreen is { } screen) await Step(() => screen.OnBackKeyPushed(newest));
        bool isStaying = newest.CancelBack;
        newest.CancelBack = false;
        if (isStaying) return;
        if (frameHistory_ is [.., var before, _]) await changeFrame(before, newest, isBack: true, result);
        else SetFrame(newest.UpperFrameUrl ?? Home, new() { ClearHistory = true });
    }
}
