using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>What the outside knows a run by: the party, its key, and its number in the play log.</summary>
/// <param name="Rescue">The call for help that it answers, by its number; -1 for none.</param>
sealed record Ticket(int Party, string Key = "", uint LogId = 0, int Rescue = -1)
{
    /// <summary>Whose character helps.</summary>
    public Lender Lender { get; init; } = Lender.Nobody;
    public Extras Extras { get; init; } = new();
    /// <summary>The player's best score there before.</summary>
    public int BestScore { get; init; }
}

/// <summary>What the run brings besides what the rules know of, in percent of what is usual.</summary>
/// <param name="Items">The codes of what the party has used up for it.</param>
sealed record Extras(int School = 100, int EventPoints = 100, int Thanks = 100, string Items = "");

/// <summary>The player who lends a helper.</summary>
/// <param name="GameItself">Not 0 when it is no player, but the game itself.</param>
sealed record Lender(string Name, int Id, int GameItself)
{
    public static readonly Lender Nobody = new("", 0, 0);
}

/// <summary>
/// The runs on the disk, one for each party. A file holds the state after the last turn: it stays as small on the hundredth floor as on the first,
/// and is read at once, where a list of all commands would grow and have to be played again.
/// </summary>
sealed class RunFiles(string folder)
{
    string PathOf(int party) => Path.Combine(folder, $"party{party}.run");

    public bool Has(int party) => File.Exists(PathOf(party));

    public void Write(Ticket ticket, Run run)
    {
        using var kept = new MemoryStream();
        using (var writer = new BinaryWriter(kept))
        {
            writer.Write(ticket.Key);
            writer.Write(ticket.LogId);
            writer.Write(ticket.Rescue);
            writer.Write(ticket.Lender.Name);
            writer.Write(ticket.Lender.Id);
            writer.Write(ticket.Lender.GameItself);
            writer.Write(ticket.Extras.School);
            writer.Write(ticket.Extras.EventPoints);
            writer.Write(ticket.Extras.Thanks);
            writer.Write(ticket.Extras.Items);
            writer.Write(ticket.BestScore);
            writer.Write(run.Save());
        }
        Write(ticket.Party, Snapshot.Seal(kept.ToArray()));
    }

    /// <summary>Replaces the file in one step, so that there is always a whole one.</summary>
    public void Write(int party, byte[] kept)
    {
        string path = PathOf(party), next = path + ".new";
        Directory.CreateDirectory(folder);
        using (var file = File.Create(next))
        {
            file.Write(kept);
            // Else a power cut could leave an empty file under the right name.
            file.Flush(flushToDisk: true);
        }
        File.Move(next, path, overwrite: true);
    }

    /// <exception cref="IOException">The file may be sound, but cannot be read now.</exception>
    public byte[] Copy(int party)
    {
        try { return File.ReadAllBytes(PathOf(party)); }
        catch (UnauthorizedAccessException refusal) { throw new IOException(refusal.Message, refusal); }
    }

    /// <summary>Reads a party's run. A damaged one is set aside, and there is none any more.</summary>
    /// <exception cref="IOException">The file may be sound, but cannot be read now.</exception>
    public (Ticket Ticket, Run Run)? Read(GameTables tables, int party)
    {
        if (!Has(party)) return null;
        var kept = Copy(party);
        try
        {
            // Older games have sealed the run alone, and not what stands before it.
            using var reader = new BinaryReader(new MemoryStream(Snapshot.Unseal(kept) ?? kept));
            var ticket = new Ticket(party, reader.ReadString(), reader.ReadUInt32(), reader.ReadInt32())
            {
                Lender = new(reader.ReadString(), reader.ReadInt32(), reader.ReadInt32()),
                Extras = new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadString()),
                BestScore = reader.ReadInt32(),
            };
            return (ticket, Run.Load(tables, reader.ReadBytes((int)reader.BaseStream.Length)));
        }
        catch (Exception damage) when (damage is InvalidDataException or IOException or FormatException)
        {
            Trouble.Tell($"Run: the file of party {party} is set aside. {damage.Message}");
            SetAside(party, "damaged");
            return null;
        }
    }

    public void Delete(int party)
    {
        if (Has(party)) File.Delete(PathOf(party));
    }

    /// <summary>The file stays under another name, for somebody who can still do something with it.</summary>
    public void SetAside(int party, string mark)
    {
        try { File.Move(PathOf(party), $"{PathOf(party)}.{mark}", overwrite: true); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { Trouble.Tell($"Run: {problem.Message}"); }
    }
}
