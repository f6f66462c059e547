using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Quorlane.Records;

namespace Quorlane.CodeGenerator;

/// <summary>
/// Generates an enum with the names of the texts in each folder of content/texts, and one with the names of all sounds, so that code can refer to them.
/// </summary>
[Generator]
public sealed class TextIdGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        context.RegisterSourceOutput(context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".tsv")).Collect(), (output, files) =>
        {
            foreach (var table in files.GroupBy(file => Path.GetFileName(Path.GetDirectoryName(file.Path)!)))
                output.AddSource($"{table.Key}.g.cs", WriteEnum($"The texts in content/texts/{table.Key}", table.Key.ToUpperInvariant(), table.SelectMany(ReadRows)));
        });
        var sounds = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".score"))
            .Select((file, _) => (Bank: Path.GetFileName(Path.GetDirectoryName(file.Path)!), Name: Path.GetFileNameWithoutExtension(file.Path))).Collect();
        context.RegisterSourceOutput(sounds, (output, allSounds) =>
        {
            // Generate nothing without sounds, because projects that have no content use this generator too.
            if (allSounds.IsEmpty) return;
            var members = allSounds.Select(sound => Member("_ASCII_SND_SYMBOL_" + sound.Name));
            output.AddSource("Sounds.g.cs", WriteEnum("The sounds in content/sounds", "DATABASE_ASCII_SOUND", members));
            output.AddSource("SoundBanks.g.cs", WriteBanks(allSounds.GroupBy(sound => sound.Bank, sound => sound.Name)));
        });
    }

    /// <summary>
    /// Returns the enum members of a file, one for each of its lines, or an empty line where there is no text. So the compiler reports a mistake at the right
    /// line of the file.
    /// </summary>
    static IEnumerable<string> ReadRows(AdditionalText file) => file.GetText()!.Lines
        .Select(line => line.ToString().Split('\t')[0])
        .Select((name, row) => row == 0 || name.Trim() == "" || name[0] == '#' ? "" : Member(name))
        .Prepend($"#line 1 \"{file.Path}\"");

    static string Member(string name) => $"{name} = {SymbolHash.Of(name)},";

    static string WriteBanks(IEnumerable<IGrouping<string, string>> banks)
    {
        var rows = banks.Select(bank => $"(\"{bank.Key}\", [{string.Join(", ", bank.Select(sound => $"\"{sound}\""))}])");
        return $$"""
            namespace Quorlane.Records;
            /// <summary>The folders of content/sounds, each with its sounds.</summary>
            public static class SoundBanks
            {
                public static readonly (string Name, string[] Sounds)[] All = [{{string.Join(", ", rows)}}];
            }
            """;
    }

    static string WriteEnum(string summary, string table, IEnumerable<string> members)
    {
        var text = new StringBuilder()
            .AppendLine("namespace Quorlane.Records;")
            .AppendLine($"/// <summary>{summary}, each with the hash of its name.</summary>")
            .AppendLine($"public enum MESSAGE_MD_{table} : uint")
            .AppendLine("{");
        foreach (string member in members) text.AppendLine(member);
        return text.AppendLine("}").ToString();
    }
}
