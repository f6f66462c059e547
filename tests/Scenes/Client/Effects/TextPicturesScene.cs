/*
 * Draws a 64 and a 32 line of text through one FontOffscreenSystem and puts the two resulting
 * textures on the canvas as images. The instance must exist and Begin must have run before the
 * lines are requested, and the textures are taken after that.
 */
using Quorlane.Client.Graphics;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows lines of text that are drawn as pictures, so that the game can rotate and stretch them.</summary>
sealed class TextPicturesScene : ClientScene
{
    public TextPicturesScene()
    {
        Do("write two lines", () =>
        {
            FontOffscreenSystem.CreateInstance(true);
            var writer = FontOffscreenSystem.Instance;
            writer.Begin();
            writer.RequestRenderString64("ミナト・アオイ");
            writer.RequestRenderString32("あたらしい仲間がやってきた！");
            Show(writer.GetTexture64(), 60, 8);
            Show(writer.GetTexture32(), -60, -8);
        });
        Look("two lines");
    }

    /// <summary>
    /// Sizes the image from its texture, so the text isn't stretched, then moves and turns it. A
    /// positive height and turn are used for the first line, negative ones for the second.
    /// </summary>
    void Show(RenderTarget picture, float height, float turn)
    {
        var image = new SceneObject(picture.Texture.Name, Canvas).Add<Image>();
        image.Sprite = picture.Sprite;
        image.Object.Rect!.SizeOffset = picture.Texture.Size;
        image.Object.Position = new(0, height, 0);
        image.Object.Angles = new(0, 0, turn);
    }
}
