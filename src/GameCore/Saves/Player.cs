using Quorlane.GameCore.Data;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;

namespace Quorlane.GameCore;

/// <summary>The indexes in <see cref="PlayerPurse.Money"/>.</summary>
enum MoneySlot { Money = 0, Junk = 1, Restructure = 19 }

/// <summary>Everything that the player owns and has done.</summary>
sealed class Player(SaveData save, Section<PlayerOptions> options)
{
    const string Junk = "ELEMENT_GARAKUTA", SupportPoint = "RECONSTRUCTION_POINT", Banknote = "BANKNOTE_1";
    public const int MaxMoney = 999_999_999, MaxMaterials = 9999;
    const int FirstRoomForItems = 300;

    readonly Section<PlayerPurse> purse = save.Add<PlayerPurse>("moneystorage");
    readonly Section<PlayerParties> parties = save.Add<PlayerParties>("partyunit");
    readonly Section<PlayerBags> bags = save.Add<PlayerBags>("itembagset");
    readonly Section<PlayerProgress> progress = save.Add<PlayerProgress>("dungeonbook");
    readonly Section<PlayerBooks> books = save.Add<PlayerBooks>("itembook");
    readonly Section<PlayerMissions> missions = save.Add<PlayerMissions>("missionprogressstate");

    readonly Section<PlayerDays> days = save.Add<PlayerDays>("globalstorage");
    readonly Section<PlayerGuild> guild = save.Add<PlayerGuild>("ggp");
    readonly Section<PlayerHints> hints = save.Add<PlayerHints>("hint");
    readonly Section<PlayerWanted> wanted = save.Add<PlayerWanted>("wantedpersonstate");

    public Shelf<OwnedCharacter> Characters { get; } = new(save, "partywarehouse", sections: 7, Const.GameData.PartyWarehouseUsingMax);
    /// <summary>All items of the player, including those that characters wear and that parties have taken along.</summary>
    public Shelf<OwnedItem> Items { get; } = new(save, "itemwarehouse", sections: 15, Const.GameData.ItemGlobalMax);
    public PlayerPurse Purse => purse.Value;
    public PlayerParties Parties => parties.Value;
    public PlayerBags Bags => bags.Value;
    public PlayerProgress Progress => progress.Value;
    public PlayerBooks Books => books.Value;
    public PlayerMissions Missions => missions.Value;
    public PlayerDays Days => days.Value;
    public PlayerGuild Guild => guild.Value;
    public PlayerHints Hints => hints.Value;
    public PlayerWanted Wanted => wanted.Value;

    /// <summary>Returns the player's own character or the helper of a party with this id; null if there is none.</summary>
    public Adventurer? Find(int id)
    {
        if (Characters.Find(id) is { } ownCharacter) return AdventurerOf(ownCharacter);
        return Parties.All.Select(party => party.Helper).FirstOrDefault(helper => helper?.Character.Id == id);
    }

    /// <summary>Returns a character with its equipment; null if this version of the game does not know the character.</summary>
    public Adventurer? AdventurerOf(OwnedCharacter character)
    {
        if (GameTables.Shared.Species.Find(character.Code) is not { } species) return null;
        uint classLevels = species.Class == null ? 0 : Progress.ClassLevels[species.Class.Key()];
        return new(character, Array.ConvertAll(character.Gear, Items.Find), classLevels);
    }

    /// <summary>The character that other players can borrow, by default the first member of the first party. Null if the player has no characters.</summary>
    public OwnedCharacter? Lent => Characters.Find(Parties.Lent) ?? Characters.Find(Parties.All[0].Members[0]) ?? Characters.FirstOrDefault();

    /// <summary>Returns the character that wears an item; null if no character does.</summary>
    public OwnedCharacter? WearerOf(int item) => Characters.FirstOrDefault(character => character.Gear.Contains(item));

