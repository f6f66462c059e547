using System.Collections.Immutable;
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Quorlane.Records;

namespace Quorlane.RecordGenerator;

/// <summary>Makes an enumeration of the texts in each folder of content/texts, so that a new text is one new row there.</summary>
[Generator]
public sealed class TextIdGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) => context.RegisterSourceOutput(
        context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".tsv")).Collect(),
        (output, files) =>
        {
            foreach (var table in files.GroupBy(file => Path.GetFileName(Path.GetDirectoryName(file.Path)!)))
                output.AddSource($"Texts.{table.Key}.g.cs", Write(table.Key, table.ToImmutableArray()));
        });

    static string Write(string table, ImmutableArray<AdditionalText> files)
    {
        var text = new StringBuilder()
            .AppendLine("namespace Quorlane.Records;").AppendLine()
            .AppendLine($"/// <summary>The texts in content/texts/{table}, each with the hash of its name.</summary>")
            .AppendLine($"public enum MESSAGE_MD_{table.ToUpperInvariant()} : uint").AppendLine("{");
        foreach (var file in files)
        {
            text.AppendLine($"#line 1 \"{file.Path}\"");
            foreach (var line in file.GetText()!.Lines)
            {
                string name = line.ToString().Split('\t')[0];
                // An empty line keeps the count, so that the compiler names the row of a mistake.
                text.AppendLine(line.Start == 0 || name.Trim() == "" || name[0] == '#' ? "" : $"{name} = {SymbolHash.Of(name)},");
            }
        }
        return text.AppendLine("}").ToString();
    }
}
