using Quorlane.Client.Shell;

namespace Quorlane.Client;

public sealed partial class GameData
{
    [Pending]
    public dg.xclass.DataInfo GetClassDataInfo(dg.xclass.Index classIndex) => new() { ThumbnailId = XString.GetStringHash($"{classIndex}") };

    [Pending]
    public dg.terrain.DataInfo GetTerrainDataInfo(dg.terrain.Index index)
    {
        var row = new dg.terrain.DataInfo();
        foreach (var (place, letter) in $"{index}".Index()) row.Thumbnail[place] = (sbyte)letter;
        return row;
    }
}
