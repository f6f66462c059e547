using Quorlane.GameCore.Growth;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Answers messages that improve items and characters: more levels, higher limits, and awakening.
sealed partial class Answers
{
    /// <summary>Fills an answer with the values of an item before and after a change, and returns it.</summary>
    static T FillItemBeforeAndAfter<T>(ItemChange change, OwnedItem? after, T answer) where T : class
    {
        // Without an item that can change, the answer stays empty.
        if (change.Before is not { } before || after == null) return answer;
        int rowInPriceTable = change.Rates.ItemCosts;
        var growth = new ItemGrowth
        {
            // Despite its name, enhanceLvCost is not a price, but the index of a row in the table of prices.
            itemXID = (uint)before.Id, enhanceLvCost = (uint)rowInPriceTable, nowItemLevel = (short)before.Level, newItemLevel = (short)after.Level,
            nowItemMaxLevel = (short)before.Limit, newItemMaxLevel = (short)after.Limit,
        };
        WriteAddedAttributes(before, after, growth);
        // Copy the values to the fields of the answer that have the same names.
        return ICopiesTo<T>.Copy(from: growth, to: answer);
    }

    /// <summary>Writes how much an item adds to the attributes of its wearer, before ("now") and after ("new") a change.</summary>
    static void WriteAddedAttributes(OwnedItem before, OwnedItem after, ItemGrowth growth)
    {
        var type = GameTables.Shared.Items[before.Code];
        // An awakened item counts as some levels higher in its own terrain.
        int levelInTerrainBefore = ItemAwakening.LevelInAwakeTerrain(before);
        int levelInTerrainAfter = ItemAwakening.LevelInAwakeTerrain(after);
        growth.nowPAttack = PointsAdded(type, Stat.Attack, levelInTerrainBefore);
        growth.nowDefense = PointsAdded(type, Stat.Defense, levelInTerrainBefore);
        growth.nowSAttack = PointsAdded(type, Stat.Magic, levelInTerrainBefore);
        growth.nowXDefense = PointsAdded(type, Stat.Spirit, levelInTerrainBefore);
        growth.newPAttack = PointsAdded(type, Stat.Attack, levelInTerrainAfter);
        growth.newDefense = PointsAdded(type, Stat.Defense, levelInTerrainAfter);
        growth.newSAttack = PointsAdded(type, Stat.Magic, levelInTerrainAfter);
        growth.newXDefense = PointsAdded(type, Stat.Spirit, levelInTerrainAfter);
        // "Pure" values ignore the extra levels from the terrain.
        growth.nowPAttackPure = PointsAdded(type, Stat.Attack, before.Level);
        growth.nowDefensePure = PointsAdded(type, Stat.Defense, before.Level);
        growth.nowSAttackPure = PointsAdded(type, Stat.Magic, before.Level);
        growth.nowXDefensePure = PointsAdded(type, Stat.Spirit, before.Level);
        growth.newPAttackPure = PointsAdded(type, Stat.Attack, after.Level);
        growth.newDefensePure = PointsAdded(type, Stat.Defense, after.Level);
        growth.newSAttackPure = PointsAdded(type, Stat.Magic, after.Level);
        growth.newXDefensePure = PointsAdded(type, Stat.Spirit, after.Level);
    }

    public int CheckItemEnhanceLevel(in Message message) => AddLevel(message, isCheck: true);
    public int ExecuteItemEnhanceLevel(in Message message) => AddLevel(message, isCheck: false);

    int AddLevel(in Message message, bool isCheck)
    {
        var change = new Enhancement(Player, id: message.Argument0);
        var answer = FillItemBeforeAndAfter(change, change.After, new KorvoItemEnhanceLevelResult { vellinCount = change.Price.Money });
        FillMaterials(change.Price.Materials, answer.materialIndex, answer.materialCount);
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        message.Answer(answer);
        return answer.result;
    }

    public int ReadItemEnhanceEnableLevel(in Message message) => Enhancement.HighestPayableLevel(Player, message.Argument0);

