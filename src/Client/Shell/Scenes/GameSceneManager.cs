using Quorlane.Client.Native;

namespace Quorlane.Client.Shell;

/// <summary>Changes between the main scenes, such as the hub and the dungeon. Only one of them is open at a time.</summary>
public sealed partial class GameSceneManager : SingletonComponent<GameSceneManager>, IUpdate
{
    public enum MainSceneType { NONE, GROUND, DUNGEON, TEST, SCRIPT_TEST, FIGURE_TEST, DEBUG_MENU_TEST, CUTSCENE_TEST, DEBUG_JUMP }

    /// <summary>The scenes that run inside the game core.</summary>
    public enum NativeSceneType { NONE, TEST, DUNGEON, DUNGEON_AGING, DUNGEON_AGING_DEFAULT }

    static readonly Dictionary<MainSceneType, string> m_dicScene = new()
    {
        [MainSceneType.TEST] = "TestMain",
        [MainSceneType.SCRIPT_TEST] = "ScriptTestMain",
        [MainSceneType.DEBUG_MENU_TEST] = "DebugMenuTestMain",
        [MainSceneType.DEBUG_JUMP] = "DebugJumpMain",
        [MainSceneType.GROUND] = "GroundMain",
        [MainSceneType.DUNGEON] = "DungeonMain",
    };

    MainSceneType m_eNowSceneType, m_ePrevSceneType, m_eReqSceneType;
    NativeSceneType m_eNowNativeSceneType, m_eReqNativeSceneType;

    public MainSceneType NowMainSceneType => m_eNowSceneType;
    public MainSceneType PrevMainSceneType => m_ePrevSceneType;
    public string NowMainSceneString => m_dicScene[m_eNowSceneType];

    /// <summary>Whether the game core wants the user interface of the dungeon to be visible.</summary>
    public bool IsNativeUIDisp { get; private set; } = true;
    public void SetNativeUIDisp(bool bDisp) => IsNativeUIDisp = bDisp;

    public static void Startup() => CreateInstance(true);
    public static void Shutdown() => DeleteInstance(destroy: false);

    public void ExecuteChangeMainScene(MainSceneType eSceneType) => m_eReqSceneType = eSceneType;

    /// <summary>Opens the main scene with this name. Does nothing if there is no such scene.</summary>
    public void ExecuteDebugChangeMainScene(string sceneName)
    {
        foreach (var (type, name) in m_dicScene)
            if (name == sceneName) ExecuteChangeMainScene(type);
    }

    /// <summary>Whether another main scene was requested and is not open yet.</summary>
    public bool IsChanging => m_eReqSceneType != MainSceneType.NONE || change is { IsDone: false };

    /// <summary>Waits until the change to the requested main scene has begun, but not until it has finished.</summary>
    public async Routine WaitChangeMainScene()
    {
        while (m_eReqSceneType != MainSceneType.NONE) await Wait.NextFrame;
    }

    public void ExecuteNativeScene(NativeSceneType sceneType)
    {
        DebugSystem.EngineAssert(sceneType == NativeSceneType.TEST || Bind.MainFiber_IsSceneChangeIdle(), "The game core is not ready for another scene.");
        m_eReqNativeSceneType = sceneType;
    }

    public async Routine WaitNativeScene()
    {
        while (Bind.MainFiber_IsSceneChangeIdle()) await Wait.NextFrame;
    }

    public bool IsNativeSceneEnd() => Bind.MainFiber_IsSceneEnd();
    public int GetNativeTestSceneResultValue() => Bind.MainFiber_GetResultTestScene();

    /// <summary>Returns the game core's result code for the end of the last run.</summary>
    public int GetNativeDungeonSceneResultValue() => Bind.MainFiber_GetResultDungeonScene();
    public void ClearNativeDungeonSceneResultParameter() => Bind.MainFiber_ClearDungeonResultParameter();

    public void Update()
    {
        BeginRequestedChange();
        if (m_eReqNativeSceneType != NativeSceneType.NONE && Bind.MainFiber_IsStartedFiber()) StartNativeScene();
    }

    void StartNativeScene()
    {
        m_eNowNativeSceneType = m_eReqNativeSceneType;
        m_eReqNativeSceneType = NativeSceneType.NONE;
        Bind.MainFiber_ClearSceneEnd();
        if (m_eNowNativeSceneType == NativeSceneType.DUNGEON) Bind.MainFiber_GotoDungenonScene();
        else DebugSystem.PrintError($"cannot go to {m_eNowNativeSceneType} scene in production mode");
    }
}
