namespace Quorlane.Client;

/// <summary>The player's roster: all characters that the player owns, in the order of the game core.</summary>
public sealed class PartyWarehouse : PartyList
{
    Dictionary<dg.creature.Index, uint> characterCountDictionary = [];
    bool isDetailed;

    /// <summary>Returns how many characters of this kind the player had when the roster was last read.</summary>
    public uint GetCreatureHaveCount(dg.creature.Index creatureIndex) => characterCountDictionary.GetValueOrDefault(creatureIndex);

    /// <summary>Reads the whole roster from the game core.</summary>
    /// <param name="detail">Whether to read names and equipment too, which most screens only need for a few characters.</param>
    public void UpdateFromNative(bool detail)
    {
        var type = detail ? PartyStatus.EXTRACT_TYPE.DETAIL : PartyStatus.EXTRACT_TYPE.LITE;
        Fill(detail, (status, marker) => status.readFromKorvoPartySelectMarker(marker, type));
    }

    /// <summary>Reads the roster for a screen where the player selects characters. Slow, because each one needs a request.</summary>
    public void UpdateFromNativeCharacterSelect(PartyStatus.EXTRACT_TYPE type) =>
        Fill(type != PartyStatus.EXTRACT_TYPE.LITE, (status, marker) => status.readStatusByUniqueId((int)marker.XID, type));

    /// <summary>Reads the roster again after a change, with as many details as last time, because the open screen may need them.</summary>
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
            // Count the characters of each kind.
            var kind = status.GetCreatureIndex();
            characterCountDictionary[kind] = GetCreatureHaveCount(kind) + 1;
        }
    }

    /// <summary>Returns a new list with the same character objects.</summary>
    public PartyWarehouse CloneWarehouse()
    {
        var clone = ConvertPartyStatuList(this);
        clone.characterCountDictionary = characterCountDictionary;
        return clone;
    }

    public static PartyWarehouse ConvertPartyStatuList(List<PartyStatus> list) => [.. list];
    public List<int> ConvertUniqueIdList() => ConvertAll(status => status.GetUniqueId());

    /// <summary>Returns a new list with only the first character of each kind.</summary>
    public PartyWarehouse EraseDuplicateIndexList() => [.. this.Distinct()];
}
