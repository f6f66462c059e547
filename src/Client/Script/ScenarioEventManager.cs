using Quorlane.Client.Native;

namespace Quorlane.Client.Script;

/// <summary>Knows which story scene, guide or window comes next.</summary>
[Pending]
public sealed class ScenarioEventManager : Singleton<ScenarioEventManager>
{
    /// <summary>A story scene and what brings it about.</summary>
    public sealed class ScenarioEvent;

    /// <summary>Something to choose in a window.</summary>
    public readonly record struct SelectItem(string text, int result, bool bGrayed);

    /// <summary>What plays next.</summary>
    public ScenarioEvent? dramaEvent { get; set; }

    public ScenarioEvent? GetValidScenarioEventInDungeon(string trigger, uint dungeonIndex, int floor) => null;

    /// <summary>Plays the story scene of a place in the hub, if one is due.</summary>
    public async Routine CheckAndExecDrama(string triggerName, uint param) => await Wait.NextFrame;

    /// <summary>The game core waits for the end of a guide, so that one which does not exist yet ends at once.</summary>
    public void SetEventGuide(string symbol, int nativeControlId, bool bFromHint) => ToNativeController.Instance.MakeCommand_FinishedGuide(nativeControlId);

    /// <param name="items">None for a window that only tells something.</param>
    public void SetEventSystemDialog(string text, List<SelectItem>? items, int nativeControlId)
    {
        var open = items?.Where(item => !item.bGrayed).ToArray() ?? [];
        var option = open.Length < 2 ? CommonDialog.Option.NOTICE_CLOSE : CommonDialog.Option.CONFIRM_YES_NO;
        if (open.Length > 0) option.ButtonOk = open[0].text;
        if (open.Length > 1) option.ButtonCancel = open[1].text;
        CommonDialog.Open(option, text).Done(button =>
            ToNativeController.Instance.MakeCommand_FinishedWindowMsg(nativeControlId, button < open.Length ? open[button].result : -1));
    }
}
