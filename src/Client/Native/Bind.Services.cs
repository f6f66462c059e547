using System.Text;

namespace Quorlane.Client.Native;

// Functions of the core that exchange text as bytes: the play log, archives, and some notices.
public partial class Bind
{
    static readonly byte[] _korvoBufferKPILog = new byte[50_000];
    static readonly byte[] applicationPauseParam = new byte[4];

    /// <summary>Fetches lines from the play log into <see cref="getKorvoBufferKPILog"/>, and returns their total length in bytes.</summary>
    /// <param name="reqcnt">The maximum number of lines.</param>
    public static int KorvoCall_KPILoggerPullString(int reqcnt)
    {
        lock (apilock) return KorvoCall_KPILoggerPullString__(_korvoBufferKPILog, reqcnt, _korvoBufferKPILog.Length);
    }

    public static byte[] getKorvoBufferKPILog() => _korvoBufferKPILog;
    public static void BreakKorvoBufferKPILog() => Array.Fill(_korvoBufferKPILog, Erased);

    /// <summary>Unpacks an archive into a folder.</summary>
    /// <returns>A value of <see cref="Const.Vask2TarErrorCode"/>.</returns>
    public static int Vask2TarExtract(string arcfile, string extpath)
    {
        lock (apilock)
        {
            // Tell the game core to unpack an archive. The message contains the paths of the archive and the folder, each after its length.
            uint[] message = korvoBufferV8;
            int position = 0;
            foreach (string path in new[] { arcfile, extpath })
            {
                message[position] = (ushort)path.Length;
                position++;
                foreach (char character in path)
                {
                    message[position] = character;
                    position++;
                }
            }
            return __Vask2TarExtract(message);
        }
    }

    /// <summary>Tells the core which bundle is loaded next. This has no effect now, because the core needs no preparation.</summary>
    public static Const.ResultCode KickOffAB(string fileurlname)
    {
        lock (apilock)
        {
            // Tell the core which bundle is loaded next. For its name, borrow the buffer that usually contains the play log.
            byte[] textBuffer = _korvoBufferKPILog;
            int length = Encoding.UTF8.GetBytes(fileurlname, textBuffer.AsSpan(..^1));
            const byte EndOfText = 0;
            textBuffer[length] = EndOfText;
            const int Unused = 0;
            return (Const.ResultCode)KorvoCall_KickOffAB(textBuffer, textBuffer.Length, Unused);
        }
    }

    /// <summary>Tells the core that the game's window was minimised or has lost the focus.</summary>
    public static void OnApplicationPause() => KorvoCall_OnApplicationPause(applicationPauseParam, applicationPauseParam.Length);

    /// <summary>Does nothing now. Callers use this to mark moments for measuring the game's speed.</summary>
    public static int Stopwatch(int index, int mode) => 0;

    private static partial int KorvoCall_KPILoggerPullString__(byte[] sendv8buff, int reqcnt, int lims);
    private static partial int __Vask2TarExtract(uint[] tbuffer);
    private static partial int KorvoCall_KickOffAB(byte[] bytebuff, int bytebuffsize, int fstf);
    private static partial int KorvoCall_OnApplicationPause(byte[] bytebuff, int bytebuffsize);
}