    public int CheckItemEnhanceLevelEx(in Message message) => AddLevels(message, isCheck: true);
    public int ExecuteItemEnhanceLevelEx(in Message message) => AddLevels(message, isCheck: false);

    int AddLevels(in Message message, bool isCheck)
    {
        var change = new Enhancement(Player, id: message.Argument0, level: message.Argument1);
        var price = change.Price;
        // "Vellin" is money.
        var answer = FillItemBeforeAndAfter(change, change.After, new KorvoItemEnhanceLevelExResult
        {
            needVellinCount = price.Money, nowVellinCount = Player.Purse.Money[(int)MoneySlot.Money],
        });
        foreach (var (i, (material, neededCount)) in price.Materials.Index())
        {
            answer.needMaterialIndex[i] = Tables.Key<dg.item.Index>(material);
            answer.needMaterialCount[i] = uint.CreateSaturating(neededCount);
            // Also tell how many pieces of this material the player has.
            answer.nowMaterialCount[i] = uint.CreateSaturating(CountOf(material));
        }
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        message.Answer(answer);
        return answer.result;
    }

    public int CheckItemEnhanceMaxLevel(in Message message) => RaiseMaxLevel(message, isCheck: true);
    public int ExecuteItemEnhanceMaxLevel(in Message message) => RaiseMaxLevel(message, isCheck: false);

    int RaiseMaxLevel(in Message message, bool isCheck)
    {
        var change = new LimitRaise(Player, id: message.Argument0, crystal: message.Argument1);
        var answer = FillItemBeforeAndAfter(change, change.After, new KorvoItemEnhanceMaxLevelResult { vellinCount = change.Price.Money });
        FillMaterials(change.Price.Materials, answer.materialIndex, answer.materialCount);
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        message.Answer(answer);
        return answer.result;
    }

    public int ReadItemEnhanceMaxLevelCrystalXIDList(in Message message)
    {
        var change = new LimitRaise(Player, id: message.Argument0);
        var answer = new KorvoItemEnhanceMaxLevelXIDList { vellinCount = change.Price.Money };
        FillMaterials(change.Price.Materials, answer.materialIndex, answer.materialCount);
        foreach (var (at, crystal) in change.Crystals.Take(answer.xid.Length).Index()) answer.xid[at] = (uint)crystal.Id;
        return message.Answer(answer);
    }

    public int ReadItemEnhanceLevelXIDList(in Message message) => AnswerCandidates(message, item => new Enhancement(Player, item.Id));
    public int ReadItemEnhanceMaxLevelXIDList(in Message message) => AnswerCandidates(message, item => new LimitRaise(Player, item.Id));

    /// <summary>Lists the items that a certain kind of change can still improve, also those that are away in a dungeon.</summary>
    /// <param name="items">The items to choose from; null for all items of the player.</param>
    int AnswerCandidates(in Message message, Func<OwnedItem, ItemChange> changeOf, IEnumerable<OwnedItem>? items = null)
    {
        var candidates = (items ?? Player.Items).Where(item => changeOf(item).State == Const.ResultCode.NoError);
        return message.AnswerList([.. candidates.Select(item => new KorvoItemEnhanceXID
        {
            // The client's word for an equipment slot is "method".
            itemXID = (uint)item.Id, charaXID = (uint)(Player.WearerOf(item.Id)?.Id ?? 0), method = (byte)(Player.PlaceOf(item) ?? 0),
        })]);
    }

    /// <summary>If Argument1 is 1, lists the items that can awaken. Otherwise lists the awakened items whose skill can still grow.</summary>
    public int ReadItemEnhanceAwakeXIDList(in Message message)
    {
        const int NotAwakened = 1;
        bool wantsAwakened = message.Argument1 != NotAwakened;
        return AnswerCandidates(message, item => new ItemAwakening(Player, item.Id, terrain: 0), Player.Items.Where(item => IsAwake(item) == wantsAwakened));
    }

    static bool IsAwake(OwnedItem item) => item.AwakeTerrain != "";

