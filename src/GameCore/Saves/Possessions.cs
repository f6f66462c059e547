using Quorlane.GameCore.Data;

namespace Quorlane.GameCore;

// What a player's data is made of. Everything is known by the codes of its tables, which stay when tables grow.

/// <summary>A character of the player.</summary>
sealed record OwnedCharacter : IOwned
{
    public int Id { get; set; }
    public string Code { get; set; } = "";
    public int Experience { get; set; }
    /// <summary>The numbers of what is worn: weapon, armour and ring; 0 for nothing.</summary>
    public int[] Gear { get; set; } = new int[Const.GameData.ItemEquipMax];
    public bool IsLocked { get; set; }
    /// <summary>How often its limits were broken, and how far others have taught it.</summary>
    public int Breaks { get; set; }
    public int Rank { get; set; }
    /// <summary>Unix seconds; 0 outside hospital.</summary>
    public int HospitalUntil { get; set; }
}

/// <summary>An item of the player.</summary>
sealed record OwnedItem : IOwned
{
    public const int FirstLimit = 5;

    public int Id { get; set; }
    public string Code { get; set; } = "";
    /// <summary>How far a crystal has grown; 1 for everything else.</summary>
    public int Count { get; set; } = 1;
    public int Level { get; set; } = 1;
    /// <summary>The level that it can reach.</summary>
    public int Limit { get; set; } = FirstLimit;
    /// <summary>The terrain to which it has awakened, if any.</summary>
    public string AwakeTerrain { get; set; } = "";
    /// <summary>The skill that it has gained thereby.</summary>
    public string AwakeSkill { get; set; } = "";
    public bool IsLocked { get; set; }
    /// <summary>It was found in a dungeon, and nobody has looked at it yet.</summary>
    public bool IsTakenOut { get; set; }
}

/// <summary>A party that is away by itself, since when, and how much it will bring. What it finds depends on the seed alone.</summary>
/// <param name="Date">With the area and the time of day it stands here as the client has told it.</param>
/// <param name="Worth">How many things it finds.</param>
/// <param name="MoreFinds">In percent more than usual, as the boss's treasure.</param>
/// <param name="MoneyRate">In percent of what is usual.</param>
sealed record Dispatch(int Date, int Area, int Time, ulong Seed, int Worth, int MoreFinds, int MoreTreasure, int MoneyRate);

sealed class PlayerParty
{
    /// <summary>Besides a helper.</summary>
    public const int MaxMembers = 3;

    /// <summary>By their numbers; 0 for nobody.</summary>
    public int[] Members { get; set; } = new int[MaxMembers];
    public Const.PartyUnitPlayingStatus Status { get; set; } = Const.PartyUnitPlayingStatus.OnGround;
    public string Dungeon { get; set; } = "";
    public int Floor { get; set; }
    /// <summary>The floor of the portal that it has closed behind itself; 0 when it came by none.</summary>
    public int PortalFloor { get; set; }
    /// <summary>Somebody else's character, who comes along for one run.</summary>
    public Adventurer? Helper { get; set; }
    /// <summary>What it takes along. The things stay the player's until the party has come home without them.</summary>
    public List<PackedItem> Bag { get; set; } = [];
    /// <summary>Only while it is away by itself.</summary>
    public Dispatch? Dispatch { get; set; }

    [System.Text.Json.Serialization.JsonIgnore] public bool IsAway => Status != Const.PartyUnitPlayingStatus.OnGround;
    /// <summary>Its run is put off, or waits for somebody to come.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsResting => Status is Const.PartyUnitPlayingStatus.SuspendPlay or Const.PartyUnitPlayingStatus.SuspendResq or Const.PartyUnitPlayingStatus.Request;
    /// <summary>The player is there with it, or was when the game was cut off.</summary>
    [System.Text.Json.Serialization.JsonIgnore]
    public bool IsInDungeon => Status is Const.PartyUnitPlayingStatus.InDungeonPlay or Const.PartyUnitPlayingStatus.InDungeonResq;
}

sealed class PlayerParties
{
    public PlayerParty[] All { get; set; } = ABS_UTIL.NewArray<PlayerParty>(Const.GameData.UnitMax);
    /// <summary>The one that went out last.</summary>
    public int Last { get; set; }
    /// <summary>The character that the player chose for others to borrow; 0 for none.</summary>
    public int Lent { get; set; }
    /// <summary>When each of the game's own guests has helped last, and how often on that day.</summary>
    public Dictionary<string, GuestUse> Guests { get; set; } = [];
    /// <summary>The number that the last run, or thought of one, has in the play log.</summary>
    public int LastRun { get; set; }

