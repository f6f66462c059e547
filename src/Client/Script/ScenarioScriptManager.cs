using System.Text;
using Quorlane.Client.Story;

namespace Quorlane.Client.Script;

/// <summary>Runs the scripts of stories, lessons and help texts, which the game core provides.</summary>
public sealed partial class ScenarioScriptManager : Singleton<ScenarioScriptManager>
{
    public enum ScreenColor { NONE, BLACK, WHITE }
    public enum ScreenType { TOP, UI_BACK, DOUBLE }

    /// <summary>A scene: its script file, the prefix of its script functions, and how the screen is covered before it starts.</summary>
    public sealed record EntryParameter(string stSymbol, string stLuaBaseName, ulong stLuaBaseNameFile, string stFunction,
        string stCondition01, string stCondition02, string stCondition03, ScreenColor screenColor, ScreenType screenType);

    readonly LuaMachine lua;
    readonly Dictionary<uint, ulong> scriptFiles = [];
    readonly Dictionary<string, EntryParameter> scenes = [];
    EntryParameter? currentScene;
    bool isLuaReady, fastMode;

    public ScenarioScriptManager() => lua = new(LoadLuaCore);

    public static new void Startup()
    {
        CreateInstance();
        ScenarioActorDatabase.Startup();
        ScenarioBgDatabase.Startup();
        ScenarioEvent.Initialize();
        ScenarioEventManager.CreateInstance();
        Instance.Initialize();
    }

    protected override void Shutdown()
    {
        ScriptInterface.DeleteWorkers();
        ScenarioActorDatabase.DeleteInstance();
        ScenarioBgDatabase.DeleteInstance();
        ScenarioEventManager.DeleteInstance();
    }

    /// <summary>Reads the list of all scenes, and loads the scripts that all of them use.</summary>
    public void Initialize()
    {
        scenes.Clear();
        scriptFiles.Clear();
        foreach (var entry in ScriptFile.ReadRows(FILES.SCRIPT__SCENARIO_SCRIPT_ENTRY_LIST_BYTES, ReadEntry))
        {
            scenes.Add(entry.stSymbol, entry);
            scriptFiles.TryAdd(Crc32.Of(entry.stLuaBaseName), entry.stLuaBaseNameFile);
        }
        foreach (var (name, file) in FILES.CommonScripts) scriptFiles.Add(Crc32.Of(name), file);
        PrepareLua();
    }

    /// <summary>Whether the player has chosen to skip the current scene. Code that waits in the scene must then stop waiting.</summary>
    public bool DebugCancel { get; set; }

    /// <summary>Returns whether scenes run without animations and pauses.</summary>
    public bool IsFastMode() => fastMode || DramaLogManager.Current is { IsDramaStarted: true, IsDragged: true };
    public void SetFastMode(bool sw) => fastMode = sw;

    /// <summary>Returns whether there is a scene with this name.</summary>
    public bool HasEntry(string strSymbol) => scenes.ContainsKey(strSymbol);
    /// <summary>Returns the scene that is playing, or the last one; null if there was none.</summary>
    public EntryParameter? GetCurrentEntryParameter() => currentScene;

    /// <summary>Sets the current scene, and runs its script file again. An unknown name sets it to null.</summary>
    public void SetupEntryList(string stSymbol)
    {
        currentScene = scenes.GetValueOrDefault(stSymbol);
        if (currentScene != null) LoadLua(currentScene.stLuaBaseName);
    }

    /// <summary>Runs a script, and then its function "main" if it has one.</summary>
    public void LoadLua(string stLuaFile)
    {
        if (!lua.Run(stLuaFile)) throw new LuaException($"There is no script \"{stLuaFile}\".");
        lua.Find("main")?.Start();
    }

    public async Routine WaitInitializeLua()
    {
        while (!isLuaReady) await Wait.NextFrame;
    }

    /// <summary>Loads the scripts that all scenes use. If they contain an error, the game continues, but each scene ends early.</summary>
    async Routine PrepareLua()
    {
        isLuaReady = false;
        await Wait.NextFrame;
        try
        {
            lua.Offer(ScriptInterface.Types);
            LoadLua("system");
            LoadLua("effect_function");
            lua.Call("Task_Initialize");
        }
        catch (LuaException mistake) { Log.Error($"The script system cannot start: {mistake.Message}"); }
        ScriptInterface.CreateWorkers();
        isLuaReady = true;
    }

    /// <summary>Returns the source of a script; null if there is none. The name can be written as "a.b", "a/b" or "a/b.lua".</summary>
    byte[]? LoadLuaCore(string name)
    {
        string path = name.Replace(".lua", "").Replace('.', '/');
        return scriptFiles.TryGetValue(Crc32.Of(path), out ulong file) ? ScriptFile.ReadSource(file) : null;
    }

    static EntryParameter ReadEntry(DataExchangeByteMemoryStream row)
    {
        return new(Text(), Text(), row.ReadU64(), Text(), Text(), Text(), Text(),
            row.ReadS32() switch { 0 => ScreenColor.NONE, 1 => ScreenColor.BLACK, _ => ScreenColor.WHITE },
            row.ReadS32() switch { 0 => ScreenType.TOP, 2 => ScreenType.DOUBLE, _ => ScreenType.UI_BACK });

        string Text() => row.ReadString(Encoding.ASCII);
    }
}
