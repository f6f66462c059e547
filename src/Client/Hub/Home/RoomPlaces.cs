using System.Numerics;

namespace Quorlane.Client.Hub;

/// <summary>A position in a room, defined by the room's layout. Places of one type are used in the order of the layout.</summary>
public abstract class RoomPlace : Component
{
    public Vector3 position { get; set; }

    /// <summary>The rotation in degrees.</summary>
    public Vector3 angles { get; set; }
    public Vector3 scale3 { get; set; } = Vector3.One;

    public Quaternion rotation => Turn.Degrees(angles);
}

/// <summary>Where a member of the party stands. While the whole party is away, other characters stand there.</summary>
public sealed class CharacterPlace : RoomPlace;

/// <summary>Where a member of the party walks when the party leaves for a dungeon.</summary>
public sealed class PathPlace : RoomPlace;

/// <summary>Where an object or the party's leader moves when the lottery opens.</summary>
public sealed class GachaPlace : RoomPlace;

/// <summary>An object in the room, such as the gate.</summary>
public sealed class ObjectPlace : RoomPlace
{
    public string gfxSymbol { get; set; } = "";

    /// <summary>Whether the player can touch the object.</summary>
    public bool collision { get; set; }
}

public sealed class EffectPlace : RoomPlace
{
    public string gfxSymbol { get; set; } = "";
}

/// <summary>The position and direction of a camera view.</summary>
public sealed class CameraPlace : RoomPlace
{
    public float fieldOfView { get; set; } = 40;
}

/// <summary>The direction and colour of the main light.</summary>
public sealed class LightPlace : RoomPlace
{
    public Color color { get; set; } = Color.White;
}
