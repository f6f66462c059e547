using Quorlane.GameCore.Data;
using Quorlane.GameCore.Growth;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using static Quorlane.Records.KorvoConst;
using DungeonNote = Quorlane.Records.KorvoConst.ModifyDungeonBookStateMethod;

namespace Quorlane.GameCore;

// Answers messages about the player's progress: dungeons, areas, classes, levels and picture books.
sealed partial class Answers
{
    /// <summary>The bit of a dungeon's state that means "cleared". The lower bits contain the deepest floor that the player has reached.</summary>
    const int Cleared = 1 << 7;
    /// <summary>The flag of a picture book entry if its monster was met, but not defeated. The lowest bits count the defeats.</summary>
    const uint Met = 1 << 24;
    /// <summary>The flag in a picture book entry that is set if the player has defeated the monster, or has owned the character or item.</summary>
    const uint Won = 2 << 24;
    /// <summary>The flag in a picture book entry that is set until the player has looked at the entry.</summary>
    const uint New = 1 << 30;

    DungeonRecord? DungeonRecordOf(string dungeon) => Player.Progress.Dungeons.GetValueOrDefault(dungeon);

    public int ReadDungeonTotalState(in Message message)
    {
        int dungeonKey = message.Argument0;
        if (ClientKeys.StoryCodeOf(dungeonKey) is not { } code) return message.Answer(new KorvoDungeonTotalState());
        var record = DungeonRecordOf(code) ?? new();
        // Notes contains numbers about the dungeon, such as the highest score. The constants of DungeonNote are the indexes.
        int[] notes = record.Notes;
        bool isNew = !record.WasEntered && record.Clears == 0;
        var state = new KorvoDungeonTotalState
        {
            state = PackClearedAndDeepestFloor(record),
            condition = (int)Story.ConditionOf(Player.Progress, Tables.Row<dg.dungeon.DataInfo>(code)),
            portalOpenFloor = (short)record.PortalFloor, portalSeed = (uint)record.PortalSeed,
            bookStateScenario = (uint)notes[DungeonNote.Scenario],
            bookStateHighScore64bit = HighScoreIn(notes),
            bookStateStarPoint = (byte)notes[DungeonNote.StarPoint],
            bookStateNewIconFlag = (byte)(isNew ? 1 : 0),
            bookStateClearCountForMission = (short)notes[DungeonNote.ClearCountForMission],
            bookStateMaxFloorForMission = (short)notes[DungeonNote.MaxFloorForMission],
            bookStateUserParameter = (short)notes[DungeonNote.UserParameter],
            bookStateFlagValueForMission = notes[DungeonNote.FlagValueForMission],
            bookStateViewDialogFlag = (byte)notes[DungeonNote.ViewDialogFlag],
        };
        if (record.PortalFloor > 0) MarkFloor(state.portalExist, record.PortalFloor);
        return message.Answer(state);
    }

    /// <summary>Returns one number with two facts: whether the player has cleared the dungeon, and the deepest floor that he has reached.</summary>
    static int PackClearedAndDeepestFloor(DungeonRecord record)
    {
        // Limit the floor to the number that fits into the bits below the bit "Cleared".
        const int HighestStorableFloor = Cleared - 1;
        int deepestFloor = Math.Min(record.Notes[DungeonNote.MaxFloorForMission], HighestStorableFloor);
        bool isCleared = record.Clears > 0;
        return isCleared ? Cleared | deepestFloor : deepestFloor;
    }

    /// <summary>Returns the highest score, which has 64 bits and so takes two notes.</summary>
    static long HighScoreIn(int[] notes) => (uint)notes[DungeonNote.HighScoreLow] | (long)notes[DungeonNote.HighScoreHigh] << 32;

    /// <summary>Sets the bit of a floor. Each byte stands for eight floors, the lowest one in the highest bit.</summary>
    static void MarkFloor(byte[] floors, int floor)
    {
        int bit = 0x80 >> floor % 8;
        floors[floor / 8] |= (byte)bit;
    }

