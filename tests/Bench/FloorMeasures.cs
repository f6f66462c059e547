using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Records;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>Measures how fast the client builds the floor of a dungeon.</summary>
static class FloorMeasures
{
    /// <summary>The size of the floor in cells: as many as the camera shows at once.</summary>
    const int Width = 17, Height = 20;

    sealed class Dungeon : DungeonScene;

    /// <summary>Creates a dungeon floor with as many cells as the camera shows at once, and deletes it.</summary>
    public static (Action, Action) Laying()
    {
        ScenePlayer.Play(new Dungeon());
        uint look = Crc32.Of("terrain_city1");
        return (() =>
        {
            var floor = RandomMapModel.CreateFromNative(Frame.NATIVE_CONTROL_ID_NONE, look);
            for (int i = 0; i < Width * Height; i++)
                floor.CreateLocalNode(i, i % 8, i % Width, i / Width, -1 - i % Width, 0, 1 + i / Width, 0, 180, 0, true, false, true);
            Frame.Destroy(floor);
        }, () => { });
    }
}
