namespace Quorlane.TestScenes;

/// <summary>A scene of something that needs the playing game.</summary>
public abstract class ClientScene : TestScene
{
    protected override void Open() => PlayingGame.Start();
}
