using Quorlane.Client.Dungeon;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Pictures a second.</summary>
    public static int GameFrameRate => 30;

    /// <summary>The screen of the run; none outside dungeons.</summary>
    public DungeonMain? dungeon { get; set; }

    /// <summary>What the game core shows of a run.</summary>
    public KorvoMainPanelViewData viewData_ { get; } = new();

    /// <summary>Reads what the game needs at hand.</summary>
    [Pending]
    public void Initialize() { }
}
