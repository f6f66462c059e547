using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.CSharp.Syntax;

namespace Quorlane.CodeGenerator;

/// <summary>
/// Generates the serialisation of one record: gives each field its bits in a sequence of 32-bit words, and writes the code that reads and writes these words.
/// </summary>
/// <param name="header">
/// The names of the fields with which rows of master tables begin; empty for other records. The generated code declares them. Values of rows never share a
/// word.
/// </param>
sealed class RecordWriter(GeneratorAttributeSyntaxContext record, string[] header)
{
    const int WordBits = 32;

    readonly bool canShareWords = header.Length == 0;
    readonly List<string> imports = [];
    readonly List<string> exports = [];
    int nextBit = WordBits; // the first word holds the magic number of the record
    int lastValueBits; // 0 after a finished word

    public string Write()
    {
        foreach (string field in header) PlaceValue(ValueKind.Word, field);
        foreach (var field in ((ClassDeclarationSyntax)record.TargetNode).Members.OfType<FieldDeclarationSyntax>())
            foreach (var variable in field.Declaration.Variables)
                if (record.SemanticModel.GetDeclaredSymbol(variable) is IFieldSymbol { IsStatic: false } symbol) PlaceField(symbol, variable);
        FinishWord();

        var type = record.TargetSymbol;
        int count = nextBit / WordBits;
        string name = type.ToString().Replace("Quorlane.Records.", "");
        return $$"""
            namespace {{type.ContainingNamespace}};

            partial class {{type.Name}} : IKorvo
            {
                public const uint Magic = 0x{{record.Attributes[0].ConstructorArguments[0].Value:X8}};

                {{string.Join("\n    ", header.Select(field => $"{(field == "MessageId" ? "[Text(\"name\")] " : "")}public uint {field};"))}}

                {{string.Join("\n    ", BitsWriter.Write((INamedTypeSymbol)type))}}
                public uint GetMagic() => Magic;

                public int ImportFromKorvoV8Stream(uint[] buffer, int pt)
                {
                    var words = KorvoV8.Find(buffer, pt, {{count}}, Magic, "{{name}}");
                    {{Lines(imports)}}
                    return pt + {{count}};
                }

                public int ExportToKorvoV8Stream(uint[] buffer, int pt)
                {
                    var words = KorvoV8.Take(buffer, pt, {{count}}, "{{name}}");
                    words[0] = Magic;
                    {{Lines(exports)}}
                    return pt + {{count}};
                }
            }

            """;

        static string Lines(List<string> lines) => string.Join("\n        ", lines.Select(line => line + ";"));
    }

    void PlaceField(IFieldSymbol field, VariableDeclaratorSyntax variable)
    {
        var array = field.Type as IArrayTypeSymbol;
        var kind = ValueKind.Of(array?.ElementType ?? field.Type);
        int[]? lengths = array == null ? [] : LengthsOf(variable);
        if (kind == null || lengths == null)
            imports.Add($"\n#error {field} has no form as words: it must be a number, a char, or an array of these made with 'new' and fixed lengths\n");
        else if (array == null)
            PlaceValue(kind, field.Name);
        else if (field.GetAttributes().Any(attribute => attribute.AttributeClass?.Name == "InlineAttribute"))
            for (int i = 0; i < lengths[0]; i++) PlaceValue(kind, $"{field.Name}[{i}]");
        else if (canShareWords && kind.Packer != null)
            PlacePacked(kind, field.Name, lengths);
        else
            PlaceSpread(kind, field.Name, lengths);
    }

    int[]? LengthsOf(VariableDeclaratorSyntax variable)
    {
        if (variable.Initializer?.Value is not ArrayCreationExpressionSyntax creation) return null;
        var lengths = creation.Type.RankSpecifiers[0].Sizes.Select(size => record.SemanticModel.GetConstantValue(size).Value as int?).ToArray();
        return lengths.All(length => length > 0) ? [.. lengths.Select(length => length!.Value)] : null;
    }

    /// <summary>
    /// Places a single value. Neighbouring values of the same size share a word, the first in the lowest bits, except in rows of master tables.
    /// </summary>
    void PlaceValue(ValueKind kind, string value)
    {
        if (kind.Bits != lastValueBits || !canShareWords) FinishWord();
        int word = nextBit / WordBits, shift = nextBit % WordBits;
        nextBit += kind.Bits;
        lastValueBits = kind.Bits;

        if (shift == 0) AddTransfer(kind, value, $"{word}", $"{word + 1}");
        else
        {
            imports.Add($"{value} = {string.Format(kind.FromWord, $"(words[{word}] >> {shift})")}");
            exports[exports.Count - 1] += $" | {string.Format(kind.ToWord, value)} << {shift}";
        }
    }

    /// <summary>Places an array whose small elements share words. The array begins with a new word.</summary>
    void PlacePacked(ValueKind kind, string array, int[] lengths)
    {
        string suffix = lengths.Length == 1 ? "A" : "AA";
        string arguments = $"(buffer, pt + {BeginArray(kind.Bits, lengths)}, {array}, {string.Join(", ", lengths)})";
        imports.Add($"KorvoV8.{kind.Packer}Reader{suffix}{arguments}");
        exports.Add($"KorvoV8.{kind.Packer}Writer{suffix}{arguments}");
    }

    /// <summary>Places an array whose elements have a word each, or two words each if they have 64 bits.</summary>
    void PlaceSpread(ValueKind kind, string array, int[] lengths)
    {
        int size = Math.Max(kind.Bits, WordBits), start = BeginArray(size, lengths), step = size / WordBits;
        string loop = $"for (int i = 0; i < {lengths.Aggregate((a, b) => a * b)}; i++) ";
        string element = lengths.Length == 1 ? $"{array}[i]" : $"{array}[i / {lengths[1]}, i % {lengths[1]}]";
        AddTransfer(kind, element, $"{start} + {step} * i", $"{start + 1} + {step} * i", loop);
    }

    void AddTransfer(ValueKind kind, string value, string word, string next, string loop = "")
    {
        string targetWords = kind.Bits > WordBits ? $"(words[{word}], words[{next}])" : $"words[{word}]";
        imports.Add($"{loop}{value} = {string.Format(kind.FromWord, $"words[{word}]", $"words[{next}]")}");
        exports.Add($"{loop}{targetWords} = {string.Format(kind.ToWord, value)}");
    }

    int BeginArray(int elementBits, int[] lengths)
    {
        FinishWord();
        int start = nextBit / WordBits;
        nextBit += lengths.Aggregate(elementBits, (bits, length) => bits * length);
        FinishWord();
        return start;
    }

    void FinishWord()
    {
        nextBit = (nextBit + WordBits - 1) / WordBits * WordBits;
        lastValueBits = 0;
    }
}
