using Quorlane.Client.Features.Dispatch;

namespace Quorlane.Client.Hub;

/// <summary>The button over the sign of an area on the map. It shows how far the player has come in the area.</summary>
public sealed class WorldMapAreaButton : Component
{
    const int Later = 0, Closed = 1, New = 2, Opened = 3, Cleared = 4, Completed = 5;

    public Label AreaName { get; set; } = null!;
    public Label AreaNumberText { get; set; } = null!;

    /// <summary>One object for each state of the area: not started yet, closed, new, open, cleared, and completed with all stars.</summary>
    public SceneObject[] StatObjects { get; set; } = [];
    public SceneObject BoostEventMark { get; set; } = null!;
    public SceneObject HelpMark { get; set; } = null!;
    public Image HelpImage { get; set; } = null!;
    public SceneObject HelpImagePortal { get; set; } = null!;
    public SceneObject SubScenarioMark { get; set; } = null!;
    public ErrandTime ErrandTime { get; set; } = null!;

    [NotAuthored] public world.area.DataInfo Area { get; private set; } = new();
    [NotAuthored] public Action? OnClickButton { get; set; }

    public void OnClick() => OnClickButton?.Invoke();

    /// <param name="difficulty">0 for normal, 1 for hard, 2 for very hard.</param>
    public void Redraw(world.area.DataInfo area, int difficulty, bool hasRescue, bool hasPortal)
    {
        Area = area;
        AreaName.Text = area.Name;
        int numberInStory = area.FillNumber;
        AreaNumberText.Text = $"{numberInStory}";
        // There is one object for each state of an area, such as closed or cleared.
        int state = StateOf(area, difficulty);
        for (int i = 0; i < StatObjects.Length; i++) StatObjects[i].Active = i == state;
        bool isOpen = state >= New;
        BoostEventMark.Active = isOpen && GroundMapMain.HasBoost(area);
        ShowHelpMark(hasRescue, hasPortal);
        // Mark an open area that the player has to clear before he can enter a certain other dungeon.
        bool unlocksOtherDungeon = UnlocksOtherDungeon(area, dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL + difficulty);
        SubScenarioMark.Active = isOpen && !hasRescue && unlocksOtherDungeon;
    }

    void ShowHelpMark(bool hasRescue, bool hasPortal)
    {
        HelpMark.Active = hasRescue || hasPortal;
        HelpImage.Object.Active = hasRescue;
        HelpImagePortal.Active = !hasRescue && hasPortal;
        HelpImage.Sprite = GroundMapMain.OwnRescueIcon;
    }

    /// <summary>Returns whether clearing this area at this difficulty unlocks a dungeon that the player has not cleared yet.</summary>
    static bool UnlocksOtherDungeon(world.area.DataInfo area, dg.dungeon.DifficultyMode difficulty) =>
        GameData.Instance.GetJCostSummary().Any(condition => condition.TargetArea == area.AreaIndex && condition.TargetDifficulty == difficulty
            && !GameData.Instance.GetDungeonDataInfo(condition.DungeonIndex).IsCleared());

    /// <param name="party">The index of the party that is on an errand in the area; null for none.</param>
    public void ShowErrand(int? party)
    {
        ErrandTime.Object.Parent!.Active = party != null;
        if (party is { } away) ErrandTime.Show(away);
    }

    static int StateOf(world.area.DataInfo area, int difficulty)
    {
        if (!area.IsStarted) return Later;
        var mode = dg.dungeon.DifficultyMode.DIFFICULTY_MODE_NORMAL + difficulty;
        // A new area looks closed until the map has shown how it opens.
        bool waitsForOpening = area.CloseForOpenEffect;
        if (waitsForOpening || !area.GetOpenedByDifficulty(mode)) return Closed;
        return area.GetStateByDifficulty(mode) switch
        {
            world.area.AreaState.New => New,
            world.area.AreaState.Opened => Opened,
            world.area.AreaState.Completed => Completed,
            _ => Cleared,
        };
    }
}
