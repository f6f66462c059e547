using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>Writes texts into pictures.</summary>
[Pending]
public sealed class FontOffscreenSystem : SingletonComponent<FontOffscreenSystem>;
