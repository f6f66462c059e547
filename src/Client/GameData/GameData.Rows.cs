/*
 * Builds class and terrain rows that fill only a thumbnail from the index's text, hashed for
 * classes, plain for terrain.
 */
using Quorlane.Client.Shell;

namespace Quorlane.Client;

public sealed partial class GameData
{
    [Pending]
    public dg.xclass.DataInfo GetClassDataInfo(dg.xclass.Index classIndex) => new() { ThumbnailId = XString.GetStringHash($"{classIndex}") };

    [Pending]
    public dg.terrain.DataInfo GetTerrainDataInfo(dg.terrain.Index index) => new() { Thumbnail = { Text = $"{index}" } };
}
