using Quorlane.Client.Graphics;
using static Quorlane.Client.Graphics.GraphicsSystem.DatabaseGetFileType;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

// The game core owns every character. Each of these takes over what it tells.
public sealed partial class PartyStatus
{
    const int FullBelly = 100;

    public void readStatusByUniqueIdOfBase(int uniqueId) => readStatusByUniqueId(uniqueId, EXTRACT_TYPE.NOMARL);

    public void readStatusByUniqueId(int uniqueId, EXTRACT_TYPE extractType) =>
        readFromKorvoCreatureAttrParameterOnGroundLite(GameData.Instance.GetCreatureAttrParameterOnGroundLite(uniqueId), extractType);

    public void readFromKorvoCreatureAttrParameterOnGroundLite(KorvoCreatureAttrParameterOnGroundLite src, EXTRACT_TYPE extractType)
    {
        ReadValues(src.CopyTo(new CharacterValues()));
        ReadSpecies();
        (unitId_, leaveHospitalTime_, maxBelly_, IsDead) = (src.unitIndexBitmap, src.leaveHospitalTime, FullBelly, false);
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

    /// <summary>Takes over an entry of the roster.</summary>
    public void readFromKorvoPartySelectMarker(KorvoPartySelectMarker marker, EXTRACT_TYPE extractType)
    {
        ReadValues(marker.CopyTo(new CharacterValues()));
        ReadRankSkills(marker.rankSkillIndex, marker.defaultRankSkillIndex);
        (unitId_, leaveHospitalTime_, maxBelly_, IsDead) = (marker.unitIndexBitmap, marker.leaveHospitalTime, marker.maxBelly, false);
        ReadSpecies();
        if (extractType == EXTRACT_TYPE.LITE) return;
        ReadName();
        SalePrice = GameData.Instance.GetCharacterPrice(uniqueId_);
        if (extractType == EXTRACT_TYPE.DETAIL) ReadEquipment(byOrigin: true);
    }

    /// <summary>Takes over a member of the party in a run.</summary>
    public void readFromKorvoCreatureAttrParameterOnDungeon(KorvoCreatureAttrParameterInDungeon src)
    {
        ReadValues(src.CopyTo(new CharacterValues()));
        ReadSpecies();
        ReadName();
        ReadEquipment();
        ReadRankSkills(src.rankSkillIndex, src.defaultRankSkillIndex);
        (baseExp_, nextExp_) = (src.experienceOnCurrentLevel[0], src.experienceOnCurrentLevel[1]);
        (unitId_, maxBelly_, IsDead, Guest) = (0, src.maxBelly, src.deadFlag != 0, src.sukettoFlag != 0);
        badStatusList = [.. src.badStatus.Where(status => status != 0).Select(status => (dg.status.Index)status)];
        UserName = GameData.KorvoCharToString(src.sukettoName);
        SalePrice = GameData.Instance.GetCharacterPrice(uniqueId_);
    }

    /// <summary>Reads the helper in a run.</summary>
    public void ReadSukettoCreatureAttrInDungeon(int uniqueId)
    {
        var src = GameData.Instance.GetCreatureAttrParameterInDungeonSuketto(uniqueId);
        ReadBaseParameter((dg.creature.Index)src.index, 1);
        ReadValues(src.CopyTo(new CharacterValues()));
        maxBelly_ = src.maxBelly;
        Name = GameData.KorvoCharToString(src.name);
    }

    /// <summary>Takes over another player's character.</summary>
    public void ReadBaseParameter(KorvoCreatureAttrParameterOnGround creature, KorvoItemSelectMarker[] items)
    {
        ReadValues(creature.CopyTo(new CharacterValues()));
        ReadSpecies();
        ReadName();
        ReadRankSkills(creature.rankSkillIndex, creature.defaultRankSkillIndex);
        (baseExp_, nextExp_) = (creature.experienceOnCurrentLevel[0], creature.experienceOnCurrentLevel[1]);
        (unitId_, leaveHospitalTime_, maxBelly_) = (creature.unitIndexBitmap, creature.leaveHospitalTime, FullBelly);
        (IsDead, Awakable) = (false, false);
        readFromKorvoItemSelectMarkers(items);
    }

    public void ReadBaseParameterGuest(KorvoCreatureAttrParameterOnGround creature, KorvoItemSelectMarker[] items)
    {
        ReadBaseParameter(creature, items);
        Guest = true;
    }

    /// <summary>Reads a creature that nobody has yet, as it is at a level. Level 0 leaves its values out.</summary>
    public void ReadBaseParameter(dg.creature.Index index, int level)
    {
        (creatureIndex_, level_, RarityOffset) = (index, 1, 0);
        var species = ReadSpecies();
        ReadName();
        DefaultRankSkillIndex = (dg.skill.Index)species.aSkills[SKILL_MAX];
        classLevelBitmap = GameData.Read<KorvoClassLevelParameter>(MsgV8.ReadClassLevel, 7487).bitmap[(int)classIndex];
        if (level >= 1)
        {
            var values = GameData.Instance.GetCreatureDataInfoSpecificLevel(level, (int)index, 0);
            (level_, rarity_, hp_) = (level, values.rarity, new(values.hp));
            (physicsAttack_, physicsDefence_) = (new(values.pAttack), new(values.defense));
            (skillAttack_, skillDefence_) = (new(values.sAttack), new(values.xDefense));
            (speed_, luck_) = (new(values.speed), new(values.luck));
        }
        maxLevel_ = GameData.Instance.GetReadProbabilityValue(dg.probability.Index.LEVEL_LIMIT_BY_RARITY_NORMAL).intValue[rarity_];
        IsEnableEquipAccessoryFlag = rarity_ >= Const.GameData.EquipAccessoryRarity;
    }

    /// <summary>Shows what others have taught the character.</summary>
    public void readStatusByKorvoSynthPartyResult(KorvoSynthPartyResult result)
    {
        (hp_, speed_) = (hp_ with { Base = result.toHp }, speed_ with { Base = result.toSpeed });
        SetAttackAndDefence(result.toPAttack, result.toDefense, result.toSAttack, result.toXDefense);
        (Rank, level_, experience_, nextExp_) = (result.toSynthRank, result.toLevel, result.fromExp, result.toExp);
    }

    /// <summary>Shows the character after a limit break.</summary>
    public void readStatusByKorvoPartyLimitResult(KorvoPartyLimitterResult result)
    {
        hp_ = hp_ with { Base = result.newHp };
        SetAttackAndDefence(result.newPAttackP, result.newDefenseP, result.newSAttackP, result.newXDefenseP);
        (Rank, level_, maxLevel_) = (result.newSynthRank, result.newLevel, result.newMaxLevel);
        (rarity_, RarityOffset) = (result.newRarity, result.newRarityOffset);
    }

    /// <summary>Shows what the character has become by awakening.</summary>
    public void readStatusByKorvoPartyAwakeResult(KorvoPartyAwakeResult param, PartyStatus oldParam)
    {
        creatureIndex_ = (dg.creature.Index)param.newIndex;
        ReadName();
        skillIndex_ = Skills(GameData.Instance.ReadCreatureDataInfoLite(creatureIndex_));
        (hp_, speed_, luck_) = (hp_ with { Base = param.newHp }, speed_ with { Base = param.newSpeed }, luck_ with { Base = param.newLuck });
        SetAttackAndDefence(param.newPAttack, param.newDefense, param.newSAttack, param.newXDefense);
        (level_, baseExp_) = (param.newLevel, param.newExp);
        (Rank, maxLevel_, rarity_, RarityOffset) = (oldParam.Rank, oldParam.maxLevel_, oldParam.rarity_, oldParam.RarityOffset);
    }

    void ReadValues(CharacterValues values)
    {
        (creatureIndex_, uniqueId_, classLevelBitmap) = ((dg.creature.Index)values.index, (int)values.XID, values.classLevelBitmap);
        (experience_, level_, maxLevel_, Rank) = (values.experience, values.level, values.maxLevel, values.synthRank);
        hp_ = new(values.HpP + values.maxHpP, values.HpS + values.maxHpS);
        (physicsAttack_, physicsDefence_) = (new(values.pAttackP, values.pAttackS), new(values.defenseP, values.defenseS));
        (skillAttack_, skillDefence_) = (new(values.sAttackP, values.sAttackS), new(values.xDefenseP, values.xDefenseS));
        (speed_, luck_) = (new(values.speedP, values.speedS), new(values.luckP, values.luckS));
        (RarityOffset, LimitBreak) = (values.rarityOffset, values.rarityOffset != 0);
        IsEnableEquipAccessoryFlag = values.enableEquipAccessoryFlag != 0;
        (Lock, IsCharaPublic) = ((values.lockStatus & 0x01) != 0, (values.lockStatus & 0x10) != 0);
    }

    /// <summary>Reads what all characters of this kind have in common.</summary>
    KorvoCreatureDataInfoLite ReadSpecies()
    {
        var species = GameData.Instance.ReadCreatureDataInfoLite(creatureIndex_);
        (classIndex, Terrain) = ((dg.xclass.Index)species.xclass, (dg.terrain.Index)species.terrain[0]);
        (BookNumber, SortNameNumber) = (species.sortId[0], species.sortIdForName);
        (rarity_, compositType_) = (species.rarity + RarityOffset, (dg.creature.CompositType)species.compositType);
        skillIndex_ = Skills(species);
        (Awaked, DegenerateCreatureIndex) = (species.awaken != 0, (dg.creature.Index)species.retrogressIndex);
        EvolutionCreatureIndex = FindEvolution((dg.creature.Index)species.evolutionIndex);
        ReadPictures(species);
        return species;
    }

    /// <summary>Some creatures are still to come.</summary>
    static dg.creature.Index FindEvolution(dg.creature.Index evolution) => evolution != dg.creature.Index.NONE
        && ((dg.creature.Flags)GameData.Instance.ReadCreatureDataInfo(evolution).Flags).HasFlag(dg.creature.Flags.FLAGS_DUMMY)
            ? dg.creature.Index.NONE : evolution;

    void ReadPictures(KorvoCreatureDataInfoLite species)
    {
        string code = GameData.Instance.ConvertKorvoString(species.thumbnailId);
        (Thumbnail, FaceThumbnail) = ($"LEADER_THUMBNAIL_{code}", $"UI_Face_{code}");
        StandingFileName = FileName(DRAMA_CHARACTER);
        FaceFileName = FileName(DRAMA_CHARACTER_FACE);
        EyeFileName = FileName(DRAMA_CHARACTER_EYE);
        OnePictureFileName = FileName(CHARACTER_ONPICTURE);

        string FileName(GraphicsSystem.DatabaseGetFileType type) => GraphicsSystem.Instance.GetFileNameFromNativeDatabase(species.gfxSymbol, type);
    }

    void ReadName() => (Name, NameRuby) = GameData.Instance.GetPartyExplanationName(creatureIndex_) is [var name, var ruby] ? (name, ruby) : ("", "");

    void ReadRankSkills(uint current, uint usual) => (RankSkillIndex, DefaultRankSkillIndex) = ((dg.skill.Index)current, (dg.skill.Index)usual);

    void SetAttackAndDefence(int physicsAttack, int physicsDefence, int skillAttack, int skillDefence)
    {
        (physicsAttack_, physicsDefence_) = (physicsAttack_ with { Base = physicsAttack }, physicsDefence_ with { Base = physicsDefence });
        (skillAttack_, skillDefence_) = (skillAttack_ with { Base = skillAttack }, skillDefence_ with { Base = skillDefence });
    }

    static dg.skill.Index[] Skills(KorvoCreatureDataInfoLite species) => [.. species.aSkills.Take(SKILL_MAX).Select(skill => (dg.skill.Index)skill)];
}
