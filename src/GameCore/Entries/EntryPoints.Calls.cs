namespace Quorlane.GameCore;

// Messages, texts and services.
public static partial class EntryPoints
{
    public static int KorvoCall_EdiAPI_V8__(int api, int magic, int t0, int t1, int t2, int t3,
        uint[]? sendbuff, uint[]? uintbuff, int sendbuffsize, int uintbuffsize) =>
        Core.Answers.To(new((KorvoConst.MsgV8)api, t0, t1, t2, t3, sendbuff ?? [], uintbuff ?? []));
}
