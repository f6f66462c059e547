using Quorlane.Client.Features.Tutorial;
using static Quorlane.Client.Shell.GameOption;

namespace Quorlane.Client.Hub;

/// <summary>The tabs below the maps: the city, the areas of the day, those who wait for rescue, and the tower.</summary>
public sealed class GroundMainFooter : Component
{
    /// <summary>Only the maps have one, and the choice of a place for an errand.</summary>
    public enum FooterType { None, Map, Shop, Dispatch }

    const int RescueTab = 2, TowerTab = 3;

    /// <param name="Unlock">What must be open to the player for a tap to lead there.</param>
    /// <param name="Mark">What must be open for the tab to be seen; the tutorial finds the tab by its name.</param>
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
        // Also whoever does without lessons hears of the tower in the story first.
        TabMenu.SetTabVisible(TowerTab, opt.FooterType == FooterType.Map && GameData.Instance.ReadBabelDramaEnable() > 0);
        for (int i = 0; i < map.Length; i++) Mark(i);
    }

    public void SetMapMenu(int state) => TabMenu.SetTabNumber(state);

    /// <summary>Harder maps have a coloured strip, which goes on below the main menu.</summary>
    public void SetDifficulty(CommonTab.Difficulty difficulty) => TabMenu.SetDifficulty(difficulty);

    public void OnTabClick(int i)
    {
        // No party is sent up the tower.
        if (i >= targets.Length) TabMenu.SetTabNumber(shownTab);
        else if (targets[i].Unlock != UiUnlock.None && !GameOption.Instance.GetUiUnlock(targets[i].Unlock)) TabMenu.SetTabNumber(0);
        else GroundMain.SetFrame(targets[i].Frame, new FrameOption { NoFade = true, ClearHistory = true });
    }

    /// <summary>A tab that is not open to the player yet cannot be seen.</summary>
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
