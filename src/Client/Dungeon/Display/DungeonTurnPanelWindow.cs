namespace Quorlane.Client.Dungeon;

/// <summary>A row of faces that shows who acts next. It is visible while the player gives orders to all members of the party.</summary>
public sealed class DungeonTurnPanelWindow : Component
{
    /// <summary>The number of faces that are visible at once. The others change their places without an animation.</summary>
    const int VisiblePanels = 7;
    const float PanelDistance = 68, MoveTime = 0.2f;

    readonly List<DungeonTurnPanel> panels_ = [], unusedPanels = [];

    public SceneObject objWindow_ { get; set; } = null!;
    public SceneObject panelRoot_ { get; set; } = null!;
    /// <summary>The template for the panels in the row. Each panel shows the face of a being.</summary>
    public DungeonTurnPanel basePanel_ { get; set; } = null!;

    /// <summary>Shows the present order of turns. Beings that were in the order before keep their panels, which move to the new places.</summary>
    public void UpdateTurnPanel()
    {
        var view = GameData.Instance.viewData_;
        unusedPanels.AddRange(panels_);
        panels_.Clear();
        bool givesOrdersToAll = view.leaderChangeEnableMode == KorvoConst.LeaderChangeEnableMode.ScrambleMove;
        if (givesOrdersToAll) AddPanels(view);
        foreach (var unused in unusedPanels) unused.Object.Active = false;
        objWindow_.Active = panels_.Count > 0;
        panelRoot_.Rect!.Size = panelRoot_.Rect.Size with { X = panels_.Count * PanelDistance };
        foreach (var (index, panel) in panels_.Index()) MoveToPlace(panel, index);
    }

    void AddPanels(KorvoMainPanelViewData view)
    {
        for (int i = 0; i < KorvoMainPanelViewData.TPL; i++)
            if (view.turnPanelXID[i] != 0) panels_.Add(GetOrCreatePanel(speciesData: view.turnPanelData[i], view.turnPanelXID[i]));
    }

    static void MoveToPlace(DungeonTurnPanel panel, int index)
    {
        float x = (index + 0.5f) * PanelDistance;
        panel.Object.StopTweens();
        // Only panels that were already in the row slide to their new place, and only if this place is visible.
        bool slides = panel.Object.Active && index < VisiblePanels;
        if (slides) panel.Object.MoveXTo(x, MoveTime);
        else if (panel.Object.Position.X != x) panel.Object.Position = panel.Object.Position with { X = x };
        panel.Object.Active = true;
        panel.IsNext = index == 0;
    }

    /// <summary>Destroys the unused panels. Called on each new floor, because most of these panels show beings of the previous floor.</summary>
    public void ClearTurnPanelCache()
    {
        foreach (var panel in unusedPanels) panel.Object.Destroy();
        unusedPanels.Clear();
    }

    DungeonTurnPanel GetOrCreatePanel(uint speciesData, uint xid)
    {
        if (unusedPanels.Find(cached => cached.Xid == xid) is { } panel)
        {
            unusedPanels.Remove(panel);
            // Update the face, because the being may have been turned into another species.
            if (panel.SpeciesData != speciesData) panel.Show(speciesData, xid);
            return panel;
        }
        panel = basePanel_.Object.Copy(panelRoot_).Get<DungeonTurnPanel>()!;
        panel.Show(speciesData, xid);
        return panel;
    }
}
