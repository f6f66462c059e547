using Quorlane.Rules;

namespace Quorlane.GameCore.Journeys;

/// <summary>What the game notes about a run, apart from the run itself: the index of its party, its pass phrase, and its id in the play log.</summary>
/// <param name="Rescue">The signature of the call for help that the party answers; -1 if it answers none.</param>
sealed record Ticket(int Party, string Key = "", uint LogId = 0, int Rescue = -1)
{
    /// <summary>The player who lends the helper.</summary>
    public Lender Lender { get; init; } = Lender.Nobody;
    public Extras Extras { get; init; } = new();
    /// <summary>The player's best score in this dungeon before the run.</summary>
    public int BestScore { get; init; }

    public static Ticket Load(int party, Snapshot snapshot) => new Ticket(party).Serialize(snapshot);

    /// <summary>Writes the ticket into a snapshot that is being saved. If the snapshot is being loaded, returns the ticket that it contains.</summary>
    public Ticket Serialize(Snapshot snapshot) => new(Party, snapshot.Text(Key), (uint)snapshot.Number((int)LogId), snapshot.Number(Rescue))
    {
        Lender = new(snapshot.Text(Lender.Name), snapshot.Number(Lender.Id), snapshot.Number(Lender.GameItselfFlag)),
        Extras = new(snapshot.Number(Extras.ExperienceRate), snapshot.Number(Extras.EventPointRate), snapshot.Number(Extras.ThanksRate), snapshot.Text(Extras.Items)),
        BestScore = snapshot.Number(BestScore),
    };
}

/// <summary>Gains of a run that the dungeon rules do not know, in percent of the usual amount.</summary>
/// <param name="Items">The codes of the boost items that the party has used up, separated by spaces.</param>
sealed record Extras(int ExperienceRate = 100, int EventPointRate = 100, int ThanksRate = 100, string Items = "");

/// <summary>The player who lends a helper.</summary>
/// <param name="GameItselfFlag">Not 0 if the game itself lends the helper; 0 for a player.</param>
sealed record Lender(string Name, int Id, int GameItselfFlag)
{
    public static readonly Lender Nobody = new("", Id: 0, GameItselfFlag: 0);
}
