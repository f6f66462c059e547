namespace Quorlane.Client.Script;

/// <summary>Runs the scripts of story and tutorial.</summary>
[Pending]
public sealed class ScenarioScriptManager : Singleton<ScenarioScriptManager>
{
    public static new void Startup()
    {
        CreateInstance();
        ScenarioEventManager.CreateInstance();
    }

    /// <summary>The player skips a story, so nobody waits for what belongs to it.</summary>
    public bool DebugCancel { get; set; }

    /// <summary>There is a scene of that name.</summary>
    [Pending]
    public static bool HasEntry(string entry) => entry != "" && GameData.Instance.ReadHelp().Any(page => KorvoV8.GetStringByKorvoCharArray(page.script) == entry);

    /// <summary>Plays a scene that stands alone. Until there are scenes, the player reads what it would explain.</summary>
    [Pending]
    public static Promise ExecuteSimpleScene(string entry)
    {
        uint id = SymbolHash.Of(entry);
        string title = new XString.ID((MESSAGE_MD_DATABASE_HELP_NAME)id).GetString(), text = new XString.ID((MESSAGE_MD_SCRIPT)id).GetString();
        return CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, $"{title}\n{text}");
    }

    /// <summary>Something plays that nobody may run away from.</summary>
    [Pending]
    public bool IsTaskExecution => false;

    public void Update() { }
}
