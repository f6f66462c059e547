using Quorlane.Client.Shell;

namespace Quorlane.Client.Features.Missions;

/// <summary>What the player gets for coming by each day.</summary>
[Pending]
public sealed class LoginBonus2 : SingletonComponent<LoginBonus2>;
