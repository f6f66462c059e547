using System.Numerics;

namespace Quorlane.Client.Hub;

/// <summary>Something that the layout of a room tells, with its place in the world. Of each kind the order in the layout counts.</summary>
public abstract class RoomPlace : Component
{
    public Vector3 position { get; set; }

    /// <summary>In degrees.</summary>
    public Vector3 angles { get; set; }
    public Vector3 scale3 { get; set; } = Vector3.One;

    public Quaternion rotation => Turn.Degrees(angles);
}

/// <summary>Where a member of the party stands, or somebody else while all of them are away.</summary>
public sealed class CharacterPlace : RoomPlace;

/// <summary>Where a member of the party walks to on the way to a dungeon.</summary>
public sealed class PathPlace : RoomPlace;

/// <summary>Where something goes when the lottery is opened.</summary>
public sealed class GachaPlace : RoomPlace;

/// <summary>A thing of the room.</summary>
public sealed class ObjectPlace : RoomPlace
{
    public string gfxSymbol { get; set; } = "";

    /// <summary>The player can touch it.</summary>
    public bool collision { get; set; }
}

public sealed class EffectPlace : RoomPlace
{
    public string gfxSymbol { get; set; } = "";
}

/// <summary>From where one looks.</summary>
public sealed class CameraPlace : RoomPlace
{
    public float fieldOfView { get; set; } = 40;
}

/// <summary>How the main light falls.</summary>
public sealed class LightPlace : RoomPlace
{
    public Color color { get; set; } = Color.White;
}
