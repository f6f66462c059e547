/*
 * Fills a grid with the face of each creature in the game data, and then reads the sprite names
 * back from the icons to find missing or repeated pictures. The invented code "nobody" must be
 * added last, because the checks take the last icon as the placeholder and the others as real
 * faces.
 */
using Quorlane.Client;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Shows the icons of all monsters, and the icon of a monster without a picture.</summary>
sealed class EnemyThumbnailScene : PlayerScene
{
    protected override void Open()
    {
        base.Open();
        ShowGrid("魔物の顔ぶれ");
        foreach (var index in GameData.Instance.ReadCreatureIndexList(1))
        {
            var monster = new PartyStatus();
            monster.ReadBaseParameter(index, 1);
            // EnemyThumbnail gets the code without the prefix "UI_Face_", so that is cut off
            // first.
            Add(monster.FaceThumbnail!["UI_Face_".Length..], monster.Name);
        }
        Add("nobody", "？");
    }

    public EnemyThumbnailScene()
    {
        // With ten monsters there are eleven faces, and the first ten must give ten different
        // names.
        Check("each has a face of its own", () => Faces[..^1].Distinct().Count() == Faces.Length - 1 && !Faces[..^1].Contains("debugicon"));
        Check("whoever has none gets a placeholder", () => Faces[^1] == "debugicon");
    }

    string?[] Faces => [.. Canvas.GetBelow<EnemyThumbnailImpl>().Select(icon => icon.FaceImage.Sprite?.Name)];

    void Add(string code, string name)
    {
        var icon = new SceneObject(code, Canvas.Find("Grid")!).Add<EnemyThumbnail>();
        icon.Thumbnail = code;
        var words = Bundles.Find<SceneObject>("menu/ThumbnailTexts")!.Find("Name")!.Copy(icon.Object);
        words.Get<AppText>()!.Text = name;
    }
}