    /// <summary>Does nothing. The client announces that it will read the states of many dungeons, but the core need not prepare them.</summary>
    public int BeginReadingDungeonTotalState(in Message message) => 0;
    public int EndReadingDungeonTotalState(in Message message) => 0;

    /// <summary>Answers for each dungeon with a number whose bits say which story scenes the player has seen there.</summary>
    public int ReadDungeonBookState(in Message message)
    {
        // The message brings the keys of dungeons. Replace each key by bit flags for the story scenes that the player has seen there.
        foreach (ref uint word in message.Words.AsSpan())
        {
            string? code = ClientKeys.StoryCodeOf((int)word);
            var record = code != null ? DungeonRecordOf(code) : null;
            int seenScenes = record?.Notes[DungeonNote.Scenario] ?? 0;
            word = (uint)seenScenes;
        }
        return message.Words.Length;
    }

    /// <summary>Marks a dungeon as cleared or not cleared.</summary>
    public int ModifyDungeonState(in Message message)
    {
        if (ClientKeys.StoryCodeOf(message.Argument0) is not { } code) return InvalidIndex;
        var record = Player.Progress.RecordOf(code);
        bool isCleared = (message.Argument1 & Cleared) != 0;
        record.Clears = isCleared ? Math.Max(1, record.Clears) : 0;
        return 0;
    }

    /// <summary>
    /// Returns 0 if all foes of a dungeon have similar levels. Otherwise, returns 1000 plus the recommended level,
    /// and the client shows that higher levels are suitable, too.
    /// </summary>
    public int ReadDungeonViewRightLevel(in Message message)
    {
        const int AtLeast = 1000, SteepDifference = 5;
        if (ClientKeys.StoryCodeOf(message.Argument0) is not { } code) return 0;
        var foeLevels = GameTables.Shared.Stages.Where(stage => stage.Dungeon?.Code == code).Select(stage => stage.Level).ToArray();
        int difference = foeLevels.Max(level => level.High) - foeLevels.Min(level => level.Low);
        return difference >= SteepDifference ? AtLeast + GameTables.Shared.Dungeons[code].Level : 0;
    }

    /// <summary>Answers whether the player should now be called to the tower, after the end of the main story.</summary>
    public int ReadBabelDramaEnable(in Message message)
    {
        const int IsCalled = 1, HasBeenThere = 2;
        // "Babel" is the client's word for the tower.
        var tower = DungeonRecordOf(ClientKeys.StoryCodeOf(Const.BabelDrama.DUNGEON_INDEX)!);
        var endOfStory = DungeonRecordOf(ClientKeys.StoryCodeOf(Const.BabelDrama.CHECK_DUNGEON_INDEX)!);
        bool hasBeenInTower = tower?.WasEntered == true;
        bool isCalledToTower = !hasBeenInTower && endOfStory?.Clears > 0;
        message.Answer(new KorvoBabelDramaResult { enable = (byte)(isCalledToTower ? 1 : 0), finished = (byte)(hasBeenInTower ? 1 : 0) });
        if (hasBeenInTower) return HasBeenThere;
        return isCalledToTower ? IsCalled : 0;
    }

    /// <summary>Returns the difficulty of the hardest dungeon that the player has cleared; 0 if there is none.</summary>
    public int ReadClearDungeonDifficulty(in Message message)
    {
        var cleared = Tables.Rows<dg.dungeon.DataInfo>().Where(Player.Progress.HasCleared);
        return cleared.Select(dungeon => (int)dungeon.ClearDifficulty).DefaultIfEmpty().Max();
    }

    public int ModifyDungeonBookState(in Message message)
    {
        if (ClientKeys.StoryCodeOf(message.Argument0) is not { } code) return InvalidIndex;
        // The client saves a number about the dungeon, such as the highest score. noteIndex tells which number it is.
        int value = message.Argument1;
        int noteIndex = message.Argument2;
        int[] notes = Player.Progress.RecordOf(code).Notes;
        if ((uint)noteIndex >= notes.Length) return InvalidIndex;
        notes[noteIndex] = value;
        return 0;
    }

