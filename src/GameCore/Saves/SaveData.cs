using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.GameCore;

/// <summary>The player's data. The server keeps it in sections, of which it gets those that have changed.</summary>
sealed class SaveData
{
    readonly List<Section> sections = [];

    public IEnumerable<Section> Changed => sections.Where(section => section.HasChanged);

    /// <summary>Adds a section. Whoever changes its value need not tell anybody.</summary>
    public Section<T> Add<T>(string kind, int? number = null) where T : class, new()
    {
        var section = new Section<T>(kind, number);
        if (Find(section.Word) is { } other) throw new ArgumentException($"{section.Name} has the same word as {other.Name}.");
        sections.Add(section);
        return section;
    }

    public Section? Find(int word) => sections.Find(section => section.Word == word);

    /// <summary>Begins anew for a new player.</summary>
    public void Clear() => Take([]);

    public void MarkSaved() => sections.ForEach(section => section.MarkSaved());
    public void ForgetServer() => sections.ForEach(section => section.SetSaved(null));

    /// <summary>All sections in one object.</summary>
    public string Write() => $"{{{string.Join(',', sections.Select(section => $"\"{section.Name}\":{section.Write()}"))}}}";

    /// <summary>
    /// Takes over what the server has, which may be more than these sections. A text that is none of this changes nothing; a damaged section is
    /// refused alone.
    /// </summary>
    public bool Read(string json)
    {
        try
        {
            if (JsonNode.Parse(json) is not JsonObject all) return false;
            Take(all);
            return true;
        }
        // The latter when a name occurs twice.
        catch (Exception damage) when (damage is JsonException or ArgumentException) { return false; }
    }

    void Take(JsonObject all)
    {
        foreach (var section in sections)
        {
            if (section.Read(all[section.Name]) is { } problem) Trouble.Tell($"The player's data is damaged and stays as it is. {problem}");
            section.SetSaved(all.ContainsKey(section.Name) ? section.Write() : null);
        }
    }
}
