using Quorlane.GameCore.Data;
using Quorlane.GameCore.Missions;
using Quorlane.Rules;

namespace Quorlane.GameCore.Growth;

/// <summary>The kind of thing for which the player has too little room.</summary>
enum Lack { None, Materials, Items, Characters }

/// <summary>Gives rewards to the player, and describes them for the client.</summary>
static class Gift
{
    static MasterTables Tables => MasterTables.Shared;

    /// <summary>For each type of reward, the <see cref="RewardSort"/> that means the same, and the table with its rewards, if any.</summary>
    static readonly (dg.reward.RewardType Type, RewardSort Sort, Type? Table)[] rewardKinds =
    [
        (dg.reward.RewardType.REWARD_TYPE_ITEM, RewardSort.Item, typeof(dg.item.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_CREATURE, RewardSort.Character, typeof(dg.creature.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_RECIPE, RewardSort.Recipe, typeof(xd.SynthItemRecipe.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_XTITLE, RewardSort.Title, typeof(xd.XTitle.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_MAGIC, RewardSort.Jewels, null),
        (dg.reward.RewardType.REWARD_TYPE_GUILD_POINT, RewardSort.GuildPoints, null),
    ];

    /// <summary>Returns the reward that a row of a master table describes; null if there is no such thing.</summary>
    public static Award? Of(dg.reward.RewardType type, uint data, int count, int level)
    {
        var (knownType, sort, table) = Array.Find(rewardKinds, kind => kind.Type == type);
        bool isTypeUnknown = knownType == 0;
        if (isTypeUnknown) return null;
        // Jewels and guild points have no table, and so no code.
        string? code = table == null ? "" : Tables.Find(table)!.CodeOf(data);
        if (code == null) return null;
        return new(sort, code, count, level >= 1 ? level : UsualLevelOf(sort, code));
    }

    static int UsualLevelOf(RewardSort sort, string code)
    {
        if (sort != RewardSort.Character) return 1;
        var species = GameTables.Shared.Species[code];
        bool isOnlyForTraining = species.Class == null;
        return isOnlyForTraining ? Strength.MaxLevel(species.Rarity) : 1;
    }

    /// <summary>Returns the type and key by which master tables refer to a reward. The key is 0 for rewards such as jewels.</summary>
    public static (dg.reward.RewardType Type, uint Key) TypeAndKeyOf(Award gift)
    {
        var (type, _, table) = Array.Find(rewardKinds, kind => kind.Sort == gift.Sort);
        return (type, table == null ? 0 : Tables.Find(table)!.KeyOf(gift.What)!.Value);
    }

    /// <summary>Returns for which kind of thing the player has too little room if he gets all these gifts together.</summary>
    public static Lack LackOfRoom(Player player, IEnumerable<Award> gifts)
    {
        var giftsBySort = gifts.ToLookup(gift => gift.Sort);
        // Materials need no places in the warehouse, but the player can only have a limited number of each.
        var countsByMaterial = giftsBySort[RewardSort.Item].Where(item => Player.IsMaterial(item.What)).GroupBy(item => item.What, item => item.Count);
        if (countsByMaterial.Any(counts => player.CountOf(counts.Key) + counts.Sum() > Player.MaxMaterials)) return Lack.Materials;
        int neededPlaces = giftsBySort[RewardSort.Item].Sum(item => Player.PlacesFor(item.What, item.Count));
        if (neededPlaces > 0 && neededPlaces > player.FreeRoomForItems) return Lack.Items;
        int newCharacters = giftsBySort[RewardSort.Character].Sum(character => character.Count);
        // Allow as many characters as the game can store, even if the player has less room. He may have paid for these characters.
        const int MostCharactersInGame = Const.GameData.PartyWarehouseUsingMax;
        bool areTooManyCharacters = newCharacters > 0 && player.Characters.Count + newCharacters > MostCharactersInGame;
        return areTooManyCharacters ? Lack.Characters : Lack.None;
    }

    /// <summary>Gives a gift to the player, and returns its description for the client.</summary>
    public static KorvoGiftRewardResult Give(Player player, Award? gift)
    {
        var description = Describe(player, gift);
        if (gift == null) return description;
        uint id = (uint)(player.Receive(gift)?.Id ?? 0);
        if (gift.Sort == RewardSort.Item)
        {
            // Materials and money need no place and have no ID. All other items are lost if there is no place for them.
            bool needsPlace = Player.PlacesFor(gift.What, gift.Count) > 0;
            bool wasLost = needsPlace && id == 0;
            description.itemXID = id;
            description.itemLostFlag = (byte)(wasLost ? 1 : 0);
        }
        if (gift.Sort == RewardSort.Character) description.creatureXID = id;
        // "Magic" stands for jewels. The client only needs to know that this number is not 0.
        if (gift.Sort == RewardSort.Jewels) description.magicRequestID = player.Purse.LastGift;
        return description;
    }

    /// <summary>Describes a gift for the client. Call this before the player gets it, because it also tells whether it is new to him.</summary>
    public static KorvoGiftRewardResult Describe(Player player, Award? gift)
    {
        var description = new KorvoGiftRewardResult();
        switch (gift?.Sort)
        {
            case RewardSort.Item:
                WriteName(GameTables.Shared.Items[gift.What].Name, description.itemName, description.itemIconName);
                if (GameTables.Shared.Items[gift.What].Kind == ItemKind.Money)
                {
                    description.vellin = gift.Count;
                    break;
                }
                description.itemFirstTimeFlag = (byte)(player.Books.Items.ContainsKey(gift.What) ? 0 : 1);
                description.itemIndex = Tables.Key<dg.item.Index>(gift.What);
                description.itemCount = (short)gift.Count;
                description.itemLevel = (short)gift.Level;
                break;
            case RewardSort.Character:
                description.creatureFirstTimeFlag = (byte)(player.Books.Characters.ContainsKey(gift.What) ? 0 : 1);
                description.creatureIndex = Tables.Key<dg.creature.Index>(gift.What);
                description.creatureCount = (short)gift.Count;
                description.creatureLevel = (short)gift.Level;
                WriteName(GameTables.Shared.Species[gift.What].Name, description.creatureName);
                break;
            case RewardSort.Recipe:
                description.recipeIndex = Tables.Key<xd.SynthItemRecipe.Index>(gift.What);
                WriteName(Text(KorvoConst.MessageChannel.DatabaseSynthItemRecipeString, gift.What), description.recipeName);
                break;
            case RewardSort.Title:
                description.xtitleIndex = (int)Tables.Key<xd.XTitle.Index>(gift.What);
                WriteName(Text(KorvoConst.MessageChannel.DatabaseXTitleName, gift.What), description.xtitleName);
                description.xtitleResult = (int)Titles.Check(player.Purse, gift.What);
                break;
            case RewardSort.Jewels:
                // Each gift of jewels gets the next number. The client recognizes jewels by this number, which is 0 for all other gifts.
                description.magicRequestID = player.Purse.LastGift + 1;
                description.itemCount = (short)gift.Count;
                break;
            case RewardSort.GuildPoints:
                description.guildPoint = (short)gift.Count;
                break;
            case null:
                description.nothingGift = 1;
                break;
        }
        return description;

        static string Text(int channel, string code) => Tables.Texts.GetValueOrDefault((channel, SymbolHash.Of(code)), "");

        static void WriteName(string name, params char[][] fields)
        {
            foreach (char[] field in fields) KorvoV8.SetStringToKorvoCharArray(name, field);
        }
    }
}