    /// <summary>Answers with the stage number of each floor, and with the reward for the last floor of each stage.</summary>
    public int ReadDungeonFloorStageMap(in Message message)
    {
        var map = new KorvoDungeonFloorStageMapParameter();
        int dungeonKey = message.Argument0;
        string? dungeonCode = ClientKeys.StoryCodeOf(dungeonKey);
        foreach (var (number, stage) in GameTables.Shared.Stages.Where(stage => stage.Dungeon?.Code == dungeonCode).Index())
        {
            int last = stage.Floors.High;
            // The client counts stages from 1. 0 stands for a floor that the dungeon does not have.
            for (int floor = stage.Floors.Low; floor <= last; floor++) map.stage[floor] = (short)(number + 1);
            if (stage.Reward is not { } reward) continue;
            var (type, data) = Gift.TypeAndKeyOf(reward);
            map.rewardType[last] = (byte)type;
            map.rewardIndex[last] = data;
            map.rewardCount[last] = (short)reward.Count;
            map.rewardLevel[last] = (short)reward.Level;
        }
        return message.Answer(map);
    }

    public int ReadDungeonFloorStageReward(in Message message)
    {
        var answer = new KorvoDungeonFloorStageRewardResult();
        int dungeonKey = message.Argument0;
        string? dungeonCode = ClientKeys.StoryCodeOf(dungeonKey);
        var record = dungeonCode != null ? DungeonRecordOf(dungeonCode) : null;
        int floorsPassed = record?.FloorsPassed ?? 0;
        var stagesWithReward = GameTables.Shared.Stages.Where(stage => stage.Dungeon?.Code == dungeonCode && stage.Reward != null);
        const int MaxStages = KorvoDungeonFloorStageRewardResult.STAGE;
        foreach (var (place, stage) in stagesWithReward.Take(MaxStages).Index()) WriteStageReward(answer, place, stage, floorsPassed);
        return message.Answer(answer);
    }

    static void WriteStageReward(KorvoDungeonFloorStageRewardResult answer, int place, Stage stage, int floorsPassed)
    {
        var (type, data) = Gift.TypeAndKeyOf(stage.Reward!);
        answer.rewardType[place] = (byte)type;
        answer.rewardIndex[place] = data;
        answer.rewardCount[place] = (short)stage.Reward!.Count;
        answer.rewardLevel[place] = (short)stage.Reward.Level;
        // The player gets the reward when he has passed the last floor of the stage.
        int lastFloor = stage.Floors.High;
        answer.floor[place] = (short)lastFloor;
        answer.clearFlag[place] = (short)(lastFloor <= floorsPassed ? 1 : 0);
    }

    public int ReadDungeonBonus(in Message message)
    {
        var answer = new KorvoDungeonBonusParameter();
        uint dungeonKey = (uint)message.Argument0;
        var bonuses = ClientKeys.DungeonOf(dungeonKey)?.Bonuses ?? [];
        foreach (var (i, bonus) in bonuses.Take(KorvoDungeonBonusParameter.CNT).Index())
        {
            // Each condition for a bonus is a class, and the table of bonuses uses the names of these classes.
            string condition = bonus.GetType().Name;
            // The number in the text of the condition, such as a sum of money.
            int numberInText = bonus.Number;
            TextOf(bonus).Write(answer.str, i);
            answer.index[i] = Tables.Key<dg.dungeon.bonus.Index>(condition);
            answer.rate[i] = (uint)bonus.Rate;
            answer.param[i, 0] = (uint)numberInText;
        }
        return message.Answer(answer);
    }

    /// <summary>Returns the text that explains the condition of a bonus.</summary>
    string TextOf(Bonus bonus)
    {
        string[] subjectTags = ["who", "also", "third"];
        string text = core.Texts.Text(MessageChannel.Dungeon, SymbolHash.Of(bonus.GetType().Name));
        var subjects = subjectTags.Zip(bonus.Subjects, (tag, subject) => new KorvoXStringTag(tag, subject.Name));
        return core.Formatter.Format(text, [new("num", bonus.Number), .. subjects]);
    }

