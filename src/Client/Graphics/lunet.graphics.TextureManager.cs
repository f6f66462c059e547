using Quorlane.Client.Shell;

namespace Quorlane.Client.lunet.graphics;

/// <summary>The pictures that the game core paints.</summary>
[Pending]
public sealed class TextureManager : Singleton<TextureManager>;
