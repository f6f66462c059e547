using Quorlane.Client.Shell;

namespace Quorlane.Client.Ui.Gestures;

/// <summary>Fills up while a finger rests on something.</summary>
[Pending]
public sealed class LongtapGauge : SingletonComponent<LongtapGauge>;
