using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quorlane.CodeGenerator;

/// <summary>
/// Implements the static partial methods of classes marked [CoreCalls]. On its first call, each method finds the entry point of the game core that has its
/// name.
/// </summary>
[Generator]
public sealed class CoreCallGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context) => context.RegisterSourceOutput(
        context.SyntaxProvider.ForAttributeWithMetadataName(
            "Quorlane.Client.Native.CoreCallsAttribute",
            (node, _) => node is ClassDeclarationSyntax,
            (found, _) => (Name: $"{found.TargetSymbol}.g.cs", Text: Write((INamedTypeSymbol)found.TargetSymbol))),
        (output, file) => output.AddSource(file.Name, file.Text));

    static string Write(INamedTypeSymbol type)
    {
        var calls = type.GetMembers().OfType<IMethodSymbol>().Where(method => method.IsPartialDefinition);
        return $$"""
            #nullable enable
            namespace {{type.ContainingNamespace}};

            partial class {{type.Name}}
            {
                {{string.Join("\n    ", calls.Select(WriteCall))}}
            }

            """;
    }

    static string WriteCall(IMethodSymbol method)
    {
        var parameterTypes = method.Parameters.Select(parameter => parameter.Type.ToDisplayString());
        string delegateType = $"System.Func<{string.Join(", ", parameterTypes.Append(method.ReturnType.ToDisplayString()))}>";
        if (method.ReturnsVoid) delegateType = method.Parameters.Length == 0 ? "System.Action" : $"System.Action<{string.Join(", ", parameterTypes)}>";
        string parameters = string.Join(", ", method.Parameters.Select(parameter => $"{parameter.Type.ToDisplayString()} {parameter.Name}"));
        string names = string.Join(", ", method.Parameters.Select(parameter => parameter.Name));
        var declaration = (MethodDeclarationSyntax)method.DeclaringSyntaxReferences[0].GetSyntax();
        return $"""
            static {delegateType}? _{method.Name};
                {declaration.Modifiers} {method.ReturnType.ToDisplayString()} {method.Name}({parameters}) =>
                    (_{method.Name} ??= Quorlane.Client.Native.CoreModule.Find<{delegateType}>("{method.Name}"))({names});
            """;
    }
}
