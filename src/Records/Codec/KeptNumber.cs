namespace Quorlane.Records;

/// <summary>A number as the game core keeps it on the device: eight letters of four bits each, the highest first.</summary>
public static class KeptNumber
{
    /// <summary>The letter that stands for 0 at each place.</summary>
    const string Zeros = "CHAmpion";

    public static string Write(uint value) => string.Concat(Zeros.Select((zero, i) => (char)(zero + (value >> 28 - i * 4 & 0xF))));

    /// <summary>Other texts count as 1.</summary>
    public static uint Read(string text) =>
        text.Length != Zeros.Length ? 1 : text.Zip(Zeros).Aggregate(0u, (value, letter) => value << 4 | (uint)(letter.First - letter.Second) & 0xF);
}
