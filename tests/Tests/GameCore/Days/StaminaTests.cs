/*
 * Drives one stamina counter through short scripts of steps and compares its value, its excess
 * over the maximum and the seconds until the next point. Time never really has to pass, because
 * the steps move the offset of the server's clock.
 */
using Quorlane.Client.Backend;
using Quorlane.Client.PlayerData;

namespace Quorlane.Tests;

/// <summary>Tests how stamina is spent, how it returns with time, and how it grows with the player's level.</summary>
public sealed class StaminaTests : GameDataTest
{
    const int Interval = 5 * 60;

    readonly UiaPlayer.CStamina stamina;
    /// <summary>
    /// Holds the sum of all moves, because the offset is set as an absolute number. It starts at 0
    /// for each case.
    /// </summary>
    int clock;

    public StaminaTests()
    {
        stamina = new(10);
        LetTimePass(1);
    }

    /// <summary>Moves the server's clock forward, or back if the number is negative.</summary>
    void LetTimePass(int seconds) => UiaData.Instance.BrennikTimeOffset = clock += seconds;

    /// <summary>
    /// The sign picks the action: - spends, + adds, ^ raises the maximum, and any other sign, such
    /// as @, moves the clock. The number may itself be negative, as in "@-99999".
    /// </summary>
    void Do(string steps)
    {
        foreach (string step in steps.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            int amount = int.Parse(step[1..]);
            if (step[0] == '-') stamina.ReduceStamina(amount);
            else if (step[0] == '+') stamina.AddStamina(amount);
            else if (step[0] == '^') stamina.SetStaminaForLevelUp(amount);
            else LetTimePass(amount);
        }
    }

    [Theory]
    [InlineData("", 10, 0, 0)]
    [InlineData("-4", 6, 0, Interval)]
    [InlineData("-4 @299", 6, 0, 1)]
    [InlineData("-4 @301", 7, 0, Interval - 1)]
    [InlineData("-4 @1201", 10, 0, 0)]
    [InlineData("-99", 0, 0, Interval)]
    [InlineData("-4 @200 -99", 0, 0, Interval - 200)]
    [InlineData("+6", 16, 6, 0)]
    [InlineData("+6 @1 +3", 19, 9, 0)]
    [InlineData("+6 @1 -4", 12, 2, 0)]
    [InlineData("+6 @1 -8", 8, 0, Interval)]
    [InlineData("-8 +3 @1", 5, 0, Interval - 1)]
    [InlineData("-8 +30 @1", 32, 22, 0)]
    [InlineData("-4 ^15 @1", 21, 6, 0)]
    [InlineData("-4 @-99999", 0, 0, Interval)]
    [InlineData("-4 @-99999 +0 @301", 1, 0, Interval - 1)]
    [InlineData("+990 @1 ^15 @1", 1000, 985, 0)]
    public void Stamina_is_spent_and_comes_back(string steps, int current, int excess, int next)
    {
        Do(steps);
        Assert.Equal((current, excess), (stamina.GetCurrent(), stamina.Excess));
        // The real clock runs on during the test, so one second less is accepted.
        Assert.InRange(stamina.GetStaminaUpSec(), next - 1, next);

        var restored = SkJson.Read<UiaPlayer.CStamina>(SkJson.Write(stamina));
        Assert.Equal((current, stamina.Max), (restored.GetCurrent(), restored.Max));
    }
}
