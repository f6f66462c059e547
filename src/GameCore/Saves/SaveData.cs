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
        if (Find(section.Word) is { } other) throw new ArgumentException($"{section.Name} has the same identifier as {other.Name}.");
        sections.Add(section);
        return section;
    }

    public Section? Find(int word) => sections.Find(section => section.Word == word);

    public void Prepare() => sections.ForEach(section => section.Prepare());

    /// <summary>Begins anew for a new player.</summary>
    public void Clear() => Take([]);

    public void MarkSaved() => sections.ForEach(section => section.MarkSaved());
    public void ForgetServer() => sections.ForEach(section => section.SetSaved(null));

    /// <summary>All sections in one object.</summary>
    public string Write() => $"{{{string.Join(',', sections.Select(section => $"\"{section.Name}\":{section.Write()}"))}}}";

    /// <summary>Takes over what the server has, which may be more than these sections. Unless all of it fits, nothing changes.</summary>
    public Const.ResultCode Read(string json)
    {
        try
        {
            Take(JsonNode.Parse(json) as JsonObject ?? throw new JsonException("The data has no sections."));
            return Const.ResultCode.NoError;
        }
        catch (Exception problem) when (problem is JsonException or InvalidOperationException or FormatException or ArgumentException or NotSupportedException)
        {
            Trouble.Tell($"The player's data cannot be loaded, and the data in use stays. {problem.Message}");
            return problem is NotSupportedException ? Const.ResultCode.JSONTextOfNewerGame : Const.ResultCode.JSONTextSyntaxError;
        }
    }

    void Take(JsonObject all)
    {
        foreach (var take in sections.ConvertAll(section => section.Read(all[section.Name]))) take();
        foreach (var section in sections) section.SetSaved(Section.IsOfToday(all[section.Name]) ? section.Write() : null);
    }
}
