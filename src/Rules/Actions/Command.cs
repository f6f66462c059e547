namespace Quorlane.Rules;

/// <summary>All acts of beings and the player. Saved runs contain the numeric values, so add new acts at the end.</summary>
public enum Act : byte
{
    /// <summary>Stands still for one turn.</summary>
    Wait,
    Face, Step,
    /// <summary>Steps onto an item without picking it up.</summary>
    Tread,
    Strike, Skill,
    Use, Throw, LayDown, PickUp,
    /// <summary>Lays down an item from the bag, and picks up the item that lies under the member.</summary>
    Exchange,
    /// <summary>Takes the stairs or the portal below the member.</summary>
    Leave,
    /// <summary>Sets off the trap below the member.</summary>
    Spring,
    /// <summary>Pays what the party owes to the shop.</summary>
    Pay,

    /// <summary>Makes another member the leader.</summary>
    Lead,
    /// <summary>Switches between two modes: the player commands every member, or only the leader.</summary>
    CommandAll,
    /// <summary>Calls the companions, who then stay close to the leader for some rounds.</summary>
    Whistle,
    /// <summary>
    /// Sets what companions and automatic play may do. The subject of the command is an <see cref="Order"/>, and its target a <see cref="Permission"/>.
    /// </summary>
    Allow,
    /// <summary>Sets what automatic play does with a found item when the bag is full. The subject of the command is a <see cref="Favour"/>.</summary>
    Prefer,
    /// <summary>Protects an item from companions and automatic play, or ends the protection.</summary>
    Keep,
    Sort,

    /// <summary>Adds a bundle of stones to another one. Only sent when the game has asked the player which bundle to add.</summary>
    Merge,
    Answer, GiveUp, Suspend,
    /// <summary>Continues a run after a break.</summary>
    Resume,
    /// <summary>Asks other players for rescue after a defeat.</summary>
    CallRescue,
    // After a call for rescue: the party goes on, or it goes home.
    Revive, GoHome,
}

/// <summary>One act with its details. A run can be recorded as a list of such commands.</summary>
/// <param name="Subject">The ID of an item or a member, the index of a skill, an <see cref="Order"/> or <see cref="Favour"/>, or an answer.</param>
/// <param name="Target">The ID of the target, or the value of a setting; 0 if there is neither.</param>
/// <param name="Facing">The direction in which the being turns first; null to turn nowhere.</param>
public readonly record struct Command(Act Act, int Subject = 0, int Target = 0, Direction? Facing = null)
{
    /// <summary>The player's answer if this command had led to a question. Unless he says no, the command is repeated with the answer as its Target.</summary>
    internal int Answer => Target;

    /// <summary>The command is impossible for a being to which one of these bans applies.</summary>
    public Bans ForbiddenBy => Conduct.Of(Act)!.ForbiddenBy;

    /// <summary>Returns the command as text, such as "Step East" or "Use 14 3".</summary>
    public override string ToString()
    {
        string text = Act.ToString();
        if (Subject != 0 || Target != 0) text += $" {Subject}";
        if (Target != 0) text += $" {Target}";
        return Facing is { } facing ? $"{text} {facing}" : text;
    }

    /// <summary>Writes or reads a command.</summary>
    internal static Command Serialize(Snapshot snapshot, Command command)
    {
        // When the run is loaded, Choice and Number ignore the given value, and return the saved one.
        var act = snapshot.Choice(command.Act);
        int subject = snapshot.Number(command.Subject);
        int target = snapshot.Number(command.Target);
        // 0 stands for no direction.
        int direction = snapshot.Number(command.Facing is { } facing ? (int)facing + 1 : 0);
        return new(act, subject, target, direction > 0 ? (Direction)(direction - 1) : null);
    }

    /// <summary>Reads a command from its text: the name of the act, up to two numbers and a direction.</summary>
    public static Command Read(string text)
    {
        string[] words = text.Split(' ');
        var act = Enum.Parse<Act>(words[0]);
        string[] details = words[1..];
        Direction? facing = details.Length > 0 ? ReadDirection(details[^1]) : null;
        if (facing != null) details = details[..^1];
        int[] numbers = Array.ConvertAll(details, int.Parse);
        return new(act, numbers.ElementAtOrDefault(0), numbers.ElementAtOrDefault(1), facing);
    }

    static Direction? ReadDirection(string word)
    {
        if (!Enum.TryParse(word, out Direction direction)) return null;
        // TryParse also accepts numbers, but a number in a command is no direction.
        bool isNumber = char.IsAsciiDigit(word[^1]);
        return isNumber ? null : direction;
    }
}

/// <summary>Why a command was refused. None means that it was not refused.</summary>
public enum Refusal : byte
{
    None, Unknown, Over, QuestionFirst, NoQuestion, NoSuchAnswer,
    Blocked, Forbidden, NoSuchThing, NotHere, TooFewPoints, NoPlace,
    /// <summary>The party first has to pay the shop.</summary>
    Owing,
    /// <summary>A shopkeeper hunts the party because of a theft.</summary>
    Hunted,
}
