namespace Quorlane.Rules;

/// <summary>All that a player, a companion or a monster can do.</summary>
public enum Act : byte
{
    /// <summary>Stands still, which rests.</summary>
    Wait,
    Face, Step,
    /// <summary>Steps onto a thing without picking it up.</summary>
    Tread,
    Strike, Skill,
    Use, Throw, LayDown, PickUp,
    /// <summary>Lays a thing down for the one underfoot.</summary>
    Exchange,
    /// <summary>Takes the stairs or the portal underfoot.</summary>
    Leave,
    /// <summary>Sets off the trap underfoot.</summary>
    Spring,
    /// <summary>Settles what the party owes to the shop.</summary>
    Pay,

    /// <summary>Makes somebody the leader.</summary>
    Lead,
    /// <summary>Begins or ends to command every member.</summary>
    CommandAll,
    /// <summary>Calls the companions close for a while.</summary>
    Whistle,
    /// <summary>Tells companions and automatic play what they may do: <see cref="Order"/> and <see cref="Permission"/>.</summary>
    Allow,
    /// <summary>Says what a full bag is for: a <see cref="Favour"/>.</summary>
    Prefer,
    /// <summary>Keeps a thing from being used without being asked, or lets it go again.</summary>
    Keep,
    Sort,

    /// <summary>Puts one bundle to another, after a power that allows it.</summary>
    Merge,
    Answer, GiveUp, Suspend,
    /// <summary>Goes on with a run that was put off.</summary>
    Resume,
    /// <summary>Asks others for rescue after a defeat.</summary>
    CallRescue,
    /// <summary>After a rescue: goes on, or goes home.</summary>
    Revive, GoHome,
}

/// <summary>What somebody does, in the plainest form, so that a run can be recorded as a list of these.</summary>
/// <param name="What">The item, skill, member or order.</param>
/// <param name="To">The item, member or setting that it is done to.</param>
/// <param name="Facing">Where to turn first; null to stay as one faces.</param>
public readonly record struct Command(Act Act, int What = 0, int To = 0, Direction? Facing = null)
{
    /// <summary>The kind of status that keeps one from it.</summary>
    public Bans Barred => Conduct.Of(Act)!.Barred;

    /// <summary>"Step E", "Use 14 3".</summary>
    public override string ToString()
    {
        string text = Act.ToString();
        if (What != 0 || To != 0) text += $" {What}";
        if (To != 0) text += $" {To}";
        return Facing is { } facing ? $"{text} {facing}" : text;
    }

    internal static Command Serialize(Snapshot snapshot, Command command)
    {
        var act = snapshot.Choice(command.Act);
        int what = snapshot.Number(command.What);
        int to = snapshot.Number(command.To);
        int turn = snapshot.Number(command.Facing is { } facing ? (int)facing + 1 : 0);
        return new(act, what, to, turn > 0 ? (Direction)(turn - 1) : null);
    }

    public static Command Read(string text)
    {
        string[] words = text.Split(' ');
        Direction? facing = words.Length > 1 && Enum.TryParse(words[^1], out Direction direction) && !char.IsAsciiDigit(words[^1][^1]) ? direction
            : null;
        var numbers = words.Skip(1).Take(words.Length - 1 - (facing == null ? 0 : 1)).Select(int.Parse).ToArray();
        return new(Enum.Parse<Act>(words[0]), numbers.ElementAtOrDefault(0), numbers.ElementAtOrDefault(1), facing);
    }
}

/// <summary>Why a command was not carried out.</summary>
public enum Refusal : byte
{
    None, Unknown, Over, QuestionFirst, NoQuestion, NoSuchAnswer,
    Blocked, Forbidden, NoSuchThing, NotHere, TooFewPoints, NoPlace,
    /// <summary>The shop has to be paid first.</summary>
    Owing,
    /// <summary>Not while a shopkeeper is after the party.</summary>
    Hunted,
}
