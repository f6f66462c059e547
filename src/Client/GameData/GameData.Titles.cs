using Quorlane.Client.PlayerData;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Returns the title that the player has chosen to show; null if there is none.</summary>
    public KorvoXTitleResult? GetCurrentXTitle() => Array.Find(GetXTitleList(), title => title.select != 0);
    public KorvoXTitleResult[] GetXTitleList() => ReadList<KorvoXTitleResult>(MsgV8.ReadXTitle, callSite: 1980, Const.ArrayLimit.XTitleIndex);
    public xd.XTitle.Index GetCurrentXTitleIndex() => (xd.XTitle.Index)(GetCurrentXTitle()?.index ?? 0);

    public void ModifyCurrentXTitle(int xtitleId)
    {
        Send(MsgV8.ModifyCurrentXTitle, callSite: 1923, xtitleId);
        UiaData.Current?.SaveGameDataJSONtoServer();
    }
}
