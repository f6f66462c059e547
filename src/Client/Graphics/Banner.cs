using Quorlane.Client.Shell;

namespace Quorlane.Client.Graphics;

/// <summary>Names a floor as the party enters it.</summary>
[Pending]
public sealed class Banner : SingletonComponent<Banner>;
