using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization.Metadata;

namespace Quorlane.GameCore;

/// <summary>A named part of the player's data, which the server always replaces as a whole.</summary>
abstract class Section(string kind, int? number)
{
    /// <summary>
    /// The version of the saved data. Increase it with each update that saves something new.
    /// Older versions of the game then refuse to load the data. Otherwise, they would save it again without the new values.
    /// </summary>
    const int Version = 1;

    /// <summary>The options for reading JSON. All sections share them, because they cache information about each type.</summary>
    protected static readonly JsonSerializerOptions Strict = new()
    {
        RespectNullableAnnotations = true, TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ListForm.Watch } },
    };

    /// <summary>The JSON text that was last sent to the server, until the server has confirmed it; null after that.</summary>
    string? sentText;
    /// <summary>The JSON text that the server has; null if it has none, or if its text must be replaced.</summary>
    string? confirmedText;

    /// <summary>The id by which the client asks for this section.</summary>
    public int Id { get; } = (int)(SymbolHash.Of(kind) & 0x3FFF) << 16 | (number ?? 0);

    public string Name { get; } = kind + number;

    /// <summary>Whether the section must be sent to the server, because it has changed or because the server has not confirmed it yet.</summary>
    public bool HasChanged => sentText != null || Write() != confirmedText;

    /// <summary>Returns the section as a JSON text, and notes that the server still has to confirm it.</summary>
    public string ReadForServer()
    {
        sentText = Write();
        return sentText;
    }

    /// <summary>Called when the server has confirmed the section. Changes that were made after it was sent must still be sent.</summary>
    public void MarkSaved()
    {
        confirmedText = sentText ?? confirmedText;
        sentText = null;
    }

    /// <summary>Notes which JSON text the server has now; null if it does not have this section.</summary>
    public void SetSaved(string? json)
    {
        confirmedText = json;
        sentText = null;
    }

    public string Write() => $"{{\"{nameof(Version)}\":{Version},{WriteValue()[1..]}";

    /// <summary>Reads the section without changing the current data. Throws an exception if the data does not fit.</summary>
    /// <param name="json">The section from the server; null for the data of a new player.</param>
    /// <returns>A function that replaces the current data with what was read.</returns>
    public Action Read(JsonNode? json)
    {
        try
        {
            if (json != null) CheckVersion(json);
            // Get a function that replaces the current data. The caller runs it after all sections were read without an error.
            Action replaceCurrentData = ReadValue(json);
            return replaceCurrentData;
        }
        catch (Exception damage) when (damage is not NotSupportedException) { throw new JsonException($"{Name}: {damage.Message}", damage); }
    }

    /// <summary>Throws an exception if the data was saved by a newer game, or has no version.</summary>
    void CheckVersion(JsonNode json)
    {
        int version = VersionOf(json);
        if (version > Version) throw new NotSupportedException($"{Name} was saved by a newer game.");
        if (version <= 0) throw new JsonException("It has no version, so this game did not write it.");
    }

    /// <summary>Returns whether data has the current version number. If not, it must be saved again, so that older versions of the game refuse it.</summary>
    public static bool IsOfThisVersion(JsonNode? json) => VersionOf(json) == Version;

    static int VersionOf(JsonNode? json) => json?[nameof(Version)]?.GetValue<int>() ?? 0;

    /// <summary>Lets the JSON serialiser prepare itself for this type before the data is first read, because this takes long.</summary>
    public abstract void Prepare();

    protected abstract string WriteValue();
    /// <returns>A function that replaces the current data with what was read. It is called when all sections could be read.</returns>
    protected abstract Action ReadValue(JsonNode? json);
}

/// <summary>A section that saves the public properties of a class.</summary>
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
