using System.Numerics;
using Quorlane.Client.Native;

namespace Quorlane.Client.Shell;

public sealed partial class MainCamera
{
    const int MAX_MAP_WIDTH = 64, MAX_MAP_HEIGHT = 64;

    /// <summary>How high above the floor the party is looked for.</summary>
    const float PartyHeight = 0.5f;

    readonly byte[] aMapScreenPositionBuffer_ = new byte[(2 + MAX_MAP_WIDTH * MAX_MAP_HEIGHT * 3) * sizeof(int)];
    readonly DataExchangeByteMemoryStream mapStream = new();

    /// <summary>Where the party stands on its floor. The core's x axis points the other way.</summary>
    public static Vector3 PartyPlace => new(-Bind.DungeonPuppet_RecvNativePlayerWorldPositionX(), 0, Bind.DungeonPuppet_RecvNativePlayerWorldPositionZ());

    /// <summary>The game core does not see the picture, so it asks where things are on it.</summary>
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
        for (int z = 0; z < MAX_MAP_HEIGHT; z++)
            for (int x = 0; x < MAX_MAP_WIDTH; x++)
                mapStream.WriteVector3FixedF32(OnScreen(new(-(x + 0.5f), 0, z + 0.5f)));
        Bind.DungeonMap_SendNativeDungeonMapScreenPosition(aMapScreenPositionBuffer_, mapStream.Position);
        mapStream.Close();
    }

    /// <summary>In virtual units from the upper left corner, and metres in front of the camera.</summary>
    Vector3 OnScreen(Vector3 point)
    {
        var at = mainCamera_.WorldToScreen(point);
        return new(at.X * GameSystem.GetResolutionRateW(), (Screen.Pixels.Y - at.Y) * GameSystem.GetResolutionRateH(), at.Z);
    }
}
