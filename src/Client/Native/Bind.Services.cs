using System.Text;

namespace Quorlane.Client.Native;

// Small services of the core, which take their texts as bytes.
public partial class Bind
{
    static readonly byte[] _korvoBufferKPILog = new byte[50_000];
    static readonly byte[] applicationPauseParam = new byte[4];

    /// <summary>Fetches up to so many lines of a run's log and gives their length. They stay in the buffer until the next service is asked.</summary>
    public static int KorvoCall_KPILoggerPullString(int reqcnt)
    {
        lock (apilock) return KorvoCall_KPILoggerPullString__(_korvoBufferKPILog, reqcnt, _korvoBufferKPILog.Length);
    }

    public static byte[] getKorvoBufferKPILog() => _korvoBufferKPILog;
    public static void BreakKorvoBufferKPILog() => Array.Fill(_korvoBufferKPILog, Broken);

    /// <summary>Unpacks an archive into a folder.</summary>
    /// <returns>One of <see cref="Const.Vask2TarErrorCode"/>.</returns>
    public static int Vask2TarExtract(string arcfile, string extpath)
    {
        lock (apilock)
        {
            int pt = 0;
            foreach (string path in new[] { arcfile, extpath })
            {
                korvoBufferV8[pt++] = (ushort)path.Length;
                foreach (char unit in path) korvoBufferV8[pt++] = unit;
            }
            return __Vask2TarExtract(korvoBufferV8);
        }
    }

    /// <summary>Prepares a bundle's file before it is loaded.</summary>
    public static Const.ResultCode KickOffAB(string fileurlname)
    {
        lock (apilock)
        {
            int length = Encoding.UTF8.GetBytes(fileurlname, _korvoBufferKPILog.AsSpan(..^1));
            _korvoBufferKPILog[length] = 0;
            return (Const.ResultCode)KorvoCall_KickOffAB(_korvoBufferKPILog, _korvoBufferKPILog.Length, 0);
        }
    }

    /// <summary>The player has turned away from the game and may not come back.</summary>
    public static void OnApplicationPause() => KorvoCall_OnApplicationPause(applicationPauseParam, applicationPauseParam.Length);

    /// <summary>Marks a moment for whoever measures the game; nobody does at present.</summary>
    public static int Stopwatch(int index, int mode) => 0;

    private static partial int KorvoCall_KPILoggerPullString__(byte[] sendv8buff, int reqcnt, int lims);
    private static partial int __Vask2TarExtract(uint[] tbuffer);
    private static partial int KorvoCall_KickOffAB(byte[] bytebuff, int bytebuffsize, int fstf);
    private static partial int KorvoCall_OnApplicationPause(byte[] bytebuff, int bytebuffsize);
}
