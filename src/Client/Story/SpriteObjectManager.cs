namespace Quorlane.Client.Story;

/// <summary>The pictures of story scenes.</summary>
[Pending]
public sealed class SpriteObjectManager : Singleton<SpriteObjectManager>
{
    public void Update() { }
}
