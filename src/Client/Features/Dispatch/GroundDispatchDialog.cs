/*
 * Fills the widgets for one party from its unit index and switches buttons according to the mode.
 * The party record leads to the dungeon, which gives the name and the terrain icon, while
 * ErrandTime keeps the remaining time current after Show has returned.
 */
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Dispatch;

/// <summary>The parts that all dialogs about an errand share: the party, the dungeon, the remaining time and the buttons.</summary>
public sealed class GroundDispatchDialog : Component
{
    public enum DialogMode { Confirm, Complete }

    public Label DungeonNameText { get; set; } = null!;
    public ErrandTime Time { get; set; } = null!;
    public Label TeamNameText { get; set; } = null!;
    public CharacterThumbnail[] MemberIcons { get; set; } = [];
    public SceneObject LeftButton { get; set; } = null!;
    public SceneObject CenterButton { get; set; } = null!;
    public SceneObject RightButton { get; set; } = null!;
    public SceneObject CloseButton { get; set; } = null!;
    public SceneObject TimeIcon { get; set; } = null!;
    public Image AreaIcon { get; set; } = null!;

    /// <summary>
    /// The index must belong to an existing party, because its record is used without a null check.
    /// CloseButton is left as it is in both modes.
    /// </summary>
    public void Show(int unitIndex, DialogMode mode)
    {
        var party = GameData.Instance.GetPartyUnit(unitIndex)!;
        var dungeon = GameData.Instance.GetDungeonDataInfo(party.DungeonIndex);
        GroundDispatchPreparation.ShowMembers(party, MemberIcons);
        TeamNameText.Text = GroundDispatchUtil.GetTeamName(unitIndex);
        DungeonNameText.Text = dungeon.Name;
        AreaIcon.Sprite = IconManager.GetTerrainIcon(dungeon.TerrainIndex);
        // Confirm shows the left and right buttons with the time icon; Complete shows only the
        // central button of these.
        LeftButton.Active = mode == DialogMode.Confirm;
        RightButton.Active = mode == DialogMode.Confirm;
        TimeIcon.Active = mode == DialogMode.Confirm;
        CenterButton.Active = mode == DialogMode.Complete;
        Time.Show(unitIndex);
    }
}