    /// <summary>The ids of all items that a character wears, or that a party has taken into a dungeon.</summary>
    public HashSet<int> ItemsInUse =>
    [
        .. Characters.SelectMany(character => character.Gear).Where(id => id != 0),
        .. Parties.All.Where(party => party.IsAway).SelectMany(party => party.Bag).Select(packed => packed.Id),
    ];

    /// <summary>The items that lie in the warehouse and take up room there.</summary>
    public IEnumerable<OwnedItem> Stored
    {
        get
        {
            var inUse = ItemsInUse;
            return Items.Where(item => !inUse.Contains(item.Id));
        }
    }

    public int RoomForCharacters => Tuning.IntOf(dg.probability.Index.INIT_PARTYWAREHOUSE_USEFUL_SIZE) + Purse.MoreCharacters;
    public int RoomForItems => FirstRoomForItems + Purse.MoreItems;
    public int FreeRoomForItems => RoomForItems - Stored.Count();

    public bool IsAway(OwnedCharacter character) => Array.Exists(Parties.All, party => party.IsAway && party.Members.Contains(character.Id));

    public bool IsAway(OwnedItem item)
    {
        if (WearerOf(item.Id) is { } wearer && IsAway(wearer)) return true;
        return Array.Exists(Parties.All, party => party.IsAway && party.Bag.Exists(packed => packed.Id == item.Id));
    }

    /// <summary>Returns what keeps the character from being given away at present, such as a stay in hospital.</summary>
    public CharacterTie TieOf(OwnedCharacter character)
    {
        if (IsAway(character)) return CharacterTie.Away;
        if (character.HospitalUntil != 0) return CharacterTie.Hospital;
        bool isInParty = Array.Exists(Parties.All, party => party.Members.Contains(character.Id));
        if (isInParty) return CharacterTie.Party;
        return character == Lent ? CharacterTie.Lent : CharacterTie.None;
    }

    public bool IsBusy(OwnedCharacter character) => TieOf(character) != CharacterTie.None;

    /// <summary>One of the things that a new player begins with.</summary>
    /// <param name="Prepared">The id of the only test player who gets this thing; 0 if all new players get it.</param>
    /// <param name="Packed">Whether the item is already in the first bag.</param>
    sealed record Possession(Award Gift, int Prepared, bool Packed);

    /// <summary>Gives a new player the first characters and items, which are listed in the table "beginning".</summary>
    /// <param name="testPlayerId">The id of a test player, who begins with more things; 0 for an ordinary player.</param>
    public void Begin(int testPlayerId = 0)
    {
        var firstParty = Parties.All[0];
        foreach (var (gift, onlyForTestPlayer, isPacked) in TableReader.Read<Possession>("beginning"))
        {
            // Some gifts are for a single test player. All others have the id 0 here, and are for everyone.
            bool isForOtherPlayer = onlyForTestPlayer != 0 && onlyForTestPlayer != testPlayerId;
            if (isForOtherPlayer) continue;
            int itemsBefore = Items.Count;
            var received = Receive(gift);
            var newItems = Items.Skip(itemsBefore);
            if (isPacked) Bags.All[0].AddRange(newItems.Select(item => new PackedItem(item.Id, item.Code, IsKept: false)));
            // Put the first characters into the first party.
            if (received is OwnedCharacter character && Characters.Count <= firstParty.Members.Length) firstParty.Members[Characters.Count - 1] = character.Id;
        }
    }

    /// <summary>Adds a reward to the player's data. Items and characters for which there is no room are lost.</summary>
    /// <returns>The new item or character; null if there is none.</returns>
    public IOwned? Receive(Award gift)
    {
        switch (gift.Sort)
        {
            case RewardSort.Character:
                return ReceiveCharacter(gift);
            case RewardSort.Item:
                return ReceiveItem(gift.What, gift.Count, gift.Level);
            case RewardSort.Recipe:
                if (Purse.Recipes.Add(gift.What)) Purse.NewRecipes.Add(gift.What);
                return null;
            case RewardSort.Title:
                Titles.Earn(Purse, gift.What);
                return null;
            case RewardSort.GuildPoints:
                Purse.Gifts.Add(new(BrennikGift.Type.GuildPoint, (uint)gift.Count));
                return null;
            default:
                AddJewels(gift.Count);
                return null;
        }
    }

