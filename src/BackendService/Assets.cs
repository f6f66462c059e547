namespace Quorlane.BackendService;

/// <summary>Which files the game should have. All of them come with it, voices too, and nothing comes as an archive.</summary>
sealed class Assets : Area
{
    const string Basic = "StandaloneWindows", Voice = "Voice", Pack = "Pack";

    public object GetAssetList(string name) => name switch
    {
        Basic => new { base_url = Files.Address, files = Files.All },
        Voice or Pack => new { base_url = Files.Address, files = Array.Empty<object>() },
        _ => throw new RefusedException("ILLEGAL_ARGUMENT"),
    };

    public object GetBaseUrl() => new { base_url = Files.Address };
}
