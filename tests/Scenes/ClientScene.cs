using Quorlane.Client;
using Quorlane.Client.Assets;
using Quorlane.Client.Hub;
using Quorlane.Client.Sound;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Scenes;

/// <summary>A scene of something that needs the game's managers. They are made anew for each scene.</summary>
public abstract class ClientScene : TestScene
{
    /// <summary>What the game's start has loaded before any screen opens.</summary>
    static readonly string[] residentBundles = ["ui", "icon", "menu", "shader", "system"];

    protected override void Open() => StartManagers();

    public static void StartManagers()
    {
        GameData.DeleteInstance();
        GameData.CreateInstance();
        ResourceCache.CreateInstance(true);
        foreach (string bundle in residentBundles.Intersect(Bundles.Available))
            ResourceCache.AddLoadedResource(new ResourceCache.AssetBundleResource(bundle, Bundles.Load(bundle)));
        SoundSystem.CreateInstance(true);
        CommonDialog.CreateInstance(true);
        ScreenLocker.CreateInstance(true);
        NotificationWindow.CreateInstance(true);
    }
}
