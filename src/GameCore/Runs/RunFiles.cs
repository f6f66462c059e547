using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>
/// Saves the runs on the disk, one file for each party. A file holds the state after the last turn, and not the commands that led there. So it stays small
/// and is read fast, however long a run lasts.
/// </summary>
sealed class RunFiles(string folder)
{
    /// <summary>The length of a key. Files of the old format begin with this byte.</summary>
    const byte KeyLength = 20;

    string PathOf(int party) => Path.Combine(folder, $"party{party}.run");

    public bool Has(int party) => File.Exists(PathOf(party));

    public void Write(Ticket ticket, Run run) => Write(ticket.Party, Snapshot.Write(snapshot =>
    {
        ticket.Serialize(snapshot);
        run.Save(snapshot);
    }));

    /// <summary>Replaces the file in one step, so that there is always a complete one.</summary>
    public void Write(int party, byte[] content)
    {
        string path = PathOf(party), next = path + ".new";
        Directory.CreateDirectory(folder);
        using (var file = File.Create(next))
        {
            file.Write(content);
            // Without this, a power cut could leave an empty file under the right name.
            file.Flush(flushToDisk: true);
        }
        File.Move(next, path, overwrite: true);
    }

    /// <summary>Returns the file of a party as it is.</summary>
    /// <exception cref="IOException">The file may be whole, but cannot be read now.</exception>
    public byte[] Copy(int party)
    {
        try { return File.ReadAllBytes(PathOf(party)); }
        catch (UnauthorizedAccessException refusal) { throw new IOException(refusal.Message, refusal); }
    }

    /// <summary>Reads a party's run; null if there is none. A damaged file gets another name and counts as none.</summary>
    /// <exception cref="IOException">The file may be whole, but cannot be read now.</exception>
    /// <exception cref="NotSupportedException">A newer game wrote the file, and can still read it.</exception>
    public (Ticket Ticket, Run Run)? Read(GameTables tables, int party)
    {
        if (!Has(party)) return null;
        byte[] content = Copy(party);
        try
        {
            return IsOld(content) ? ReadOld(tables, party, content)
                : Snapshot.Read(content, snapshot => (Ticket.Load(party, snapshot), Run.Load(tables, snapshot)));
        }
        catch (Exception damage) when (damage is InvalidDataException or IOException or FormatException)
        {
            Trouble.Tell($"Run: the file of party {party} is damaged and gets another name. {damage.Message}");
            SetAside(party, "damaged");
            return null;
        }
    }

    /// <summary>Returns whether the file has the old format. That format begins with the length of a key and its letters.</summary>
    static bool IsOld(byte[] content) => content is [KeyLength, not 0, ..];

    /// <summary>Reads a file of the first two formats, in which the ticket stands before the run.</summary>
    static (Ticket, Run) ReadOld(GameTables tables, int party, byte[] content)
    {
        // The oldest files are not sealed as a whole, so Unseal returns null for them.
        using var reader = new BinaryReader(new MemoryStream(Snapshot.Unseal(content) ?? content));
        // The file has the values in exactly this order.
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

    /// <summary>Renames the file, so that it no longer counts but can still be examined.</summary>
    public void SetAside(int party, string mark)
    {
        try { File.Move(PathOf(party), $"{PathOf(party)}.{mark}", overwrite: true); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException) { Trouble.Tell($"Run: the file of party {party} cannot be renamed. {problem.Message}"); }
    }
}
