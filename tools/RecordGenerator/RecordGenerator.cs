using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quorlane.RecordGenerator;

/// <summary>Writes how the classes marked [Record] or [Row] travel as words, so that a record is told only once: by its fields.</summary>
[Generator]
public sealed class RecordGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        Register("Quorlane.Records.RecordAttribute", sharedWords: true);
        Register("Quorlane.Records.RowAttribute", sharedWords: false);

        void Register(string attribute, bool sharedWords) => context.RegisterSourceOutput(
            context.SyntaxProvider.ForAttributeWithMetadataName(
                attribute,
                (node, _) => node is ClassDeclarationSyntax,
                (found, _) => (Name: $"{found.TargetSymbol}.g.cs", Text: new RecordWriter(found, sharedWords).Write())),
            (output, file) => output.AddSource(file.Name, file.Text));
    }
}
