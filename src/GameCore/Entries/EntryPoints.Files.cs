using Quorlane.GameCore.Stories;

namespace Quorlane.GameCore;

// Functions that read whole files. A file that does not exist is empty.
public static partial class EntryPoints
{
    static byte[] openFile = [];

    public static void PremiumRF_Open(ulong fileId) => openFile = Archive.Read(fileId);
    public static void PremiumRF_OpenForBashFileId(ulong fileId) => openFile = Archive.Read(fileId);
    public static int PremiumRF_GetFileSize() => openFile.Length;
    public static void PremiumRF_Read(byte[] buffer) => openFile.CopyTo(buffer, 0);
    public static void PremiumRF_Close() => openFile = [];
}
