using System.Text;

namespace Quorlane.Records;

/// <summary>
/// Calculates the checksum (CRC-32) of a name. Master tables are identified by it. Its low 24 bits are the keys of dungeons, areas, rewards and other rows.
/// </summary>
public static class Crc32
{
    public static uint Of(string name)
    {
        uint rest = uint.MaxValue;
        foreach (byte letter in Encoding.ASCII.GetBytes(name))
        {
            rest ^= letter;
            for (int bit = 0; bit < 8; bit++) rest = (rest & 1) == 0 ? rest >> 1 : rest >> 1 ^ 0xEDB88320;
        }
        return ~rest;
    }
}
