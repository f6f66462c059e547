using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Quorlane.GameCore;

/// <summary>
/// A part of the player's data with a name of its own. The server replaces whole sections, so big lists are parted into several with numbers.
/// </summary>
abstract class Section(string kind, int? number)
{
    /// <summary>
    /// Grows with each update that keeps something more. Older games would drop that, and so leave all of the player's data alone. What is missing in data of before
    /// is as in new data.
    /// </summary>
    const int Version = 1;

    /// <summary>One for all sections, because it keeps what it finds out about each type.</summary>
    protected static readonly JsonSerializerOptions Strict = new()
    {
        RespectNullableAnnotations = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ListForm.Watch } },
    };

    // As texts: what was last read for the server, and what the server surely has.
    string? underway, saved;

    /// <summary>By this the client asks for the section.</summary>
    public int Word { get; } = (int)(SymbolHash.Of(kind) & 0x3FFF) << 16 | (number ?? 0);

    public string Name { get; } = kind + number;

    /// <summary>Also true while nobody knows whether what was read has arrived.</summary>
    public bool HasChanged => underway != null || Write() != saved;

    public string ReadForServer() => underway = Write();

    /// <summary>What was read has arrived. Newer changes stay to be read.</summary>
    public void MarkSaved()
    {
        saved = underway ?? saved;
        underway = null;
    }

    /// <summary>From now on the server has this; none when it has nothing.</summary>
    public void SetSaved(string? json)
    {
        saved = json;
        underway = null;
    }

    public string Write() => $"{{\"{nameof(Version)}\":{Version},{WriteValue()[1..]}";

    /// <summary>Reads what the server has, or a new player's data. Fails with the section's name when it does not fit.</summary>
    /// <returns>Takes it over.</returns>
    public Action Read(JsonNode? json)
    {
        try
        {
            if (json == null) return ReadValue(null);
            int version = VersionOf(json);
            return version > Version ? throw new NotSupportedException($"{Name} was saved by a newer game.")
                : version > 0 ? ReadValue(json) : throw new JsonException("It has no version, so this game did not write it.");
        }
        catch (Exception damage) when (damage is not NotSupportedException) { throw new JsonException($"{Name}: {damage.Message}", damage); }
    }

    /// <summary>What an older game wrote goes to the server again, so that no such game takes it up beside what is new.</summary>
    public static bool IsOfToday(JsonNode? json) => VersionOf(json) == Version;

    static int VersionOf(JsonNode? json) => json?[nameof(Version)]?.GetValue<int>() ?? 0;

    /// <summary>Finds out how to write and to read it, which takes longer than doing so.</summary>
    public abstract void Prepare();

    protected abstract string WriteValue();
    protected abstract Action ReadValue(JsonNode? json);
}

/// <summary>A section with the public properties of a plain class.</summary>
sealed class Section<T>(string kind, int? number = null) : Section(kind, number) where T : class, new()
{
    public T Value { get; private set; } = new();

    public override void Prepare() => JsonSerializer.SerializeToNode(new T()).Deserialize<T>(Strict);

    protected override string WriteValue() => JsonSerializer.Serialize(Value);

    protected override Action ReadValue(JsonNode? json)
    {
        var value = json.Deserialize<T>(Strict) ?? new();
        return () => Value = value;
    }
}
