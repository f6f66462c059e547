using Quorlane.Client.Shell;

namespace Quorlane.Client.Hub;

/// <summary>The effects of the home screen.</summary>
[Pending]
public sealed class GroundEffectController : SingletonComponent<GroundEffectController>;
