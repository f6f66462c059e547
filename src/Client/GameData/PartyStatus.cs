using Quorlane.Client.Backend;
using Quorlane.Client.Characters;
using static Quorlane.Records.Const;

namespace Quorlane.Client;

/// <summary>A character for display on screens: one of the player's own, one of another player, or a kind of character.</summary>
public sealed partial class PartyStatus : IEquatable<PartyStatus>
{
    public const int SKILL_MAX = 4;

    /// <summary>The highest rank that a character can reach by learning from other characters.</summary>
    public const uint SYNTH_RANK_MAX = 5;

    /// <summary>Which values of a character to read. LITE leaves out names and equipment, because long lists do not show them.</summary>
    public enum EXTRACT_TYPE { NOMARL, DETAIL, LITE }

    dg.creature.Index creatureIndex_;
    int uniqueId_ = -1, unitId_, level_, maxLevel_, experience_, baseExp_, nextExp_, rarity_, maxBelly_;
    long leaveHospitalTime_;
    Stat hp_, physicsAttack_, skillAttack_, physicsDefence_, skillDefence_, speed_, luck_;
    dg.creature.CompositType compositType_;
    dg.skill.Index[] skillIndex_ = new dg.skill.Index[SKILL_MAX];
    dg.status.Index[]? badStatusList;

    public string Name { get; private set; } = "";
    public string NameRuby { get; private set; } = "";
    /// <summary>The name that is written on the character's icon.</summary>
    public string IconName { get; private set; } = "";
    /// <summary>The name of the player who lends the character; null for the player's own characters.</summary>
    public string? UserName { get; set; }

    // The file names of the character's images.
    public string? Thumbnail { get; private set; }
    public string? FaceThumbnail { get; set; }
    public string StandingFileName { get; private set; } = "";
    public string FaceFileName { get; private set; } = "";
    public string EyeFileName { get; private set; } = "";
    public string OnePictureFileName { get; private set; } = "";

    public dg.xclass.Index classIndex { get; set; }
    /// <summary>One bit for each node that the character's owner has learnt in the skill tree of the character's class.</summary>
    public uint classLevelBitmap { get; set; }
    public dg.terrain.Index Terrain { get; set; }
    /// <summary>The awakened form of this kind of character; NONE if there is none.</summary>
    public dg.creature.Index EvolutionCreatureIndex { get; private set; }
    /// <summary>The form that the character had before it awakened.</summary>
    public dg.creature.Index DegenerateCreatureIndex { get; private set; }
    public bool Awaked { get; private set; }
    public bool Awakable { get; set; }
    public dg.skill.Index RankSkillIndex { get; private set; }
    public dg.skill.Index DefaultRankSkillIndex { get; private set; }
    public int Rank { get; set; }
    /// <summary>How much limit breaks have added to the rarity.</summary>
    public int RarityOffset { get; set; }
    public bool LimitBreak { get; set; }

    public int BookNumber { get; set; }
    public int SortNameNumber { get; set; }
    public int SalePrice { get; set; }
    public bool Lock { get; set; }
    /// <summary>Whether this is the character that other players see and can borrow.</summary>
    public bool IsCharaPublic { get; set; }
    public bool IsDead { get; set; }
    /// <summary>Whether the character is a helper or a guest, and not one of the player's own.</summary>
    public bool Guest { get; private set; }

    /// <summary>Whether a piece of equipment belongs to the same terrain as the character, such as the forest.</summary>
    public bool IsBestMatchEquip { get; private set; }
    /// <summary>Whether the dungeon that the player has chosen belongs to the same terrain as the character.</summary>
    public bool IsBestMatchDungeon { get; private set; }

    public dg.creature.Index GetCreatureIndex() => creatureIndex_;
    public int GetUniqueId() => uniqueId_;
    /// <summary>Returns bit flags for the parties that the character belongs to. Bit n stands for the party with index n.</summary>
    public int GetUnitId() => unitId_;
    public int GetClassNameId() => classIndex == dg.xclass.Index.NONE ? -1 : (int)classIndex;
    public int GetLevel() => level_;
    public void SetLevel(int lv) => level_ = lv;
    public int GetMaxLevel() => maxLevel_;
    public int GetExperience() => experience_;
    public int GetBaseExp() => baseExp_;
    public int GetNextExp() => nextExp_;
    public int GetRarity() => rarity_;
    public int GetMaxBelly() => maxBelly_;
    public dg.creature.CompositType GetCompositType() => compositType_;

