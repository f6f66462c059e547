/*
 * Chooses a sprite for an item type and turns sprites into flat models for the dungeon. Of builds
 * a bundle path from the kind and from whether the item is known. Stand cuts a model for a sprite
 * once, keeps it and hands out copies.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.GameCore.Rules;

namespace Quorlane.Scenes;

/// <summary>What things look like: as icons in lists, and standing or lying in the dungeon.</summary>
static class ThingPictures
{
    const float Width = 0.62f;

    static readonly Dictionary<Sprite, SceneObject> shapes = [];

    public static Sprite Of(ItemType type, bool isKnown = true) => Bundles.Find<Sprite>(NameOf(type, isKnown)) ?? Sprite.Missing;

    /// <summary>
    /// The arms are tried in order. The comparison with Armor takes the kinds of lower value that
    /// have no arm above it, so it depends on the order of the enum: a new kind placed before Armor
    /// gets a sword unless it has an arm of its own.
    /// </summary>
    static string NameOf(ItemType type, bool isKnown) => type.Kind switch
    {
        ItemKind.Potion => "icon/Item_Potion_" + (isKnown ? "jade" : "shadow"),
        ItemKind.Scroll => "icon/Item_Scroll_" + (isKnown ? "Map" : "Unknown"),
        ItemKind.Wand => "icon/Item_Wand_" + (isKnown ? "Power" : "Unknown"),
        ItemKind.Stone => "icon/Item_Stone_azure",
        ItemKind.Food => "icon/Item_RiceBall",
        ItemKind.Meat => "icon/Item_Meat",
        ItemKind.Element => "icon/Item_Crystal_azure",
        ItemKind.Money => "icon/Item_Coins",
        ItemKind.Armor => "icon/Item_Armor_iron",
        ItemKind.Ring => "icon/Item_Ring_gold",
        < ItemKind.Armor => "icon/Item_Sword_iron",
        ItemKind.Chest => "icon/Item_Chest",
        ItemKind.Ore => "icon/Item_Gem_" + (type.Rarity > 1 ? "crimson" : "azure"),
        ItemKind.Trap => "ui/Glyph_Trap",
        _ => "icon/Item_Pouch",
    };

    /// <summary>A picture in the world with its foot at the origin.</summary>
    public static SceneObject Stand(Sprite sprite, SceneObject parent)
    {
        if (!shapes.TryGetValue(sprite, out var shape)) shapes[sprite] = shape = Cut(sprite);
        return shape.Copy(parent);
    }

    /// <summary>
    /// Builds a square of two triangles. With a width of 0.62, x runs from -0.31 to 0.31 and y from
    /// 0 to 0.62, which puts the foot at the origin.
    /// </summary>
    static SceneObject Cut(Sprite sprite)
    {
        var ((left, top), (right, bottom)) = (Pair(sprite.Uv.From), Pair(sprite.Uv.To));
        float side = Width / 2;
        ModelVertex Corner(float x, float y, float u, float v) => new(new(x, y, 0), -Vector3.UnitZ, new(u, v), Color.Black.Packed, 0, 0, 1);
        var mesh = new ModelMesh("picture", "picture",
            [Corner(side, Width, right, top), Corner(side, 0, right, bottom), Corner(-side, 0, left, bottom), Corner(-side, Width, left, top)], [0, 1, 2, 0, 2, 3]);
        // Each sprite needs its own copy, or setting the texture would change the pictures made
        // before.
        var material = Bundles.Find<Material>("shader/picture")!.Copy();
        material.Values.Set("_MainTex", sprite.Texture);
        return Models.Build(sprite.Name, new([], [mesh]), _ => material);
    }

    static (float X, float Y) Pair(Vector2 at) => (at.X, at.Y);
}
