/*
 * Finds the sprite for an item type and builds upright pictures from sprites. NameOf picks the
 * bundle name, Of loads it with Sprite.Missing to fall back on, and Stand hands out copies of a
 * shape that Cut makes once for each sprite. The shapes and the icon names are static and so
 * shared by all runs.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>What things look like: as icons in lists, and standing or lying in the dungeon.</summary>
static class ThingPictures
{
    const float Width = 0.62f;

    /// <summary>
    /// One built shape for each sprite. They serve only as patterns to copy, so callers may move,
    /// turn and destroy what they get.
    /// </summary>
    static readonly Dictionary<Sprite, SceneObject> shapes = [];

    /// <summary>The game's icons by the items' codes.</summary>
    static readonly Dictionary<string, string> icons =
        new Sheet("item-looks").CellsOf("thumbnail id").ToDictionary(cell => cell.Line.Code, cell => "icon/" + cell.Cell.TrimStart('@'));

    public static Sprite Of(ItemType type, bool isKnown = true) => Bundles.Find<Sprite>(NameOf(type, isKnown)) ?? Sprite.Missing;

    /// <summary>
    /// What is not known must not show its own icon, so these cases stand before the table. A known
    /// potion, scroll or wand falls through to the table by its code, and a code without a line
    /// there becomes a pouch.
    /// </summary>
    static string NameOf(ItemType type, bool isKnown) => type.Kind switch
    {
        ItemKind.Potion when !isKnown => "icon/Item_Potion_shadow",
        ItemKind.Scroll when !isKnown => "icon/Item_Scroll_Unknown",
        ItemKind.Wand when !isKnown => "icon/Item_Wand_Unknown",
        ItemKind.Chest => "icon/Item_Chest",
        ItemKind.Ore => "icon/Item_Gem_" + (type.Code == "NEREUSIUM_2" ? "crimson" : "azure"),
        ItemKind.Trap => "emojiicon/Emoji_trap",
        ItemKind.Gloom => "ui/Valve",
        _ => icons.GetValueOrDefault(type.Code, "icon/Item_Pouch"),
    };

    /// <summary>A picture in the world with its foot at the origin.</summary>
    public static SceneObject Stand(Sprite sprite, SceneObject parent)
    {
        if (!shapes.TryGetValue(sprite, out var shape)) shapes[sprite] = shape = Cut(sprite);
        return shape.Copy(parent);
    }

    static SceneObject Cut(Sprite sprite)
    {
        // Corners are taken as left, top and right, bottom, so Uv.From belongs to the upper left
        // of the picture.
        var ((left, top), (right, bottom)) = (Pair(sprite.Uv.From), Pair(sprite.Uv.To));
        float side = Width / 2;
        // The quad reaches from -0.31 to 0.31 across and from 0 to 0.62 up, which puts the origin
        // at the middle of its foot. All normals point along negative Z.
        ModelVertex Corner(float x, float y, float u, float v) => new(new(x, y, 0), -Vector3.UnitZ, new(u, v), Color.Black.Packed, 0, 0, 1);
        var mesh = new ModelMesh("picture", "picture",
            [Corner(side, Width, right, top), Corner(side, 0, right, bottom), Corner(-side, 0, left, bottom), Corner(-side, Width, left, top)], [0, 1, 2, 0, 2, 3]);
        // A copy, because the texture is set on it; on the shared material each new sprite would
        // change all earlier pictures.
        var material = Bundles.Find<Material>("shader/picture")!.Copy();
        material.Values.Set("_MainTex", sprite.Texture);
        return Models.Build(sprite.Name, new([], [mesh]), _ => material);
    }

    static (float X, float Y) Pair(Vector2 at) => (at.X, at.Y);
}
