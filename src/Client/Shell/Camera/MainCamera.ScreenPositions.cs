using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    const int MAX_MAP_WIDTH = 64, MAX_MAP_HEIGHT = 64;

    /// <summary>The height above the floor, in metres, at which the party's position on the screen is measured.</summary>
    const float PartyHeight = 0.5f;

    readonly byte[] aMapScreenPositionBuffer_ = new byte[(2 + MAX_MAP_WIDTH * MAX_MAP_HEIGHT * 3) * sizeof(int)];
    readonly DataExchangeByteMemoryStream mapStream = new();

    /// <summary>The world position of the party. The x axis of the game core points in the opposite direction.</summary>
    public static Vector3 PartyPlace => new(-Bind.DungeonPuppet_RecvNativePlayerWorldPositionX(), 0, Bind.DungeonPuppet_RecvNativePlayerWorldPositionZ());

    /// <summary>Sends the screen position of the party to the game core, and on request the positions of all cells.</summary>
    void SendScreenPositions()
    {
        if (Bind.DungeonMap_IsNativeDungeonMapScreenPositionRequest()) SendCells();
        var party = OnScreen(PartyPlace with { Y = PartyHeight });
        Bind.DungeonPuppet_SendNativePlayerScreenPosition(MathF.Truncate(party.X), MathF.Truncate(party.Y), MathF.Truncate(party.Z));
    }

    void SendCells()
    {
        mapStream.Open(aMapScreenPositionBuffer_);
        mapStream.WriteS32(MAX_MAP_WIDTH);
        mapStream.WriteS32(MAX_MAP_HEIGHT);
        // Take the middle of each cell. The x axis of the game core points in the opposite direction.
        for (int z = 0; z < MAX_MAP_HEIGHT; z++)
            for (int x = 0; x < MAX_MAP_WIDTH; x++)
                mapStream.WriteVector3FixedF32(OnScreen(new(-(x + 0.5f), 0, z + 0.5f)));
        Bind.DungeonMap_SendNativeDungeonMapScreenPosition(aMapScreenPositionBuffer_, mapStream.Position);
        mapStream.Close();
    }

    /// <summary>Converts a world position to virtual units from the upper left corner. Z is the distance from the camera in metres.</summary>
    Vector3 OnScreen(Vector3 point)
    {
        var pixel = mainCamera_.WorldToScreen(point);
        return new(pixel.X * GameSystem.GetResolutionRateW(), (Screen.Pixels.Y - pixel.Y) * GameSystem.GetResolutionRateH(), pixel.Z);
    }
}
