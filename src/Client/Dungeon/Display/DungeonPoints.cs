using Quorlane.Client.Ui.Motion;

namespace Quorlane.Client.Dungeon;

/// <summary>Shows points that the party can only get in some dungeons.</summary>
public sealed class DungeonPoints : Component
{
    int lastPoints;

    public Image Icon { get; set; } = null!;
    public CountNumber Number { get; set; } = null!;

    public void Show(bool isCounted, int points)
    {
        if (isCounted && !Object.Active) Number.InitValue(points);
        else if (isCounted && points != lastPoints) Number.Value = points;
        Object.Active = isCounted;
        lastPoints = points;
    }
}
