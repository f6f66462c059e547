/*
 * Fills a scrolling grid with a thumbnail and a name for each monster in the creature list, then
 * adds one code that has no face. The checks read the sprites back from the finished icons and
 * count on that last entry being the one without a face.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The faces of all monsters, and one that has none.</summary>
sealed class EnemyThumbnailScene : PlayerScene
{
    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <image style="header"><text style="header-title" text="魔物の顔ぶれ"/></image>
              <image style="panel" anchor="fill" margin="16 112 16 24">
                <scroll name="List" anchor="fill" margin="12" content="Grid" hasviewport="yes" hasverticalscrollbar="yes">
                  <grid name="Grid" anchor="top wide" fit="height" padding="10 12 0 44" cell="122 122" spacing="9 48"/>
                </scroll>
              </image>
            </layout>
            """);
        foreach (var index in GameData.Instance.ReadCreatureIndexList(1))
        {
            var monster = new PartyStatus();
            monster.ReadBaseParameter(index, 1);
            // Cuts the prefix off, so "UI_Face_abc" would give "abc". The name must not be null or
            // shorter than the prefix.
            Add(monster.FaceThumbnail!["UI_Face_".Length..], monster.Name);
        }
        Add("nobody", "？");
    }

    public EnemyThumbnailScene()
    {
        // Leaves out the last entry. With 5 icons, the first 4 must give 4 different names, none
        // of them the placeholder's.
        Check("each has a face of its own", () => Faces[..^1].Distinct().Count() == Faces.Length - 1 && !Faces[..^1].Contains("debugicon"));
        Check("whoever has none gets a placeholder", () => Faces[^1] == "debugicon");
    }

    /// <summary>
    /// Read afresh from the canvas at each use, in the order of the icons. An icon without a sprite
    /// gives null.
    /// </summary>
    string?[] Faces => [.. Canvas.GetBelow<EnemyThumbnailImpl>().Select(icon => icon.FaceImage!.Sprite?.Name)];

    void Add(string code, string name)
    {
        var icon = new SceneObject(code, Canvas.Find("Grid")!).Add<EnemyThumbnail>();
        icon.Thumbnail = code;
        var words = Bundles.Find<SceneObject>("menu/ThumbnailTexts")!.Find("Name")!.Copy(icon.Object);
        words.Get<AppText>()!.Text = name;
    }
}
