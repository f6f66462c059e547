using Quorlane.GameCore.Data;
using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;

namespace Quorlane.GameCore;

// Answers messages about the player's characters and parties.
sealed partial class Answers
{
    /// <summary>The bit of a character's lock status that is set if the player has locked this character.</summary>
    const int Locked = 1;
    /// <summary>The bit of a character's lock status that is set if other players can borrow this character.</summary>
    const int Public = 16;

    Player Player => core.Player;

    CharacterState? StateOf(OwnedCharacter? character) => character == null ? null : StateOf(Player.AdventurerOf(character));

    CharacterState? StateOf(Adventurer? adventurer)
    {
        if (adventurer == null) return null;
        var character = adventurer.Character;
        var species = adventurer.Species;
        int level = adventurer.Level;
        bool isLent = character == Player.Lent;
        var state = new CharacterState
        {
            XID = (uint)character.Id, index = Tables.Row<dg.creature.DataInfo>(character.Code).Index,
            level = (short)level, maxLevel = (short)adventurer.MaxLevel, experience = character.Experience,
            classLevelBitmap = adventurer.ClassLevels, unitIndexBitmap = PartiesWith(character.Id), leaveHospitalTime = character.HospitalUntil,
            lockStatus = (byte)((character.IsLocked ? Locked : 0) | (isLent ? Public : 0)),
            // Each limit break adds one star to the rarity of the character.
            rarityOffset = (byte)character.Breaks, synthRank = (byte)character.Rank,
            enableEquipAccessoryFlag = (byte)(adventurer.CanWearRings ? 1 : 0),
        };
        state.experienceOnCurrentLevel[0] = Being.ExperienceAt(level);
        state.experienceOnCurrentLevel[1] = Being.ExperienceAt(Math.Min(level + 1, adventurer.MaxLevel));
        // The client shows iconName on the icon of the character, and name everywhere else. Both fields get the same text.
        species.Name.Write(state.name);
        species.Name.Write(state.iconName);
        WriteAttributes(adventurer, state);
        WriteSkills(adventurer, state);
        return state;
    }

    static void WriteAttributes(Adventurer adventurer, CharacterState to)
    {
        var (own, added) = adventurer.Values;
        // Fields that end in P get the character's own value. Fields that end in S get what gear and skills add.
        to.HpP = Own(Stat.Hp);
        to.HpS = Added(Stat.Hp);
        to.maxHpP = Own(Stat.Hp);
        to.maxHpS = Added(Stat.Hp);
        to.nowHp = (short)(Own(Stat.Hp) + Added(Stat.Hp));
        to.pAttackP = Own(Stat.Attack);
        to.pAttackS = Added(Stat.Attack);
        to.defenseP = Own(Stat.Defense);
        to.defenseS = Added(Stat.Defense);
        to.sAttackP = Own(Stat.Magic);
        to.sAttackS = Added(Stat.Magic);
        to.xDefenseP = Own(Stat.Spirit);
        to.xDefenseS = Added(Stat.Spirit);
        to.speedP = Own(Stat.Agility);
        to.speedS = Added(Stat.Agility);
        to.luckP = Own(Stat.Luck);
        to.luckS = Added(Stat.Luck);

        short Own(Stat stat) => (short)own[(int)stat];
        short Added(Stat stat) => (short)added[(int)stat];
    }

    static void WriteSkills(Adventurer adventurer, CharacterState to)
    {
        var species = adventurer.Species;
        to.rankSkillIndex = adventurer.RankSkill?.Key() ?? 0;
        to.defaultRankSkillIndex = species.RankSkill?.Key() ?? 0;
        species.Skills.Where(skill => skill.When == Occasion.Chosen).Fill(to.activeSkillIndex);
        species.Skills.Where(skill => skill.When != Occasion.Chosen).Fill(to.passiveSkillIndex);
        adventurer.ClassSkills.Fill(to.classSkillIndex);
    }

