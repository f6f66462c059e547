using Quorlane.Client.Shell;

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

    public void Update() { }
}