    OwnedCharacter? ReceiveCharacter(Award gift)
    {
        bool isNew = AddPage(Books.Characters, gift.What);
        var character = Repeat(gift.Count, () => AddCharacter(gift.What, gift.Level));
        if (isNew && character != null) GiveFirstGear(character);
        return character;
    }

    /// <summary>Adds a page to a picture book, marked as not seen yet. Returns false if the book has the page already.</summary>
    static bool AddPage(Dictionary<string, bool> book, string code) => book.TryAdd(code, true);

    /// <summary>Notes jewels that the server must add to the player's account. Each note has a unique number, so that it is paid only once.</summary>
    void AddJewels(int count)
    {
        const int MostInGift = 999;
        for (int countLeft = count; countLeft > 0; countLeft -= MostInGift)
        {
            Purse.LastGift++;
            // The last three digits are the amount, and the others make the number unique.
            long giftNumber = Purse.LastGift * (MostInGift + 1) + Math.Min(countLeft, MostInGift);
            // Add the jewels to the gifts that the server still has to pay out. "Magic" is the type for jewels.
            Purse.Gifts.Add(new(BrennikGift.Type.Magic, (uint)giftNumber));
        }
    }

    /// <summary>Calls a function as often as count says.</summary>
    /// <returns>The last result.</returns>
    static T? Repeat<T>(int count, Func<T?> add) where T : class
    {
        T? last = null;
        while (count-- > 0) last = add();
        return last;
    }

    /// <summary>Adds a character to the player's data. Returns null if there is no room for it.</summary>
    OwnedCharacter? AddCharacter(string code, int level)
    {
        if (Characters.IsFull) return null;
        var character = new OwnedCharacter
        {
            Id = NewId(), Code = code, Experience = Being.ExperienceAt(level),
            // The player's options say which new characters are locked as favorites.
            IsLocked = options.Value.MakesFavorite(Const.GameOptionIndex.FavoriteCharacter, GameTables.Shared.Species[code].Rarity),
        };
        Characters.Add(character);
        return character;
    }

    /// <summary>Gives a character the equipment with which its class begins.</summary>
    void GiveFirstGear(OwnedCharacter character)
    {
        if (GameTables.Shared.Species[character.Code].Class is not { } characterClass) return;
        foreach (uint index in MasterTables.Shared.Row<dg.xclass.DataInfo>(characterClass.Key())!.DefaultEquip)
        {
            string? code = MasterTables.Shared.Of<dg.item.DataInfo>().CodeOf(index);
            if (code != null && ReceiveItem(code, count: 1, level: 1) is { } item) Wear(character, item);
        }
    }

    /// <summary>Adds an item to the player's data. Money and materials are only counted.</summary>
    /// <returns>The last new item; null if the item is only counted or there is no room for it.</returns>
    OwnedItem? ReceiveItem(string code, int count, int level)
    {
        AddPage(Books.Items, code);
        if (CurrencyOf(code) is { } currency)
        {
            // A banknote is worth its price in money. For coins, junk and support points, the amount is the number of pieces.
            int amount = code == Banknote ? count * GameTables.Shared.Items[code].Price : count;
            AddMoney(currency, amount);
            return null;
        }
        if (IsMaterial(code))
        {
            Purse.Materials[code] = Math.Min(CountOf(code) + count, MaxMaterials);
            return null;
        }
        // The count of a crystal is its size, so it is one item. All other items come one by one.
        return IsCrystal(code) ? AddItem(code, count, level) : Repeat(count, () => AddItem(code, count: 1, level));
    }

