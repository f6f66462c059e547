namespace Quorlane.Client;

/// <summary>The roster: every character that the player owns, in the game core's order.</summary>
public sealed class PartyWarehouse : PartyList
{
    Dictionary<dg.creature.Index, uint> characterCountDictionary = [];
    bool isDetailed;

    /// <summary>How many characters of a kind there were when the roster was read.</summary>
    public uint GetCreatureHaveCount(dg.creature.Index creatureIndex) => characterCountDictionary.GetValueOrDefault(creatureIndex);

    /// <param name="detail">Without it there are no names and equipment, which screens read for the few that they show.</param>
    public void UpdateFromNative(bool detail)
    {
        var type = detail ? PartyStatus.EXTRACT_TYPE.DETAIL : PartyStatus.EXTRACT_TYPE.LITE;
        Fill(detail, (status, marker) => status.readFromKorvoPartySelectMarker(marker, type));
    }

    /// <summary>Reads the roster for choosing characters from it: each by itself.</summary>
    public void UpdateFromNativeCharacterSelect(PartyStatus.EXTRACT_TYPE type) =>
        Fill(type != PartyStatus.EXTRACT_TYPE.LITE, (status, marker) => status.readStatusByUniqueId((int)marker.XID, type));

    /// <summary>Something has changed. The open screen finds as much as it has read.</summary>
    public void UpdateAgain() => UpdateFromNative(isDetailed);

    void Fill(bool detail, Action<PartyStatus, KorvoPartySelectMarker> read)
    {
        isDetailed = detail;
        Clear();
        characterCountDictionary = [];
        foreach (var marker in GameData.Instance.GetPartySelectMarkers())
        {
            var status = new PartyStatus();
            read(status, marker);
            Add(status);
            characterCountDictionary[status.GetCreatureIndex()] = GetCreatureHaveCount(status.GetCreatureIndex()) + 1;
        }
    }

    /// <summary>Another list of the same characters, with the same numbers of them.</summary>
    public PartyWarehouse CloneWarehouse()
    {
        var clone = ConvertPartyStatuList(this);
        clone.characterCountDictionary = characterCountDictionary;
        return clone;
    }

    public static PartyWarehouse ConvertPartyStatuList(List<PartyStatus> list) => [.. list];
    public List<int> ConvertUniqueIdList() => ConvertAll(status => status.GetUniqueId());

    /// <summary>The first character of each kind.</summary>
    public PartyWarehouse EraseDuplicateIndexList() => [.. this.Distinct()];
}
