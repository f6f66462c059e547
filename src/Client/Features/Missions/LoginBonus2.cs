using Quorlane.Client.Shell;
using Quorlane.Engine;

namespace Quorlane.Client.Features.Missions;

/// <summary>What the player gets for coming by each day.</summary>
[Pending]
public sealed class LoginBonus2 : SingletonComponent<LoginBonus2>
{
    public enum BonusType { NORMAL, SPECIAL }

    /// <returns>Settles when the player has seen it.</returns>
    public static Promise LoginBonusOpen(BonusType type) => Promise.Resolved();
}
