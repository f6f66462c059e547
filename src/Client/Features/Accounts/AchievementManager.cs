using Quorlane.Client.Boot;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_BOOTSTRAP;

namespace Quorlane.Client.Features.Accounts;

/// <summary>Keeps the unlocked achievements in the settings of this device. They stay when the player changes to another account.</summary>
public sealed class AchievementManager : Singleton<AchievementManager>
{
    const string Key = "Achievements";

    readonly List<string> unlocked = [];

    /// <summary>The names of the areas for which an achievement is unlocked.</summary>
    public IReadOnlyList<string> Unlocked => unlocked;

    public void Init()
    {
        unlocked.Clear();
        unlocked.AddRange(KeyValueStore.Shared.GetString(Key).Split('\n', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>Saves a new achievement and shows a notification, unless the achievement is already unlocked.</summary>
    /// <param name="name">The name of the cleared area.</param>
    public void Unlock(string name)
    {
        if (unlocked.Contains(name)) return;
        unlocked.Add(name);
        KeyValueStore.Shared.Set(Key, string.Join('\n', unlocked));
        KeyValueStore.Shared.Save();
        NotificationWindow.Current?.ShowMessage(Words.Of(ACHIEVEMENTS__NEW, ("name", name)));
    }

    public void ShowAchievements()
    {
        string list = Words.Of(ACHIEVEMENTS__LIST);
        if (unlocked.Count == 0) UiaData.Instance._Dialog(Words.Of(ACHIEVEMENTS__NONE));
        else if (UiaData.IsBootstrap) BootstrapAchievementDialog.Open(list);
        else CommonDialog.Open(new() { PrefabName = "System/Achievements" }, list);
    }
}
