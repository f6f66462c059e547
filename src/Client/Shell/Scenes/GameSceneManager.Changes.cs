using Quorlane.Client.Assets;

namespace Quorlane.Client.Shell;

public sealed partial class GameSceneManager
{
    /// <summary>Seconds between closing one scene and opening the next, in real time, because the game may be paused.</summary>
    const float ClearingTime = 0.2f;
    /// <summary>Seconds until resources are released a second time. The first time, the closed scene may still have used some of them.</summary>
    const float LastReleaseTime = 6;

    Routine? change;

    void BeginRequestedChange()
    {
        bool isBusy = change is { IsDone: false } || restart is { IsDone: false };
        if (isBusy || m_eReqSceneType == MainSceneType.NONE) return;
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
            // The closing scene may still have used some resources, so release them again after some seconds.
            Run(ReleaseOnceMore());
        }
        m_ePrevSceneType = m_eNowSceneType;
        m_eNowSceneType = next;
        await Scenes.Load(NowMainSceneString, beside: true);
    }

    /// <summary>Releases all resources that only the closed scene needed.</summary>
    static void ClearResources()
    {
        if (!ResourceCache.IsValid) return;
        // Release the pictures for lotteries and for new characters.
        if (ResourceCache.IsExistBundle("uigacha")) ResourceCache.GetBundle("uigacha").ClearCache();
        // Destroy the unused copies in all pools.
        ResourceCache.Instance.ClearRent();
        // Destroy all objects of the 3D world. Then release the loaded files that nothing uses any more.
        lunet.SceneObjectManager.Instance.AllDestroyObject();
        ResourceCache.ClearAllCache();
        ResourceCache.ReleaseAll(forceDelay: 0);
    }

    /// <summary>Releases resources once more, because the closing scene may still have used some of them the first time.</summary>
    static async Routine ReleaseOnceMore()
    {
        await Wait.RealSeconds(LastReleaseTime);
        ResourceCache.ReleaseAll(forceDelay: 0);
    }
}
