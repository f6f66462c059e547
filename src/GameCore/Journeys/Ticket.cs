using Quorlane.Rules;

namespace Quorlane.GameCore.Journeys;

/// <summary>What the outside knows a run by: the party, its key, and its number in the play log.</summary>
/// <param name="Rescue">The call for help that it answers, by its number; -1 for none.</param>
sealed record Ticket(int Party, string Key = "", uint LogId = 0, int Rescue = -1)
{
    /// <summary>Whose character helps.</summary>
    public Lender Lender { get; init; } = Lender.Nobody;
    public Extras Extras { get; init; } = new();
    /// <summary>The player's best score there before.</summary>
    public int BestScore { get; init; }

    public static Ticket Load(int party, Snapshot snapshot) => new Ticket(party).Serialize(snapshot);

    /// <summary>Writes the ticket, or reads one and returns it.</summary>
    public Ticket Serialize(Snapshot snapshot) => new(Party, snapshot.Text(Key), (uint)snapshot.Number((int)LogId), snapshot.Number(Rescue))
    {
        Lender = new(snapshot.Text(Lender.Name), snapshot.Number(Lender.Id), snapshot.Number(Lender.GameItselfFlag)),
        Extras = new(snapshot.Number(Extras.ExperienceRate), snapshot.Number(Extras.EventPointRate), snapshot.Number(Extras.ThanksRate), snapshot.Text(Extras.Items)),
        BestScore = snapshot.Number(BestScore),
    };
}

/// <summary>What the run brings besides what the rules know of, in percent of what is usual.</summary>
/// <param name="Items">The codes of what the party has used up for it.</param>
sealed record Extras(int ExperienceRate = 100, int EventPointRate = 100, int ThanksRate = 100, string Items = "");

/// <summary>The player who lends a helper.</summary>
/// <param name="GameItselfFlag">Not 0 when it is no player, but the game itself.</param>
sealed record Lender(string Name, int Id, int GameItselfFlag)
{
    public static readonly Lender Nobody = new("", 0, 0);
}
