using Quorlane.Client.Features.Tutorial;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>The tabs at the bottom of the maps: the city, the areas of today's events, the requests for rescue, and the tower.</summary>
public sealed class GroundMainFooter : Component
{
    /// <summary>The sets of tabs. Only the maps have tabs, both for runs and for choosing the place of an errand.</summary>
    public enum FooterType { None, Map, Shop, Dispatch }

    const int RescueTab = 2, TowerTab = 3;

    /// <param name="Unlock">The feature that the player must have unlocked before the tab opens its screen.</param>
    /// <param name="Mark">
    /// The feature that the player must have unlocked before the tab becomes visible. The tutorial finds the tab by the name of this feature.
    /// </param>
    sealed record Target(string Frame, UiUnlock Unlock = UiUnlock.None, UiUnlock Mark = UiUnlock.None);

    static readonly Target[] map =
    [
        new("menu/MapMain"),
        new("menu/MapEventArea?IsWorldMap=True", UiUnlock.DungeonEvent, UiUnlock.DungeonEvent),
        new("menu/MapRescueList", UiUnlock.Rescue, UiUnlock.Rescue),
        new("menu/MapBabelArea", UiUnlock.Rescue, UiUnlock.DungeonBabel),
    ];

    static readonly Target[] dispatch =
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
        targets = opt.FooterType switch { FooterType.Map => map, FooterType.Dispatch => dispatch, _ => [] };
        FooterBar.Active = targets.Length > 0;
        if (targets.Length == 0) return;
        TabMenu.SetTabNumber(shownTab = opt.FooterTabNum);
        SetDifficulty(CommonTab.Difficulty.NORMAL);
        TabMenu.SetTabVisible(RescueTab, opt.FooterType == FooterType.Map);
        // Show the tower only after the story has mentioned it, also to players who skip the lessons.
        TabMenu.SetTabVisible(TowerTab, opt.FooterType == FooterType.Map && GameData.Instance.ReadBabelDramaEnable() > 0);
        for (int i = 0; i < map.Length; i++) Mark(i);
    }

    public void SetMapMenu(int state) => TabMenu.SetTabNumber(state);

    /// <summary>Colours the strip behind the tabs, to show how difficult the map is.</summary>
    public void SetDifficulty(CommonTab.Difficulty difficulty) => TabMenu.SetDifficulty(difficulty);

    public void OnTabClick(int i)
    {
        // Stay on the current tab if it has no target. Errands cannot lead to the tower.
        if (i >= targets.Length) TabMenu.SetTabNumber(shownTab);
        else if (targets[i].Unlock != UiUnlock.None && !GameOption.Instance.GetUiUnlock(targets[i].Unlock)) TabMenu.SetTabNumber(0);
        else GroundMain.SetFrame(targets[i].Frame, new FrameOption { NoFade = true, ClearHistory = true });
    }

    /// <summary>Hides a tab until the player has unlocked its feature.</summary>
    void Mark(int i)
    {
        var tab = TabMenu.impl!.tabDisableObject[i].Object;
        if (map[i].Mark == UiUnlock.None || tab.Get<GuideMaskMarker>() != null) return;
        var marker = tab.Add<GuideMaskMarker>();
        marker.Unlock = map[i].Mark;
        marker.MarkerName = $"{map[i].Mark}";
        marker.Lock();
    }
}
