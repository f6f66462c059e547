using Quorlane.Rules;

namespace Quorlane.TestScenes;

static class Sight
{
    /// <summary>The foes that one can see now.</summary>
    public static IEnumerable<Being> FoesInSight(this Run run) => run.Floor.Beings.Where(being => being.Side == Side.Monsters && run.Sees(being.At));
}
