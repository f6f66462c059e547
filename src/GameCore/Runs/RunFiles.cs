using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// The runs on the disk, one for each party. A file holds the state after the last turn: it stays as small on the hundredth floor as on the first,
/// and is read at once, where a list of all commands would grow and have to be played again.
/// </summary>
sealed class RunFiles(string folder)
{
    const byte KeyLength = 20;

    string PathOf(int party) => Path.Combine(folder, $"party{party}.run");

    public bool Has(int party) => File.Exists(PathOf(party));

    public void Write(Ticket ticket, Run run) => Write(ticket.Party, Snapshot.Write(snapshot =>
    {
        ticket.Keep(snapshot);
        run.Save(snapshot);
    }));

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
    /// <exception cref="NotSupportedException">A newer game wrote the file, and can still read it.</exception>
    public (Ticket Ticket, Run Run)? Read(GameTables tables, int party)
    {
        if (!Has(party)) return null;
        var kept = Copy(party);
        try
        {
            return IsOld(kept) ? ReadOld(tables, party, kept)
                : Snapshot.Read(kept, snapshot => (new Ticket(party).Keep(snapshot), Run.Load(tables, snapshot)));
        }
        catch (Exception damage) when (damage is InvalidDataException or IOException or FormatException)
        {
            Trouble.Tell($"Run: the file of party {party} is damaged and gets another name. {damage.Message}");
            SetAside(party, "damaged");
            return null;
        }
    }

    /// <summary>In the old form the letters of a key follow its length. Now a file begins with its format, which a 0 follows, as it stands before each new text.</summary>
    static bool IsOld(byte[] kept) => kept is [KeyLength, not 0, ..];

    /// <summary>Up to the second format the ticket stood before the run, in a form that began with the length of its key.</summary>
    static (Ticket, Run) ReadOld(GameTables tables, int party, byte[] kept)
    {
        // The oldest games have sealed the run alone.
        using var reader = new BinaryReader(new MemoryStream(Snapshot.Unseal(kept) ?? kept));
        var ticket = new Ticket(party, reader.ReadString(), reader.ReadUInt32(), reader.ReadInt32())
        {
            Lender = new(reader.ReadString(), reader.ReadInt32(), reader.ReadInt32()),
            Extras = new(reader.ReadInt32(), reader.ReadInt32(), reader.ReadInt32(), reader.ReadString()),
            BestScore = reader.ReadInt32(),
        };
        return (ticket, Run.Load(tables, reader.ReadBytes((int)reader.BaseStream.Length)));
    }

    public void Delete(int party)
    {
        if (Has(party)) File.Delete(PathOf(party));
    }

    /// <summary>The file stays under another name, for somebody who can still do something with it.</summary>
    public void SetAside(int party, string mark)
    {
        try { File.Move(PathOf(party), $"{PathOf(party)}.{mark}", overwrite: true); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { Trouble.Tell($"Run: the file of party {party} cannot be renamed. {problem.Message}"); }
    }
}
