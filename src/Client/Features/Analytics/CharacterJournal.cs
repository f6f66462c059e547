/*
 * Turns changes to characters that have already happened into entries for the play log. Where
 * money is involved, the method reads the present amount from GameData and compares it with the
 * earlier amount it was given, so it must run once GameData holds the new amount and before
 * anything else changes the money. The property names of the anonymous objects and the keys of the
 * dictionary serve as the field names of an entry, so renaming one changes the log.
 */
using Quorlane.Client.PlayerData;
using static Quorlane.Client.Features.Analytics.UiaUtilPlayLog;

namespace Quorlane.Client.Features.Analytics;

/// <summary>Writes log entries about changes to characters. The caller passes the player's money from before the change.</summary>
public sealed class CharacterJournal(UiaData server)
{
    const int LoggedParty = 3, LoggedMaterials = 5;

    /// <summary>
    /// The id, the name and the old rarity come from beforeStatus, and the new rarity from
    /// afterStatus. The two must be separate snapshots, because one object passed twice would give
    /// the same rarity before and after.
    /// </summary>
    public void RarityUp(PartyStatus beforeStatus, PartyStatus afterStatus, IReadOnlyList<uint> useCharaIds, IReadOnlyList<int> useCharaLevels, int beforeKozeni)
    {
        // With 5000 before and 3800 now, use_kozeni becomes 1200.
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        server.Journal.Write(Create(EPlayLog.CHARACTER_RAIRTY_UP, new
        {
            chara_id = beforeStatus.GetCreatureIndex(), chara_name = NameOf(beforeStatus.GetCreatureIndex()), before_rarity = beforeStatus.GetRarity(),
            after_rarity = afterStatus.GetRarity(), use_chara = useCharaIds, use_chara_level = useCharaLevels,
            use_kozeni = beforeKozeni - afterKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
        }));
    }

    /// <param name="materialIndex">The species of the characters that were used up. Only the first five are logged.</param>
    public void Grow(PartyStatus status, KorvoSynthPartyParameter param, KorvoSynthPartyResult result, IReadOnlyList<uint> materialIndex, int beforeKozeni)
    {
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        // The entry has a fixed number of fields for materials. Fill unused fields with 0.
        uint[] used = [.. materialIndex.Concat(new uint[LoggedMaterials]).Take(LoggedMaterials)];
        server.Journal.Write(Create(EPlayLog.CHARACTER_GROW, new
        {
            chara_id = status.GetCreatureIndex(), chara_name = NameOf(status.GetCreatureIndex()), use_chara1 = used[0], use_chara2 = used[1], use_chara3 = used[2],
            use_chara4 = used[3], use_chara5 = used[4], use_kozeni = beforeKozeni - afterKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
            get_exp_amount = result.toExp - result.fromExp, before_level = result.fromLevel, after_level = result.toLevel,
            before_rank = result.fromSynthRank, after_rank = result.toSynthRank,
        }));
    }

    /// <summary>
    /// The entry holds only the index after the awakening; the previous one does not appear in it.
    /// </summary>
    public void Awake(KorvoPartyAwakeResult awakeResult, int beforeKozeni)
    {
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        server.Journal.Write(Create(EPlayLog.CHARACTER_AWAKE, new
        {
            // An awakened character has another table index than before.
            chara_id = awakeResult.newIndex, chara_name = NameOf((dg.creature.Index)awakeResult.newIndex), resource_id = awakeResult.materialIndex,
            resource_num = awakeResult.materialCount, use_kozeni = beforeKozeni - afterKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
        }));
    }

    /// <summary>Logs that the player has changed a party. Only parties of three members are logged.</summary>
    public void DeckChange(int deckId, IReadOnlyList<PartyStatus> beforePartyList, IReadOnlyList<PartyStatus> afterPartyList)
    {
        // One side that fails the check is enough to skip the entry, so going from two members to
        // three is not logged.
        if (!IsLogged(beforePartyList) || !IsLogged(afterPartyList)) return;
        // The dictionary keeps the order of insertion: deck_id, then the old party, then the new
        // one. With three members of eight ids each on both sides, that makes 1 + 2 * 3 * 8 = 49
        // fields.
        var entry = new OrderedDictionary<string, long> { ["deck_id"] = deckId };
        AddMembers("before", beforePartyList);
        AddMembers("after", afterPartyList);
        server.Journal.Write(Create(EPlayLog.DECK_CHANGE, entry));

        static bool IsLogged(IReadOnlyList<PartyStatus> party) => party.Count == LoggedParty && party.All(member => member.IsCharacterEnable());

        void AddMembers(string time, IReadOnlyList<PartyStatus> party)
        {
            // Positions count from 0 but field names from 1, so the weapon of the second old
            // member becomes "before_chara2_weapon".
            foreach (var (index, member) in party.Index())
                foreach (var (suffix, id) in IdsOf(member)) entry[$"{time}_chara{index + 1}{suffix}"] = id;
        }
    }

    public void Sell(IReadOnlyList<PartyStatus> partyList, IReadOnlyList<int> charaXIDs, int beforeKozeni)
    {
        // The list must still contain the sold characters, because ids without a match are dropped
        // silently. The result follows the order of partyList, not of charaXIDs, and the four
        // lists below stay parallel because they all run over this array.
        PartyStatus[] sold = [.. partyList.Where(character => charaXIDs.Contains(character.GetUniqueId()))];
        // A sale brings money in, so the subtraction is reversed here: 1000 before and 1500 now
        // give get_kozeni 500.
        int afterKozeni = GameData.Instance.GetMoneyForLog();
        server.Journal.Write(Create(EPlayLog.CHARACTER_SELL, new
        {
            chara_ids = sold.Select(character => character.GetCreatureIndex()), chara_levels = sold.Select(character => character.GetLevel()),
            chara_raritys = sold.Select(character => character.GetRarity()), chara_awakings = sold.Select(character => character.Awaked),
            get_kozeni = afterKozeni - beforeKozeni, before_kozeni = beforeKozeni, after_kozeni = afterKozeni,
        }));
    }

    /// <summary>Returns the IDs of species, equipment and skills, each with the end of its field name, such as "_weapon".</summary>
    static IEnumerable<(string Suffix, long Id)> IdsOf(PartyStatus member)
    {
        // The position of a suffix is also the index of the equipment slot, and below of the skill
        // slot, so reordering the suffixes would log ids under wrong names. An empty equipment
        // slot gives 0.
        string[] equipment = ["_weapon", "_armor", "_accessory"];
        string[] skills = ["_arts", "_skill", "_resonance", "_passive"];
        return
        [
            ("", (long)member.GetCreatureIndex()),
            .. equipment.Select((suffix, index) => (suffix, (long)(member.GetItemObjectArray()[index]?.Id ?? 0))),
            .. skills.Select((suffix, index) => (suffix, (long)member.GetSkillIndex(index))),
        ];
    }

    /// <summary>
    /// Looks the name up by species, so it also works for Awake, which has an index but no
    /// PartyStatus.
    /// </summary>
    static string NameOf(dg.creature.Index character) => GameData.Instance.ReadCreatureDataInfo(character).Message;
}
