using System.Text.Json.Serialization;

namespace Quorlane.Client.PlayerData;

/// <summary>The server keeps the property of <see cref="UiaPlayer"/> under this name. It is a plain class, of which <see cref="Backend.SkJson"/> tells what is kept.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class SectionAttribute(string name) : Attribute
{
    /// <summary>For numbers that the server keeps as texts.</summary>
    internal const JsonNumberHandling AsTexts = JsonNumberHandling.WriteAsString | JsonNumberHandling.AllowReadingFromString;

    public string Name => name;
}
