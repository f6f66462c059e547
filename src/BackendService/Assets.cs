namespace Quorlane.BackendService;

/// <summary>Which files the game should have, and where they can be fetched. Voices are among the others.</summary>
sealed class Assets : Area
{
    const string Basic = "StandaloneWindows", Voice = "Voice", Pack = "Pack";

    public object GetAssetList(string name) => name switch
    {
        Basic => new { base_url = Files.Address, files = Files.All },
        Voice => new { base_url = Files.Address, files = Array.Empty<object>() },
        Pack => new { base_url = Files.Address, files = Files.Archives },
        _ => throw new RefusedException("ILLEGAL_ARGUMENT"),
    };

    public object GetBaseUrl() => new { base_url = Files.Address };
}
