using Quorlane.Client.Hub;

namespace Quorlane.Client.Dungeon;

/// <summary>Shows the name and the difficulty of a dungeon, and the number of a floor.</summary>
public sealed class ResultPlace : Component
{
    public Label DungeonName { get; set; } = null!;
    public Label Floor { get; set; } = null!;
    public DifficultyPlate Difficulty { get; set; } = null!;

    public void Show(dg.dungeon.DataInfo dungeon, int floor)
    {
        DungeonName.Text = dungeon.Name;
        Floor.Text = $"{floor}F";
        Difficulty.Show(dungeon.Difficulty, isOneOfSeveral: true);
    }
}
