/*
 * Keeps no presents or bonuses itself: PresentOffice supplies the box, the history and the loading
 * by page, and LoginBonuses holds the bonuses. Both are created with this instance on first use
 * and then reused, so callers share their state.
 */
using Quorlane.Client.Features.Presents;

namespace Quorlane.Client.PlayerData;

// Presents and login bonuses. These members only forward the calls to the classes in Features/Presents.
public sealed partial class UiaData
{
    public PresentOffice PresentOffice => field ??= new(this);
    public LoginBonuses LoginBonuses => field ??= new(this);

    public UiaCacheInventory CacheInventory => PresentOffice.Box;
    public Promise GetPresentList(int page, int ipp) => PresentOffice.Load(page, ipp);
    public Promise GetAllPresentList(int page, int ipp) => PresentOffice.LoadWithReceived(page, ipp);
    public Routine UpdatePresentData() => PresentOffice._LoadFirst();
    public IReadOnlyList<UiaPlayer.CPresentReceivedHistory.CRecord> GetReceivedHistory() => PresentOffice.History;
    public Promise ReceivePresent(IReadOnlyList<UiaCacheInventory.CInventory> list) => PresentOffice.Receive(list);

    /// <summary>
    /// The setter writes through to LoginBonuses.Regular, so a new value, or null, also reaches
    /// code that reads that class directly.
    /// </summary>
    [NotAuthored] public LoginBonus? CacheLoginBonusNormal { get => LoginBonuses.Regular; set => LoginBonuses.Regular = value; }
    public List<LoginBonus> CacheLoginBonusSpecial => LoginBonuses.ForFestivals;
    public Routine ReceiveLoginBonus() => LoginBonuses._Receive();
}