    public int ReadDungeonNeedUnlockKeyCount(in Message message)
    {
        var dungeon = ClientKeys.DungeonOf((uint)message.Argument0);
        // NeedKeyCount is what the dungeon costs today, NowKeyCount what the player has, and DataKeyCount the usual cost.
        return message.Answer(new KorvoDungeonNeedUnlockKeyCountResult
        {
            NeedKeyCount = dungeon != null ? Departure.KeysFor(dungeon, date: message.Argument1) : 0,
            NowKeyCount = CountOf("UNLOCK_KEY"), DataKeyCount = Tables.Row<dg.dungeon.DataInfo>((uint)message.Argument0)?.UseKeyCount ?? 0,
        });
    }

    public int ReadWorldAreaBookState(in Message message) => message.Answer(new KorvoWorldAreaBookState
    {
        userParameter = Tables.Of<world.area.DataInfo>().CodeOf((uint)message.Argument0) is { } area ? Player.Progress.Areas.GetValueOrDefault(area) : 0,
    });

    public int ModifyWorldAreaBookState(in Message message)
    {
        if (Tables.Of<world.area.DataInfo>().CodeOf((uint)message.Argument0) is not { } area) return InvalidIndex;
        Player.Progress.Areas[area] = message.Read<KorvoWorldAreaBookState>().userParameter;
        return 0;
    }

    /// <summary>Answers with the current period of an event; if it is not active at the given date, with its next period.</summary>
    public int GetQelDateTimeFutureTable(in Message message)
    {
        // Find the current or the next period of an event. If its dates have no year, it takes place every year.
        var answer = new KorvoQelDateTimeFutureTableResult();
        int date = message.Argument0;
        int eventStart = message.Argument1;
        int eventEnd = message.Argument2;
        var eventPeriod = new Period(eventStart, eventEnd);
        if (eventPeriod.CurrentOrNext(date) is { } period)
        {
            answer.startDate = period.Start;
            answer.endDate = period.End;
            const byte Found = 1;
            answer.hitFlag = Found;
        }
        return message.Answer(answer);
    }

    // Classes.

    public int ReadClassLevel(in Message message)
    {
        var answer = new KorvoClassLevelParameter();
        Player.Progress.ClassLevels.CopyTo(answer.bitmap, 0);
        return message.Answer(answer);
    }

    public int CheckClassLevel(in Message message) => LearnClassLevel(message, isCheck: true);
    public int ModifyClassLevel(in Message message) => LearnClassLevel(message, isCheck: false);

    int LearnClassLevel(in Message message, bool isCheck)
    {
        // The pedigree chart is the skill tree of a class. This result stays if the tree has no such node.
        var answer = new KorvoClassLevelResult { result = (int)Const.ResultCode.ClassLevelError_MissingPedigreeChart };
        if (Tables.Row<xd.ClassLevel.DataInfo>((uint)message.Argument0) is { } lesson)
        {
            var change = new ClassLesson(Player, lesson);
            answer.index = lesson.index;
            answer.vellin = change.Price.Money;
            FillMaterials(change.Price.Materials, answer.itemIndex, answer.itemCount);
            answer.result = (int)(isCheck ? change.Check() : change.Execute());
        }
        message.Answer(answer);
        return answer.result;
    }

    /// <summary>Answers for each class with the number of nodes in its skill tree that the player could learn now.</summary>
    public int ReadClassLevelEnableAttentionNumber(in Message message)
    {
        var answer = new KorvoClassLevelEnableAttentionNumber();
        foreach (var lesson in Tables.Rows<xd.ClassLevel.DataInfo>())
            if (new ClassLesson(Player, lesson).Check() == Const.ResultCode.NoError) answer.count[lesson.classIndex]++;
        return message.Answer(answer);
    }

    // Picture books. They show all monsters, characters and items that the player has met or owned.

