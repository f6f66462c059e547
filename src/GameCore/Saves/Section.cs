using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Quorlane.GameCore;

/// <summary>
/// A part of the player's data with a name of its own. The server replaces whole sections, so big lists are parted into several with numbers.
/// </summary>
abstract class Section(string kind, int? number)
{
    /// <summary>Grows when older games could no longer read what this one writes.</summary>
    const int Version = 1;

    // As texts: what was last read for the server, and what the server surely has.
    string? underway, saved;

    /// <summary>What could not be read. It stays as it is, here and at the server, for a game that can.</summary>
    string? foreign;

    /// <summary>By this the client asks for the section.</summary>
    public int Word { get; } = (int)(SymbolHash.Of(kind) & 0x3FFF) << 16 | (number ?? 0);

    public string Name { get; } = kind + number;

    public bool IsRefused => foreign != null;

    /// <summary>Also true while nobody knows whether what was read has arrived.</summary>
    public bool HasChanged => !IsRefused && (underway != null || Write() != saved);

    public string ReadForServer() => underway = Write();

    /// <summary>What was read has arrived. Newer changes stay to be read.</summary>
    public void MarkSaved() => (saved, underway) = (underway ?? saved, null);

    /// <summary>From now on the server has this; none when it has nothing.</summary>
    public void SetSaved(string? json) => (saved, underway) = (json, null);

    public string Write() => foreign ?? $"{{\"{nameof(Version)}\":{Version},{WriteValue()[1..]}";

    /// <summary>Takes over what it can hold, or a new player's data.</summary>
    /// <returns>Why the section was refused; none when all is well. A refused one begins anew.</returns>
    public string? Read(JsonNode? json)
    {
        foreign = null;
        try
        {
            if (json != null && json[nameof(Version)]?.GetValue<int>() is not (> 0 and <= Version))
                throw new JsonException("a newer or another game wrote it");
            ReadValue(json);
            return null;
        }
        catch (Exception damage) when (damage is JsonException or InvalidOperationException or FormatException or ArgumentException)
        {
            ReadValue(null);
            foreign = json!.ToJsonString();
            return $"{Name}: {damage.Message}";
        }
    }

    protected abstract string WriteValue();
    protected abstract void ReadValue(JsonNode? json);
}

/// <summary>A section with the public properties of a plain class.</summary>
sealed class Section<T>(string kind, int? number = null) : Section(kind, number) where T : class, new()
{
    static readonly JsonSerializerOptions strict = new()
    {
        RespectNullableAnnotations = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ListForm.Watch } },
    };

    public T Value { get; private set; } = new();

    protected override string WriteValue() => JsonSerializer.Serialize(Value);
    protected override void ReadValue(JsonNode? json) => Value = json.Deserialize<T>(strict) ?? new();
}