    /// <summary>Returns the parties of which a character is a member, as bit flags. Bit 0 stands for the first party.</summary>
    ushort PartiesWith(int character)
    {
        ushort bits = 0;
        // Return no parties for the id 0, which some borrowed characters have. The search would find it in parties, where 0 marks an empty place.
        if (character == 0) return bits;
        foreach (var (unit, party) in Player.Parties.All.Index())
            if (party.Members.Contains(character)) bits |= (ushort)(1 << unit);
        return bits;
    }

    /// <summary>Returns a character's values as one of the client's records. The record is empty if there is no such character.</summary>
    T RecordOf<T>(Adventurer? adventurer) where T : class, IKorvo, new() => StateOf(adventurer) is { } state ? ICopiesTo<T>.Copy(state, new T()) : new T();

    int AnswerCharacter<T>(in Message message) where T : class, IKorvo, new() => message.Answer(RecordOf<T>(Player.Find(message.Argument0)));

    public int ReadPartyWarehouseByXID(in Message message) => AnswerCharacter<KorvoPartySelectMarker>(message);
    public int ReadCreatureAttrOnGround(in Message message) => AnswerCharacter<KorvoCreatureAttrParameterOnGround>(message);
    public int ReadCreatureAttrOnGroundLite(in Message message) => AnswerCharacter<KorvoCreatureAttrParameterOnGroundLite>(message);

    public int ReadPartyWarehouseAll(in Message message) => message.AnswerList(
        [.. Player.Characters.Select(character => StateOf(character)).OfType<CharacterState>().Take(Const.GameData.PartyWarehouseUsingMax)
            .Select(state => state.CopyTo(new KorvoPartySelectMarker()))]);

    int RoomForCharacters => Player.RoomForCharacters;

    public int ReadPartyWarehouseUsefulSize(in Message message) => AnswerRoom(message, Player.Characters.Count, RoomForCharacters,
        Const.GameData.PartyWarehousePlayingMax, Const.GameData.PartyWarehouseUsingMax);

    /// <summary>Lets the player own more characters, as a reward. Returns how many more, which is less if he reaches the highest limit.</summary>
    public int IncreasePartyWarehouseUsefulSize(in Message message)
    {
        int rewarded = RoomIn(message.Argument0, Reward.Type.PARTY_WAREHOUSE_INCREASE);
        int added = Math.Min(rewarded, Const.GameData.PartyWarehousePlayingMax - RoomForCharacters);
        Player.Purse.MoreCharacters += added;
        return added;
    }

    /// <summary>Returns how much room for characters or items a reward of this type adds; 0 for rewards of other types.</summary>
    static int RoomIn(int reward, Reward.Type type)
    {
        var row = Tables.Row<dg.reward.DataInfo>((uint)reward);
        return (Reward.Type?)row?.RewardType == type ? row!.Count : 0;
    }

    /// <summary>Answers how many characters or items the player has, and for how many there is room.</summary>
    /// <param name="count">How many characters or items the player has.</param>
    /// <param name="size">For how many the player has room now.</param>
    /// <param name="maxSize">For how many the player can have room after all extensions.</param>
    /// <param name="bufferSize">How many the client can show.</param>
    static int AnswerRoom(in Message message, int count, int size, int maxSize, int bufferSize)
    {
        var room = new KorvoUsefulSizeParameter { nowsize = size, playingUsefulMaxSize = maxSize, bufferMaxSize = bufferSize };
        room.incount[0] = count;
        return message.Answer(room);
    }

    public int ModifyPartyWarehouseLockStatus(in Message message)
    {
        bool isLocked = message.Argument0 != 0;
        foreach (uint id in message.Words)
            if (Player.Characters.Find((int)id) is { } character) character.IsLocked = isLocked;
        return 0;
    }

    public int ReadCreaturePrice(in Message message) => Player.Characters.Find(message.Argument0) is { } character ? PriceOf(character) : 0;

    int PriceOf(OwnedCharacter character) => Player.AdventurerOf(character) is { } adventurer ? 100 * adventurer.Level * adventurer.Rarity : 0;

