namespace Quorlane.Client.Hub;

// The way back leads through all screens and states that were asked for.
public sealed partial class GroundMain
{
    List<FrameOption> frameHistory_ = [];

    /// <param name="result">Reaches the screen before as <see cref="FrameOption.BackResult"/>.</param>
    public static void Back(object? result = null) => Instance?.backToPrevious(result);

    /// <summary>Back to the screen of that path, past all that came after it.</summary>
    public static void BackToFrame(string path) => Instance?.InTurn(() =>
    {
        Instance.RemoveHistorySincePath(path);
        return Instance.StepBack(null);
    });

    /// <summary>The way back from here, or from the screen that was asked for last, leads to the screen of that path.</summary>
    public static void ClearHistorySince(string path) => Instance?.InTurn(() =>
    {
        var shown = Instance.frameHistory_[^1];
        Instance.RemoveHistorySincePath(path);
        Instance.frameHistory_[^1] = shown;
        return null;
    });

    /// <summary>A screen can take its time before it lets the player go. Whoever asks again meanwhile still goes back only once.</summary>
    public void OnBackButtonClick()
    {
        if (!isChanging) backToPrevious(null);
    }

    public void backToPrevious(object? result) => InTurn(() => StepBack(result));

    /// <summary>Back past all states of the screen that is shown.</summary>
    public static void LeaveScreen() => Instance?.InTurn(() =>
    {
        while (Instance.frameHistory_ is [_, .., { IsPushState: true }]) Instance.Keep(Instance.frameHistory_.Count - 1);
        return Instance.StepBack(null);
    });

    /// <summary>Several steps at once.</summary>
    public void BackMulti(int back_count, object? result = null) => InTurn(() =>
    {
        Keep(Math.Max(frameHistory_.Count - back_count + 1, 2));
        return StepBack(result);
    });

    /// <summary>Keeps the screen of that path, and one more for the step back to it.</summary>
    public void RemoveHistorySincePath(string path) => Keep(findHistoryIndex(path) is >= 0 and var index ? index + 2 : 3);

    public int findHistoryIndex(string path) => frameHistory_.FindLastIndex(entry => entry.LocalPath == "/" + path.TrimStart('/'));

    /// <summary>The dungeon for which the player is choosing on the screen that is shown; none for most screens.</summary>
    public dg.dungeon.Index ChosenDungeon => frameHistory_ is [.., var newest]
        ? (dg.dungeon.Index)newest.GetIntParam("Dungeon", newest.GetIntParam("DungeonIndex", newest.GetIntParam("dungeonIndex", 0))) : dg.dungeon.Index.NONE;

    /// <summary>Whoever comes back to the screen that is shown finds this character's detail open.</summary>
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
        if (Menu.IsOpen) Menu.Close(true);
        else if (frameHistory_ is not [var only] || !only.LocalPath.Contains("SchoolTop")) OnBackButtonClick();
        else AskToQuit();
    }

    void Keep(int count) => frameHistory_ = [.. frameHistory_.Take(count)];

    async Routine StepBack(object? result)
    {
        // What the player has chosen still counts on a new day, which begins with the next step.
        if (frameHistory_ is not [.., var newest] || result == null && checkUpdate(null)) return;
        if (CurrentScreen is { } screen) await Step(() => screen.OnBackKeyPushed(newest));
        bool isStaying = newest.CancelBack;
        newest.CancelBack = false;
        if (isStaying) return;
        if (frameHistory_ is [.., var before, _]) await changeFrame(before, newest, isBack: true, result);
        else SetFrame(newest.UpperFrameUrl ?? Home, new() { ClearHistory = true });
    }
}
