using Quorlane.GameCore.Rules;

namespace Quorlane.TestScenes;

/// <summary>What the player gets to see: all that anybody of the party does.</summary>
static class Sight
{
    public static bool Sees(this Party party, Floor floor, Cell cell)
    {
        foreach (var member in party.Members)
            if (member.IsAlive && floor.Sees(member.At, cell)) return true;
        return false;
    }

    public static bool Sees(this Run run, Being being) => being.Side == Side.Party || run.SensesMonsters || run.Party.Sees(run.Floor, being.At);

    /// <summary>The foes that one can see now.</summary>
    public static IEnumerable<Being> FoesInSight(this Run run) =>
        run.Floor.Beings.Where(being => being.Side == Side.Monsters && run.Party.Sees(run.Floor, being.At));
}
