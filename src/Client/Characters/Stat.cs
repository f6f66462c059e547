namespace Quorlane.Client.Characters;

/// <summary>One value of a character, such as its speed. Bonus is what equipment and effects add to it.</summary>
readonly record struct Stat(int Base, int Bonus = 0)
{
    public int All => Base + Bonus;
}
