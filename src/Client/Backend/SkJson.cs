using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Quorlane.Client.Backend;

/// <summary>Converts objects to the server's JSON format and back. Properties without a setter are not saved.</summary>
public static class SkJson
{
    static readonly JsonSerializerOptions serializerOptions = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower, NumberHandling = JsonNumberHandling.AllowReadingFromString,
        Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, RespectNullableAnnotations = true, Converters = { new DateConverter(), new TextConverter() },
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { RemoveUnsavedProperties } },
    };

    /// <summary>Creates an object from JSON. Throws a <see cref="JsonException"/> if a value does not fit its property.</summary>
    public static T Read<T>(JsonNode? node) where T : new() => (T)Read(node, typeof(T));
    public static object Read(JsonNode? node, Type type)
    {
        try { return node?.Deserialize(type, serializerOptions) ?? Activator.CreateInstance(type)!; }
        catch (Exception unfit) when (unfit is not JsonException) { throw new JsonException(unfit.Message, unfit); }
    }

    internal static void Prepare(IEnumerable<Type> types)
    {
        serializerOptions.MakeReadOnly();
        foreach (var type in types) serializerOptions.GetTypeInfo(type);
    }

    public static JsonNode Write(object value) => JsonSerializer.SerializeToNode(value, value.GetType(), serializerOptions)!;

    /// <summary>Reads any JSON value as text. Converts numbers and booleans.</summary>
    internal static string? ReadText(ref Utf8JsonReader reader) => new SkJsonNode(JsonNode.Parse(ref reader)).AsString;

    static void RemoveUnsavedProperties(JsonTypeInfo type)
    {
        for (int i = type.Properties.Count - 1; i >= 0; i--)
        {
            var member = type.Properties[i];
            if (member.AttributeProvider is not PropertyInfo property) continue;
            bool isSaved = property.SetMethod != null && !property.IsDefined(typeof(JsonIgnoreAttribute));
            if (!isSaved) type.Properties.RemoveAt(i);
            // Set the setter here, because the serializer ignores private setters by default.
            else member.Set ??= property.SetValue;
        }
    }

    sealed class DateConverter : JsonConverter<DateTime>
    {
        public override DateTime Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            // The server may send the number as text.
            if (reader.TokenType == JsonTokenType.String && long.TryParse(reader.GetString(), out long seconds)) return SkUtil.GetDateTime(seconds);
            return SkUtil.GetDateTime(reader.GetInt64());
        }

        public override void Write(Utf8JsonWriter writer, DateTime value, JsonSerializerOptions options) => writer.WriteNumberValue(SkUtil.ToUnixTime(value));
    }

    sealed class TextConverter : JsonConverter<string>
    {
        public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => ReadText(ref reader);
        public override void Write(Utf8JsonWriter writer, string value, JsonSerializerOptions options) => writer.WriteStringValue(value);
    }
}
