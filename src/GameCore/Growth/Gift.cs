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

    /// <summary>How the rows of master tables number the kinds of rewards, and which table contains the things of each kind.</summary>
    static readonly (dg.reward.RewardType Type, RewardSort Sort, Type? Table)[] sorts =
    [
        (dg.reward.RewardType.REWARD_TYPE_ITEM, RewardSort.Item, typeof(dg.item.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_CREATURE, RewardSort.Character, typeof(dg.creature.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_RECIPE, RewardSort.Recipe, typeof(xd.SynthItemRecipe.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_XTITLE, RewardSort.Title, typeof(xd.XTitle.DataInfo)),
        (dg.reward.RewardType.REWARD_TYPE_MAGIC, RewardSort.Jewels, null),
        (dg.reward.RewardType.REWARD_TYPE_GUILD_POINT, RewardSort.GuildPoints, null),
    ];

    /// <summary>
    /// Returns the reward that a row of a master table describes; null if there is no such thing. Characters that exist only for training come at their
    /// highest level, unless the row gives a level.
    /// </summary>
    public static Award? Of(dg.reward.RewardType type, uint data, int count, int level)
    {
        var (known, sort, table) = Array.Find(sorts, line => line.Type == type);
        string? code = known == 0 ? null : table == null ? "" : Tables.Find(table)!.CodeOf(data);
        if (code == null) return null;
        if (level < 1) level = sort == RewardSort.Character && GameTables.Shared.Species[code] is { Class: null } helper ? Strength.MaxLevel(helper.Rarity) : 1;
        return new(sort, code, count, level);
    }

    /// <summary>Returns how rows of master tables describe this reward: its kind, and the key of the thing.</summary>
    public static (dg.reward.RewardType Type, uint Data) NumbersOf(Award gift)
    {
        var (type, _, table) = Array.Find(sorts, line => line.Sort == gift.Sort);
        return (type, table == null ? 0 : Tables.Find(table)!.KeyOf(gift.What)!.Value);
    }

    /// <summary>Returns which kind of room is missing if the player gets all these gifts together.</summary>
    public static Lack LackOfRoom(Player player, IEnumerable<Award> gifts)
    {
        var sorts = gifts.ToLookup(gift => gift.Sort);
        var materials = sorts[RewardSort.Item].Where(item => Player.IsMaterial(item.What)).GroupBy(item => item.What, item => item.Count);
        if (materials.Any(material => player.Purse.Materials.GetValueOrDefault(material.Key) + material.Sum() > Player.MaxMaterials)) return Lack.Materials;
        int places = sorts[RewardSort.Item].Sum(item => Player.PlacesFor(item.What, item.Count));
        if (places > 0 && places > player.FreeRoomForItems) return Lack.Items;
        // Allow more characters than the player has bought room for, because the server may already have drawn them.
        int friends = sorts[RewardSort.Character].Sum(friend => friend.Count);
        return friends > 0 && player.Characters.Count + friends > Const.GameData.PartyWarehouseUsingMax ? Lack.Characters : Lack.None;
    }

    public static KorvoGiftRewardResult Give(Player player, Award? gift)
    {
        var told = Announce(player, gift);
        if (gift == null) return told;
        uint id = (uint)(player.Receive(gift)?.Id ?? 0);
        if (gift.Sort == RewardSort.Item)
        {
            told.itemXID = id;
            told.itemLostFlag = (byte)(id == 0 && Player.PlacesFor(gift.What, gift.Count) > 0 ? 1 : 0);
        }
        if (gift.Sort == RewardSort.Character) told.creatureXID = id;
        if (gift.Sort == RewardSort.Jewels) told.magicRequestID = player.Purse.LastGift;
        return told;
    }

    /// <summary>Returns the description of a gift for the client, as long as the player does not have it yet.</summary>
    public static KorvoGiftRewardResult Announce(Player player, Award? gift)
    {
        var told = new KorvoGiftRewardResult();
        switch (gift?.Sort)
        {
            case RewardSort.Item:
                Name(GameTables.Shared.Items[gift.What].Name, told.itemName, told.itemIconName);
                if (GameTables.Shared.Items[gift.What].Kind == ItemKind.Money)
                {
                    told.vellin = gift.Count;
                    break;
                }
                told.itemFirstTimeFlag = (byte)(player.Books.Items.ContainsKey(gift.What) ? 0 : 1);
                told.itemIndex = Tables.Key<dg.item.Index>(gift.What);
                told.itemCount = (short)gift.Count;
                told.itemLevel = (short)gift.Level;
                break;
            case RewardSort.Character:
                told.creatureFirstTimeFlag = (byte)(player.Books.Characters.ContainsKey(gift.What) ? 0 : 1);
                told.creatureIndex = Tables.Key<dg.creature.Index>(gift.What);
                told.creatureCount = (short)gift.Count;
                told.creatureLevel = (short)gift.Level;
                Name(GameTables.Shared.Species[gift.What].Name, told.creatureName);
                break;
            case RewardSort.Recipe:
                told.recipeIndex = Tables.Key<xd.SynthItemRecipe.Index>(gift.What);
                Name(Text(KorvoConst.MessageChannel.DatabaseSynthItemRecipeString, gift.What), told.recipeName);
                break;
            case RewardSort.Title:
                told.xtitleIndex = (int)Tables.Key<xd.XTitle.Index>(gift.What);
                Name(Text(KorvoConst.MessageChannel.DatabaseXTitleName, gift.What), told.xtitleName);
                told.xtitleResult = (int)Titles.Check(player.Purse, gift.What);
                break;
            case RewardSort.Jewels:
                // Any number other than 0 tells the client that the count means jewels.
                told.magicRequestID = player.Purse.LastGift + 1;
                told.itemCount = (short)gift.Count;
                break;
            case RewardSort.GuildPoints:
                told.guildPoint = (short)gift.Count;
                break;
            case null:
                told.nothingGift = 1;
                break;
        }
        return told;

        static string Text(int channel, string code) => Tables.Texts.GetValueOrDefault((channel, SymbolHash.Of(code)), "");

        static void Name(string name, params char[][] places)
        {
            foreach (char[] place in places) KorvoV8.SetStringToKorvoCharArray(name, place);
        }
    }
}