    public int GetPureMaxHp() => hp_.Base;
    public int GetAddHpValue() => hp_.Bonus;
    public int GetMaxHp() => hp_.All;
    public int GetPhysicalAttack() => physicsAttack_.Base;
    public int GetAddPhysicalAttack() => physicsAttack_.Bonus;
    public int GetAllPhysicalAttack() => physicsAttack_.All;
    public int GetSkillAttack() => skillAttack_.Base;
    public int GetAddSkillAttack() => skillAttack_.Bonus;
    public int GetAllSkillAttack() => skillAttack_.All;
    public int GetPhysicalDefence() => physicsDefence_.Base;
    public int GetAddPhysicalDefence() => physicsDefence_.Bonus;
    public int GetAllPhysicalDefence() => physicsDefence_.All;
    public int GetSkillDefence() => skillDefence_.Base;
    public int GetAddSkillDefence() => skillDefence_.Bonus;
    public int GetAllSkillDefence() => skillDefence_.All;
    public int GetSpeed() => speed_.Base;
    public int GetAddSpeed() => speed_.Bonus;
    public int GetAllSpeed() => speed_.All;
    public int GetLuck() => luck_.Base;
    public int GetAddLuck() => luck_.Bonus;
    public int GetAllLuck() => luck_.All;

    public dg.skill.Index GetSkillIndex(int index)
    {
        if ((uint)index < SKILL_MAX) return skillIndex_[index];
        DebugSystem.Assert(false, $"Error! skillIndex Over Array! index:{index}");
        return dg.skill.Index.NONE;
    }

    /// <summary>Returns the character's resonance skill, which only works while another member with the same skill is in the party.</summary>
    public dg.skill.Index GetResonanceSkillIndex() => GameData.Instance.GetResonanceSkillIndexOne(creatureIndex_);

    /// <summary>Returns the character's conditions in a run, such as poison; null outside runs.</summary>
    public dg.status.Index[]? GetBadStatus() => badStatusList;

    public int GetHaveCount(PartyWarehouse warehouse) => (int)warehouse.GetCreatureHaveCount(creatureIndex_);

    public bool IsCharacterEnable() => creatureIndex_ != dg.creature.Index.NONE;
    public bool IsMaxLevel() => level_ >= maxLevel_;
    public bool IsAwakePossible() => EvolutionCreatureIndex != dg.creature.Index.NONE && EvolutionCreatureIndex != DegenerateCreatureIndex;

    /// <summary>Whether this object stands for a kind of character, such as a reward, and not for one that a player owns.</summary>
    public bool Reward => !Guest && uniqueId_ < 1;

    public bool IsBestMatchAll() => IsBestMatchEquip && IsBestMatchDungeon;
    public void SetMatchDungeon(dg.terrain.Index terrain) => IsBestMatchDungeon = terrain == Terrain;

    public bool IsInHospital() => leaveHospitalTime_ > 0;
    public DateTime GetLeaveHospitalTime() => SkUtil.GetDateTime(leaveHospitalTime_);
    public bool IsLeaveHospitalTimeExpired() => GetLeaveHospitalTime() < GameData.GetNow();

    /// <summary>Returns what the character's party is doing. Of several parties, the first one that is not at home counts.</summary>
    public PartyUnitPlayingStatus GetPlayingStatus()
    {
        for (int index = 0; index < GameData.MAX_PARTY_UNIT; index++)
        {
            // Each bit of unitId_ stands for a party.
            bool isMember = (unitId_ >> index & 1) != 0;
            if (!isMember || GameData.Instance.GetPartyUnit(index) is not { } party) continue;
            party.UpdateFromNative();
            // OnGround means that the party is at home.
            if (party.PlayingStatus != PartyUnitPlayingStatus.OnGround) return party.PlayingStatus;
        }
        return PartyUnitPlayingStatus.OnGround;
    }

    /// <summary>Returns whether the character is away with a party.</summary>
    public bool IsSearch() => GetPlayingStatus() is not (PartyUnitPlayingStatus.Unknown or PartyUnitPlayingStatus.OnGround);

    /// <summary>Sets made-up values, to test how screens show them.</summary>
    public void SetDebugStatus(int level, bool locked, bool limit_break, int rank)
    {
        level_ = level;
        Lock = locked;
        LimitBreak = limit_break;
        Rank = rank;
    }

    /// <summary>Returns a copy of the character, to compare its current values with later ones.</summary>
    public PartyStatus Copy()
    {
        var copy = (PartyStatus)MemberwiseClone();
        copy.skillIndex_ = [.. skillIndex_];
        copy.itemEquipXidArray_ = [.. itemEquipXidArray_];
        copy.itemEquipObjectArray_ = [.. itemEquipObjectArray_.Select(item => item?.Copy())];
        // The copy only serves to find changes later. Clear the properties that are not needed for that.
        copy.EvolutionCreatureIndex = default;
        copy.RankSkillIndex = default;
        copy.DefaultRankSkillIndex = default;
        copy.IconName = "";
        copy.Guest = false;
        return copy;
    }

    // Two characters count as equal if they are of the same kind, even if the player owns both of them.
    public bool Equals(PartyStatus? other) => other != null && other.creatureIndex_ == creatureIndex_;
    public override int GetHashCode() => (int)creatureIndex_;
}
