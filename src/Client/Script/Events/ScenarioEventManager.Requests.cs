namespace Quorlane.Client.Script;

// Guides and windows that were requested, and that the screen of the dungeon will
// show as soon as it can. While one waits, further requests of its kind are ignored.
public sealed partial class ScenarioEventManager
{
    /// <summary>A choice in a window.</summary>
    public readonly record struct SelectItem(string text, int result, bool bGrayed);

    public bool GuideEventEnable { get; private set; }
    /// <summary>Whether the guide is a hint. The game core expects another answer at the end of a hint than at the end of other guides.</summary>
    public bool GuideFromHintSystem { get; private set; }
    public string GuideScriptSymbol { get; private set; } = "";
    /// <summary>The number with which the game core waits for the end of the guide; 0 if it does not wait.</summary>
    public int GuideNativeControlId { get; private set; }

    public bool SystemDialogEventEnable { get; private set; }
    public int SysyemMsgNativeControlId { get; private set; }
    public string SystemDialogText { get; private set; } = "";
    /// <summary>The choices in the window; empty for a window that only has a message.</summary>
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

    /// <param name="aItem">The choices; null for a window that only has a message.</param>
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
