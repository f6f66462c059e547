using Quorlane.Client.Native;
using Quorlane.Records;

namespace Quorlane.Bench;

static class CoreMeasures
{
    /// <summary>Sends ten thousand small records to the game core, compared with only serialising them.</summary>
    public static (Action, Action) Messages()
    {
        var record = new KorvoYesNoMenuResult();
        var words = new uint[100];
        return (() =>
        {
            for (int i = 0; i < 10000; i++) Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.WriteYesNoMenuResult, new(1), record);
        }, () =>
        {
            for (int i = 0; i < 10000; i++) record.ExportToKorvoV8Stream(words, 0);
        });
    }
}
