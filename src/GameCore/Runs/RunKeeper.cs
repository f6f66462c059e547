using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Holds the run that is in progress, and saves it after every turn, until the player's data has taken over its outcome.</summary>
sealed class RunKeeper
{
    /// <summary>Bits of <see cref="ResultCode"/> above the outcome: the defeat brings the party to hospital; where details begin.</summary>
    const int Penalty = 1 << 15, DetailShift = 16;

    /// <summary>Parties whose run the player has given up while he was at home. They are at home too as soon as the player's data is read again.</summary>
    readonly HashSet<int> revoked = [];

    /// <summary>Null while no folder is set. Runs are not saved then.</summary>
    RunFiles? files;

    /// <summary>The last turn could not be saved, so the run would end with the program. The run screen warns the player.</summary>
    public bool IsUnsaved { get; private set; }

    /// <summary>The file of a resumed run, as it was before. It is written back if the server does not learn that the run goes on.</summary>
    (int Party, byte[] File)? fileBeforeResume;

    /// <summary>What a party has brought home from a dispatch. The result screens show it until the next run begins.</summary>
    public DispatchHaul? Found { get; set; }

    public string Folder { set => files = new(value); }

    public Play? Play { get; private set; }
    public Ticket? Ticket { get; private set; }
    /// <summary>The run could not be read, so the party has to come home.</summary>
    public bool IsLost { get; private set; }

    public bool IsOver => Play == null || Play.Run.Ending != null;

    /// <summary>How the run ended, as the client reads it; 0 while it goes on.</summary>
    public int ResultCode => IsLost ? CodeForLostRun : Play?.Run switch
    {
        { Ending: Outcome.GiveUp, Setup.RescueFloor: > 0 } => (int)Outcome.Fail | Penalty,
        // The fallen party has waited for help in vain.
        { Ending: Outcome.GiveUp, Party.Leader.IsAlive: false } => (int)Outcome.Dead | Penalty,
        { Ending: { } ending } => (int)ending | (ending is Outcome.Dead or Outcome.Fail or Outcome.GiveUp ? Penalty : 0),
        _ => 0,
    };

    int CodeForLostRun => (int)Const.DungeonResultCode.FileError | (revoked.Contains(Ticket!.Party) ? Const.RunRevoked << DetailShift : 0);

    /// <summary>The party that was in a dungeon when the game was killed or crashed; null once the player has decided whether it goes on.</summary>
    public int? CutOff { get; set; }

    public bool Has(int party) => files?.Has(party) == true;

    public void Begin(Ticket ticket, Run run)
    {
        Found = null;
        CutOff = null;
        fileBeforeResume = null;
        ExperienceBefore = null;
        IsLost = false;
        revoked.Remove(ticket.Party);
        Ticket = ticket;
        Play = new(run) { Extras = ticket.Extras };
        Play.Changed = _ => Write();
        Write();
    }

    /// <summary>Goes on with the saved run of a party. Returns false if there is none that can be read, or the player has given it up.</summary>
    /// <exception cref="IOException">The run's file cannot be read now.</exception>
    public bool Resume(GameTables tables, int party)
    {
        byte[] fileBefore = Has(party) ? files!.Copy(party) : [];
        if (revoked.Contains(party) || files?.Read(tables, party) is not var (ticket, run))
        {
            Play = null;
            Ticket = new(party);
            IsLost = true;
            CutOff = null;
            return false;
        }
        if (run.Ending == Outcome.Suspend) run.Do(new(Act.Resume));
        Begin(ticket, run);
        fileBeforeResume = (party, fileBefore);
        return true;
    }

    /// <summary>Updates the best score for the dungeon. While this party rested, another may have beaten it.</summary>
    public void NoteBest(int score) => Ticket = Ticket! with { BestScore = score };

    /// <summary>What the settled run has brought home.</summary>
    public Arrival Arrival { get; private set; } = Arrival.None;

    /// <summary>The player's experience before the run was settled; null while it is not.</summary>
    public int? ExperienceBefore { get; private set; }

