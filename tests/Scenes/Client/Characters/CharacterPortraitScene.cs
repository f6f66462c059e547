/*
 * Drives one portrait view through its states: the figure, the turned figure, the picture at
 * several zooms, a character without a figure, and a fallen one. Open builds the layout and fills
 * the view, and the steps listed in the constructor then change that same view. The order matters,
 * as a look shows whatever the steps before it have left behind.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using static Quorlane.Client.Characters.CharacterOnePicture.ZOOM_MODE;

namespace Quorlane.TestScenes;

/// <summary>Shows a character large: once as a 3D figure, and once as a picture.</summary>
sealed class CharacterPortraitScene : PlayerScene
{
    GroundCharacterCommonParam Portrait => Canvas.Find("Portrait")!.Get<GroundCharacterCommonParam>()!;

    protected override void Open()
    {
        base.Open();
        Show("""<layout anchor="fill"><use layout="ground/Backdrop"/><use name="Portrait" layout="menu/CharcterDetail_Common"/></layout>""");
        Portrait.SetCharacter(Read("haruka"));
        // Character 9 stands second in a list of three, which gives the "2/3" that the first check
        // expects.
        Portrait.SetCharaCount(9, [5, 9, 12]);
        Portrait.SetFriendText("みなとさんの仲間");
        Portrait.SetLockVisible(true);
    }

    public CharacterPortraitScene()
    {
        Check("the place is told", () => Portrait.CharaCount.Text == "2/3");
        Wait(0.5f);
        Look("figure");
        Do("turn the figure", () => Player.Drag(Portrait.Object, new(180, 0)));
        Look("turned");
        Do("show the picture alone", () => Portrait.ShowPictureAlone(true));
        Wait(0.4f);
        Look("picture");
        Do("draw it nearer", () => Player.Roll(default, 12));
        Look("nearer");
        Do("draw it nearer", () => Player.Roll(default, 12));
        Check("head and shoulders are left", () => Portrait.OnePicture.ZoomMode == TYPE_NORMAL);
        Look("near");
        Do("go back", () => Portrait.ShowPictureAlone(false));
        Do("show who does not fight", () => Portrait.SetCharacter(Read("fourleaf")));
        // A list with a single entry has no place worth telling, so the check below expects an
        // empty text instead of "1/1".
        Do("who is alone has no place", () => Portrait.SetCharaCount(5, [5]));
        SeePicture();
        Check("there is no figure", () => !Portrait.Character3DImage.Object.Active && Portrait.CharaCount.Text == "");
        Look("material");
        Do("show who has fallen", () =>
        {
            var fallen = Read("gantetsu");
            fallen.IsDead = true;
            Portrait.SetCharacter(fallen);
        });
        SeePicture();
        Look("fallen");
    }

    /// <summary>
    /// Waits for the sprite itself instead of a fixed time, so the look that follows does not
    /// depend on how long loading takes.
    /// </summary>
    void SeePicture() => Until("the picture has loaded", () => Portrait.OnePicture.Get<Image>()!.Sprite != null);

    static PartyStatus Read(string code)
    {
        var who = new PartyStatus();
        who.ReadBaseParameter((dg.creature.Index)MasterTables.Shared.Key<dg.creature.Index>(code), 1);
        return who;
    }
}
