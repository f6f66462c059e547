/*
 * Checks the values that scripts hand to the game, and the tables of actors and places behind the
 * scenes. The values are tested in a Lua machine of their own, without entering the game or
 * running a frame; the tables are compared with the pictures that really exist.
 */
using System.Numerics;
using Quorlane.Client.Script;
using Quorlane.Client.Script.Values;
using Quorlane.Client.Story;
using Quorlane.Engine;
using Curve = Quorlane.Client.Script.Values.Curve;

namespace Quorlane.Tests;

public sealed class ScriptValueTests : GameDataTest
{
    /// <summary>
    /// Script time counts 30 frames to the second and cuts off the rest: 0.99 * 30 = 29.7 becomes
    /// 29. A scale with one number fills all three axes, but with two numbers Z stays 1. Volumes
    /// are kept between 0 and 1.
    /// </summary>
    [Theory]
    [InlineData("TimeSec(0.5):GetFrame()", 15.0)]
    [InlineData("TimeSec(0.99):GetFrame()", 29.0)]
    [InlineData("TimeSec(-0.5):GetFrame()", -15.0)]
    [InlineData("Scale(2):GetXYZ().Z", 2.0)]
    [InlineData("Scale(2, 3):GetXYZ().Z", 1.0)]
    [InlineData("Volume(1.5):GetRate()", 1.0)]
    [InlineData("Volume(-1):GetRate()", 0.0)]
    [InlineData("Vector2(3, 4).Y", 4.0)]
    [InlineData("Color(0.5, 0, 0, 1).R", 0.5)]
    [InlineData("SymActor('HERO'):GetName()", "アオキ ミナト")]
    [InlineData("SymActor('KUROE'):GetName()", "クロエ")]
    [InlineData("(function() local word = SymWord('a') word.word_ = 'b' return word:Get() end)()", "b")]
    public void Scripts_say_what_they_mean(string words, object meaning)
    {
        // The loader ignores the name it gets, so any name given to Run brings this text. Numbers
        // come back as double, hence 15.0 above.
        var lua = new LuaMachine(_ => System.Text.Encoding.UTF8.GetBytes($"function told() return {words} end"));
        lua.Offer(ScriptInterface.Types);
        lua.Run("words");
        Assert.Equal(meaning, lua.Call("told"));
    }

    /// <summary>
    /// The curve of a script is turned into one of SpriteObject first, and then into an ease, so a
    /// mistake in either step shows here.
    /// </summary>
    [Theory]
    [InlineData(CurveType.NONE, Ease.Linear)]
    [InlineData(CurveType.ACCEL_HIGH, Ease.InQuad)]
    [InlineData(CurveType.DECEL_LOW, Ease.OutSine)]
    [InlineData(CurveType.OUT_BACK, Ease.OutBack)]
    [InlineData(CurveType.IN_OUT_EXPO, Ease.InOutExpo)]
    public void Movements_follow_their_curves(CurveType curve, Ease ease) =>
        Assert.Equal(ease, SpriteObject.ConvertEaseCurve(new Curve(1, curve).GetSpriteObjectCurveType()));

    [Fact]
    public void Everybody_in_scenes_has_pictures()
    {
        // Actors without a character file are left out, as they have no picture to look for.
        foreach (var actor in ScenarioActorDatabase.Instance.DicParameter.Values.Where(actor => actor.dramaCharacterFile != ""))
        {
            // A bundle and the sprite in it share one name, so the path repeats it.
            foreach (string name in (string[])[actor.dramaCharacterFile, actor.dramaEyeFile])
                Assert.True(Bundles.Find<Sprite>($"{name}/{name}") != null, $"{actor.dummyName} has no {name}.");
            Assert.True(new SpriteResourceManager().LoadFaceSprite(actor.dramaIconFile) != null, $"{actor.dummyName} has no face.");
        }
        foreach (var place in ScenarioBgDatabase.Instance.DicParameter.Values)
            Assert.True(Bundles.Find<Sprite>($"{place.file}/{place.file}") != null, $"There is no {place.file}.");
        Assert.Null(ScenarioActorDatabase.Instance.Find("NOBODY"));
    }
}
