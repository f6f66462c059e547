using Quorlane.Client.Shell;

namespace Quorlane.Client.Ui.Widgets;

/// <summary>Shows that something takes a while.</summary>
[Pending]
public sealed class LoadingAnimationManager : SingletonComponent<LoadingAnimationManager>;
