using Quorlane.Client.Shell;

namespace Quorlane.Client.Records;

/// <summary>A value that takes the place of a tag in a text. The tag is known by the hash of its name.</summary>
[Pending]
public sealed class KorvoXStringTag
{
    public KorvoXStringTag(string name, string mes) => (ha, str) = (XString.GetStringHash(name), mes);
    public KorvoXStringTag(string name, int val) => (ha, digitValue) = (XString.GetStringHash(name), val);

    public uint ha { get; }
    public int digitValue { get; }
    public string? str { get; }
}
