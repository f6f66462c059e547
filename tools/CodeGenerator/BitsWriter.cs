using Microsoft.CodeAnalysis;

namespace Quorlane.CodeGenerator;

/// <summary>
/// Implements the methods marked [Bits], which read a value from some bits of a field. Also generates a method for each of them that writes the value.
/// </summary>
static class BitsWriter
{
    public static IEnumerable<string> Write(INamedTypeSymbol row) =>
        from method in row.GetMembers().OfType<IMethodSymbol>()
        from attribute in method.GetAttributes()
        where attribute.AttributeClass?.Name == "BitsAttribute"
        select Write(method, attribute.ConstructorArguments);

    static string Write(IMethodSymbol method, IReadOnlyList<TypedConstant> place)
    {
        string type = method.ReturnType.ToDisplayString();
        string element = method.Parameters.Length == 0 ? "" : method.Parameters[0].Name;
        string word = element == "" ? $"{place[0].Value}" : $"{place[0].Value}[{element}]";
        string bits = $"{place[1].Value}, {place[2].Value}";
        string name = method.Name.Substring(method.Name.StartsWith("Is") ? 2 : 3);
        var (answer, value) = type == "bool" ? ("{0} != 0", "value ? 1u : 0") : ($"({type}){{0}}", "(uint)value");
        return $"""
            public partial {type} {method.Name}({(element == "" ? "" : $"int {element}")}) => {string.Format(answer, $"{word}.Bits({bits})")};
                public void Set{name}({(element == "" ? "" : $"int {element}, ")}{type} value) => {word} = {word}.WithBits({bits}, {value});

            """;
    }
}
