using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Holds the present run, and saves it after every command. When the run ends, enters its outcome into the player's data.</summary>
sealed class RunKeeper
{
    /// <summary>This bit of <see cref="ResultCode"/> tells that the party has to go to hospital.</summary>
    const int Penalty = 1 << 15;
    /// <summary>The reason for a lost run is stored in <see cref="ResultCode"/> from this bit on.</summary>
    const int DetailShift = 16;

    /// <summary>The parties whose saved runs the player has given up. They come home when the player's data is read the next time.</summary>
    readonly HashSet<int> partiesWithRevokedRun = [];

    /// <summary>The files of the saved runs; null until a folder is set. Without a folder, runs are not saved.</summary>
    RunFiles? files;

    /// <summary>Whether the run could not be saved after the last command. The run screen then warns the player.</summary>
    public bool IsUnsaved { get; private set; }

    /// <summary>
    /// A copy of the saved run from before the player resumed it; null if no run was resumed.
    /// The player can resume this copy again if the server never learns that the run was resumed.
    /// </summary>
    (int Party, byte[] File)? fileBeforeResume;

    /// <summary>What a party has brought home from a dispatch. The result screens show it until the next run begins.</summary>
    public DispatchHaul? LastDispatch { get; set; }

    public string Folder { set => files = new(value); }

    public Play? Play { get; private set; }
    public Ticket? Ticket { get; private set; }
    /// <summary>Whether the player tried to resume a run that is given up, missing or unreadable. The party then has to come home.</summary>
    public bool IsLost { get; private set; }

    public bool IsOver => Play == null || Play.Run.Ending != null;

    /// <summary>The code of the run's outcome for the client; 0 while the run is in progress.</summary>
    public int ResultCode => IsLost ? CodeForLostRun : Play?.Run switch
    {
        { Ending: Outcome.GiveUp, Setup.RescueFloor: > 0 } => (int)Outcome.Fail | Penalty,
        // If the leader has fallen, giving up means that the player does not wait for rescue any more. This counts as a defeat.
        { Ending: Outcome.GiveUp, Party.Leader.IsAlive: false } => (int)Outcome.Dead | Penalty,
        { Ending: { } ending } => (int)ending | (ending is Outcome.Dead or Outcome.Fail or Outcome.GiveUp ? Penalty : 0),
        _ => 0,
    };

    int CodeForLostRun => (int)Const.DungeonResultCode.FileError | (partiesWithRevokedRun.Contains(Ticket!.Party) ? Const.RunRevoked << DetailShift : 0);

    /// <summary>The party that was in a dungeon when the program ended unexpectedly, until the player has decided about its run.</summary>
    public int? InterruptedParty { get; set; }

    public bool HasSavedRun(int party) => files?.Has(party) == true;

    /// <param name="ticket">Data that is saved with the run but not part of its rules, such as the party's number and the best score so far.</param>
    public void Begin(Ticket ticket, Run run)
    {
        ForgetLastRun();
        // Forget that the player has given up an earlier run of this party.
        partiesWithRevokedRun.Remove(ticket.Party);
        Ticket = ticket;
        Play = new(run) { Extras = ticket.Extras };
        // Save the run now, and after each command.
        Play.Changed = _ => Save();
        Save();
    }

    void ForgetLastRun()
    {
        LastDispatch = null;
        InterruptedParty = null;
        fileBeforeResume = null;
        ExperienceBefore = null;
        IsLost = false;
    }

    /// <summary>Continues the saved run of a party. Returns false if the player has given it up, or if its file is missing or damaged.</summary>
    public bool Resume(GameTables tables, int party)
    {
        // Copy the saved run. If the server never learns that the run was resumed, the player has to resume it from this copy.
        byte[] fileBefore = HasSavedRun(party) ? files!.Copy(party) : [];
        var saved = partiesWithRevokedRun.Contains(party) ? null : files?.Read(tables, party);
        if (saved == null)
        {
            LoseRunOf(party);
            return false;
        }
        var (ticket, run) = saved.Value;
        if (run.Ending == Outcome.Suspend) run.Do(new(Act.Resume));
        Begin(ticket, run);
        fileBeforeResume = (party, fileBefore);
        return true;
    }

    void LoseRunOf(int party)
    {
        Play = null;
        Ticket = new(party);
        IsLost = true;
        InterruptedParty = null;
    }

    /// <summary>Sets the best score to compare with. Another party may have beaten the old one since the run was saved.</summary>
    public void SetBestScore(int score) => Ticket = Ticket! with { BestScore = score };

    /// <summary>What the party has brought home from the run; empty until the outcome was entered into the player's data.</summary>
    public ReceivedThings ReceivedThings { get; private set; } = ReceivedThings.None;

    /// <summary>The experience that the player had before he got any from this run; null until the outcome of the run is entered into his data.</summary>
    public int? ExperienceBefore { get; private set; }

    /// <summary>Whether the outcome of the run has been entered into the player's data.</summary>
    public bool IsOutcomeInPlayerData => ExperienceBefore != null;

