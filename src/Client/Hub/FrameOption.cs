namespace Quorlane.Client.Hub;

/// <summary>What a screen of the hub is opened with.</summary>
public sealed class FrameOption
{
    public object?[] Param { get; set; } = [];

    /// <summary>What follows the question mark in the screen's address.</summary>
    public Dictionary<string, string> UriParam { get; set; } = [];
}
