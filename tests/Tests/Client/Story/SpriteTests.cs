/*
 * Checks the pictures of a story from the bottom up: a single picture that moves and changes its
 * colour, the characters who are lit or dimmed as the speaker changes, and the bundles from which
 * pictures are loaded. Most checks count frames, at 60 to the second, so the numbers of frames
 * depend on the times given to the movements. Characters are registered with the script manager by
 * symbol, and bundles are counted by the resource cache.
 */
using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests the pictures of stories in the running game.</summary>
public sealed class SpriteTests : GameTest
{
    const string Template = "DramaCharaImage";

    public SpriteTests() => EnterGame();

    static ScenarioScriptManager Manager => ScenarioScriptManager.Instance;
    static SpriteObject New() => SpriteObject.Create(Template, "picture");

    [Fact]
    public void A_picture_moves_grows_and_changes_its_light()
    {
        var picture = New();
        // With a time of 0 the picture is there at once, and no movement is left to wait for.
        picture.MoveToPosition(new(10, 20), 0, SpriteObject.CurveType.LINEAR);
        Assert.False(picture.IsMovePosition());
        picture.MoveToPosition(new(100, 200), 0.1f, SpriteObject.CurveType.OUT_BACK);
        picture.MoveToScale(new(2, 3), 0.2f, SpriteObject.CurveType.IN);
        var moved = picture.WaitMovePosition();
        // After seven frames the movement of 0.1 seconds (6 frames) is over, but the scaling of
        // 0.2 seconds (12 frames) is not. The eight frames further down bring it to its end.
        Frames(7);
        Assert.True(moved.IsDone && picture.GetPosition() == new Vector2(100, 200) && picture.IsMoveScale());

        picture.MoveToColor(new(1, 0.8f, 0.6f), 0);
        picture.SetBrightness(0.5f);
        Frames();
        // The brightness is multiplied with the colour: (1, 0.8, 0.6) * 0.5 = (0.5, 0.4, 0.3).
        Assert.Equal(new Color(0.5f, 0.4f, 0.3f), picture.GetColor());
        Frames(7);
        Assert.Equal(new Vector3(2, 3, 1), picture.TransformObject.Scale);
        SpriteObject.Destroy(picture);
        // The object is looked at only after another frame, since destroying need not take effect
        // at once.
        Frames();
        Assert.False(picture.GetSceneObject().IsAlive);
    }

    [Fact]
    public void Somebody_who_appears_rises_out_of_nothing()
    {
        var picture = New();
        picture.AppearToPosition(new(100, 200), 1, SpriteObject.CurveType.LINEAR, CharaAppearType.FALL_DOWN, WindowAppearType.RISE_UP);
        // The picture begins transparent and 60 below its place: 200 - 60 = 140. Nine frames must
        // be enough to bring it up, whatever the time of 1 might suggest.
        Assert.True(picture.GetPosition() == new Vector2(100, 140) && picture.GetColor().A == 0);
        Frames(9);
        Assert.True(picture.GetPosition() == new Vector2(100, 200) && picture.GetColor().A == 1);
        picture.SelfDestroy();
        Frames(2);
        Assert.False(picture.GetSceneObject().IsAlive);
    }

    [Fact]
    public void Who_speaks_stands_in_the_light()
    {
        var a = Join("A");
        var b = Join("B");
        var mute = Join("C", listens: false);
        Manager.SetActiveTalker("A");
        Frames(20);
        // The listener B is dimmed to half, but C does not take part and keeps its full light. The
        // change takes 0.2 seconds, or 12 frames, so 20 are enough.
        Assert.Equal([1, 0.5f, 1], [a.GetBrightness(), b.GetBrightness(), mute.GetBrightness()]);
        Manager.SetActiveTalker("B");
        Frames(20);
        Assert.Equal([0.5f, 1], [a.GetBrightness(), b.GetBrightness()]);
        // A is still dimmed because B speaks. A movement must bring the full light back within one
        // frame, without A becoming the speaker.
        a.MoveToPosition(new(50, 0), 1, SpriteObject.CurveType.LINEAR);
        Frames();
        Assert.Equal(1, a.GetBrightness());

        Manager.SetProductionDramaCharacterVisible("A", false);
        Assert.True(!a.IsVisible() && b.IsVisible());
        // A symbol can be taken only once, even by the character who already has it.
        Assert.Throws<ArgumentException>(() => Manager.RegisterProductionDramaCharacter("A", a));
        Manager.AllUnregisterProductionDramaCharacter();
        Assert.Null(Manager.FindProductionDramaCharacter("A"));

        // All three are pictures of the same actor. Only the symbol tells them apart.
        static DramaCharacter Join(string symbol, bool listens = true)
        {
            var character = DramaCharacter.Create("AKARI", DramaCharacter.Mode.NORMAL)!;
            character.SetTalkerBrightnessMode(listens, 0.2f);
            Manager.RegisterProductionDramaCharacter(symbol, character);
            return character;
        }
    }

    /// <summary>
    /// The group given here decides which bundles DestroyGroupBundle lets go.
    /// </summary>
    sealed class Taker : ISpriteResourceBundle
    {
        public int Loaded { get; private set; }
        public void OnLoadedAfter(ResourceCache.Resource resource, string bundleName) => Loaded++;
        public SpriteResourceManager.GroupId GetGroupId() => SpriteResourceManager.GroupId.DRAMA;
    }

    [Fact]
    public void Everybody_gets_their_pictures_and_the_end_of_a_story_lets_them_go()
    {
        var pictures = SpriteResourceManager.Instance;
        var taker = new Taker();
        // Loading the same bundle twice counts twice, so RefCount becomes 2. The missing bundle
        // must give one error and must not keep the manager busy for ever.
        foreach (string bundle in (string[])["st_akari", "st_akari", "nowhere"]) pictures.LoadBundle(bundle, taker);
        FramesUntil(() => !pictures.IsBusyLoadBundle());
        Assert.Contains("nowhere", Assert.Single(TakeErrors()));
        Assert.Equal(2, ResourceCache.GetBundle("st_akari").RefCount);
        // Must give back both counts at once; with only one given back, the bundle would still
        // exist.
        pictures.DestroyGroupBundle(SpriteResourceManager.GroupId.DRAMA);
        Assert.False(ResourceCache.IsExistBundle("st_akari"));

        pictures.LoadBundle("st_akari", taker);
        // Here the group is let go while its bundle may still be loading. The loading runs to its
        // end, but nothing may hold the bundle then, so the count is 0.
        pictures.DestroyGroupBundle(SpriteResourceManager.GroupId.DRAMA);
        FramesUntil(() => !pictures.IsBusyLoadBundle());
        Assert.Equal(0, ResourceCache.GetBundle("st_akari").RefCount);
        Assert.Same(pictures.LoadFaceSprite("UI_Face_akari"), pictures.LoadWindowSprite("UI_Face_akari"));
    }
}
