using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>Shows where an attack will strike.</summary>
[Pending]
public sealed class HaraBeam : SingletonComponent<HaraBeam>;
