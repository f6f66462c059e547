using System.Formats.Tar;

namespace Quorlane.GameCore;

// Functions that pass messages to the core, and functions for files and the play log.
public static partial class EntryPoints
{
    public static int KorvoCall_EdiAPI_V8__(int api, int magic, int t0, int t1, int t2, int t3,
        uint[]? sendbuff, uint[]? uintbuff, int sendbuffsize, int uintbuffsize) =>
        Core.Answers.To(new(api, t0, t1, t2, t3, sendbuff ?? [], uintbuff ?? [], []));

    public static int KorvoCall_EdiAPI_JSON__(int api, int magic, int t0, int t1, int t2, int t3,
        byte[]? bytebuff, int bytebuffsize, uint[]? v8buff, int v8buffsize) =>
        Core.Answers.To(new(api, t0, t1, t2, t3, v8buff ?? [], [], bytebuff ?? []));

    public static int KorvoCall_GetOutJSONSize() => Core.Answers.Text.Length;

    public static int KorvoCall_GetOutJSONBody(byte[] getbuff, int buffsize)
    {
        Core.Answers.Text.CopyTo(getbuff, 0);
        return 0;
    }

    public static int KorvoCall_KPILoggerPullString__(byte[] sendv8buff, int reqcnt, int lims) => Core.PlayLog.Take(sendv8buff.AsSpan(0, lims), reqcnt);

    /// <summary>Does nothing when the player leaves the program. The run was already saved after its last turn.</summary>
    public static int KorvoCall_OnApplicationPause(byte[] bytebuff, int bytebuffsize) => 0;

    /// <summary>Does nothing. Bundles need no preparation.</summary>
    public static int KorvoCall_KickOffAB(byte[] bytebuff, int bytebuffsize, int fstf) => 0;

    /// <summary>Unpacks an archive into a folder. Entries with a path outside that folder are refused.</summary>
    public static int __Vask2TarExtract(uint[] tbuffer)
    {
        int position = 0;
        string archive = ReadPath(tbuffer, ref position);
        string folder = ReadPath(tbuffer, ref position);
        if (!File.Exists(archive)) return Const.Vask2TarErrorCode.ArcFileOpenError;
        try
        {
            Directory.CreateDirectory(folder);
            TarFile.ExtractToDirectory(archive, folder, overwriteFiles: true);
            return Const.Vask2TarErrorCode.NoError;
        }
        catch (Exception error) when (error is InvalidDataException or EndOfStreamException) { return Const.Vask2TarErrorCode.ArcFileBroken0; }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return Const.Vask2TarErrorCode.FileWriteError; }
    }

    /// <summary>Reads a path, which is stored as its length and then its letters, each in a 32-bit value.</summary>
    static string ReadPath(uint[] buffer, ref int position)
    {
        int start = position + 1;
        int length = (int)buffer[position];
        position = start + length;
        return string.Concat(buffer[start..position].Select(letter => (char)letter));
    }
}
