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

    static string Write(IMethodSymbol method, IReadOnlyList<TypedConstant> attributeArguments)
    {
        string field = $"{attributeArguments[0].Value}";
        string bits = $"{attributeArguments[1].Value}, {attributeArguments[2].Value}";
        // If the field is an array, the method has a parameter for the index.
        string index = method.Parameters.Length == 0 ? "" : method.Parameters[0].Name;
        string word = index == "" ? field : $"{field}[{index}]";
        string indexParameter = index == "" ? "" : $"int {index}";
        string separator = index == "" ? "" : ", ";

        string type = method.ReturnType.ToDisplayString();
        string storedBits = $"{word}.Bits({bits})";
        string result = type == "bool" ? $"{storedBits} != 0" : $"({type}){storedBits}";
        string newBits = type == "bool" ? "value ? 1u : 0" : "(uint)value";
        string nameWithoutVerb = method.Name.Substring(method.Name.StartsWith("Is") ? 2 : 3);
        return $"""
            public partial {type} {method.Name}({indexParameter}) => {result};
                public void Set{nameWithoutVerb}({indexParameter}{separator}{type} value) => {word} = {word}.WithBits({bits}, {newBits});

            """;
    }
}
