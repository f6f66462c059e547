namespace Quorlane.Records;

/// <summary>
/// Marks what is still to come. An operation has its final place, name and signature, and is harmless until then; the path of a screen leads to a layout that
/// nobody has made yet, and a field of a table's rows waits for its column. The check of the content lists everything that is marked.
/// </summary>
[AttributeUsage(AttributeTargets.All)]
public sealed class PendingAttribute : Attribute;