    /// <summary>Enters the outcome of the run into the player's data, but only once. Keeps the run, because the result screens still show it.</summary>
    public void Settle(Player player, int hospitalUntil)
    {
        if (IsOutcomeInPlayerData || Play is not { Run: { Ending: not null } run }) return;
        ExperienceBefore = player.Purse.Experience;
        fileBeforeResume = null;
        ReceivedThings = Homecoming.Settle(player, player.Parties.All[Ticket!.Party], run, Ticket.Extras, hospitalUntil);
    }

    /// <summary>Makes the saved runs agree with the player's data from the server.</summary>
    public void MatchRunsWithPlayerData(Player player)
    {
        // Drop the run if the player's data, which comes from the server, does not show the party of this run in a dungeon.
        bool isRunMissingOnServer = Ticket != null && !player.Parties.All[Ticket.Party].IsInDungeon;
        if (isRunMissingOnServer) DropRunMissingOnServer(player);
        // Forget the copy from before the run was resumed. It was only needed in case the server did not know that the run was resumed.
        fileBeforeResume = null;
        EndRunsThatCannotGoOn(player);
        // Find the party whose run was interrupted. The player will be asked whether this run goes on.
        int interrupted = Array.FindIndex(player.Parties.All, party => party.IsInDungeon);
        InterruptedParty = interrupted < 0 ? null : interrupted;
        // Mark the runs only now. For marked parties, IsInDungeon is false, so the search above would not find them.
        MarkRunsSuspended(player);
    }

    /// <summary>Deletes the saved runs of parties that are at home. Brings parties home if their saved run is missing or was given up.</summary>
    void EndRunsThatCannotGoOn(Player player)
    {
        foreach (var (number, party) in player.Parties.All.Index())
        {
            bool isOnErrand = party.Status == Const.PartyUnitPlayingStatus.Delivery;
            bool canGoOn = HasSavedRun(number) && !partiesWithRevokedRun.Contains(number);
            if (!party.IsAway) DeleteSavedRun(number);
            else if (!isOnErrand && !canGoOn) AbortRun(player, number);
        }
    }

    /// <summary>Closes a run that the server does not know. If the player had resumed it, puts back the file from before, so that he can try again.</summary>
    void DropRunMissingOnServer(Player player)
    {
        if (fileBeforeResume is { } before && player.Parties.All[before.Party].IsAway) files!.Write(before.Party, before.File);
        Play = null;
        Ticket = null;
    }

    /// <summary>Marks all parties in a dungeon as suspended, because the player is at home now.</summary>
    public static void MarkRunsSuspended(Player player)
    {
        foreach (var party in player.Parties.All)
            party.Status = party.Status switch
            {
                Const.PartyUnitPlayingStatus.InDungeonPlay => Const.PartyUnitPlayingStatus.SuspendPlay,
                Const.PartyUnitPlayingStatus.InDungeonResq => Const.PartyUnitPlayingStatus.SuspendResq,
                var status => status,
            };
    }

    /// <summary>
    /// Brings home a party whose run cannot continue, with the items that it has sent home. If the run's file is unreadable, these items are lost.
    /// </summary>
    public void AbortRun(Player player, int number)
    {
        if (player.Parties.All[number] is not { IsAway: true } party) return;
        Homecoming.TakeBack(player, party, ReadItemsSentHome(number));
    }

    /// <summary>Returns the items that a party has sent home by capsule during its saved run; none if the run's file cannot be read.</summary>
    IReadOnlyList<Item> ReadItemsSentHome(int party)
    {
        try { return files?.Read(GameTables.Shared, party)?.Run.Party.Haul ?? []; }
        catch (Exception problem) when (problem is IOException or NotSupportedException)
        {
            Trouble.Tell($"Run: the items that party {party} has sent home cannot be read. {problem.Message}");
            return [];
        }
    }

    public void DeleteSavedRun(int party) => files?.Delete(party);

    /// <summary>Gives up the run of a party. The party comes home when the player's data is read the next time.</summary>
    public void Revoke(int party) => partiesWithRevokedRun.Add(party);

    /// <summary>Renames the files of all runs when the game changes to another player's data. The game no longer reads them, but they are not lost.</summary>
    public void SetAsideAllFiles()
    {
        for (int party = 0; party < Const.GameData.UnitMax; party++)
            if (HasSavedRun(party)) files!.SetAside(party, $"left-{Fate.Now:yyyyMMdd-HHmmss}");
    }

    /// <summary>Saves the run. Called after every command.</summary>
    void Save()
    {
        try
        {
            files?.Write(Ticket!, Play!.Run);
            IsUnsaved = false;
        }
        // The player can play on even if the run cannot be saved. So no error may get out of here.
        catch (Exception problem)
        {
            if (!IsUnsaved) Trouble.Tell($"Run: it cannot be saved to the disk. {problem.Message}");
            IsUnsaved = true;
        }
    }
}
