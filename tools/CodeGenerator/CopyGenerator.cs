using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quorlane.CodeGenerator;

/// <summary>
/// Generates a method CopyTo for each record type that a class names in [CopiesTo]. The method copies the fields that have the same name in both types,
/// ignoring case, except those marked [StaysBehind]. If a field has one more dimension in one of the types, the method also takes an index for it.
/// </summary>
[Generator]
public sealed class CopyGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) => context.RegisterSourceOutput(
        context.SyntaxProvider.ForAttributeWithMetadataName(
            "Quorlane.Records.CopiesToAttribute",
            (node, _) => node is ClassDeclarationSyntax,
            (found, _) => (Name: $"{found.TargetSymbol}.copies.g.cs", Text: WriteFile((INamedTypeSymbol)found.TargetSymbol, found.Attributes[0]))),
        (output, file) => output.AddSource(file.Name, file.Text));

    static string WriteFile(INamedTypeSymbol record, AttributeData attribute) => $$"""
        namespace {{record.ContainingNamespace}};

        {{string.Join("\n", attribute.ConstructorArguments[0].Values.Select(target => WriteCopyMethod(record, (INamedTypeSymbol)target.Value!)))}}
        """;

    static string WriteCopyMethod(INamedTypeSymbol record, INamedTypeSymbol to)
    {
        var pairs = (from source in FieldsOf(record)
                     join target in FieldsOf(to) on source.Name.ToLowerInvariant() equals target.Name.ToLowerInvariant()
                     where !source.StaysBehind
                     select (Source: source, Target: target)).ToList();
        bool needsIndex = pairs.Exists(pair => pair.Source.Rank != pair.Target.Rank);
        return $$"""
            partial class {{record.Name}}{{(needsIndex ? "" : $" : Quorlane.Records.ICopiesTo<{to}>")}}
            {
                public {{to}} CopyTo({{to}} to{{(needsIndex ? ", int at" : "")}})
                {
                    {{string.Join("\n        ", pairs.Select(pair => WriteAssignment(pair.Source, pair.Target)))}}
                    return to;
                }
            }

            """;
    }

    static string WriteAssignment(Field from, Field to) => (from.Rank, to.Rank) switch
    {
        (0, 0) => $"to.{to.Name} = {Cast(from, to, from.Name)};",
        (0, 1) => $"to.{to.Name}[at] = {Cast(from, to, from.Name)};",
        (1, 0) => $"to.{to.Name} = {Cast(from, to, $"{from.Name}[at]")};",
        (1, 2) => $"for (int i = 0; i < {from.Name}.Length; i++) to.{to.Name}[at, i] = {from.Name}[i];",
        (2, 1) => $"for (int i = 0; i < to.{to.Name}.Length; i++) to.{to.Name}[i] = {from.Name}[at, i];",
        _ => $"System.Array.Copy({from.Name}, to.{to.Name}, System.Math.Min({from.Name}.Length, to.{to.Name}.Length));",
    };

    static string Cast(Field from, Field to, string value) => from.Type == to.Type ? value : $"checked(({to.Type}){value})";

    /// <summary>Returns the public fields of a record. For rows of master tables, the generated header fields come first.</summary>
    static IEnumerable<Field> FieldsOf(INamedTypeSymbol type)
    {
        foreach (string name in RecordGenerator.HeaderOf(type)) yield return new(name, "uint", 0, false);
        foreach (var field in type.GetMembers().OfType<IFieldSymbol>())
        {
            if (field.IsStatic || field.DeclaredAccessibility != Accessibility.Public) continue;
            var array = field.Type as IArrayTypeSymbol;
            yield return new(field.Name, (array?.ElementType ?? field.Type).ToDisplayString(), array?.Rank ?? 0,
                field.GetAttributes().Any(attribute => attribute.AttributeClass?.Name == "StaysBehindAttribute"));
        }
    }

    sealed class Field(string name, string type, int rank, bool staysBehind)
    {
        public string Name => name;
        public string Type => type;
        public int Rank => rank;
        public bool StaysBehind => staysBehind;
    }
}