    public int CheckItemEnhanceAwake(in Message message) => AwakenItem(message, isCheck: true);
    public int ExecuteItemEnhanceAwake(in Message message) => AwakenItem(message, isCheck: false);

    int AwakenItem(in Message message, bool isCheck)
    {
        var awakening = new ItemAwakening(Player, id: message.Argument0, terrain: (uint)message.Argument1);
        var answer = ForecastOf(awakening);
        answer.result = (int)(isCheck ? awakening.Check() : awakening.Execute());
        bool hasAwakened = !isCheck && answer.result == 0;
        // Describe the real item if it has awakened. The forecast lacks its new skill, which is only then chosen at random.
        var itemAfter = hasAwakened ? Player.Items.Find(message.Argument0) : awakening.After;
        if (StateOf(itemAfter) is { } after)
        {
            answer.itemIndex = after.index;
            // Awakening gives the item a new skill, and a terrain (in the client "tz") in which it is stronger.
            answer.newUpperSkill = after.upperSkill;
            answer.newTz = after.awakeTZ;
        }
        message.Answer(answer);
        return answer.result;
    }

    /// <summary>Returns the price of an awakening, the values that the item would get, and the terrains for which it can awaken.</summary>
    static KorvoItemEnhanceAwakeResult ForecastOf(ItemAwakening awakening)
    {
        var price = awakening.Price;
        var forecast = FillItemBeforeAndAfter(awakening, awakening.After, new KorvoItemEnhanceAwakeResult
        {
            vellinCount = price.Money, garbageCount = price.Junk, newUpperLevel = (short)awakening.NewLevel,
        });
        FillMaterials(price.Materials, forecast.materialIndex, forecast.materialCount);
        // Fill in for which terrains ("tz" in the client) the item can awaken. An awakened item is stronger in its terrain.
        byte[] canAwaken = forecast.tzResult;
        for (int terrain = 0; terrain < canAwaken.Length; terrain++) canAwaken[terrain] = (byte)(awakening.CanAwakenTo((uint)terrain) ? 1 : 0);
        return forecast;
    }

    public int CheckLevelupItem(in Message message) => EnhanceByJunk(message, isCheck: true);
    public int ExecuteLevelupItem(in Message message) => EnhanceByJunk(message, isCheck: false);

    int EnhanceByJunk(in Message message, bool isCheck)
    {
        int id = message.Argument0;
        int addedLevels = message.Argument1;
        int level = Player.Items.Find(id)?.Level ?? 0;
        int junkPoints = Player.Purse.Money[(int)MoneySlot.Junk];
        int maxLevel = Enhancement.HighestPayableLevel(Player, id, EnhancementTo);
        int maxPrice = maxLevel > level ? EnhancementTo(maxLevel).Price.Junk : 0;
        var change = EnhancementTo(level + addedLevels);
        // The player pays with junk points, which he gets for dismantled items. The client calls them "garbage".
        var answer = new KorvoLevelupItemResult
        {
            beforeLevel = level, beforeGarbageCount = junkPoints, afterLevel = change.After?.Level ?? 0, afterGarbageCount = junkPoints - change.Price.Junk,
            maxAfterLevel = maxLevel, maxAfterGarbageCount = junkPoints - maxPrice,
        };
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        message.Answer(answer);
        return answer.result;

        JunkEnhancement EnhancementTo(int wantedLevel) => new(Player, id, wantedLevel);
    }

    // Characters.

    public int CheckPartyLimitter(in Message message) => BreakLimit(message, isCheck: true);
    public int ExecutePartyLimitter(in Message message) => BreakLimit(message, isCheck: false);

