namespace Quorlane.Records;

/// <summary>
/// Converts a number to the text in which the game core saves it on the device, and back. The text has eight letters. Each stands for four bits, the highest
/// first.
/// </summary>
public static class KeptNumber
{
    /// <summary>
    /// The letter that stands for 0 at each position. The next letters of the alphabet stand for 1, 2 and so on: the first letter is C for 0 and D for 1.
    /// </summary>
    const string Zeros = "CHAmpion";

    public static string Write(uint value) => string.Concat(Zeros.Select((zero, i) => (char)(zero + (value >> 28 - i * 4 & 0xF))));

    /// <summary>
    /// Returns the number that was saved as this text. Returns 1 if the text does not have eight letters, for example because no number was saved yet.
    /// </summary>
    public static uint Read(string text) =>
        text.Length != Zeros.Length ? 1 : text.Zip(Zeros).Aggregate(0u, (value, letter) => value << 4 | (uint)(letter.First - letter.Second) & 0xF);
}
