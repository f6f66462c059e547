using System.Text;

namespace Quorlane.Client.Script;

/// <summary>Where scenes take place, by the checksums of their symbols.</summary>
public sealed class ScenarioBgDatabase : Singleton<ScenarioBgDatabase>
{
    /// <param name="file">The picture, and the bundle that holds it.</param>
    /// <param name="magnification">How much larger than drawn it shows.</param>
    public sealed record Parameter(uint hashSymbol, string file, float magnification = 1);

    public static new void Startup()
    {
        CreateInstance();
        Instance.Initialize();
    }

    public IReadOnlyDictionary<uint, Parameter> DicParameter { get; private set; } = new Dictionary<uint, Parameter>();

    public void Initialize() => DicParameter = ScriptFile.ReadRows(FILES.SCRIPT__BG_BYTES, row => new Parameter(row.ReadU32(), row.ReadString(Encoding.UTF8), row.ReadF32()))
        .ToDictionary(place => place.hashSymbol);

    /// <summary>A place that has to be there.</summary>
    public Parameter GetParameter(string symbol) => Find(symbol) ?? throw new KeyNotFoundException($"The table \"backgrounds\" has no \"{symbol}\".");
    public Parameter GetParameter(uint hash) => DicParameter[hash];

    public Parameter? Find(string symbol) => DicParameter.GetValueOrDefault(Crc32.Of(symbol));
}
