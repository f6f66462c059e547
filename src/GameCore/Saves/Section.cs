using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.GameCore;

/// <summary>
/// A part of the player's data with a name of its own. The server replaces whole sections, so big lists are parted into several with numbers.
/// </summary>
abstract class Section(string kind, int? number)
{
    // As texts: what was last read for the server, and what the server surely has.
    string? underway, saved;

    /// <summary>By this the client asks for the section.</summary>
    public int Word { get; } = (int)(SymbolHash.Of(kind) & 0x3FFF) << 16 | (number ?? 0);

    public string Name { get; } = kind + number;

    /// <summary>Also true while nobody knows whether what was read has arrived.</summary>
    public bool HasChanged => underway != null || Write() != saved;

    public string ReadForServer() => underway = Write();

    /// <summary>What was read has arrived. Newer changes stay to be read.</summary>
    public void MarkSaved() => (saved, underway) = (underway ?? saved, null);

    /// <summary>From now on the server has this; none when it has nothing.</summary>
    public void SetSaved(string? json) => (saved, underway) = (json, null);

    public abstract string Write();

    /// <summary>Reads what it can hold, or a new player's data, and gives the step that takes it over.</summary>
    public abstract Action Read(JsonNode? json);
}

/// <summary>A section with the public properties of a plain class.</summary>
sealed class Section<T>(string kind, int? number = null) : Section(kind, number) where T : class, new()
{
    public T Value { get; private set; } = new();

    public override string Write() => JsonSerializer.Serialize(Value);

    public override Action Read(JsonNode? json)
    {
        var value = json.Deserialize<T>() ?? new();
        return () => Value = value;
    }
}
