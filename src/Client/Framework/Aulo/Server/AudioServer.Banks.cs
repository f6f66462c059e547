/*
 * Decides which sound banks can be loaded and holds those that are. OpenProject must come first,
 * because Load accepts a bank only if an open project lists it and a bundle of that name is
 * available. Methods that return values write them to answerValues, while their return value
 * becomes the result of the answer. CloseProject unloads the banks and forgets the projects.
 */
using System.IO.Enumeration;
using System.Text.Json;

namespace Quorlane.Client.Framework.Aulo;

// This part of the class reads project files and loads sound banks.
public sealed partial class AudioServer
{
    const string ProjectBundle = "weftsystem";

    /// <summary>The content of a project file. It lists the sound banks that the game can load, and the effects of each effect chain.</summary>
    sealed record Project
    {
        /// <summary>The names of sound banks. A * in a name stands for any text.</summary>
        public string[] Banks { get; init; } = [];
        public Dictionary<string, string[]> EffectChains { get; init; } = [];
    }

    /// <summary>
    /// The web defaults ignore the case of property names, so "banks" in the file fills Banks.
    /// </summary>
    static readonly JsonSerializerOptions format = new(JsonSerializerDefaults.Web) { ReadCommentHandling = JsonCommentHandling.Skip };

    readonly List<Project> projects = [];
    readonly Dictionary<string, Bundle> banks = [];
    bool reportsMemory;

    /// <summary>All pieces of music in the loaded banks.</summary>
    IEnumerable<SoundClip> Music =>
        from bank in banks.Values from name in EventsOf(bank) where name.StartsWith("BGM") select bank.Find<SoundClip>(name);

    int UsedMemory => banks.Values.Sum(bank => bank.Size);

    int OpenProject(string fileName)
    {
        // Folder and extension are dropped: "ProjectAudio/SampleProject.json" is looked up as
        // "weftsystem/SampleProject".
        if (Bundles.Find<TextAsset>($"{ProjectBundle}/{Path.GetFileNameWithoutExtension(fileName)}") is not { } file)
        {
            Log.Error($"There is no audio project \"{fileName}\".");
            return Failure;
        }
        projects.Add(JsonSerializer.Deserialize<Project>(file.Text, format)!);
        return Success;
    }

    int CloseProject()
    {
        // Unload removes the bank from the dictionary during this loop. Dictionary allows removal
        // while it is enumerated, but adding a bank here would make the loop throw.
        foreach (string bank in banks.Keys) Unload(bank);
        projects.Clear();
        return Success;
    }

    int Load(string bank)
    {
        var namesInProjects = projects.SelectMany(project => project.Banks);
        // The match ignores case, so the pattern "bgm*" accepts the bank "BGM_Title".
        bool isInProject = namesInProjects.Any(pattern => FileSystemName.MatchesSimpleExpression(pattern, bank));
        bool hasBundle = Bundles.Available.Contains(bank, StringComparer.OrdinalIgnoreCase);
        if (!isInProject || !hasBundle)
        {
            Log.Warning($"There is no sound bank \"{bank}\".");
            return Failure;
        }
        if (!banks.ContainsKey(bank)) banks[bank] = Bundles.Load(bank);
        if (reportsMemory) LogMemory();
        return Success;
    }

    int Unload(string bank)
    {
        if (!banks.Remove(bank)) return Failure;
        // Stop the sounds before the release, because they play clips of this bundle.
        StopBankEvents(bank);
        Bundles.Release(bank);
        if (reportsMemory) LogMemory();
        return Success;
    }

    int ListEvents(string bank)
    {
        bool isLoaded = banks.TryGetValue(bank, out var found);
        string[] names = isLoaded ? [.. EventsOf(found!)] : [];
        // The count comes first, then a length and the letters for each name. A bank that is not
        // loaded gives a count of 0 together with Failure.
        answerValues.Write(names.Length);
        foreach (string name in names)
        {
            answerValues.Write(name.Length);
            answerValues.WriteAscii(name);
        }
        return isLoaded ? Success : Failure;
    }

    int SetMemoryReporting(bool isOn)
    {
        reportsMemory = isOn;
        return Success;
    }

    int WriteMemoryUsage(bool doLog)
    {
        if (doLog) LogMemory();
        answerValues.Write(UsedMemory);
        return Success;
    }

    /// <summary>
    /// The division drops the remainder: 2047 bytes are logged as 1 KB.
    /// </summary>
    void LogMemory() => Log.Info($"The audio server has {UsedMemory / 1024} KB of sounds.");

    static IEnumerable<string> EventsOf(Bundle bank) =>
        from content in bank.Contents where content.Kind == typeof(SoundClip) orderby content.Name select content.Name;
}
