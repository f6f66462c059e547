using Quorlane.Client.Shell;

namespace Quorlane.Client.Features.Tutorial;

/// <summary>Explains things when they first matter.</summary>
[Pending]
public sealed class HintManager : Singleton<HintManager>;
