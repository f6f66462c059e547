using System.Text.Json.Serialization;

namespace Quorlane.Client.PlayerData;

/// <summary>Marks a property of <see cref="UiaPlayer"/> that the server saves, and names its section.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SectionAttribute(string name) : Attribute
{
    /// <summary>For classes whose numbers are saved as strings in the JSON data.</summary>
    internal const JsonNumberHandling AsTexts = JsonNumberHandling.WriteAsString | JsonNumberHandling.AllowReadingFromString;

    public string Name => name;
}
