using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore;

// Answers messages about runs that were interrupted, because the program ended or the player has changed the device.
sealed partial class Answers
{
    /// <summary>The answer if the run of the first party was interrupted. The other parties have the next numbers.</summary>
    const int FirstInterrupted = 16;

    /// <summary>Returns <see cref="FirstInterrupted"/> plus the index of the interrupted party; 0 if there is none.</summary>
    public int ReadGlobalPlayingState(in Message message)
    {
        if (core.Runs.InterruptedParty is not { } party) return 0;
        bool isOnRescue = Player.Parties.All[party].Status == PartyUnitPlayingStatus.SuspendResq;
        const int NumberOfParties = GameData.UnitMax;
        // Add the number of parties if this party was rescuing another one, so that the client can tell the difference.
        return FirstInterrupted + party + (isOnRescue ? NumberOfParties : 0);
    }

    /// <summary>Continues the interrupted run.</summary>
    public int SetDungeonFlag_DISCON(in Message message) => ContinueRun(core.Runs.InterruptedParty ?? InvalidIndex);

    /// <summary>Brings a party home after its run was lost by an error. The player loses nothing by that.</summary>
    public int ExitDungeon_Emergency(in Message message)
    {
        int? party = core.Runs.InterruptedParty ?? core.Runs.Ticket?.Party;
        if (party != null) core.Runs.AbortRun(Player, party.Value);
        core.Runs.InterruptedParty = null;
        return 0;
    }

    /// <summary>Ends the runs of all parties, and brings them home. A dispatch is not a run, so it continues.</summary>
    public int EmergencyExitAll(in Message message)
    {
        foreach (var (number, party) in Player.Parties.All.Index())
            if (party.Status != PartyUnitPlayingStatus.Delivery) core.Runs.AbortRun(Player, number);
        core.Runs.InterruptedParty = null;
        return 0;
    }

    /// <summary>Called when the player has moved his account here. His runs are still on the other device, so his parties come home.</summary>
    public int ExitDungeon_SwitchMobileTerminal(in Message message)
    {
        // Set aside all runs that are saved on this device, because another player has played them.
        core.Runs.SetAsideAllFiles();
        return EmergencyExitAll(message);
    }

    /// <summary>Does nothing. The client sends this after a party's call for rescue, but the run was already saved.</summary>
    public int WriteDungeonSaveNoopMark(in Message message) => 0;

    /// <summary>Lists the names of the saved runs.</summary>
    public int ReadDungeonVirtualFile(in Message message)
    {
        var answer = new KorvoDungeonVirtualFileParameter();
        var partiesWithFile = Enumerable.Range(0, GameData.UnitMax).Where(core.Runs.HasSavedRun);
        foreach (var (place, party) in partiesWithFile.Index()) $"party{party}".Write(answer.filename, place);
        return message.Answer(answer);
    }
}
