using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quorlane.CodeGenerator;

/// <summary>
/// Generates the code that turns classes marked [Record], [Row] or [PackedRow] into 32-bit words and back, so that a record only has to declare its fields.
/// </summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Register("Record");
        Register("Row");
        Register("PackedRow");

        void Register(string attribute) => context.RegisterSourceOutput(
            context.SyntaxProvider.ForAttributeWithMetadataName(
                $"Quorlane.Records.{attribute}Attribute",
                (node, _) => node is ClassDeclarationSyntax,
                (found, _) => (Name: $"{found.TargetSymbol}.g.cs", Text: new RecordWriter(found, HeaderOf((INamedTypeSymbol)found.TargetSymbol)).Write())),
            (output, file) => output.AddSource(file.Name, file.Text));
    }

    /// <summary>Returns the names of the fields with which all rows of master tables begin; none for other records.</summary>
    public static string[] HeaderOf(INamedTypeSymbol record) => record.GetAttributes().SelectMany(attribute => attribute.AttributeClass?.Name switch
    {
        "RowAttribute" => ["Index", "Dirty", "MessageId"],
        "PackedRowAttribute" => ["index", "dirty"],
        _ => Array.Empty<string>(),
    }).ToArray();
}