    int BreakLimit(in Message message, bool isCheck)
    {
        // A limit break uses up other characters, the "teachers". The client calls them feed.
        var request = message.Read<KorvoPartyLimitterParameter>();
        int learnerId = (int)request.targetXID;
        uint[] teacherIds = request.feedXID;
        bool hasChosenTeachers = message.Argument0 != 0;
        // Before the player has chosen the teachers, check only the character itself.
        bool checksOnlyLearner = isCheck && !hasChosenTeachers;
        var change = new LimitBreak(Player, learnerId, teacherIds, ignoresTeachers: checksOnlyLearner);
        var answer = new KorvoPartyLimitterResult { targetXID = request.targetXID, needVellin = change.Price.Money };
        var learnerAfter = change.After;
        if (StateOf(learnerAfter) is { } newValues)
        {
            WriteNewValues(newValues, answer);
            int rarityOfSpecies = GameTables.Shared.Species[learnerAfter!.Code].Rarity;
            answer.newRarity = (byte)(rarityOfSpecies + newValues.rarityOffset);
        }
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        message.Answer(answer);
        return answer.result;
    }

    /// <summary>Writes the values that a character has after a limit break into the answer.</summary>
    static void WriteNewValues(CharacterState after, KorvoPartyLimitterResult answer)
    {
        answer.newLevel = after.level;
        answer.newMaxLevel = after.maxLevel;
        answer.newSynthRank = after.synthRank;
        answer.newHp = after.OwnHp;
        answer.newPAttackP = after.OwnAttack;
        answer.newSAttackP = after.OwnMagic;
        answer.newDefenseP = after.OwnDefense;
        answer.newXDefenseP = after.OwnSpirit;
        // "Added" values come from gear and skills.
        answer.newPAttackS = after.AddedAttack;
        answer.newSAttackS = after.AddedMagic;
        answer.newDefenseS = after.AddedDefense;
        answer.newXDefenseS = after.AddedSpirit;
        answer.newRarityOffset = after.rarityOffset;
    }

    public int CheckPartyAwake(in Message message) => Awaken(message, isCheck: true);
    public int ExecutePartyAwake(in Message message) => Awaken(message, isCheck: false);

    int Awaken(in Message message, bool isCheck)
    {
        var request = message.Read<KorvoPartyAwakeParameter>();
        var change = new Awakening(Player, (int)request.xid, ABS_UTIL.GetQelDateTime(request.year, request.month, request.day));
        var answer = new KorvoPartyAwakeResult
        {
            needVellin = change.Price.Money, needLevel = (short)change.NeedLevel, newIndex = change.AwakenedForm?.Index ?? 0,
        };
        FillMaterials(change.Price.Materials, answer.materialIndex, answer.materialCount);
        if (StateOf(change.Before) is { } before) WriteValuesBefore(before, answer);
        if (StateOf(change.After) is { } after)
        {
            WriteValuesAfter(after, answer);
            new[] { change.AwakenedForm!.SpecialSkill, change.AwakenedForm.OrdinarySkill, change.AwakenedForm.LastingSkill }.CopyTo(answer.newSkill, 0);
        }
        answer.result = (int)(isCheck ? change.Check() : change.Execute());
        message.Answer(answer);
        return answer.result;
    }

    static void WriteValuesBefore(CharacterState before, KorvoPartyAwakeResult answer)
    {
        answer.nowExp = before.experience;
        answer.nowLevel = before.level;
        // Write the character's own attributes, without what gear and skills add.
        answer.nowHp = before.OwnHp;
        answer.nowPAttack = before.OwnAttack;
        answer.nowDefense = before.OwnDefense;
        answer.nowSAttack = before.OwnMagic;
        answer.nowXDefense = before.OwnSpirit;
        answer.nowSpeed = before.OwnSpeed;
        answer.nowLuck = before.OwnLuck;
    }

    static void WriteValuesAfter(CharacterState after, KorvoPartyAwakeResult answer)
    {
        answer.newExp = after.experience;
        answer.newLevel = after.level;
        // Write the character's own attributes, without what gear and skills add.
        answer.newHp = after.OwnHp;
        answer.newPAttack = after.OwnAttack;
        answer.newDefense = after.OwnDefense;
        answer.newSAttack = after.OwnMagic;
        answer.newXDefense = after.OwnSpirit;
        answer.newSpeed = after.OwnSpeed;
        answer.newLuck = after.OwnLuck;
    }
}
