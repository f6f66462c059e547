namespace Quorlane.Client.Story;

/// <summary>Where a story takes place.</summary>
[Pending]
public sealed class BgSprite : ISpriteObject
{
    public void Update() { }
    public void Destroy() => SpriteObjectManager.Current?.Unregister(this);
}
