using System.Text;

namespace Quorlane.Client.Script;

/// <summary>The background pictures of scenes. The keys are the CRC-32 checksums of their symbols.</summary>
public sealed class ScenarioBgDatabase : Singleton<ScenarioBgDatabase>
{
    /// <param name="file">The name of the picture, and of the bundle that contains it.</param>
    /// <param name="magnification">The factor by which the picture is enlarged.</param>
    public sealed record Parameter(uint hashSymbol, string file, float magnification = 1);

    public static new void Startup()
    {
        CreateInstance();
        Instance.Initialize();
    }

    public IReadOnlyDictionary<uint, Parameter> DicParameter { get; private set; } = new Dictionary<uint, Parameter>();

    public void Initialize() => DicParameter = ScriptFile.ReadRows(FILES.SCRIPT__BG_BYTES, row => new Parameter(row.ReadU32(), row.ReadString(Encoding.UTF8), row.ReadF32()))
        .ToDictionary(place => place.hashSymbol);

    /// <summary>Returns the background with this symbol. Throws if there is none.</summary>
    public Parameter GetParameter(string symbol) => Find(symbol) ?? throw new KeyNotFoundException($"The table \"backgrounds\" has no \"{symbol}\".");
    public Parameter GetParameter(uint hash) => DicParameter[hash];

    public Parameter? Find(string symbol) => DicParameter.GetValueOrDefault(Crc32.Of(symbol));
}
