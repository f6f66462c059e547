using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// The parts of the player's data. Saved data refers to rows of tables by their codes, which stay the same when rows are added.

/// <summary>A character of the player.</summary>
sealed record OwnedCharacter : IOwned
{
    public int Id { get; set; }
    public string Code { get; set; } = "";
    public int Experience { get; set; }
    /// <summary>The ids of the worn items: weapon, armour and ring; 0 for an empty place.</summary>
    public int[] Gear { get; set; } = new int[Const.GameData.ItemEquipMax];
    public bool IsLocked { get; set; }
    /// <summary>How often the character has broken its limit. Each time it gained one star.</summary>
    public int Breaks { get; set; }
    /// <summary>The rank that the character has gained by fusion with others.</summary>
    public int Rank { get; set; }
    /// <summary>When the character leaves the hospital, in Unix seconds; 0 if it is not there.</summary>
    public int HospitalUntil { get; set; }
}

/// <summary>An item of the player.</summary>
sealed record OwnedItem : IOwned
{
    public const int FirstLimit = 5;

    public int Id { get; set; }
    public string Code { get; set; } = "";
    /// <summary>How far a crystal has grown; 1 for all other items.</summary>
    public int Count { get; set; } = 1;
    public int Level { get; set; } = 1;
    /// <summary>The highest level that the item can reach at present.</summary>
    public int Limit { get; set; } = FirstLimit;
    /// <summary>The code of the terrain that the player chose when he awakened the item; empty if it has not awakened.</summary>
    public string AwakeTerrain { get; set; } = "";
    /// <summary>The code of the skill that the item has gained by awakening; empty if it has not awakened.</summary>
    public string AwakeSkill { get; set; } = "";
    public bool IsLocked { get; set; }
    /// <summary>Whether the item was found in a dungeon and the player has not looked at it yet.</summary>
    public bool IsTakenOut { get; set; }
}

/// <summary>A timed mission: a party is away for some time, and then brings items home. The same seed always brings the same items.</summary>
/// <param name="Date">The date of the departure, as the client has sent it.</param>
/// <param name="Worth">How many items the party finds at random, without boosts.</param>
/// <param name="MoreFinds">By how many percent boosts increase the number of items.</param>
/// <param name="MoneyRate">The money in percent of the usual amount.</param>
/// <param name="MoreTreasure">By how many percent boosts increase the chance for the treasure of the boss.</param>
sealed record Dispatch(int Date, int Area, int Time, ulong Seed, int Worth, int MoreFinds, int MoreTreasure, int MoneyRate);

sealed class PlayerParty
{
    /// <summary>The highest number of members. A helper comes in addition.</summary>
    public const int MaxMembers = 3;

    /// <summary>The ids of the members; 0 for an empty place.</summary>
    public int[] Members { get; set; } = new int[MaxMembers];
    public Const.PartyUnitPlayingStatus Status { get; set; } = Const.PartyUnitPlayingStatus.OnGround;
    public string Dungeon { get; set; } = "";
    public int Floor { get; set; }
    /// <summary>The floor of the portal through which the party has entered the dungeon; 0 if it used the entrance.</summary>
    public int PortalFloor { get; set; }
    /// <summary>The helper, a character that another player lends for one run; null if the party has none.</summary>
    public Adventurer? Helper { get; set; }
    /// <summary>The items that the party takes along. They still belong to the player. Used and lost items are removed after the run.</summary>
    public List<PackedItem> Bag { get; set; } = [];
    /// <summary>The party's timed mission; null if it has none.</summary>
    public Dispatch? Dispatch { get; set; }

    [System.Text.Json.Serialization.JsonIgnore] public bool IsAway => Status != Const.PartyUnitPlayingStatus.OnGround;
    /// <summary>Whether the run of the party is paused, or the party has fallen and waits for rescue.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsResting =>
        Status is Const.PartyUnitPlayingStatus.SuspendPlay or Const.PartyUnitPlayingStatus.SuspendResq or Const.PartyUnitPlayingStatus.Request;
    /// <summary>Whether this party is in the run that is open now, or that was open when the program ended.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsInDungeon => Status is Const.PartyUnitPlayingStatus.InDungeonPlay or Const.PartyUnitPlayingStatus.InDungeonResq;
}

sealed class PlayerParties
{
    public PlayerParty[] All { get; set; } = ABS_UTIL.NewArray<PlayerParty>(Const.GameData.UnitMax);
    /// <summary>The index of the party that the player has chosen last.</summary>
    public int Last { get; set; }
    /// <summary>The id of the character that the player lends to others; 0 if the player has not chosen one.</summary>
    public int Lent { get; set; }
    /// <summary>How often each guest, a character that the game itself lends, has helped the player, by the guest's code.</summary>
    public Dictionary<string, GuestUse> Guests { get; set; } = [];
    /// <summary>The last id that was given to a run for the play log. An id is also used up if the party does not leave after all.</summary>
    public int LastRun { get; set; }

    /// <summary>Returns whether another party waits for rescue. Only one party at a time can call for help.</summary>
    public bool IsOtherWaiting(PlayerParty party) => All.Any(other => other != party && other.Status == Const.PartyUnitPlayingStatus.Request);
}

