/*
 * Loads the settings of type T from the text asset named after T on the first use of Instance,
 * then keeps that object.
 */
using System.Text.Json;

namespace Quorlane.Client.Framework;

/// <summary>The base class of settings that designers edit in the folder content/settings.</summary>
public abstract class Setting<T> where T : Setting<T>, new()
{
    const string Folder = "WeftSystem/Settings/";

    /// <summary>
    /// Without IncludeFields, the serializer would ignore public fields.
    /// </summary>
    static readonly JsonSerializerOptions format = new() { IncludeFields = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
    /// <summary>
    /// Each T has its own copy of this static field.
    /// </summary>
    static T? instance;

    public static T Instance => instance ??= Read(Bundles.Find<TextAsset>(Folder + typeof(T).Name));

    static T Read(TextAsset? asset)
    {
        if (asset == null) return new();
        // The JSON text "null" gives null without an exception, so the defaults are used here too.
        try { return JsonSerializer.Deserialize<T>(asset.Text, format) ?? new(); }
        catch (JsonException error)
        {
            Log.Error($"The settings {typeof(T).Name} cannot be read, so the defaults are used: {error.Message}");
            return new();
        }
    }
}
