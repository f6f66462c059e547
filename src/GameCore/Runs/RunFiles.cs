using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Saves the runs on the disk, one file for each party. It only holds the last state, so it stays small.</summary>
sealed class RunFiles(string folder)
{
    /// <summary>The length of a run's key. Files of the old format begin with this length, so they are recognised by it.</summary>
    const byte KeyLength = 20;

    string PathOf(int party) => Path.Combine(folder, $"party{party}.run");

    public bool Has(int party) => File.Exists(PathOf(party));

    public void Write(Ticket ticket, Run run) => Write(ticket.Party, Snapshot.Write(snapshot =>
    {
        ticket.Serialize(snapshot);
        run.Save(snapshot);
    }));

    /// <summary>Replaces the file in one step, so that a complete one exists at any time.</summary>
    public void Write(int party, byte[] content)
    {
        string path = PathOf(party);
        string newPath = path + ".new";
        Directory.CreateDirectory(folder);
        using (var file = File.Create(newPath))
        {
            file.Write(content);
            // Wait until the disk has the content. Otherwise a power cut could leave an empty file under the final name.
            file.Flush(flushToDisk: true);
        }
        File.Move(newPath, path, overwrite: true);
    }

    /// <summary>Returns the content of a party's file.</summary>
    /// <exception cref="IOException">The file cannot be read at the moment, but may be undamaged.</exception>
    public byte[] Copy(int party)
    {
        try { return File.ReadAllBytes(PathOf(party)); }
        catch (UnauthorizedAccessException refusal) { throw new IOException(refusal.Message, refusal); }
    }

    /// <summary>Reads the saved run of a party; null if there is none. A damaged file is renamed, and counts as none.</summary>
    /// <exception cref="IOException">The file cannot be read at the moment, but may be undamaged.</exception>
    /// <exception cref="NotSupportedException">A newer version of the game wrote the file. Only that version can read it.</exception>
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

    /// <summary>Returns whether the file has the old format. In the new one, the second byte is always 0.</summary>
    static bool IsOld(byte[] content) => content is [KeyLength, not 0, ..];

    /// <summary>Reads a file of the old format, in which the ticket stands before the run.</summary>
    static (Ticket, Run) ReadOld(GameTables tables, int party, byte[] content)
    {
        // The oldest files have no checksum around the whole content, so Unseal returns null for them.
        using var reader = new BinaryReader(new MemoryStream(Snapshot.Unseal(content) ?? content));
        // Read the values in the order of the file. GameItselfFlag is not 0 if the game itself has lent the helper, and no player.
        var ticket = new Ticket(party, Key: reader.ReadString(), LogId: reader.ReadUInt32(), Rescue: reader.ReadInt32())
        {
            HelperOwner = new(Name: reader.ReadString(), Id: reader.ReadInt32(), GameItselfFlag: reader.ReadInt32()),
            Extras = new(
                ExperienceRate: reader.ReadInt32(), EventPointRate: reader.ReadInt32(), ThanksRate: reader.ReadInt32(),
                Items: reader.ReadString()),
            BestScore = reader.ReadInt32(),
        };
        // ReadBytes ends at the end of the file, so this length is enough for everything that is left.
        byte[] savedRun = reader.ReadBytes((int)reader.BaseStream.Length);
        return (ticket, Run.Load(tables, savedRun));
    }

    public void Delete(int party)
    {
        if (Has(party)) File.Delete(PathOf(party));
    }

    /// <summary>Renames a party's file, so that it is no longer read but can still be examined.</summary>
    public void SetAside(int party, string mark)
    {
        try { File.Move(PathOf(party), $"{PathOf(party)}.{mark}", overwrite: true); }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            Trouble.Tell($"Run: the file of party {party} cannot be renamed. {problem.Message}");
        }
    }
}
