using Quorlane.Client.Dungeon;

namespace Quorlane.Client;

// Values that screens leave for each other.
public sealed partial class GameData
{
    /// <summary>Whether screens open that are still under construction. The boot settings can turn it on.</summary>
    public static bool OpenUnderConstruction { get; set; }
    /// <summary>The switch "NoStaminaUse" of the boot settings. No code reads this value.</summary>
    public static bool DebugNoStaminaUse { get; set; }

    // The version of the program, which is sent to the game core.
    public static int SubversionRevision { get; set; }
    public static string BuildNumber { get; set; } = "";

    /// <summary>The frame rate that the game should have, in frames per second.</summary>
    public static int GameFrameRate { get; set; } = 30;

    /// <summary>The run screen; null outside dungeons.</summary>
    public DungeonMain? dungeon { get; set; }

    /// <summary>The character that leads the party on the home screen; null while no party is shown there.</summary>
    public PartyStatus? SchoolTopLeadStatus { get; set; }

    /// <summary>The path of the screen that opens next time the player enters the hub; empty for the usual one.</summary>
    public string InitialFrame { get; set; } = "";
    public void SetInitialFrame(string url) => InitialFrame = url;

    /// <summary>Set to true when the home screen opens, and when the player's characters change. So far, nothing depends on this flag.</summary>
    public bool IsHomeIn { get; set; }
    public void BeUpdateLeftPanelInformationDetail() => IsHomeIn = true;

    public bool IsTutorial { get; set; }
    public bool IsTutorialFlag { get; set; }
    public bool TutorialNextHookFlag { get; set; }
    public string TutorialSetFrameLast { get; set; } = "";

    /// <summary>The ids of the characters that the player has selected, for example to sell them. Leaves out locked and busy ones.</summary>
    public List<int> CharcterMultiSelectList
    {
        get
        {
            field.RemoveAll(id => !CanBeGivenAway(id));
            return field;
        }
        set;
    } = [];

    public bool IsItemListResetFlag { get; set; }
    public bool IsItemSellFlag { get; set; }
    public Item? craftTargetItem_ { get; set; }
    public List<Item> craftItems_ { get; } = [];

    /// <summary>Whether the player was sent back from an area that the main story has not opened. No code reads this value.</summary>
    public bool closed_dungeon_scenario_ { get; set; }
}
