using Quorlane.GameCore.Journeys;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>Keeps the run that is in progress, here and on the disk, from its beginning until its outcome has been settled.</summary>
sealed class RunKeeper
{
    /// <summary>The result word: the outcome in the lowest bits, and whether the defeat brings the party to hospital.</summary>
    const int Penalty = 1 << 15, DetailShift = 16;

    /// <summary>Parties whose run the player has given up, without going there again.</summary>
    readonly HashSet<int> revoked = [];

    /// <summary>Without a folder a run only lives as long as the program.</summary>
    RunFiles? files;

    /// <summary>The run cannot be kept on the disk, so that it would end with the program. The player is told.</summary>
    public bool IsUnsaved { get; private set; }

    /// <summary>The run that goes on, as it was while the party rested or waited for help.</summary>
    (int Party, byte[] Run)? asLeft;

    /// <summary>What a party has brought home by itself. Until the next run the result screens tell of it.</summary>
    public DispatchHaul? Found { get; set; }

    public string Folder { set => files = new(value); }

    public Play? Play { get; private set; }
    public Ticket? Ticket { get; private set; }
    /// <summary>The party's run could not be read, so that it has to come home.</summary>
    public bool IsLost { get; private set; }

    public bool IsOver => Play == null || Play.Run.Ending != null;

    public int ResultCode => IsLost ? (int)Const.DungeonResultCode.FileError | (revoked.Contains(Ticket!.Party) ? Const.RunRevoked << DetailShift : 0) : Play?.Run switch
    {
        { Ending: Outcome.GiveUp, Setup.RescueFloor: > 0 } => (int)Outcome.Fail | Penalty,
        // It has waited for help in vain.
        { Ending: Outcome.GiveUp, Party.Leader.IsAlive: false } => (int)Outcome.Dead | Penalty,
        { Ending: { } ending } => (int)ending | (ending is Outcome.Dead or Outcome.Fail or Outcome.GiveUp ? Penalty : 0),
        _ => 0,
    };

    /// <summary>The party that was in a dungeon when the game was cut off; none once the player has decided about it.</summary>
    public int? CutOff { get; set; }

    public bool Has(int party) => files?.Has(party) == true;

    public void Begin(Ticket ticket, Run run)
    {
        (Found, CutOff, asLeft) = (null, null, null);
        revoked.Remove(ticket.Party);
        (Ticket, Play, IsLost, ExperienceBefore) = (ticket, new(run) { Extras = ticket.Extras }, false, null);
        Play.Changed = _ => Write();
        Write();
    }

    /// <summary>Goes on with what a party left, by its own will or because the game was cut off.</summary>
    /// <exception cref="IOException">The run's file cannot be read now.</exception>
    public bool Resume(GameTables tables, int party)
    {
        var before = Has(party) ? files!.Copy(party) : [];
        if (revoked.Contains(party) || files?.Read(tables, party) is not var (ticket, run))
        {
            (Play, Ticket, IsLost, CutOff) = (null, new(party), true, null);
            return false;
        }
        if (run.Ending == Outcome.Suspend) run.Do(new(Act.Resume));
        Begin(ticket, run);
        asLeft = (party, before);
        return true;
    }

    /// <summary>While the party rested, another may have done better there.</summary>
    public void NoteBest(int score) => Ticket = Ticket! with { BestScore = score };

    /// <summary>What has come home since the run was settled.</summary>
    public Arrival Arrival { get; private set; } = Arrival.None;

    /// <summary>The player's experience before the run was settled.</summary>
    public int? ExperienceBefore { get; private set; }

    /// <summary>
    /// Lets the player's data know how the run ended, once. The run can still be looked at, and its file stays until the client says that the data is
    /// safe.
    /// </summary>
    public void Settle(Player player, int hospitalUntil)
    {
        if (ExperienceBefore != null || Play is not { Run: { Ending: not null } run }) return;
        (ExperienceBefore, asLeft) = (player.Purse.Experience, null);
        Arrival = Homecoming.Settle(player, player.Parties.All[Ticket!.Party], run, Ticket.Extras, hospitalUntil);
    }

    /// <summary>
    /// After the player's data was read: parties that were cut off in a dungeon can go on. Those whose run is gone are at home. Runs that the data
    /// does not know of are none, and one that goes on without its knowledge is again as it was left.
    /// </summary>
    public void FindParties(Player player)
    {
        if (Ticket is { } ticket && !player.Parties.All[ticket.Party].IsInDungeon)
        {
            if (asLeft is { } left && player.Parties.All[left.Party].IsAway) files!.Write(left.Party, left.Run);
            (Play, Ticket) = (null, null);
        }
        asLeft = null;
        foreach (var (number, party) in player.Parties.All.Index())
        {
            if (!party.IsAway) Delete(number);
            else if (party.Status != Const.PartyUnitPlayingStatus.Delivery && (revoked.Contains(number) || !Has(number))) BreakOff(player, number);
        }
        int cut = Array.FindIndex(player.Parties.All, party => party.IsInDungeon);
        CutOff = cut < 0 ? null : cut;
        PutOff(player);
    }

    /// <summary>The player is not in a dungeon, however that came about. Parties that should be can go on later.</summary>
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

    /// <summary>Brings a party home from a run that does not go on. What capsules had sent home is there, if its run can be read.</summary>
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

    /// <summary>The party comes home when the player's data is next read, with what capsules had sent there.</summary>
    public void Revoke(int party) => revoked.Add(party);

    /// <summary>Another player begins. The runs of the one before stay under other names, in case that one's data comes back.</summary>
    public void LeaveAll()
    {
        for (int party = 0; party < Const.GameData.UnitMax; party++)
            if (Has(party)) files!.SetAside(party, $"left-{Fate.Now:yyyyMMdd-HHmmss}");
    }

    /// <summary>Every turn is on the disk before the next one begins.</summary>
    void Write()
    {
        try
        {
            files?.Write(Ticket!, Play!.Run);
            IsUnsaved = false;
        }
        // Playing on is better than no play at all, whatever the reason is.
        catch (Exception problem)
        {
            if (!IsUnsaved) Trouble.Tell($"Run: it cannot be saved to the disk. {problem.Message}");
            IsUnsaved = true;
        }
    }
}
