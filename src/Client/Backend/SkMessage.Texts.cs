namespace Quorlane.Client.Backend;

public sealed partial class SkMessage
{
    static readonly Lazy<Dictionary<uint, string>> texts = new(() => Read(Bundles.Find<TextAsset>("texts/Bootstrap")?.Text ?? ""));
    static readonly TextFormatter formatter = new();

    /// <summary>Returns a text, with its tags replaced by values. If it does not exist, returns an error message.</summary>
    public static string GetXString(MESSAGE_MD_BOOTSTRAP id, params KorvoXStringTag[] tags) =>
        formatter.Format(texts.Value.GetValueOrDefault((uint)id) ?? $"Fatal Error:Message({id})", tags);

    static Dictionary<uint, string> Read(string table) => new Sheet("Bootstrap", table).CellsOf("text").DistinctBy(row => row.Line.Code)
        .ToDictionary(row => SymbolHash.Of(row.Line.Code), row => row.Cell.Replace("\\n", "\n"));
}
