using Quorlane.Client.Graphics;
using static Quorlane.Client.Graphics.GraphicsSystem.DatabaseGetFileType;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// Methods that fill a PartyStatus with data from the game core.
public sealed partial class PartyStatus
{
    const int FullBelly = 100;

    /// <summary>The bit in lockStatus for characters that are protected from being sold or used up.</summary>
    const int LockedFlag = 0x01;

    /// <summary>The bit in lockStatus for the character that other players see and can borrow.</summary>
    const int PublicFlag = 0x10;

    public void readStatusByUniqueIdOfBase(int uniqueId) => readStatusByUniqueId(uniqueId, EXTRACT_TYPE.NOMARL);

    public void readStatusByUniqueId(int uniqueId, EXTRACT_TYPE extractType) =>
        readFromKorvoCreatureAttrParameterOnGroundLite(GameData.Instance.GetCreatureAttrParameterOnGroundLite(uniqueId), extractType);

    public void readFromKorvoCreatureAttrParameterOnGroundLite(KorvoCreatureAttrParameterOnGroundLite src, EXTRACT_TYPE extractType)
    {
        ReadValues(src.CopyTo(new CharacterValues()));
        ReadSpecies();
        // Each bit stands for a party that the character belongs to.
        unitId_ = src.unitIndexBitmap;
        leaveHospitalTime_ = src.leaveHospitalTime;
        maxBelly_ = FullBelly;
        IsDead = false;
        if (extractType == EXTRACT_TYPE.LITE) return;
        ReadName();
        ReadEquipment();
        Awakable = false;
        if (extractType != EXTRACT_TYPE.DETAIL) return;
        var details = GameData.Instance.GetCreatureAttrParameterOnGround(uniqueId_);
        ReadRankSkills(details.rankSkillIndex, details.defaultRankSkillIndex);
        IconName = GameData.KorvoCharToString(details.iconName);
        SalePrice = GameData.Instance.GetCharacterPrice(uniqueId_);
    }

    public void ReadBaseParameterLite(KorvoPartySelectMarker marker) => readFromKorvoPartySelectMarker(marker, EXTRACT_TYPE.LITE);
    public void ReadBaseParameterDetail(KorvoPartySelectMarker marker) => readFromKorvoPartySelectMarker(marker, EXTRACT_TYPE.DETAIL);
    public void ReadBaseParameterDungeon(KorvoPartySelectMarker marker) => readFromKorvoPartySelectMarker(marker, EXTRACT_TYPE.NOMARL);

    public void ReadBaseParameter(KorvoPartySelectMarker marker, KorvoItemSelectMarker[] items)
    {
        ReadBaseParameterDungeon(marker);
        readFromKorvoItemSelectMarkers(items);
    }

    /// <summary>Fills this object from an entry of the player's roster.</summary>
    public void readFromKorvoPartySelectMarker(KorvoPartySelectMarker marker, EXTRACT_TYPE extractType)
    {
        ReadValues(marker.CopyTo(new CharacterValues()));
        ReadRankSkills(marker.rankSkillIndex, marker.defaultRankSkillIndex);
        // Each bit stands for a party that the character belongs to.
        unitId_ = marker.unitIndexBitmap;
        leaveHospitalTime_ = marker.leaveHospitalTime;
        maxBelly_ = marker.maxBelly;
        IsDead = false;
        ReadSpecies();
        if (extractType == EXTRACT_TYPE.LITE) return;
        ReadName();
        SalePrice = GameData.Instance.GetCharacterPrice(uniqueId_);
        // Read the equipment, and mark the items that have the same terrain as the character.
        // Awakening an item can change its terrain. Ignore that here, and compare the usual terrain of such items.
        if (extractType == EXTRACT_TYPE.DETAIL) ReadEquipment(ignoresAwakening: true);
    }

