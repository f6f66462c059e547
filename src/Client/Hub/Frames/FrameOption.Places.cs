namespace Quorlane.Client.Hub;

// Checks whether the area or the dungeon that the player wants to open exists. A link from outside the game can contain any id.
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
