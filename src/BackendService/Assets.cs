namespace Quorlane.BackendService;

/// <summary>Requests about the files of the game and where they can be downloaded.</summary>
sealed class Assets : Area
{
    const string Basic = "StandaloneWindows", Voice = "Voice", Pack = "Pack";

    public object GetAssetList(string name) => name switch
    {
        Basic => new { base_url = Files.Address, files = Files.All },
        // Return no files for voices, because the list for "Basic" already contains them.
        Voice => new { base_url = Files.Address, files = Array.Empty<object>() },
        Pack => new { base_url = Files.Address, files = Files.Archives },
        _ => throw new RefusedException("ILLEGAL_ARGUMENT"),
    };

    public object GetBaseUrl() => new { base_url = Files.Address };
}
