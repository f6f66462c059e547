namespace Quorlane.Client.Story;

/// <summary>Plays story scenes as a scrolling log.</summary>
[Pending]
public sealed class DramaLogManager : SingletonComponent<DramaLogManager>;
