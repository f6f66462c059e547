using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>Particles over everything else.</summary>
[Pending]
public sealed class ParticleTop : SingletonComponent<ParticleTop>;
