using System.Text.Json;
using System.Text.Json.Nodes;

namespace Quorlane.GameCore;

/// <summary>The player's data. The server stores it in sections, and each save sends only the sections that have changed.</summary>
sealed class SaveData
{
    readonly List<Section> sections = [];

    public IEnumerable<Section> Changed => sections.Where(section => section.HasChanged);

    /// <summary>Adds a section. Its value can be changed freely, because each save compares it with what the server already has.</summary>
    public Section<T> Add<T>(string kind, int? number = null) where T : class, new()
    {
        var section = new Section<T>(kind, number);
        if (Find(section.Id) is { } other) throw new ArgumentException($"{section.Name} has the same identifier as {other.Name}.");
        sections.Add(section);
        return section;
    }

    public Section? Find(int id) => sections.Find(section => section.Id == id);

    public void Prepare() => sections.ForEach(section => section.Prepare());

    /// <summary>Resets all sections to the data of a new player.</summary>
    public void Clear() => ReplaceAll([]);

    public void MarkSaved() => sections.ForEach(section => section.MarkSaved());
    public void ForgetServer() => sections.ForEach(section => section.SetSaved(null));

    /// <summary>Returns all sections as one JSON object.</summary>
    public string Write() => $"{{{string.Join(',', sections.Select(section => $"\"{section.Name}\":{section.Write()}"))}}}";

    /// <summary>Replaces all sections with data from the server. If one of them is damaged, all keep their current data.</summary>
    public Const.ResultCode Read(string json)
    {
        try
        {
            ReplaceAll(JsonNode.Parse(json) as JsonObject ?? throw new JsonException("The data has no sections."));
            return Const.ResultCode.NoError;
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or FormatException or ArgumentException or NotSupportedException)
        {
            Trouble.Tell($"The player's data cannot be loaded, and the data in use stays. {problem.Message}");
            return problem is NotSupportedException ? Const.ResultCode.JSONTextOfNewerGame : Const.ResultCode.JSONTextSyntaxError;
        }
    }

    /// <summary>Replaces the data of all sections. Sections that are missing in the saved data begin as for a new player.</summary>
    void ReplaceAll(JsonObject savedSections)
    {
        // Read all sections before the first one is replaced. If one of them is damaged, nothing changes.
        var replacements = sections.ConvertAll(section => section.Read(savedSections[section.Name]));
        foreach (var replaceSection in replacements) replaceSection();
        foreach (var section in sections) section.SetSaved(Section.IsOfThisVersion(savedSections[section.Name]) ? section.Write() : null);
    }
}
