namespace Quorlane.Client;

/// <summary>A list of characters. Lists share their objects with the player's roster, so a change shows in all of them.</summary>
public class PartyList : List<PartyStatus>
{
    /// <summary>The dungeon whose terrain is compared with the terrains of the characters; null until AllSetMatchDungeon has set it.</summary>
    dg.dungeon.DataInfo? dungeonInfo_;

    public List<dg.creature.Index> GetPartyCreatureIndexList() => ConvertAll(status => status.GetCreatureIndex());

    /// <summary>Returns a copy of the list with copies of the characters.</summary>
    public PartyList Copy()
    {
        var copy = new PartyList { dungeonInfo_ = dungeonInfo_ };
        copy.AddRange(this.Select(status => status.Copy()));
        return copy;
    }

    /// <summary>Reads all characters again, and marks the characters that have the same terrain as the dungeon.</summary>
    /// <param name="dungeonIndex">The dungeon whose terrain is compared; NONE for the same dungeon as in the last call.</param>
    public void AllReadStatus(dg.dungeon.Index dungeonIndex)
    {
        for (int i = 0; i < Count; i++)
        {
            // The unique id is -1 for an empty place, and for an object that only stands for a kind of character.
            int uniqueId = this[i].GetUniqueId();
            bool isOwned = uniqueId != -1;
            // Read the character's values, name and equipment again from the player's roster.
            if (isOwned) this[i].readStatusByUniqueIdOfBase(uniqueId);
            else this[i] = new();
        }
        // Mark the characters that have the same terrain as the dungeon.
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
