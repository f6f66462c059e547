using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>Numbers that rise from models.</summary>
[Pending]
public sealed class PopupValueController : SingletonComponent<PopupValueController>;