    /// <summary>Others can come to the rescue of one party at a time.</summary>
    public bool IsOtherWaiting(PlayerParty party) => All.Any(other => other != party && other.Status == Const.PartyUnitPlayingStatus.Request);
}

/// <param name="Time">Unix seconds.</param>
sealed record GuestUse(int Count, int Time);

/// <summary>Something to pack for the next run.</summary>
sealed record PackedItem(int Id, string Code, bool IsKept);

sealed class PlayerBags
{
    public List<PackedItem>[] All { get; set; } = ABS_UTIL.NewArray<List<PackedItem>>(Const.GameData.ItemBagSetMax);
}

/// <summary>See <see cref="KorvoBrennikGiftItem"/>.</summary>
sealed record ServerGift(BrennikGift.Type Type, uint Value);

/// <summary>What is only counted.</summary>
sealed class PlayerPurse
{
    /// <summary>Money, junk points and others, by their places.</summary>
    public int[] Money { get; set; } = new int[Const.GameData.MoneySlotMax];
    /// <summary>What was earned in the areas of events, and what the server has taken for draws.</summary>
    public Dictionary<string, int> EventPoints { get; set; } = [];
    public Dictionary<string, int> DrawnPoints { get; set; } = [];
    /// <summary>Materials and the like, which take no room in the warehouse.</summary>
    public Dictionary<string, int> Materials { get; set; } = [];
    /// <summary>The more of them, the sooner the player discovers a dungeon to share with friends.</summary>
    public int FriendDungeonPoints { get; set; }
    /// <summary>What the server is to give, until it has.</summary>
    public List<ServerGift> Gifts { get; set; } = [];
    public uint LastGift { get; set; }
    public int Experience { get; set; }
    public HashSet<string> Recipes { get; set; } = [];
    /// <summary>Those that the player has yet to look at.</summary>
    public HashSet<string> NewRecipes { get; set; } = [];
    public HashSet<string> Titles { get; set; } = [];
    public string Title { get; set; } = "";
    /// <summary>Room that has been added to the roster and the warehouse.</summary>
    public int MoreCharacters { get; set; }
    public int MoreItems { get; set; }
    /// <summary>The number that the next thing gets.</summary>
    public int NextId { get; set; } = 1;
}

/// <summary>How the player has fared in a dungeon.</summary>
sealed class DungeonRecord
{
    public int Clears { get; set; }
    public bool WasEntered { get; set; }
    /// <summary>The last floor that a party has left behind.</summary>
    public int FloorsPassed { get; set; }
    /// <summary>The floor of the open portal, and the seed of the run that has opened it.</summary>
    public int PortalFloor { get; set; }
    public int PortalSeed { get; set; }
    /// <summary>What runs and the client note, by <see cref="KorvoConst.ModifyDungeonBookStateMethod"/>.</summary>
    public int[] Notes { get; set; } = new int[KorvoConst.ModifyDungeonBookStateMethod.ViewDialogFlag + 1];

    /// <summary>Whether the player's own way has led there. Rescuers may begin beyond it.</summary>
    public bool IsReached(int floor) => floor <= FloorsPassed + 1;

    /// <summary>Notes a number if it is better than before.</summary>
    public void NoteBest(int note, int number) => Notes[note] = Math.Max(Notes[note], number);
}

sealed class PlayerProgress
{
    public Dictionary<string, DungeonRecord> Dungeons { get; set; } = [];
    /// <summary>A word that the client keeps for each area.</summary>
    public Dictionary<string, int> Areas { get; set; } = [];
    /// <summary>A bit for each learnt node, by class.</summary>
    public uint[] ClassLevels { get; set; } = new uint[KorvoClassLevelParameter.MC];

    /// <summary>A new one for a dungeon where the player has never been.</summary>
    public DungeonRecord RecordOf(string dungeon) =>
        Dungeons.TryGetValue(dungeon, out var record) ? record : Dungeons[dungeon] = new();

    public bool HasCleared(dg.dungeon.DataInfo dungeon) => Dungeons.GetValueOrDefault(ClientKeys.StoryCodeOf((int)dungeon.Index)!)?.Clears > 0;
}

/// <summary>What the picture books show, and whether the player has yet to look at it.</summary>
sealed class PlayerBooks
{
    public const int MaxDefeats = 9999;

    public Dictionary<string, bool> Characters { get; set; } = [];
    public Dictionary<string, bool> Monsters { get; set; } = [];
    /// <summary>How often the player has defeated each monster.</summary>
    public Dictionary<string, int> Defeats { get; set; } = [];
    public Dictionary<string, bool> Items { get; set; } = [];
}
