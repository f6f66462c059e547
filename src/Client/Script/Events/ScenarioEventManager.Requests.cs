namespace Quorlane.Client.Script;

// Requests to show a guide or a message window in the dungeon. While one waits, others of its kind are ignored.
public sealed partial class ScenarioEventManager
{
    /// <summary>An answer that the player can choose in a message window.</summary>
    public readonly record struct SelectItem(string text, int result, bool bGrayed);

    public bool GuideEventEnable { get; private set; }
    /// <summary>Whether the guide is a hint. At its end, the game core expects a different event than after other guides.</summary>
    public bool GuideFromHintSystem { get; private set; }
    public string GuideScriptSymbol { get; private set; } = "";
    /// <summary>The id that the client sends to the game core when the guide has ended; 0 if the core does not wait for it.</summary>
    public int GuideNativeControlId { get; private set; }

    public bool SystemDialogEventEnable { get; private set; }
    public int SysyemMsgNativeControlId { get; private set; }
    public string SystemDialogText { get; private set; } = "";
    /// <summary>The answers that the player can choose; empty if the window only shows a message.</summary>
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

    /// <param name="aItem">The answers that the player can choose; null if the window only shows a message.</param>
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
