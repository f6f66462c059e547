using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.Client.Backend;

/// <summary>A value in a reply of the server. A missing value is read as 0, null or an empty list.</summary>
public sealed class SkJsonNode(JsonNode? obj) : IEnumerable<SkJsonNode>
{
    public SkJsonNode() : this(new JsonObject()) { }

    /// <summary>Parses JSON. Text after the first complete value is ignored. If the text is not valid JSON, the node contains null.</summary>
    public static SkJsonNode Parse(string text)
    {
        var reader = new Utf8JsonReader(Encoding.UTF8.GetBytes(text));
        try { return new(JsonNode.Parse(ref reader)); }
        catch (JsonException) { return new(null); }
    }

    public JsonNode? AsObject => obj;
    public int Count => obj switch { JsonArray list => list.Count, JsonObject members => members.Count, _ => 0 };

    public SkJsonNode this[int i] => new((obj as JsonArray ?? throw new InvalidOperationException($"Object is not IList : {i}"))[i]);
    public SkJsonNode this[string key] => new((obj as JsonObject ?? throw new InvalidOperationException($"Object is not IDictionary : {key}"))[key]);
    public bool Contains(string key) => obj is JsonObject members && members.ContainsKey(key);

    public byte AsByte => Number<byte>();
    public short AsShort => Number<short>();
    public int AsInt => Number<int>();
    public uint AsUint => Number<uint>();
    public long AsLong => Number<long>();
    public bool AsBool => obj != null && bool.Parse(AsString!);

    public string? AsString => obj?.GetValueKind() switch
    {
        null => null,
        JsonValueKind.String => obj.GetValue<string>(),
        JsonValueKind.True => "True",
        JsonValueKind.False => "False",
        JsonValueKind.Number when obj.ToJsonString() is var digits => digits.AsSpan().ContainsAny(".eE")
            ? double.Parse(digits, CultureInfo.InvariantCulture).ToString("G15", CultureInfo.InvariantCulture) : digits,
        _ => obj.ToJsonString(),
    };

    /// <summary>The value as a date in Japanese time. The value must be in seconds since 1970.</summary>
    public DateTime AsDateTime => SkUtil.GetDateTime(AsLong);
    public DateTime AsDateTimeFromString => DateTime.Parse(AsString!, CultureInfo.InvariantCulture);

    /// <summary>The JSON object itself, not a copy; a new empty object if this value is not an object.</summary>
    public JsonObject AsIDictionary => obj as JsonObject ?? [];
    public JsonArray AsIList => obj as JsonArray ?? [];
    public List<SkJsonNode> AsList2 => obj is JsonArray ? [.. this] : [];
    public Dictionary<string, SkJsonNode> AsDictionary2 => AsIDictionary.ToDictionary(member => member.Key, member => new SkJsonNode(member.Value));

    /// <summary>Converts this value to an object in the way that <see cref="SkJson"/> describes.</summary>
    public T As<T>() where T : new() => SkJson.Read<T>(obj);

    public string Serialize() => obj?.ToJsonString() ?? "null";

    /// <summary>Returns the elements of an array, or the values of an object.</summary>
    public IEnumerator<SkJsonNode> GetEnumerator()
    {
        IEnumerable<JsonNode?> values = obj switch
        {
            JsonArray list => list,
            JsonObject members => members.Select(member => member.Value),
            _ => [],
        };
        return values.Select(value => new SkJsonNode(value)).GetEnumerator();
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    T Number<T>() where T : struct, IParsable<T> => obj == null ? default : T.Parse(AsString!, CultureInfo.InvariantCulture);
}
