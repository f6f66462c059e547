/*
 * Builds character models as a dungeon does and checks what can be seen of them in the scene:
 * color in the dark, the circle below them, status signs and turn marks. Changes are made on the
 * CharacterModel, then Frames lets the engine run, and the result is read from the scene objects.
 * The constructor enters the game first, and Create finds a character by the checksum of its name.
 */
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet;
using Quorlane.Client.lunet.graphics;
using Quorlane.Engine;
using Quorlane.GameCore;
using Spot = Quorlane.Client.lunet.graphics.NormalModel.SpotDependentType;

namespace Quorlane.Tests;

/// <summary>How the client shows somebody in a dungeon.</summary>
public sealed class CharacterModelTests : GameTest
{
    public CharacterModelTests() => EnterGame();

    static CharacterModel Create(string who, int id = 1) =>
        CharacterModel.CreateFromNative(id, 0, Crc32.Of(who), NormalModel.MarkerType.CIRCLE, CharacterModel.BuildMode.DUNGEON);

    /// <summary>
    /// Reads the fourth component of "_Visible" from the model's first mesh. A mesh without that
    /// override counts as full strength, 1.
    /// </summary>
    static float Strength(CharacterModel model) => model.Root.GetBelow<MeshRenderer>().First().Overrides?.Get<System.Numerics.Vector4?>("_Visible")?.W ?? 1;

    /// <summary>Far from a light that reaches three cells.</summary>
    [Theory]
    [InlineData("minato", 0, null, true, 1)]
    [InlineData("minato", 9, null, true, 0.25f)]
    [InlineData("minato", 9, Spot.NONE, true, 1)]
    [InlineData("slime", 0, null, true, 1)]
    [InlineData("slime", 9, null, false, 0.25f)]
    [InlineData("slime", 9, Spot.COLOR, true, 0.25f)]
    public void The_dark_takes_color_from_friends_and_hides_monsters(string who, float x, Spot? dependent, bool isSeen, float strength)
    {
        // The light stands at the origin, so x = 0 is lit and x = 9 is dark. A null dependent
        // leaves the model with its own behavior: minato fades to 0.25 but stays active, while
        // slime is switched off. With COLOR, slime only fades too.
        SpotView.Instance.SetVisible(true);
        SpotView.Instance.SetSpotType((int)SpotView.Type.ROAD);
        SpotView.Instance.SetTargetPosition(0, 0, 0);
        var model = Create(who);
        if (dependent is { } type) model.SetSpotDependent(type);
        model.SetSpotJudgePosition(new(x, 0, 0));
        Frames();
        Assert.Equal((isSeen, !isSeen, strength), (model.Root.Active, model.IsSpotVisibleOff, Strength(model)));
        // Back in the light, each case has to return to full strength, whatever the dark did to
        // it.
        model.SetSpotJudgePosition(default);
        Frames();
        Assert.Equal((true, false, 1), (model.Root.Active, model.IsSpotVisibleOff, Strength(model)));
    }

    [Fact]
    public void A_circle_lies_below_whoever_is_seen()
    {
        var model = Create("minato");
        model.SetPosition(2, 1, 3);
        model.ChangeMarker(3, 2, 1);
        // Changing the marker a second time must not leave two circles behind, which Assert.Single
        // below would notice.
        model.ChangeMarker(1, 2, 1);
        Frames();
        var circle = Assert.Single(SceneObjectManager.Instance.Root.Children, child => child.Name.EndsWith("CircleShadow"));
        // The circle takes x and z from the model but lies at height 0, although the model stands
        // at 1. It is inactive until SetMarkerVisible asks for it.
        Assert.Equal(("PlayerCircleShadow", new(2, 0, 3), new(2), false), (circle.Name, circle.Position, circle.Scale, circle.Active));
        foreach (var (wants, isSeen) in new[] { (true, true), (true, false), (false, true) })
        {
            model.SetMarkerVisible(wants);
            model.SetVisible(isSeen, false);
            Frames();
            Assert.Equal(wants && isSeen, circle.Active);
        }
        // The circle hangs below the scene's root and not below the model, so its end together
        // with the model needs a check of its own.
        Frame.Destroy(model);
        Frames();
        Assert.False(circle.IsAlive);
    }

    static string Signs(CharacterModel model) => string.Join(' ', model.Root.GetBelow<ParticleEmitter>().Where(sign => sign.Object.ActiveInTree)
        .Select(sign => sign.Sprite?.Name));

    [Fact]
    public void Signs_of_statuses_take_turns()
    {
        var model = Create("minato");
        // "fuse" is added twice but gets one place in the cycle. The sign added last shows first,
        // then the others follow: fuse, sleep, poison, fuse. Without fuse comes poison, then sleep
        // alone. Hidden signs add an empty text, hence the space at the end of the expected
        // string.
        foreach (string status in new[] { "sleep", "poison", "fuse", "fuse" }) model.AddManpu(Crc32.Of(status));
        Say(Signs(model));
        for (int i = 0; i < 3; i++) Turn();
        model.RemoveManpu(Crc32.Of("fuse"));
        model.RemoveManpu(Crc32.Of("fuse"));
        Turn();
        model.RemoveManpu(Crc32.Of("poison"));
        Turn();
        model.SetManpuVisible(false);
        Turn();
        Assert.Equal("fuse sleep poison fuse poison sleep ", Said());

        void Turn()
        {
            // Runs about 2.05 seconds of game time, which has to be long enough for exactly one
            // change of sign.
            Frames((int)(2.05f / FrameTime));
            Say(Signs(model));
        }
    }

    [Theory]
    [InlineData(0x10, true, "")]
    [InlineData(0x01, false, "TurnPrep")]
    [InlineData(0x02, true, "PartyTurnDouble")]
    [InlineData(0x12, false, "TurnAction")]
    public void Marks_on_the_ground_warn_of_turns(int state, bool isParty, string mark)
    {
        var model = Create("minato");
        model.SetMarkerVisible(true);
        // Sets another state first, so that the tested one has to replace an existing mark. For
        // 0x10 that mark has to disappear.
        model.SetTurnMarkerFromNativeState(0x01, true);
        model.SetTurnMarkerFromNativeState(state, isParty);
        Frames();
        var seen = SceneObjectManager.Instance.Root.Children.Where(child => child.Active && child != model.Root);
        Assert.Equal(mark, string.Join(' ', seen.Select(child => child.Name)));
    }
}