    /// <summary>Removes characters, but no locked or busy ones. If Argument0 is not 0, the player gets money for them.</summary>
    public int DeletePartyWarehouse(in Message message)
    {
        bool isSale = message.Argument0 != 0;
        foreach (uint id in message.Words.Take(Const.ArrayLimit.DeletePartyWarehouse))
        {
            var character = Player.Characters.Find((int)id);
            if (character == null || character.IsLocked || Player.IsBusy(character)) continue;
            if (isSale) Player.AddMoney(MoneySlot.Money, PriceOf(character));
            Player.Characters.Remove(character);
        }
        return 0;
    }

    public int ReadCreatureProduct(in Message message)
    {
        var request = message.Read<KorvoCreatureProductParameter>();
        var answer = new KorvoCreatureProductResult { level = request.level };
        if (ClientKeys.SpeciesOf(request.index) is not { } species) return message.Answer(answer);
        int level = Math.Max(1, (int)request.level);
        int rarity = species.Rarity + request.rarityOffset;
        // The player may not own this character, so leave out learnt skills and equipment.
        int[] values = Strength.Of(species, level, [], []).Own;
        answer.hp = Value(Stat.Hp);
        answer.pAttack = Value(Stat.Attack);
        answer.defense = Value(Stat.Defense);
        answer.sAttack = Value(Stat.Magic);
        answer.xDefense = Value(Stat.Spirit);
        answer.speed = Value(Stat.Agility);
        answer.luck = Value(Stat.Luck);
        answer.exp = Being.ExperienceAt(level);
        answer.rarity = (byte)rarity;
        answer.enableEquipAccessoryFlag = (byte)(rarity >= Const.GameData.EquipAccessoryRarity ? 1 : 0);
        return message.Answer(answer);

        short Value(Stat stat) => (short)values[(int)stat];
    }

    public int ReadPartyExplanationName(in Message message)
    {
        var answer = new KorvoPartyExplanationName();
        char[][] parts = [answer.name0, answer.name1, answer.name2, answer.kana0, answer.kana1, answer.kana2];
        foreach (var (part, text) in parts.Zip(ClientKeys.NamesOf((uint)message.Argument0))) KorvoV8.SetStringToKorvoCharArray(text, part);
        return message.Answer(answer);
    }

    /// <summary>Returns 1 if the character is an awakened form, and 0 otherwise.</summary>
    public int ReadPartyAwoken(in Message message)
    {
        if (Player.Find(message.Argument0) is not { } adventurer) return 0;
        var flags = (dg.creature.Flags)Tables.Row<dg.creature.DataInfo>(adventurer.Species.Key())!.Flags;
        return flags.HasFlag(dg.creature.Flags.FLAGS_AWAKEN) ? 1 : 0;
    }

    public int ReadCreatureSkillInDungeon(in Message message) => AnswerCharacter<KorvoCreatureSkillParameter>(message);

    // Parties.

    /// <summary>Tells for each of the given characters why it is not free now, such as a stay in hospital.</summary>
    public int CheckPartyOnGround(in Message message)
    {
        var results = message.ReadList<KorvoPartyOnGroundResult>();
        foreach (var result in results)
        {
            var character = Player.Characters.Find((int)result!.xid);
            // A "tie" is the reason why the player cannot part with a character now, such as a stay in hospital.
            var tie = character != null ? Player.TieOf(character) : CharacterTie.Away;
            result.onGroundMode = (byte)tie;
        }
        return message.AnswerList(results);
    }

    public int ReadPartyUnitAll(in Message message) => message.AnswerList([.. Player.Parties.All.Select(PartyRecordOf)]);

    /// <summary>Lists all parties. If a third place is free, the answer has the helper there instead of in the fourth place.</summary>
    public int ReadPartyUnitAll_SetGuest3rd(in Message message)
    {
        const int Third = 2, Fourth = 3;
        const int NoMember = 0;
        var parties = Player.Parties.All.Select(PartyRecordOf).ToArray();
        foreach (var party in parties)
        {
            var memberIds = party.xid;
            if (memberIds[Third] != NoMember) continue;
            // The third place is free, so move the helper there from the fourth place.
            memberIds[Third] = memberIds[Fourth];
            memberIds[Fourth] = NoMember;
        }
        return message.AnswerList(parties);
    }

