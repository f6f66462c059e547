using System.Numerics;

namespace Quorlane.GameCore.Data;

// Records that describe how things look. The client reads each of them as bytes, in the order of the parameters.

/// <summary>The CRC-32 of a look's name, by which the client asks for the look.</summary>
readonly record struct LookName(uint Hash)
{
    public static LookName Read(string name) => new(Crc32.Of(name));
}

/// <summary>How a place is lit, and what the landscape around it looks like.</summary>
sealed record PlaceLook(string Code, LookName Effect = default, LookName Water = default, float WaterHeight = 0, Vector4 WaterColor = default,
    LookName Sky = default, LookName Bottom = default, float BottomHeight = 0, Vector3 ShadowColor = default, float Height = 0,
    string Filter = "", string NearFilter = "", string Shade = "", string NearShade = "", string Blinking = "",
    Vector3 Light = default, Vector3 LightColor = default, Vector4 OuterColor = default)
{
    /// <summary>Returns all places by the CRC-32 of their names, such as "terrain_city1 night" for another time of day.</summary>
    public static Dictionary<uint, PlaceLook> ReadAll()
    {
        var places = LookBytes.Read<PlaceLook>("place-looks");
        foreach (var place in places.Values.ToArray())
            // Add a copy of the place for each time of day, with other light.
            foreach (var (hour, night) in TableReader.ReadByCode<NightLook>("night-looks"))
                places[Crc32.Of($"{place.Code} {hour}")] = place with
                {
                    LightColor = night.LightColor, ShadowColor = night.ShadowColor, Filter = night.Filter, NearFilter = night.Filter,
                };
        return places;
    }
}

/// <summary>The light and the filter that replace those of every place at a certain time of day.</summary>
sealed record NightLook(Vector3 LightColor, Vector3 ShadowColor, string Filter);

/// <summary>How an effect looks and sounds, and how it moves.</summary>
/// <param name="Attached">Whether the effect moves together with its figure. Turns and Grows tell whether it also turns and grows with it.</param>
/// <param name="Fades">Seconds that the effect takes to fade out after it was asked to end.</param>
/// <param name="Size">The scale of the effect on a figure that fills more than one cell; 0 for its usual size.</param>
sealed record EffectLook(string Code, int Sheet, Timed[] Sounds, Timed[] Scripts, bool Loops, bool Attached, bool Turns, bool Grows, PlacementType Place,
    float Fades, float Size, Vector3 Offset);

/// <summary>A sound or a script that an effect starts. Second is the time since the start of the effect, in seconds.</summary>
sealed record Timed(string Name, int Second);

/// <summary>The position and the settings of a camera that looks at the party.</summary>
sealed record CameraLook(Vector3 Eye, Vector3 Turn, float Lens, float Near, float Far, float GlowSpread, float Glow, float GlowFrom, float GlowMore,
    float GlowRounds, float SharpAt, float Blur, float Shadows);

/// <summary>A camera ride. The animation clip that moves the camera has the same name.</summary>
/// <param name="Turn">Angles in degrees. They tell which direction is forward in the clip, so that it can be turned to fit the scene.</param>
sealed record RideLook(string Code, Vector3 Turn);

/// <summary>The position of the sign for a status, relative to a part of the body.</summary>
/// <param name="Faces">Whether the sign always turns to the camera.</param>
sealed record MarkLook(string Code, Vector3 Offset, PlacementType Place, bool Faces);

/// <summary>A thing on the floor that moves by itself, with the name of its motion, such as "bd_wait00".</summary>
/// <param name="Anywhere">Whether the motion begins at a random point, so that several such things do not move in step.</param>
/// <param name="InDungeons">Whether the thing appears in dungeons.</param>
sealed record GimmickLook(string Code, string Movement, bool Anywhere, bool InDungeons);

/// <summary>The shaders that replace the usual shader of a surface in special cases.</summary>
/// <param name="SeenThrough">The shader while the figure is transparent.</param>
/// <param name="Ghost">The shader while the figure looks like a ghost.</param>
/// <param name="Picture">The shader for portraits, which show only the figure.</param>
sealed record SurfaceLook(string Code, string SeenThrough, string Ghost, string Picture);

/// <summary>A motion that changes how a character looks.</summary>
/// <param name="Eyes">The eyes during the motion: 2 for pain, 3 for closed, 4 for happy.</param>
/// <param name="Hides">Whether weapons and other items in the hands are hidden during the motion.</param>
sealed record MovementLook(string Code, int Eyes, bool Hides);
