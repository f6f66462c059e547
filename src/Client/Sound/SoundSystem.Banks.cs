using System.Text;
using Quorlane.Client.Native;

namespace Quorlane.Client.Sound;

// Loads the banks with the sounds. Some are always loaded, and most voices only shortly before they are needed.
public sealed partial class SoundSystem
{
    const string BankOfUnknown = "bank_bgm";

    readonly HashSet<string> banks = [];
    readonly Dictionary<uint, string> bankOfSound = [];

    /// <summary>Reads the list of all banks and their sounds from the game core.</summary>
    public void InitializeGameMainMode()
    {
        banks.Clear();
        bankOfSound.Clear();
        // Read a file of the game core that lists all banks of sounds. It contains the CRC-32 of each sound's name.
        Bind.PremiumRF_Load(out var table, FILES.SOUND__DIC_AULO_BIN);
        if (table == null) return;
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(table);
        for (int bankCount = stream.ReadS32(); bankCount > 0; bankCount--)
        {
            string bank = stream.ReadString(Encoding.ASCII);
            banks.Add(bank);
            for (int soundCount = stream.ReadS32(); soundCount > 0; soundCount--)
            {
                uint soundNameHash = stream.ReadU32();
                bankOfSound[soundNameHash] = bank;
            }
        }
    }

    public bool IsExistBank(string bank) => banks.Contains(bank);
    public string GetBankFromSoundData(string soundSymbol) => bankOfSound.GetValueOrDefault(Crc32.Of(soundSymbol), BankOfUnknown);

    /// <param name="bNative">Whether the game core has requested the bank. The core always gets an event afterwards, even if there is no such bank.</param>
    public void RequestLoadBank(string bankName, bool bNative)
    {
        if (IsExistBank(bankName)) SoundAulo.Instance.RequestLoadBank(bankName, bNative);
        else if (bNative) ToNativeController.Instance.MakeCommand_SoundLoadFinished(bankName);
    }

    /// <summary>Loads the bank that contains a voice, so that the voice can be played without a delay.</summary>
    public void RequestLoadBankFromVoiceSymbol(string voiceSymbol) => RequestLoadBank(GetBankFromSoundData(voiceSymbol), false);

    public void RequestLoadBankForCharacterVoice(dg.creature.Index index, bool bNative = false)
    {
        if (ConvertBankName(index) is { Length: > 0 } bank) RequestLoadBank(bank, bNative);
    }

    public bool IsExistBankForCharacterVoice(dg.creature.Index index) => IsExistBank(ConvertBankName(index));

    /// <summary>Returns the name of the bank with a character's voice; empty if the character has no voice.</summary>
    public static string ConvertBankName(dg.creature.Index index)
    {
        byte[] name = new byte[64];
        Bind.Sound_GetVoiceBankNameFromCreatureIndex(name, name.Length, (int)index);
        return Encoding.ASCII.GetString(name).Split('\0')[0];
    }

    public Routine AllWaitRequestLoadBank() => SoundAulo.Instance.AllWaitRequestLoadedBank();

    public void DestroyBank(string bankName)
    {
        if (IsExistBank(bankName)) SoundAulo.Instance.UnLoadBank(bankName);
    }

    /// <summary>Returns the names of all sounds.</summary>
    public static List<string> GetSymbols()
    {
        var stream = new DataExchangeByteMemoryStream();
        stream.Open(0x80000);
        Bind.SoundDatabase_GetSymbols(stream.Buffer, stream.BufferSize);
        return [.. Enumerable.Range(0, stream.ReadS32()).Select(_ => stream.ReadString(Encoding.ASCII))];
    }
}