    /// <summary>Returns the client's record of a party. Leaves bossFlag at 0, because the client would otherwise subtract 1 from the party's floor.</summary>
    KorvoPartyUnitMarker PartyRecordOf(PlayerParty party, int unit)
    {
        var marker = new KorvoPartyUnitMarker
        {
            unitIndex = (byte)unit, status = (byte)party.Status, floorIndex = (short)party.Floor,
            dungeonIndex = party.Dungeon == "" ? 0 : Tables.Key<dg.dungeon.Index>(party.Dungeon),
        };
        if (party.Dispatch is { } dispatch) WriteDispatch(dispatch, marker);
        // The helper has the place after the last member. Free places are null.
        Adventurer?[] adventurers = [.. party.Members.Select(Player.Find), party.Helper];
        foreach (var (place, member) in adventurers.Index())
        {
            if (member == null) continue;
            marker.xid[place] = (uint)member.Character.Id;
            member.Species.Name.Write(marker.name, place);
        }
        return marker;
    }

    /// <summary>Writes the values of a dispatch, which the client calls a delivery.</summary>
    static void WriteDispatch(Dispatch dispatch, KorvoPartyUnitMarker marker)
    {
        marker.deliveryDateTime = dispatch.Date;
        marker.deliveryParameter0 = dispatch.Area;
        marker.deliveryParameter1 = dispatch.Time;
        marker.deliveryRewardValue = (short)dispatch.Worth;
        marker.deliveryBoostQuestItem = (short)dispatch.MoreFinds;
        marker.deliveryBoostQuestDrop = (short)dispatch.MoreTreasure;
    }

    /// <summary>Sets the members of a party. Characters without a class only make others stronger, and cannot be members.</summary>
    public int WritePartyUnit(in Message message)
    {
        int unit = message.Argument0;
        if ((uint)unit >= Player.Parties.All.Length) return InvalidIndex;
        var party = Player.Parties.All[unit];
        if (party.Status != Const.PartyUnitPlayingStatus.OnGround) return (int)Const.ResultCode.WritePartyUnitError_NotOnGround;
        int[] idsByPlace = [.. message.Read<KorvoWritePartyUnitParameter>().xid.Select(id => Math.Max(0, (int)id)).Take(PlayerParty.MaxMembers)];
        int[] memberIds = [.. idsByPlace.Where(id => id > 0)];
        var characters = memberIds.Select(Player.Characters.Find).OfType<OwnedCharacter>();
        var adventurers = characters.Select(Player.AdventurerOf).OfType<Adventurer>();
        // Refuse characters without a class, and two forms of the same character.
        var allowed = adventurers.Where(adventurer => adventurer.Species.Class != null).DistinctBy(adventurer => adventurer.FirstForm);
        bool isAnyRefused = allowed.Count() < memberIds.Length;
        if (isAnyRefused) return InvalidIndex;
        idsByPlace.CopyTo(party.Members, 0);
        return 0;
    }

    public int SetupPartyUnitRecommended(in Message message) => AdviceFor(message)?.ChooseMembers() ?? InvalidIndex;
    public int SetupEquipItemRecommended(in Message message) => AdviceFor(message)?.ChooseGear() ?? InvalidIndex;

    /// <summary>Returns advice on the party in Argument0 for the dungeon in Argument1; null if there is no such party.</summary>
    Advice? AdviceFor(in Message message)
    {
        if (Player.Parties.All.ElementAtOrDefault(message.Argument0) is not { } party) return null;
        string? dungeon = ClientKeys.StoryCodeOf(message.Argument1);
        return new(Player, party, dungeon != null ? GameTables.Shared.Dungeons.Find(dungeon) : null);
    }

    public int ReadLastDungeonPartyUnit(in Message message) => Player.Parties.Last;

    public int WriteLastDungeonPartyUnit(in Message message)
    {
        if ((uint)message.Argument0 < Player.Parties.All.Length) Player.Parties.Last = message.Argument0;
        return 0;
    }
}
