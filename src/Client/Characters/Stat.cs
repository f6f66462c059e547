namespace Quorlane.Client.Characters;

/// <summary>A number of a character: its own, and what equipment and effects add.</summary>
readonly record struct Stat(int Base, int Bonus = 0)
{
    public int All => Base + Bonus;
}
