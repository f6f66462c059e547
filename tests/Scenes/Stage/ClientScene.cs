namespace Quorlane.TestScenes;

/// <summary>A test scene for a part of the client that needs the running game.</summary>
public abstract class ClientScene : TestScene
{
    protected override void Open() => PlayingGame.Start();
}
