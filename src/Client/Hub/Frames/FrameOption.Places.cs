namespace Quorlane.Client.Hub;

// Checks whether the requested area or dungeon exists, because a link from outside the game can contain any ID.
public sealed partial class FrameOption
{
    public bool NamesArea => GameData.Instance.GetWorldAreaDataInfo((world.area.Index)GetIntParam("Area", 0)).Index != 0;

    public bool NamesDungeon
    {
        get
        {
            var dungeon = (dg.dungeon.Index)GetIntParam("Dungeon", 0);
            return dungeon != dg.dungeon.Index.NONE && GameData.Instance.GetDungeonDataInfo(dungeon).Index != 0;
        }
    }
}
