using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client;

public sealed partial class GameData
{
    /// <summary>The news that the player has to hear today.</summary>
    public KorvoNoticeEventResult[] UpdateNoticeEvent() =>
        ReadList<KorvoNoticeEventResult>(MsgV8.UpdateNoticeEvent, 2323, Const.ArrayLimit.NoticeEventIndex, GetNowQelTime());

    /// <summary>The player has heard of it once more.</summary>
    public void IncrementNoticeEvent(KorvoNoticeEventResult news) => Send(MsgV8.IncrementNoticeEvent, 8533, news.index, GetNowQelTime());
}
