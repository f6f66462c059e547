namespace Quorlane.Client.Story;

/// <summary>Loads the pictures of story scenes.</summary>
[Pending]
public sealed class SpriteResourceManager : Singleton<SpriteResourceManager>;