    /// <summary>Fills this object from a party member in the current run.</summary>
    public void readFromKorvoCreatureAttrParameterOnDungeon(KorvoCreatureAttrParameterInDungeon src)
    {
        ReadValues(src.CopyTo(new CharacterValues()));
        ReadSpecies();
        ReadName();
        ReadEquipment();
        ReadRankSkills(src.rankSkillIndex, src.defaultRankSkillIndex);
        // The experience at which this level begins, and the experience at which the next one begins.
        baseExp_ = src.experienceOnCurrentLevel[0];
        nextExp_ = src.experienceOnCurrentLevel[1];
        unitId_ = 0;
        maxBelly_ = src.maxBelly;
        IsDead = src.deadFlag != 0;
        // "Suketto" means helper.
        Guest = src.sukettoFlag != 0;
        badStatusList = [.. src.badStatus.Where(status => status != 0).Select(status => (dg.status.Index)status)];
        UserName = GameData.KorvoCharToString(src.sukettoName);
        SalePrice = GameData.Instance.GetCharacterPrice(uniqueId_);
    }

    /// <summary>Fills this object from the helper in the current run.</summary>
    public void ReadSukettoCreatureAttrInDungeon(int uniqueId)
    {
        var src = GameData.Instance.GetCreatureAttrParameterInDungeonSuketto(uniqueId);
        ReadBaseParameter((dg.creature.Index)src.index, level: 1);
        ReadValues(src.CopyTo(new CharacterValues()));
        maxBelly_ = src.maxBelly;
        Name = GameData.KorvoCharToString(src.name);
    }

    /// <summary>Fills this object from another player's character.</summary>
    public void ReadBaseParameter(KorvoCreatureAttrParameterOnGround creature, KorvoItemSelectMarker[] items)
    {
        ReadValues(creature.CopyTo(new CharacterValues()));
        ReadSpecies();
        ReadName();
        ReadRankSkills(creature.rankSkillIndex, creature.defaultRankSkillIndex);
        int[] levelBounds = creature.experienceOnCurrentLevel;
        baseExp_ = levelBounds[0];
        nextExp_ = levelBounds[1];
        // Each bit stands for a party that the character belongs to.
        unitId_ = creature.unitIndexBitmap;
        leaveHospitalTime_ = creature.leaveHospitalTime;
        maxBelly_ = FullBelly;
        IsDead = false;
        Awakable = false;
        readFromKorvoItemSelectMarkers(items);
    }

    public void ReadBaseParameterGuest(KorvoCreatureAttrParameterOnGround creature, KorvoItemSelectMarker[] items)
    {
        ReadBaseParameter(creature, items);
        Guest = true;
    }

    /// <summary>Fills this object with a kind of character. With level 0, does not read attack, defence and similar values.</summary>
    public void ReadBaseParameter(dg.creature.Index index, int level)
    {
        creatureIndex_ = index;
        // Use level 1 by default. If the caller asks for a level, ReadValuesAtLevel sets that level below.
        level_ = 1;
        RarityOffset = 0;
        // This also sets rarity_ and classIndex.
        var species = ReadSpecies();
        ReadName();
        // The rank skill is listed after the usual skills.
        DefaultRankSkillIndex = (dg.skill.Index)species.aSkills[SKILL_MAX];
        // Each bit stands for a learnt node in the skill tree of the class. The callSite only tells the game core which code asks.
        classLevelBitmap = GameData.Read<KorvoClassLevelParameter>(MsgV8.ReadClassLevel, callSite: 7487).bitmap[(int)classIndex];
        if (level >= 1) ReadValuesAtLevel(index, level);
        // Despite its name, GetReadProbabilityValue returns any parameter of the game's rules, such as these limits.
        int[] maxLevelOfRarity = GameData.Instance.GetReadProbabilityValue(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL).intValue;
        maxLevel_ = maxLevelOfRarity[rarity_];
        IsEnableEquipAccessoryFlag = rarity_ >= Const.GameData.EquipAccessoryRarity;
    }