    /// <summary>Lists species for the picture book: monsters if Argument0 is 1, characters if it is 2, and both otherwise.</summary>
    public int ReadCreatureIndexList(in Message message)
    {
        const int OnlyMonsters = 1, OnlyCharacters = 2;
        bool listsMonsters = message.Argument0 != OnlyCharacters;
        bool listsCharacters = message.Argument0 != OnlyMonsters;
        return AnswerNumbers(message, GameTables.Shared.Species.Where(IsListed).Select(species => species.Key()));

        bool IsListed(Species species)
        {
            // Only characters have a class.
            if (species.Class != null) return listsCharacters;
            // Beings that give no experience are not in the picture book.
            return listsMonsters && species.Experience > 0;
        }
    }

    public int ReadPartyBookState(in Message message) => AnswerBook(message, Player.Books.Characters, typeof(dg.creature.DataInfo));

    public int ReadCreatureBookState(in Message message)
    {
        // The message brings the keys of monsters. Replace each key by the state of the monster's entry in the picture book.
        foreach (ref uint word in message.Words.AsSpan())
        {
            string monster = Tables.Of<dg.creature.DataInfo>().CodeOf(word) ?? "";
            word = StateInBook(monster);
        }
        return message.Words.Length;
    }

    /// <summary>Returns the state of a monster's entry in the picture book; 0 if the player has not met the monster.</summary>
    uint StateInBook(string monster)
    {
        if (!Player.Books.Monsters.TryGetValue(monster, out bool isNew)) return 0;
        uint defeats = (uint)Player.Books.Defeats.GetValueOrDefault(monster);
        uint state = defeats | (defeats > 0 ? Won : Met);
        return isNew ? state | New : state;
    }

    public int ReadItemBookState(in Message message) => AnswerBook(message, Player.Books.Items, typeof(dg.item.DataInfo));

    /// <summary>Replaces each key in the message by the state of its entry in a picture book, for example "new". If there is no entry, the key stays.</summary>
    static int AnswerBook(in Message message, Dictionary<string, bool> book, Type rowType)
    {
        for (int i = 0; i < message.Words.Length; i++)
            if (Tables.Find(rowType)!.CodeOf(message.Words[i]) is { } code && book.TryGetValue(code, out bool isNew))
                message.Words[i] = isNew ? Won | New : Won;
        return message.Words.Length;
    }

    /// <summary>Enters everything that the player owns into the picture books.</summary>
    public int UpdateBookState(in Message message)
    {
        foreach (var character in Player.Characters) Player.Books.Characters.TryAdd(character.Code, true);
        foreach (string item in Player.Items.Select(item => item.Code).Concat(Player.Purse.Materials.Keys)) Player.Books.Items.TryAdd(item, true);
        return 0;
    }

    public int ClearPartyBookNewIconFlag(in Message message) => MarkSeen(message, Player.Books.Characters, typeof(dg.creature.DataInfo));
    public int ClearCreatureBookNewIconFlag(in Message message) => MarkSeen(message, Player.Books.Monsters, typeof(dg.creature.DataInfo));
    public int ClearItemBookNewIconFlag(in Message message) => MarkSeen(message, Player.Books.Items, typeof(dg.item.DataInfo));

    /// <summary>Marks an entry of a picture book as seen. If Argument0 is 0, marks all entries.</summary>
    static int MarkSeen(in Message message, Dictionary<string, bool> book, Type rowType)
    {
        bool marksAll = message.Argument0 == 0;
        if (marksAll)
        {
            // In the picture books, false means that the player has looked at the page.
            foreach (string entry in book.Keys) book[entry] = false;
            return 0;
        }
        var tableWithKeys = Tables.Find(rowType)!;
        string? code = tableWithKeys.CodeOf((uint)message.Argument0);
        if (code != null && book.ContainsKey(code)) book[code] = false;
        return 0;
    }

    public int ReadPartyBookNewIconFlagCount(in Message message) => Player.Books.Characters.Values.Count(isNew => isNew);
    public int ReadCreatureBookNewIconFlagCount(in Message message) => Player.Books.Monsters.Values.Count(isNew => isNew);
    public int ReadItemBookNewIconFlagCount(in Message message) => Player.Books.Items.Values.Count(isNew => isNew);
}
