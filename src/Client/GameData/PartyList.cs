namespace Quorlane.Client;

/// <summary>Characters in an order of their own. They are the roster's, so whoever reads one again does it for all.</summary>
public class PartyList : List<PartyStatus>
{
    /// <summary>The dungeon with which the characters were compared last.</summary>
    dg.dungeon.DataInfo? dungeonInfo_;

    public List<dg.creature.Index> GetPartyCreatureIndexList() => ConvertAll(status => status.GetCreatureIndex());

    /// <summary>A list with characters of its own.</summary>
    public PartyList Copy()
    {
        var copy = new PartyList { dungeonInfo_ = dungeonInfo_ };
        copy.AddRange(this.Select(status => status.Copy()));
        return copy;
    }

    /// <summary>Reads all characters again, empties the places of those that nobody owns, and marks those who have the dungeon's terrain.</summary>
    /// <param name="dungeonIndex">NONE for the dungeon of last time.</param>
    public void AllReadStatus(dg.dungeon.Index dungeonIndex)
    {
        for (int i = 0; i < Count; i++)
        {
            if (this[i].GetUniqueId() == -1) this[i] = new();
            else this[i].readStatusByUniqueIdOfBase(this[i].GetUniqueId());
        }
        AllSetMatchDungeon(dungeonIndex);
    }

    public void AllSetMatchDungeon(dg.dungeon.Index dungeonIndex)
    {
        if (dungeonIndex != dg.dungeon.Index.NONE && dungeonInfo_?.DungeonIndex != dungeonIndex)
            dungeonInfo_ = GameData.Instance.GetDungeonDataInfo(dungeonIndex);
        if (dungeonInfo_ == null) return;
        foreach (var status in this)
            if (status.GetUniqueId() != -1) status.SetMatchDungeon(dungeonInfo_.TerrainIndex);
    }
}
