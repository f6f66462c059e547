using System.Collections.Generic;
using System.IO;
using System.Linq;
using System.Text;
using Microsoft.CodeAnalysis;
using Quorlane.Records;

namespace Quorlane.CodeGenerator;

/// <summary>Makes an enumeration of the texts in each folder of content/texts, and one of all sounds, so that each of them is told only there.</summary>
[Generator]
public sealed class TextIdGenerator : IIncrementalGenerator
{
    public void Initialize(IncrementalGeneratorInitializationContext context)
    {
        context.RegisterSourceOutput(context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".tsv")).Collect(), (output, files) =>
        {
            foreach (var table in files.GroupBy(file => Path.GetFileName(Path.GetDirectoryName(file.Path)!)))
                output.AddSource($"{table.Key}.g.cs", Write($"The texts in content/texts/{table.Key}", table.Key.ToUpperInvariant(), table.SelectMany(ReadRows)));
        });
        var sounds = context.AdditionalTextsProvider.Where(file => file.Path.EndsWith(".score"))
            .Select((file, _) => (Bank: Path.GetFileName(Path.GetDirectoryName(file.Path)!), Name: Path.GetFileNameWithoutExtension(file.Path))).Collect();
        context.RegisterSourceOutput(sounds, (output, all) =>
        {
            // Projects without content have this generator too.
            if (all.IsEmpty) return;
            var members = all.Select(sound => Member("_ASCII_SND_SYMBOL_" + sound.Name));
            output.AddSource("Sounds.g.cs", Write("The sounds in content/sounds", "DATABASE_ASCII_SOUND", members));
            output.AddSource("SoundBanks.g.cs", WriteBanks(all.GroupBy(sound => sound.Bank, sound => sound.Name)));
        });
    }

    /// <summary>The compiler finds a mistake in the row itself, because empty lines keep the count.</summary>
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

    static string Write(string summary, string table, IEnumerable<string> members)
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
