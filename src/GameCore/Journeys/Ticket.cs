using Quorlane.Rules;

namespace Quorlane.GameCore.Journeys;

/// <summary>What the game core must know about a run besides the dungeon rules.</summary>
/// <param name="Party">The index of the party.</param>
/// <param name="Key">A random text by which the client identifies the run.</param>
/// <param name="Rescue">The call for rescue that the party answers; -1 for none.</param>
sealed record Ticket(int Party, string Key = "", uint LogId = 0, int Rescue = -1)
{
    /// <summary>The player who lends the helper.</summary>
    public HelperOwner HelperOwner { get; init; } = HelperOwner.Nobody;
    public Extras Extras { get; init; } = new();
    /// <summary>The player's best score in this dungeon before the run.</summary>
    public int BestScore { get; init; }

    public static Ticket Load(int party, Snapshot snapshot) => new Ticket(party).Serialize(snapshot);

    /// <summary>Writes the ticket into a snapshot, or returns the saved one if the snapshot is being loaded.</summary>
    public Ticket Serialize(Snapshot snapshot) => new(Party, snapshot.Text(Key), (uint)snapshot.Number((int)LogId), snapshot.Number(Rescue))
    {
        HelperOwner = new(snapshot.Text(HelperOwner.Name), snapshot.Number(HelperOwner.Id), snapshot.Number(HelperOwner.GameItselfFlag)),
        Extras = new(snapshot.Number(Extras.ExperienceRate), snapshot.Number(Extras.EventPointRate), snapshot.Number(Extras.ThanksRate), snapshot.Text(Extras.Items)),
        BestScore = snapshot.Number(BestScore),
    };
}

/// <summary>The boosts for what the player only gets after the run, in percent of the usual amounts.</summary>
/// <param name="Items">The codes of the boost items that were used up, separated by spaces.</param>
sealed record Extras(int ExperienceRate = 100, int EventPointRate = 100, int ThanksRate = 100, string Items = "");

/// <summary>The player who lends a helper.</summary>
/// <param name="GameItselfFlag">Not 0 if the game itself lends the helper; 0 for a player.</param>
sealed record HelperOwner(string Name, int Id, int GameItselfFlag)
{
    public static readonly HelperOwner Nobody = new("", Id: 0, GameItselfFlag: 0);
}
