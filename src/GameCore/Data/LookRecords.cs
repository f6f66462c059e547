using System.Numerics;

namespace Quorlane.GameCore.Data;

// Records about looks. The client reads each as bytes, by the order of its parts.

/// <summary>A look is asked for by the checksum of its name.</summary>
readonly record struct LookName(uint Hash)
{
    public static LookName Read(string name) => new(Crc32.Of(name));
}

/// <summary>How a place is lit, and what lies around it.</summary>
sealed record PlaceLook(string Code, LookName Effect = default, LookName Water = default, float WaterHeight = 0, Vector4 WaterColor = default,
    LookName Sky = default, LookName Bottom = default, float BottomHeight = 0, Vector3 ShadowColor = default, float Height = 0,
    string Filter = "", string NearFilter = "", string Shade = "", string NearShade = "", string Blinking = "",
    Vector3 Light = default, Vector3 LightColor = default, Vector4 OuterColor = default)
{
    /// <summary>All places by the checksums of their names, also as "terrain_city1 night" or at another hour.</summary>
    public static Dictionary<uint, PlaceLook> ReadAll()
    {
        var places = LookBytes.Read<PlaceLook>("place-looks");
        foreach (var place in places.Values.ToArray())
            foreach (var (hour, night) in TableReader.ReadByCode<NightLook>("night-looks"))
                places[Crc32.Of($"{place.Code} {hour}")] = place with
                {
                    LightColor = night.LightColor, ShadowColor = night.ShadowColor, Filter = night.Filter, NearFilter = night.Filter,
                };
        return places;
    }
}

/// <summary>How the light changes in any place.</summary>
sealed record NightLook(Vector3 LightColor, Vector3 ShadowColor, string Filter);

/// <param name="Attached">It follows its place, and if wanted, its turns and its size.</param>
/// <param name="Fades">Seconds in which it goes when it is asked to.</param>
/// <param name="Size">Its size on somebody great.</param>
sealed record EffectLook(string Code, int Sheet, Timed[] Sounds, Timed[] Scripts, bool Loops, bool Attached, bool Turns, bool Grows, PlacementType Place,
    float Fades, float Size, Vector3 Offset);

/// <summary>Comes so many seconds after the beginning.</summary>
sealed record Timed(string Name, int Second);

/// <summary>A way to look at the party.</summary>
sealed record CameraLook(Vector3 Eye, Vector3 Turn, float Lens, float Near, float Far, float GlowSpread, float Glow, float GlowFrom, float GlowMore,
    float GlowRounds, float SharpAt, float Blur, float Shadows);

/// <summary>A ride of the camera, which is a clip of that name.</summary>
/// <param name="Turn">Where the clip's own forward points.</param>
sealed record RideLook(string Code, Vector3 Turn);

/// <summary>Where a sign for a status is, from a place of the body.</summary>
/// <param name="Faces">It turns to the camera.</param>
sealed record MarkLook(string Code, Vector3 Offset, PlacementType Place, bool Faces);

/// <summary>Something on the floor that moves by itself, and its movement, such as "bd_wait00".</summary>
/// <param name="Anywhere">The movement begins anywhere in its course.</param>
/// <param name="InDungeons">It belongs to dungeons.</param>
sealed record GimmickLook(string Code, string Movement, bool Anywhere, bool InDungeons);

/// <summary>What becomes of somebody's surface, named by its shader, when one sees through it, when it is a ghost's, and in a picture of its own.</summary>
sealed record SurfaceLook(string Code, string SeenThrough, string Ghost, string Picture);

/// <summary>A movement during which somebody looks otherwise.</summary>
sealed record MovementLook(string Code, int Eyes, bool Hides);
