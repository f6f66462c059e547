/*
 * Splits rescues among four helper objects, each created on first use and then kept. OwnRescue
 * handles the player's own request, RescueCalls and RescueCallsByKind the calls of others, and
 * RescueWork the answering of a call. Entering and leaving a dungeon use them in place of the
 * plain save when a rescue is involved.
 */
using Quorlane.Client.Hub;
using static Quorlane.Client.Hub.UiaCacheRescueCall;

namespace Quorlane.Client.PlayerData;

// Rescues. Screens call these members, which only forward the calls to the classes in Hub/Rescue.
public sealed partial class UiaData
{
    public OwnRescue OwnRescue => field ??= new(this);
    public RescueCalls RescueCalls => field ??= new(this);
    public RescueCallsByKind RescueCallsByKind => field ??= new(this);
    public RescueWork RescueWork => field ??= new(this);

    public UiaCacheRescueWorker CacheRescueWorker => OwnRescue.Rescuers;
    public Routine _RescueRequestAndSave(int partyUnitIndex, KorvoRescueRequestParameter rescueRequest) => OwnRescue._CallAndSave(partyUnitIndex, rescueRequest);
    /// <summary>
    /// After a run, this comes later than the saves of the request and the mission rewards; if one
    /// of them throws, nobody is notified.
    /// </summary>
    public Routine _PushForRescueRequest() => OwnRescue._TellOthers();
    public Promise UpdateRescueWait() => OwnRescue.Load();
    public Promise SendRescueReward(int rescueId, int playerId) => OwnRescue.Thank(rescueId, playerId);
    public Promise CheckRescueCancel() => OwnRescue.CheckThatItWaits();
    public Promise RescueGiveUp() => OwnRescue.GiveUp();
    public Promise RescueReborn(bool isEscape) => OwnRescue.StandUp(isEscape);

    public UiaCacheRescueCall CacheRescueCallGuildOrFriend => RescueCalls.OfFriendsAndGuild;
    public UiaCacheRescueCall CacheRescueCallGeneral => RescueCalls.OfAnybody;
    public UiaCacheRescueCall CacheRescueCallEvent => RescueCalls.OfEvents;
    public List<CRescueCall> CacheRescueCallAll => RescueCalls.All;
    public CRescueCall? CacheLastGetRescueCall => RescueCalls.LastFound;
    public Promise GetRescueCallList() => RescueCalls.Load();
    public Promise<CRescueCall> GetRescueCallByRescueId(int rescueId) => RescueCalls.Find(rescueId);
    /// <summary>
    /// Returns only whether the call can be answered, not the call itself.
    /// </summary>
    public bool GetRescueCallByRescueIdSub1(CRescueCall rc) => RescueCalls.CanAnswer(rc);
    public Routine<bool> _GetRescueCallList() => RescueCalls._RenewIfExpired();
    /// <summary>
    /// Renews through RescueCallsByKind, a different object from the one behind _GetRescueCallList.
    /// </summary>
    public Routine<bool> _GetRescueCallList_legacy() => RescueCallsByKind._RenewIfExpired();

    /// <summary>
    /// Reset to 0 when a run ends normally, before its results are saved. An emergency exit returns
    /// earlier and keeps the old value.
    /// </summary>
    public int CacheRescueSuccessPoint => RescueWork.Earned;
    public Routine _SaveGameDataJSONtoServerForDungeonEnterRescue(CRescueCall rescueRequest) => RescueWork._BeginAndSave(rescueRequest);
}
