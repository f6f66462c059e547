using System.Text;

namespace Quorlane.GameCore;

// Files that the client reads as a whole. One that is not there is empty.
public static partial class EntryPoints
{
    static byte[] openFile = [];

    public static void PremiumRF_Open(ulong fileId) => openFile = fileId == FILES.SOUND__DIC_AULO_BIN ? WriteSoundBanks() : [];
    [Pending] public static void PremiumRF_OpenForBashFileId(ulong fileId) => openFile = [];
    public static int PremiumRF_GetFileSize() => openFile.Length;
    public static void PremiumRF_Read(byte[] buffer) => openFile.CopyTo(buffer, 0);
    public static void PremiumRF_Close() => openFile = [];

    static byte[] WriteSoundBanks()
    {
        var file = new DataExchangeByteMemoryStream();
        file.Open(4 + SoundBanks.All.Sum(bank => 12 + bank.Name.Length + 4 * bank.Sounds.Length));
        file.WriteS32(SoundBanks.All.Length);
        foreach (var (name, sounds) in SoundBanks.All)
        {
            file.WriteString(name, Encoding.ASCII);
            file.WriteS32(sounds.Length);
            foreach (string sound in sounds) file.WriteU32(Crc32.Of(sound));
        }
        return file.Buffer;
    }
}
