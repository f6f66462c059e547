using Quorlane.Client.Assets;

namespace Quorlane.Client.Shell;

public sealed partial class GameSceneManager
{
    /// <summary>Real seconds: a pause of the game must not keep the player between two scenes.</summary>
    const float ClearingTime = 0.2f, LastReleaseTime = 6;

    Routine? change;

    void TakeUpChange()
    {
        if (m_eReqSceneType == MainSceneType.NONE || change is { IsDone: false } || restart is { IsDone: false }) return;
        change = Run(ChangeMainScene(m_eReqSceneType));
        m_eReqSceneType = MainSceneType.NONE;
    }

    async Routine ChangeMainScene(MainSceneType next)
    {
        if (m_eNowSceneType != MainSceneType.NONE)
        {
            await Scenes.Unload(NowMainSceneString);
            ClearResources();
            await Wait.RealSeconds(ClearingTime);
            Run(ReleaseOnceMore());
        }
        m_ePrevSceneType = m_eNowSceneType;
        m_eNowSceneType = next;
        await Scenes.Load(NowMainSceneString, beside: true);
    }

    /// <summary>Lets go of all that only the last scene needed.</summary>
    static void ClearResources()
    {
        if (ResourceCache.IsValid)
        {
            if (ResourceCache.IsExistBundle("uigacha")) ResourceCache.GetBundle("uigacha").ClearCache();
            ResourceCache.Instance.ClearRent();
            lunet.SceneObjectManager.Instance.AllDestroyObject();
            ResourceCache.ClearAllCache();
            ResourceCache.ReleaseAll(0);
        }
    }

    /// <summary>What the last scene still held while it ended.</summary>
    static async Routine ReleaseOnceMore()
    {
        await Wait.RealSeconds(LastReleaseTime);
        ResourceCache.ReleaseAll(0);
    }
}
