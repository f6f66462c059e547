using Quorlane.GameCore.Journeys;
using Quorlane.GameCore.Runs;
using static Quorlane.Records.Const;

namespace Quorlane.GameCore;

// Runs that nobody ended: the game was cut off, or the player has moved to another device.
sealed partial class Answers
{
    /// <summary>From here on the answer tells that a party was cut off, and which one; rescuers come after all others.</summary>
    const int CutOff = 16;

    public int ReadGlobalPlayingState(in Message message) => core.Runs.InterruptedParty is not { } party ? 0
        : CutOff + party + (Player.Parties.All[party].Status == PartyUnitPlayingStatus.SuspendResq ? GameData.UnitMax : 0);

    /// <summary>The player goes on where the game was cut off.</summary>
    public int SetDungeonFlag_DISCON(in Message message) => GoOn(core.Runs.InterruptedParty ?? InvalidIndex);

    /// <summary>A run was lost through no fault of the player, so that it costs nothing.</summary>
    public int ExitDungeon_Emergency(in Message message)
    {
        if ((core.Runs.InterruptedParty ?? core.Runs.Ticket?.Party) is { } party) core.Runs.AbortRun(Player, party);
        core.Runs.InterruptedParty = null;
        return 0;
    }

    /// <summary>Only those who are on a mission of their own stay away, as they need no device.</summary>
    public int EmergencyExitAll(in Message message)
    {
        foreach (var (number, party) in Player.Parties.All.Index())
            if (party.Status != PartyUnitPlayingStatus.Delivery) core.Runs.AbortRun(Player, number);
        core.Runs.InterruptedParty = null;
        return 0;
    }

    /// <summary>The account's runs are on the other device, and those on this one somebody else's.</summary>
    public int ExitDungeon_SwitchMobileTerminal(in Message message)
    {
        core.Runs.LeaveAll();
        return EmergencyExitAll(message);
    }

    /// <summary>The server knows of the party's call for help. Its run has been safe on the disk since the last turn.</summary>
    public int WriteDungeonSaveNoopMark(in Message message) => 0;

    /// <summary>The names of the runs on the disk.</summary>
    public int ReadDungeonVirtualFile(in Message message)
    {
        var answer = new KorvoDungeonVirtualFileParameter();
        foreach (var (place, party) in Enumerable.Range(0, GameData.UnitMax).Where(core.Runs.Has).Index()) $"party{party}".Write(answer.filename, place);
        return message.Answer(answer);
    }
}