    /// <summary>Adds an item to the warehouse. Returns null if there is no room for it.</summary>
    OwnedItem? AddItem(string code, int count, int level)
    {
        if (Items.IsFull) return null;
        // The player's options say which new items are locked as favorites.
        bool isFavorite = options.Value.MakesFavorite(Const.GameOptionIndex.FavoriteItem, GameTables.Shared.Items[code].Rarity);
        bool isFavoriteCrystal = IsCrystal(code) && options.Value.MakesFavorite(Const.GameOptionIndex.FavoriteCrystalCount, count);
        var item = new OwnedItem { Id = NewId(), Code = code, Count = count, Level = level, IsLocked = isFavorite || isFavoriteCrystal };
        Items.Add(item);
        return item;
    }

    /// <summary>Returns an unused id for a new item or character.</summary>
    int NewId()
    {
        while (Characters.Find(Purse.NextId) != null || Items.Find(Purse.NextId) != null) Purse.NextId++;
        return Purse.NextId++;
    }

    /// <summary>Returns the currency into which an item is converted, such as money for a bag of coins; null for usual items.</summary>
    static MoneySlot? CurrencyOf(string code) => code switch
    {
        Junk => MoneySlot.Junk,
        SupportPoint => MoneySlot.Restructure,
        Banknote => MoneySlot.Money,
        _ => GameTables.Shared.Items[code].Kind == ItemKind.Money ? MoneySlot.Money : null,
    };

    /// <summary>Returns how many warehouse places a number of equal items needs. A crystal needs one: its count tells how far it has grown.</summary>
    public static int PlacesFor(string code, int count)
    {
        if (CurrencyOf(code) != null || IsMaterial(code)) return 0;
        return IsCrystal(code) ? 1 : count;
    }

    /// <summary>Returns whether an item is a crystal. The count of a crystal tells how far it has grown.</summary>
    static bool IsCrystal(string code) => GameTables.Shared.Items[code].Kind == ItemKind.Crystal;

    /// <summary>Returns whether an item is a material. Materials are only counted, and take up no room in the warehouse.</summary>
    public static bool IsMaterial(string code) => CurrencyOf(code) == null && MasterTables.Shared.Of<xd.HomeItem.DataInfo>().KeyOf(code) != null;

    public int CountOf(string material) => Purse.Materials.GetValueOrDefault(material);

    public void Pay(int price) => AddMoney(MoneySlot.Money, -price);

    /// <summary>Changes how much the player has of a currency. The result always stays between 0 and MaxMoney.</summary>
    public void AddMoney(MoneySlot slot, int amount) => Purse.Money[(int)slot] = (int)Math.Clamp((long)Purse.Money[(int)slot] + amount, 0, MaxMoney);

    public void AddEventPoints(string area, int points) =>
        Purse.EventPoints[area] = Math.Min(Purse.EventPoints.GetValueOrDefault(area) + points, Const.GameData.EventPointInnerLimit);

    public int EventPointsLeft(string area) => Math.Max(0, Purse.EventPoints.GetValueOrDefault(area) - Purse.DrawnPoints.GetValueOrDefault(area));

    /// <summary>Lets a character wear an item. If another character wears the item, it is taken from that character.</summary>
    public void Wear(OwnedCharacter character, OwnedItem item)
    {
        if (WearerOf(item.Id) is { } oldWearer) oldWearer.Gear[Array.IndexOf(oldWearer.Gear, item.Id)] = 0;
        character.Gear[PlaceOf(item)!.Value] = item.Id;
    }

    /// <summary>Returns the place where an item is worn: 0 for weapons, 1 for armour, 2 for rings. Null if it cannot be worn.</summary>
    public static int? PlaceOf(OwnedItem item) => GameTables.Shared.Items.Find(item.Code) switch
    {
        { Kind: ItemKind.Ring } => KorvoConst.ItemEquipMethod.Accessory,
        { Kind: ItemKind.Armor } => KorvoConst.ItemEquipMethod.LeftHand,
        { IsEquipment: true } => KorvoConst.ItemEquipMethod.RightHand,
        _ => null,
    };
}
