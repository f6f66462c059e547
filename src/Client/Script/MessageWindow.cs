namespace Quorlane.Client.Script;

/// <summary>What characters say.</summary>
[Pending]
public sealed class MessageWindow : SingletonComponent<MessageWindow>;
