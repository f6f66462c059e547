using Quorlane.Client.Dungeon;

namespace Quorlane.Client;

// What screens leave for each other. Nothing here follows a rule.
public sealed partial class GameData
{
    /// <summary>Switches of the boot settings.</summary>
    public static bool OpenUnderConstruction { get; set; }
    public static bool DebugNoStaminaUse { get; set; }

    /// <summary>From the package, for the game core to note.</summary>
    public static int SubversionRevision { get; set; }
    public static string BuildNumber { get; set; } = "";

    /// <summary>Pictures a second.</summary>
    public static int GameFrameRate { get; set; } = 30;

    /// <summary>The screen of the run; none outside dungeons.</summary>
    public DungeonMain? dungeon { get; set; }

    /// <summary>The character that leads on the home screen.</summary>
    public PartyStatus? SchoolTopLeadStatus { get; set; }

    /// <summary>The screen that the hub begins with next time.</summary>
    public string InitialFrame { get; set; } = "";
    public void SetInitialFrame(string url) => InitialFrame = url;

    /// <summary>A change of characters has yet to show on the home screen.</summary>
    public bool IsHomeIn { get; set; }
    public void BeUpdateLeftPanelInformationDetail() => IsHomeIn = true;

    public bool IsTutorial { get; set; }
    public bool IsTutorialFlag { get; set; }
    public bool TutorialNextHookFlag { get; set; }
    public string TutorialSetFrameLast { get; set; } = "";

    /// <summary>The characters that the player has marked in a list, as far as they can still leave.</summary>
    public List<int> CharcterMultiSelectList
    {
        get
        {
            field.RemoveAll(id => !CanLeave(id));
            return field;
        }
        set;
    } = [];

    public bool IsItemListResetFlag { get; set; }
    public bool IsItemSellFlag { get; set; }
    public Item? craftTargetItem_ { get; set; }
    public List<Item> craftItems_ { get; } = [];

    /// <summary>The player was sent back from a closed dungeon.</summary>
    public bool closed_dungeon_scenario_ { get; set; }
}
