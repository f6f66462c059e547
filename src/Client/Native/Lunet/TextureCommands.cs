/*
 * Forwards the core's texture commands to TextureManager, which finds the texture by the core's
 * id.
 */
using Quorlane.Client.lunet.graphics;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.Client.lunet;

/// <summary>Carries out the game core's commands for textures that the core paints itself.</summary>
static class TextureCommands
{
    /// <summary>
    /// Painting takes two steps: SET_PIXEL changes one pixel, with the colour vector split into its
    /// four components, and SET_PIXEL_APPLY then calls Apply once for the texture.
    /// </summary>
    public static IEnumerable<Receiver> Receivers =>
    [
        CREATE_NATIVE_TEXTURE.To((id, width, height, bytes) => TextureManager.Instance.CreateNativeTexture(id, width, height, bytes)),
        CREATE_NATIVE_TEXTURE_FOR_FILES.To((id, file) => TextureManager.Instance.CreateNativeTextureForFILES(id, file)),
        DESTROY_NATIVE_TEXTURE.To(id => TextureManager.Instance.DestroyNativeTexture(id)),
        NATIVE_TEXTURE__SET_PIXEL.To((id, x, y, color) => TextureManager.Instance.SetPixelNativeTexture(id, x, y, color.X, color.Y, color.Z, color.W)),
        NATIVE_TEXTURE__SET_PIXEL_APPLY.To(id => TextureManager.Instance.Apply(id)),
    ];
}
