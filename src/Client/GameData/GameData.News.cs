using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>Returns the news that the player has to see today.</summary>
    public KorvoNoticeEventResult[] UpdateNoticeEvent() =>
        ReadList<KorvoNoticeEventResult>(MsgV8.UpdateNoticeEvent, callSite: 2323, Const.ArrayLimit.NoticeEventIndex, GetNowQelTime());

    /// <summary>Increases the number of times that the player has seen a piece of news.</summary>
    public void IncrementNoticeEvent(KorvoNoticeEventResult news) => Send(MsgV8.IncrementNoticeEvent, callSite: 8533, news.index, GetNowQelTime());
}