    void ReadValuesAtLevel(dg.creature.Index index, int level)
    {
        var values = GameData.Instance.GetCreatureDataInfoSpecificLevel(level, (int)index, rarityOffSet: 0);
        level_ = level;
        rarity_ = values.rarity;
        hp_ = new(values.hp);
        physicsAttack_ = new(values.pAttack);
        physicsDefence_ = new(values.defense);
        skillAttack_ = new(values.sAttack);
        skillDefence_ = new(values.xDefense);
        speed_ = new(values.speed);
        luck_ = new(values.luck);
    }

    /// <summary>Fills this object with the values that the character would have after learning from other characters.</summary>
    public void readStatusByKorvoSynthPartyResult(KorvoSynthPartyResult result)
    {
        hp_ = hp_ with { Base = result.toHp };
        speed_ = speed_ with { Base = result.toSpeed };
        SetAttackAndDefence(physicsAttack: result.toPAttack, physicsDefence: result.toDefense, skillAttack: result.toSAttack, skillDefence: result.toXDefense);
        Rank = result.toSynthRank;
        level_ = result.toLevel;
        // In the result of learning, experience_ is the experience before it, and nextExp_ the experience after it.
        experience_ = result.fromExp;
        nextExp_ = result.toExp;
    }

    /// <summary>Fills this object with the values that the character would have after a limit break.</summary>
    public void readStatusByKorvoPartyLimitResult(KorvoPartyLimitterResult result)
    {
        hp_ = hp_ with { Base = result.newHp };
        SetAttackAndDefence(
            physicsAttack: result.newPAttackP, physicsDefence: result.newDefenseP, skillAttack: result.newSAttackP, skillDefence: result.newXDefenseP);
        Rank = result.newSynthRank;
        level_ = result.newLevel;
        maxLevel_ = result.newMaxLevel;
        rarity_ = result.newRarity;
        RarityOffset = result.newRarityOffset;
    }

    /// <summary>Fills this object with the values that the character would have after awakening.</summary>
    public void readStatusByKorvoPartyAwakeResult(KorvoPartyAwakeResult param, PartyStatus oldParam)
    {
        creatureIndex_ = (dg.creature.Index)param.newIndex;
        ReadName();
        skillIndex_ = Skills(GameData.Instance.ReadCreatureDataInfoLite(creatureIndex_));
        hp_ = hp_ with { Base = param.newHp };
        speed_ = speed_ with { Base = param.newSpeed };
        luck_ = luck_ with { Base = param.newLuck };
        SetAttackAndDefence(physicsAttack: param.newPAttack, physicsDefence: param.newDefense, skillAttack: param.newSAttack, skillDefence: param.newXDefense);
        level_ = param.newLevel;
        baseExp_ = param.newExp;
        // The result does not contain these values, so copy them from the character before the awakening.
        Rank = oldParam.Rank;
        maxLevel_ = oldParam.maxLevel_;
        rarity_ = oldParam.rarity_;
        RarityOffset = oldParam.RarityOffset;
    }

    void ReadValues(CharacterValues values)
    {
        creatureIndex_ = (dg.creature.Index)values.index;
        uniqueId_ = (int)values.XID;
        classLevelBitmap = values.classLevelBitmap;
        experience_ = values.experience;
        level_ = values.level;
        maxLevel_ = values.maxLevel;
        Rank = values.synthRank;
        // P stands for the character's own values, and S for what equipment and effects add.
        // Some records contain the health as Hp, and others as maxHp. The other value is then 0, so use the sum.
        int ownHp = values.HpP + values.maxHpP;
        int addedHp = values.HpS + values.maxHpS;
        hp_ = new(ownHp, addedHp);
        physicsAttack_ = new(values.pAttackP, values.pAttackS);
        physicsDefence_ = new(values.defenseP, values.defenseS);
        skillAttack_ = new(values.sAttackP, values.sAttackS);
        skillDefence_ = new(values.xDefenseP, values.xDefenseS);
        speed_ = new(values.speedP, values.speedS);
        luck_ = new(values.luckP, values.luckS);
        RarityOffset = values.rarityOffset;
        LimitBreak = values.rarityOffset != 0;
        IsEnableEquipAccessoryFlag = values.enableEquipAccessoryFlag != 0;
        Lock = (values.lockStatus & LockedFlag) != 0;
        IsCharaPublic = (values.lockStatus & PublicFlag) != 0;
    }

