using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Records;
using Quorlane.TestScenes;

namespace Quorlane.Bench;

/// <summary>What the client does when the party comes to a new floor.</summary>
static class FloorMeasures
{
    /// <summary>As much as the camera sees.</summary>
    const int Width = 17, Height = 20;

    sealed class Dungeon : DungeonScene;

    /// <summary>A floor with all its surroundings and as many parts as one sees at once, laid and taken away.</summary>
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
