namespace Quorlane.Client.Script;

// Guides and windows that the run screen shows when it comes to it. Whoever asks for a second one meanwhile gets no answer.
public sealed partial class ScenarioEventManager
{
    /// <summary>Something to choose in a window.</summary>
    public readonly record struct SelectItem(string text, int result, bool bGrayed);

    public bool GuideEventEnable { get; private set; }
    /// <summary>It stands in for a notice, whose end the game core waits for.</summary>
    public bool GuideFromHintSystem { get; private set; }
    public string GuideScriptSymbol { get; private set; } = "";
    /// <summary>Who in the game core waits for the end; 0 for nobody.</summary>
    public int GuideNativeControlId { get; private set; }

    public bool SystemDialogEventEnable { get; private set; }
    public int SysyemMsgNativeControlId { get; private set; }
    public string SystemDialogText { get; private set; } = "";
    /// <summary>Empty for a window that only tells something.</summary>
    public List<SelectItem> SystemDialogSelectItem { get; } = [];

    public void SetEventGuide(string symbol, int nativeControlId, bool bFromHintSystem)
    {
        if (GuideEventEnable) return;
        GuideEventEnable = true;
        GuideScriptSymbol = symbol;
        GuideNativeControlId = nativeControlId;
        GuideFromHintSystem = bFromHintSystem;
    }

    public void ClearEventGuide()
    {
        GuideEventEnable = false;
        GuideScriptSymbol = "";
        GuideNativeControlId = 0;
    }

    /// <param name="aItem">None for a window that only tells something.</param>
    public void SetEventSystemDialog(string msg, List<SelectItem>? aItem, int nativeControlId)
    {
        if (SystemDialogEventEnable) return;
        SystemDialogEventEnable = true;
        SystemDialogText = msg;
        SysyemMsgNativeControlId = nativeControlId;
        SystemDialogSelectItem.Clear();
        SystemDialogSelectItem.AddRange(aItem ?? []);
    }

    public void ClearEventSystemDialog()
    {
        SystemDialogEventEnable = false;
        SystemDialogText = "";
        SysyemMsgNativeControlId = 0;
        SystemDialogSelectItem.Clear();
    }
}
