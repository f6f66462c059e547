using System.Text;

namespace Quorlane.Client.Native;

// Small services of the core that receive texts as bytes.
public partial class Bind
{
    static readonly byte[] _korvoBufferKPILog = new byte[50_000];
    static readonly byte[] applicationPauseParam = new byte[4];

    /// <summary>
    /// Fetches lines from the log of a run, and returns their total length. The text stays in the buffer until the next service is called.
    /// </summary>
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
            // The message contains both paths, each with its length before it.
            int position = 0;
            foreach (string path in new[] { arcfile, extpath })
            {
                korvoBufferV8[position] = (ushort)path.Length;
                position++;
                foreach (char character in path)
                {
                    korvoBufferV8[position] = character;
                    position++;
                }
            }
            return __Vask2TarExtract(korvoBufferV8);
        }
    }

    /// <summary>Prepares the file of a bundle, before the bundle is loaded.</summary>
    public static Const.ResultCode KickOffAB(string fileurlname)
    {
        lock (apilock)
        {
            int length = Encoding.UTF8.GetBytes(fileurlname, _korvoBufferKPILog.AsSpan(..^1));
            _korvoBufferKPILog[length] = 0;
            return (Const.ResultCode)KorvoCall_KickOffAB(_korvoBufferKPILog, _korvoBufferKPILog.Length, 0);
        }
    }

    /// <summary>Tells the core that the player has left the game's window and may not come back.</summary>
    public static void OnApplicationPause() => KorvoCall_OnApplicationPause(applicationPauseParam, applicationPauseParam.Length);

    /// <summary>Marks a point in time for measuring the game's speed. This does nothing at present.</summary>
    public static int Stopwatch(int index, int mode) => 0;

    private static partial int KorvoCall_KPILoggerPullString__(byte[] sendv8buff, int reqcnt, int lims);
    private static partial int __Vask2TarExtract(uint[] tbuffer);
    private static partial int KorvoCall_KickOffAB(byte[] bytebuff, int bytebuffsize, int fstf);
    private static partial int KorvoCall_OnApplicationPause(byte[] bytebuff, int bytebuffsize);
}
