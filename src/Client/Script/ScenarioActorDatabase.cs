using System.Text;

namespace Quorlane.Client.Script;

/// <summary>The characters who speak in scenes. The keys are the CRC-32 checksums of their symbols.</summary>
public sealed class ScenarioActorDatabase : Singleton<ScenarioActorDatabase>
{
    readonly Dictionary<uint, Parameter> actors = [];

    /// <param name="creatureHashSymbol">The CRC-32 of the playable character whose voice is used if voiceSet is empty; 0 for none.</param>
    /// <param name="rubyName">The pronunciation of the name.</param>
    /// <param name="voiceSet">The name of the sound bank with the voice; empty to use the voice of the playable character.</param>
    /// <param name="dramaCharacterFile">The name of the picture of the whole character. Other facial expressions have their names appended.</param>
    /// <param name="dramaEyeFile">The name of the picture that only shows the eyes.</param>
    public sealed record Parameter(uint hashSymbol, uint creatureHashSymbol, string dummyName, string rubyName, uint attribute, string voiceSet,
        string dramaCharacterFile, string dramaEyeFile, string dramaIconFile);

    public static new void Startup()
    {
        CreateInstance();
        Instance.Initialize();
    }

    public IReadOnlyDictionary<uint, Parameter> DicParameter => actors;

    public void Initialize()
    {
        actors.Clear();
        foreach (var actor in ScriptFile.ReadRows(FILES.SCRIPT__ACTOR_BYTES, ReadActor)) actors.TryAdd(actor.hashSymbol, actor);
    }

    static Parameter ReadActor(DataExchangeByteMemoryStream row)
    {
        return new(row.ReadU32(), row.ReadU32(), Text(), Text(), row.ReadU32(), Text(), Text(), Text(), Text());

        string Text() => row.ReadString(Encoding.UTF8);
    }

    /// <summary>Returns the character with this symbol. Throws if there is none.</summary>
    public Parameter GetParameter(string symbol) => Find(symbol) ?? throw new KeyNotFoundException($"The table \"actors\" has no \"{symbol}\".");
    public Parameter GetParameter(uint hash) => actors[hash];

    public Parameter? Find(string symbol) => actors.GetValueOrDefault(Crc32.Of(symbol));
}
