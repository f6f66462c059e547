using System.Text;

namespace Quorlane.Records;

/// <summary>Calculates the checksum (CRC-32) of a name. Its low 24 bits are the keys of dungeons, areas and other rows.</summary>
public static class Crc32
{
    public static uint Of(string name)
    {
        const uint polynomial = 0xEDB88320;
        uint checksum = uint.MaxValue;
        foreach (byte letter in Encoding.ASCII.GetBytes(name))
        {
            checksum ^= letter;
            for (int bit = 0; bit < 8; bit++)
            {
                bool isLowestBitSet = (checksum & 1) != 0;
                checksum >>= 1;
                if (isLowestBitSet) checksum ^= polynomial;
            }
        }
        return ~checksum;
    }
}