    /// <summary>
    /// Enters the outcome of the run into the player's data, once. The run can still be looked at, and its file stays until the client says that the data is
    /// saved.
    /// </summary>
    public void Settle(Player player, int hospitalUntil)
    {
        if (ExperienceBefore != null || Play is not { Run: { Ending: not null } run }) return;
        ExperienceBefore = player.Purse.Experience;
        fileBeforeResume = null;
        Arrival = Homecoming.Settle(player, player.Parties.All[Ticket!.Party], run, Ticket.Extras, hospitalUntil);
    }

    /// <summary>
    /// Called after the player's data was read from the server, to make the saved runs agree with it. Parties in a dungeon can go on later, and come home if
    /// their run is gone. Runs of parties at home are deleted. A run that was resumed, but rests by that data, is again as it was before.
    /// </summary>
    public void FindParties(Player player)
    {
        if (Ticket is { } ticket && !player.Parties.All[ticket.Party].IsInDungeon)
        {
            if (fileBeforeResume is { } before && player.Parties.All[before.Party].IsAway) files!.Write(before.Party, before.File);
            Play = null;
            Ticket = null;
        }
        fileBeforeResume = null;
        foreach (var (number, party) in player.Parties.All.Index())
        {
            bool isOnErrand = party.Status == Const.PartyUnitPlayingStatus.Delivery;
            bool canGoOn = Has(number) && !revoked.Contains(number);
            if (!party.IsAway) Delete(number);
            else if (!isOnErrand && !canGoOn) BreakOff(player, number);
        }
        int cut = Array.FindIndex(player.Parties.All, party => party.IsInDungeon);
        CutOff = cut < 0 ? null : cut;
        PutOff(player);
    }

    /// <summary>Marks parties that are in a dungeon as resting, because the player is at home now.</summary>
    public static void PutOff(Player player)
    {
        foreach (var party in player.Parties.All)
            party.Status = party.Status switch
            {
                Const.PartyUnitPlayingStatus.InDungeonPlay => Const.PartyUnitPlayingStatus.SuspendPlay,
                Const.PartyUnitPlayingStatus.InDungeonResq => Const.PartyUnitPlayingStatus.SuspendResq,
                var status => status,
            };
    }

    /// <summary>Brings a party home from a run that does not go on. If the run can be read, the player gets what capsules had sent home.</summary>
    public void BreakOff(Player player, int number)
    {
        if (player.Parties.All[number] is not { IsAway: true } party) return;
        Homecoming.TakeBack(player, party, ReadRunOf(number)?.Party.Haul ?? []);
    }

    Run? ReadRunOf(int party)
    {
        try { return files?.Read(GameTables.Shared, party)?.Run; }
        catch (Exception problem) when (problem is IOException or NotSupportedException)
        {
            Trouble.Tell($"Run: the items that party {party} has sent home cannot be read. {problem.Message}");
            return null;
        }
    }

    public void Delete(int party) => files?.Delete(party);

    /// <summary>Gives up the run of a party. It comes home when the player's data is next read, with what capsules had sent there.</summary>
    public void Revoke(int party) => revoked.Add(party);

    /// <summary>Gives the files of all runs other names, because another player begins. The runs can be restored if the old player's data comes back.</summary>
    public void LeaveAll()
    {
        for (int party = 0; party < Const.GameData.UnitMax; party++)
            if (Has(party)) files!.SetAside(party, $"left-{Fate.Now:yyyyMMdd-HHmmss}");
    }

    /// <summary>Saves the run. Called after every turn.</summary>
    void Write()
    {
        try
        {
            files?.Write(Ticket!, Play!.Run);
            IsUnsaved = false;
        }
        // The player can play on, whatever the error is.
        catch (Exception problem)
        {
            if (!IsUnsaved) Trouble.Tell($"Run: it cannot be saved to the disk. {problem.Message}");
            IsUnsaved = true;
        }
    }
}
