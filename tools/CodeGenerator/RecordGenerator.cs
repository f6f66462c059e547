using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quorlane.CodeGenerator;

/// <summary>Writes how the classes marked [Record], [Row] or [PackedRow] travel as words, so that a record is told only once: by its fields.</summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Register("Record");
        Register("Row", "Index", "Dirty", "MessageId");
        Register("PackedRow", "index", "dirty");

        void Register(string attribute, params string[] header) => context.RegisterSourceOutput(
            context.SyntaxProvider.ForAttributeWithMetadataName(
                $"Quorlane.Records.{attribute}Attribute",
                (node, _) => node is ClassDeclarationSyntax,
                (found, _) => (Name: $"{found.TargetSymbol}.g.cs", Text: new RecordWriter(found, header).Write())),
            (output, file) => output.AddSource(file.Name, file.Text));
    }
}
