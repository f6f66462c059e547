namespace Quorlane.Records;

/// <summary>Marks an operation whose real work is still to be written. Its place, name and signature are final, and what it does until then is harmless.</summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class PendingAttribute : Attribute;