    /// <summary>Fills this object with the values that all characters of its kind share.</summary>
    KorvoCreatureDataInfoLite ReadSpecies()
    {
        var species = GameData.Instance.ReadCreatureDataInfoLite(creatureIndex_);
        classIndex = (dg.xclass.Index)species.xclass;
        // Take only the first terrain of the character, because no others are shown.
        Terrain = (dg.terrain.Index)species.terrain[0];
        // The first of the numbers for sorting is also the character's number in the picture book.
        BookNumber = species.sortId[0];
        SortNameNumber = species.sortIdForName;
        rarity_ = species.rarity + RarityOffset;
        // The type tells whether this is a normal character or, for example, only material for strengthening others.
        compositType_ = (dg.creature.CompositType)species.compositType;
        skillIndex_ = Skills(species);
        // Find out whether this is an awakened form, and which forms come before and after it.
        Awaked = species.awaken != 0;
        DegenerateCreatureIndex = (dg.creature.Index)species.retrogressIndex;
        EvolutionCreatureIndex = FindEvolution((dg.creature.Index)species.evolutionIndex);
        ReadPictures(species);
        return species;
    }

    /// <summary>Returns the awakened form; NONE if there is none, or if the game does not offer it yet.</summary>
    static dg.creature.Index FindEvolution(dg.creature.Index evolution)
    {
        if (evolution == dg.creature.Index.NONE) return evolution;
        var flags = (dg.creature.Flags)GameData.Instance.ReadCreatureDataInfo(evolution).Flags;
        bool isReleased = !flags.HasFlag(dg.creature.Flags.FLAGS_DUMMY);
        return isReleased ? evolution : dg.creature.Index.NONE;
    }

    void ReadPictures(KorvoCreatureDataInfoLite species)
    {
        string code = GameData.Instance.ConvertKorvoString(species.thumbnailId);
        Thumbnail = $"LEADER_THUMBNAIL_{code}";
        FaceThumbnail = $"UI_Face_{code}";
        StandingFileName = FileName(DRAMA_CHARACTER);
        FaceFileName = FileName(DRAMA_CHARACTER_FACE);
        EyeFileName = FileName(DRAMA_CHARACTER_EYE);
        OnePictureFileName = FileName(CHARACTER_ONPICTURE);

        string FileName(GraphicsSystem.DatabaseGetFileType type) => GraphicsSystem.Instance.GetFileNameFromNativeDatabase(species.gfxSymbol, type);
    }

    void ReadName()
    {
        string[] nameAndReading = GameData.Instance.GetPartyExplanationName(creatureIndex_);
        Name = nameAndReading[0];
        NameRuby = nameAndReading[1];
    }

    void ReadRankSkills(uint current, uint usual)
    {
        RankSkillIndex = (dg.skill.Index)current;
        DefaultRankSkillIndex = (dg.skill.Index)usual;
    }

    void SetAttackAndDefence(int physicsAttack, int physicsDefence, int skillAttack, int skillDefence)
    {
        physicsAttack_ = physicsAttack_ with { Base = physicsAttack };
        physicsDefence_ = physicsDefence_ with { Base = physicsDefence };
        skillAttack_ = skillAttack_ with { Base = skillAttack };
        skillDefence_ = skillDefence_ with { Base = skillDefence };
    }

    static dg.skill.Index[] Skills(KorvoCreatureDataInfoLite species) => [.. species.aSkills.Take(SKILL_MAX).Select(skill => (dg.skill.Index)skill)];
}
