using static Quorlane.Records.Const;
using static Quorlane.Records.KorvoConst;
using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>One of the four achievements for which a dungeon has a reward.</summary>
/// <param name="Kind">The index of the reward in the data of the dungeon.</param>
/// <param name="Status">One of <see cref="RewardStatus"/>.</param>
/// <param name="Gift">What the player got for it in this run; null for nothing.</param>
public sealed record RunReward(int Kind, MESSAGE_MD_DUNGEON Title, int Status, bool IsDoubled, KorvoGiftRewardResult? Gift)
{
    // The values of Kind.
    const int FirstClear = 0, AllStars = 1, EveryClear = 2, BossTreasure = 3;

    public bool IsNew => Status == RewardStatus.NormalGet;
    /// <summary>Whether the player got something that the dialog about new rewards shows.</summary>
    public bool HasNewGift => IsNew && Gift != null;
    /// <summary>Whether the party has beaten the boss, but had no luck: the boss has left no treasure.</summary>
    public bool IsMissed { get; private init; }
    public bool IsOld => Status is RewardStatus.Achieved or RewardStatus.Duplicated;

    /// <summary>Returns the rewards in the order in which players see them.</summary>
    public static RunReward[] AllOf(KorvoDungeonResultViewParameter run)
    {
        bool isDoubled = run.everyClearRewardDoubleFlag != 0;
        var clearTitle = isDoubled ? DUNGEON_RESULT__TEXT_CLEAR_REMUNERATION_DOUBLE : DUNGEON_RESULT__TEXT_CLEAR_REMUNERATION;
        // The party has got the reward for clearing the dungeon, but the boss has left no treasure.
        bool isTreasureMissed = run.everyClearRewardStatus == RewardStatus.NormalGet && run.bossDropRewardStatus == 0;
        return
        [
            Read(run, EveryClear, fieldPrefix: "everyClearReward", clearTitle, isDoubled),
            Read(run, BossTreasure, fieldPrefix: "bossDropReward", DUNGEON_RESULT__TEXT_BOSS_REMUNERATION) with { IsMissed = isTreasureMissed },
            Read(run, FirstClear, fieldPrefix: "firstClearReward", DUNGEON_RESULT__TEXT_FIRSTCLEAR_REMUNERATION),
            Read(run, AllStars, fieldPrefix: "tripleStarClearReward", DUNGEON_RESULT__TEXT_MASTER_REMUNERATION),
        ];
    }

    public static bool HasAny(KorvoGiftRewardResult gift) => gift is not
        { itemIndex: 0, creatureXID: 0, creatureIndex: 0, recipeIndex: 0, xtitleIndex: 0, vellin: 0, guildPoint: 0, guildEventPoint: 0, magicRequestID: 0 };

    /// <summary>The reward as it is written to the server's log; null if there was none. Money and points are written as items.</summary>
    public KorvoRewardParameter? Row => Gift switch
    {
        null => null,
        { vellin: > 0 and var money } => RowForItem(ItemIndex.MONEY_EN, money),
        { guildEventPoint: > 0 and var points } => RowForItem(ItemIndex.INDEX_STONE_GUILD_POINT_3, points),
        { magicRequestID: > 0 } => new() { magicCount = Gift.itemCount },
        _ => new() { itemIndex = Gift.itemIndex, itemCount = Gift.itemCount, creatureIndex = Gift.creatureIndex, creatureCount = Gift.creatureCount },
    };

    static KorvoRewardParameter RowForItem(int item, int count) => new() { itemIndex = (uint)item, itemCount = short.CreateSaturating(count) };

    static RunReward Read(KorvoDungeonResultViewParameter run, int kind, string fieldPrefix, MESSAGE_MD_DUNGEON title, bool isDoubled = false)
    {
        // The record has the same fields for each kind of reward. Only their prefixes differ, as in firstClearRewardVellin and bossDropRewardVellin.
        // "Vellin" is money, "Magic" is the premium currency, and "XTitle" a player's title.
        short amountOfItemsPointsOrCurrency = ReadAmount();
        var gift = new KorvoGiftRewardResult
        {
            itemIndex = ReadField<uint>("ItemIndex"), itemCount = amountOfItemsPointsOrCurrency,
            creatureXID = ReadField<uint>("CreatureXID"), creatureCount = ReadField<short>("CreatureCount"), recipeIndex = ReadField<uint>("RecipeIndex"),
            xtitleIndex = (int)ReadField<uint>("XTitleIndex"), vellin = ReadField<int>("Vellin"),
            guildPoint = short.CreateSaturating(ReadField<uint>("GuildPoint")),
            guildEventPoint = short.CreateSaturating(ReadField<uint>("GuildEventPoint")), magicRequestID = ReadField<uint>("MagicRequestID"),
        };
        ReadField<char[]>("RecipeName").CopyTo(gift.recipeName, 0);
        ReadField<char[]>("XTitleName").CopyTo(gift.xtitleName, 0);
        bool isNewCharacter = gift.creatureXID != 0;
        if (isNewCharacter) AddSpeciesAndLevel(gift);
        return new(kind, title, ReadField<byte>("Status"), isDoubled, HasAny(gift) ? gift : null);

        // Returns how many items, event points or units of premium currency the player gets.
        short ReadAmount()
        {
            bool isPremiumCurrency = ReadField<uint>("MagicRequestID") != 0;
            if (isPremiumCurrency) return ReadField<short>("MagicCount");
            int eventPoints = ReadField<int>("EventPoint");
            return eventPoints > 0 ? short.CreateSaturating(eventPoints) : ReadField<short>("ItemCount");
        }

        T ReadField<T>(string field) => (T)typeof(KorvoDungeonResultViewParameter).GetField(fieldPrefix + field)!.GetValue(run)!;
    }

    /// <summary>Adds the species and the level of a character to a reward that only contains the character's id.</summary>
    static void AddSpeciesAndLevel(KorvoGiftRewardResult gift)
    {
        var character = GameData.Instance.GetCreatureAttrParameterOnGround((int)gift.creatureXID);
        gift.creatureIndex = character.index;
        gift.creatureLevel = character.level;
    }
}