/// <param name="Time">The time of the last help, in Unix seconds.</param>
sealed record GuestUse(int Count, int Time);

/// <summary>An item that is packed for the next run.</summary>
/// <param name="IsKept">Whether companions must not use this item on their own. The player still can.</param>
sealed record PackedItem(int Id, string Code, bool IsKept);

sealed class PlayerBags
{
    public List<PackedItem>[] All { get; set; } = ABS_UTIL.NewArray<List<PackedItem>>(Const.GameData.ItemBagSetMax);
}

/// <summary>A gift that the server must add to the player's account, see <see cref="KorvoBrennikGiftItem"/>.</summary>
sealed record ServerGift(BrennikGift.Type Type, uint Value);

/// <summary>The player's amounts, such as money, and what he can earn only once, such as titles.</summary>
sealed class PlayerPurse
{
    /// <summary>Money, junk points and other currencies. <see cref="MoneySlot"/> has the indexes.</summary>
    public int[] Money { get; set; } = new int[Const.GameData.MoneySlotMax];
    /// <summary>The points that the player has earned in each area with an event, by the code of the area.</summary>
    public Dictionary<string, int> EventPoints { get; set; } = [];
    /// <summary>The event points that the player has already spent on lottery draws, by the code of the area. The server reports them.</summary>
    public Dictionary<string, int> DrawnPoints { get; set; } = [];
    /// <summary>How many pieces of each material the player has, by the material's code. Materials take up no room in the warehouse.</summary>
    public Dictionary<string, int> Materials { get; set; } = [];
    /// <summary>The points that the player has collected to discover a dungeon that he can share with friends.</summary>
    public int FriendDungeonPoints { get; set; }
    /// <summary>Gifts that the server has not added to the player's account yet.</summary>
    public List<ServerGift> Gifts { get; set; } = [];
    public uint LastGift { get; set; }
    public int Experience { get; set; }
    public HashSet<string> Recipes { get; set; } = [];
    /// <summary>The codes of recipes that the player has not looked at yet.</summary>
    public HashSet<string> NewRecipes { get; set; } = [];
    public HashSet<string> Titles { get; set; } = [];
    public string Title { get; set; } = "";
    /// <summary>How many more characters the player can have than at the beginning, because he has extended the limit.</summary>
    public int MoreCharacters { get; set; }
    /// <summary>How many more items the player can store than at the beginning, because he has extended the warehouse.</summary>
    public int MoreItems { get; set; }
    /// <summary>The first id to try for the next new item or character.</summary>
    public int NextId { get; set; } = 1;
}

/// <summary>The player's results in one dungeon.</summary>
sealed class DungeonRecord
{
    public int Clears { get; set; }
    public bool WasEntered { get; set; }
    /// <summary>The highest floor that a party of the player has completed.</summary>
    public int FloorsPassed { get; set; }
    /// <summary>The floor on which the player's portal is open; 0 if there is none.</summary>
    public int PortalFloor { get; set; }
    /// <summary>The seed of the run in which the portal was opened.</summary>
    public int PortalSeed { get; set; }
    /// <summary>Other numbers about the dungeon, such as the high score. <see cref="KorvoConst.ModifyDungeonBookStateMethod"/> has the indexes.</summary>
    public int[] Notes { get; set; } = new int[KorvoConst.ModifyDungeonBookStateMethod.ViewDialogFlag + 1];

    /// <summary>Returns whether the player has reached this floor, because one of his parties has completed the floor before it.</summary>
    public bool IsReached(int floor) => floor <= FloorsPassed + 1;

    /// <summary>Saves a number in <see cref="Notes"/>, such as a score, if it is higher than the saved one.</summary>
    /// <param name="note">The index of the number.</param>
    public void NoteBest(int note, int number) => Notes[note] = Math.Max(Notes[note], number);
}

sealed class PlayerProgress
{
    public Dictionary<string, DungeonRecord> Dungeons { get; set; } = [];
    /// <summary>One number for each area, by the code of the area. Only the client knows what it means.</summary>
    public Dictionary<string, int> Areas { get; set; } = [];
    /// <summary>For each class, by its key, the learnt nodes of its skill tree as bit flags.</summary>
    public uint[] ClassLevels { get; set; } = new uint[KorvoClassLevelParameter.MC];

    /// <summary>Returns the player's record of a dungeon. Creates one if the player has never been there.</summary>
    public DungeonRecord RecordOf(string dungeon) =>
        Dungeons.TryGetValue(dungeon, out var record) ? record : Dungeons[dungeon] = new();

    public bool HasCleared(dg.dungeon.DataInfo dungeon) => Dungeons.GetValueOrDefault(ClientKeys.StoryCodeOf((int)dungeon.Index)!)?.Clears > 0;
}

/// <summary>The discovered pages of the picture books, by their codes. A page has the value true until the player looks at it.</summary>
sealed class PlayerBooks
{
    public const int MaxDefeats = 9999;

    public Dictionary<string, bool> Characters { get; set; } = [];
    public Dictionary<string, bool> Monsters { get; set; } = [];
    /// <summary>How often the player has defeated each monster, by its code.</summary>
    public Dictionary<string, int> Defeats { get; set; } = [];
    public Dictionary<string, bool> Items { get; set; } = [];
}
