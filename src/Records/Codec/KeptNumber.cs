namespace Quorlane.Records;

/// <summary>Converts a number to the text in which the game core saves it, and back. Each of the eight letters is four bits.</summary>
public static class KeptNumber
{
    /// <summary>The letter that stands for 0 at each position. The ASCII characters after it stand for 1, 2 and so on.</summary>
    const string Zeros = "CHAmpion";

    public static string Write(uint value) => string.Concat(Zeros.Select((zero, i) => (char)(zero + (value >> 28 - i * 4 & 0xF))));

    /// <summary>Returns the number that was saved as this text; 1 if the text has the wrong length, such as an empty text before the first save.</summary>
    public static uint Read(string text) =>
        text.Length != Zeros.Length ? 1 : text.Zip(Zeros).Aggregate(0u, (value, letter) => value << 4 | (uint)(letter.First - letter.Second) & 0xF);
}
