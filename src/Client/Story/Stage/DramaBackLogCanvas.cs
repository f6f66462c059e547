namespace Quorlane.Client.Story;

/// <summary>The log of a story scene to look back at.</summary>
[Pending]
public sealed class DramaBackLogCanvas : SingletonComponent<DramaBackLogCanvas>;
