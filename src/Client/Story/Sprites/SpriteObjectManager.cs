/*
 * Constructors register their objects here; each update runs them in that order, then destroys the
 * queued ones.
 */
namespace Quorlane.Client.Story;

/// <summary>Updates all images of a story, and destroys those that are no longer needed.</summary>
public sealed class SpriteObjectManager : Singleton<SpriteObjectManager>
{
    readonly List<ISpriteObject> listSpriteObject_ = [];
    readonly List<SpriteObject> listSelfDestroy_ = [];

    public void Register(ISpriteObject sprite) => listSpriteObject_.Add(sprite);
    public void Unregister(ISpriteObject sprite) => listSpriteObject_.Remove(sprite);
    public void AddSelfDestroy(SpriteObject sprite) => listSelfDestroy_.Add(sprite);

    public void Update()
    {
        // Loop over a copy, because an update may register or unregister objects, and changing the
        // list itself would break the loop.
        foreach (var sprite in listSpriteObject_.ToArray()) sprite.Update();
        foreach (var sprite in listSelfDestroy_) SpriteObject.Destroy(sprite);
        listSelfDestroy_.Clear();
    }
}
