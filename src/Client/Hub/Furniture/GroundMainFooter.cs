using Quorlane.Client.Features.Tutorial;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>The tabs at the bottom of the maps: the city, the areas of today's events, the requests for rescue, and the tower.</summary>
public sealed class GroundMainFooter : Component
{
    /// <summary>The kinds of footers. Map has tabs for choosing a dungeon, and Dispatch for choosing the place of an errand.</summary>
    public enum FooterType { None, Map, Shop, Dispatch }

    internal const int RescueTab = 2;
    const int MapTab = 0, TowerTab = 3;

    /// <param name="NeededToOpen">The feature that the player must unlock before the tab opens its screen.</param>
    /// <param name="NeededToSee">
    /// The feature that the player must unlock to see the tab. Lessons find the tab by its <see cref="GuideMaskMarker"/>, which has the feature's name.
    /// </param>
    sealed record Target(string Frame, UiUnlock NeededToOpen = UiUnlock.None, UiUnlock NeededToSee = UiUnlock.None);

    static readonly Target[] mapTargets =
    [
        new("menu/MapMain"),
        new("menu/MapEventArea?IsWorldMap=True", UiUnlock.DungeonEvent, UiUnlock.DungeonEvent),
        new("menu/MapRescueList", UiUnlock.Rescue, UiUnlock.Rescue),
        new("menu/MapBabelArea", UiUnlock.Rescue, UiUnlock.DungeonBabel),
    ];

    static readonly Target[] dispatchTargets =
    [
        new("menu/MapMain?Mode=Dispatch"),
        new("menu/MapEventArea?Mode=Dispatch?IsWorldMap=False", UiUnlock.DungeonEvent),
        new("menu/MapRescueList?Mode=Dispatch", UiUnlock.Rescue),
    ];

    Target[] targets = [];
    int shownTab;

    public SceneObject FooterBar { get; set; } = null!;
    public CommonTab TabMenu { get; set; } = null!;

    public void SetType(FrameOption opt)
    {
        targets = opt.FooterType switch { FooterType.Map => mapTargets, FooterType.Dispatch => dispatchTargets, _ => [] };
        FooterBar.Active = targets.Length > 0;
        if (targets.Length == 0) return;
        shownTab = opt.FooterTabNum;
        TabMenu.SetTabNumber(shownTab);
        SetDifficulty(CommonTab.Difficulty.NORMAL);
        TabMenu.SetTabVisible(RescueTab, opt.FooterType == FooterType.Map);
        // Show the tab of the tower only after the story has mentioned the tower.
        TabMenu.SetTabVisible(TowerTab, opt.FooterType == FooterType.Map && GameData.Instance.ReadBabelDramaEnable() > 0);
        // The footer for errands has the same tabs as that of the map, so the same features unlock them.
        for (int tab = 0; tab < mapTargets.Length; tab++) HideUntilUnlocked(tab);
    }

    public void SetMapMenu(int state) => TabMenu.SetTabNumber(state);

    /// <summary>Colours the strip behind the tabs, to show how difficult the map is.</summary>
    public void SetDifficulty(CommonTab.Difficulty difficulty) => TabMenu.SetDifficulty(difficulty);

    public void OnTabClick(int tab)
    {
        // The tab of the tower has no screen while the player chooses the place of an errand, because there are no errands in the tower.
        bool hasScreen = tab < targets.Length;
        if (!hasScreen)
        {
            TabMenu.SetTabNumber(shownTab);
            return;
        }
        var target = targets[tab];
        bool isUnlocked = target.NeededToOpen == UiUnlock.None || GameOption.Instance.GetUiUnlock(target.NeededToOpen);
        if (isUnlocked) GroundMain.SetFrame(target.Frame, new FrameOption { NoFade = true, ClearHistory = true });
        // Select the tab of the map instead, because the map is always unlocked.
        else TabMenu.SetTabNumber(MapTab);
    }

    /// <summary>Hides a tab until the player has unlocked its feature.</summary>
    void HideUntilUnlocked(int tab)
    {
        var feature = mapTargets[tab].NeededToSee;
        // tabDisableObject contains the buttons that are visible while their tabs are not selected.
        var tabObject = TabMenu.impl!.tabDisableObject[tab].Object;
        bool isAlreadyMarked = tabObject.Get<GuideMaskMarker>() != null;
        if (feature == UiUnlock.None || isAlreadyMarked) return;
        // A GuideMaskMarker hides its object until the feature is unlocked. Lessons find the object by the name of the marker.
        var marker = tabObject.Add<GuideMaskMarker>();
        marker.Unlock = feature;
        marker.MarkerName = $"{feature}";
        marker.Lock();
    }
}
