/*
 * Checks how far places are darkened outside the sight of the party. The constructor creates
 * SpotView anew, shows it and sets three pixels; a test then chooses a spot type and asks for the
 * dark rate. The caller keeps `rate` and `before` between calls, and the returned flag tells
 * whether the rate has changed.
 */
using System.Numerics;
using Quorlane.Client.Graphics;
using Type = Quorlane.Client.Graphics.SpotView.Type;

namespace Quorlane.Tests;

public sealed class SpotViewTests : EngineTest
{
    static SpotView Spot => SpotView.Instance;

    public SpotViewTests()
    {
        SpotView.DeleteInstance(destroy: true);
        SpotView.CreateInstance(true);
        Spot.SetVisible(true);
        Spot.Clear();
        Spot.SetPixel(2, 5, 0);
        Spot.SetPixel(3, 5, 2);
        Spot.SetPixel(70, 3, 0);
    }

    /// <summary>Checks how dark a place is. In rooms, `x` and `z` are a place in the world. In passages, they are the distance from the party.</summary>
    [Theory]
    [InlineData(Type.ROOM, -3.2f, 5.9f, 0, 0)]
    [InlineData(Type.ROOM, -4, 6, 0, 0.5f)]
    [InlineData(Type.ROOM, -9, 9, 0, 1)]
    [InlineData(Type.ROOM, 5, 5, 0, 0)]
    [InlineData(Type.ROAD, 1, 0, 0, 0.2f)]
    [InlineData(Type.ROAD, 3, 0, 0, 1)]
    [InlineData(Type.ROAD, 3, 0, 2, 0.5555f)]
    [InlineData(Type.ROAD_X2, 2, 0, 0, 0)]
    [InlineData(Type.ROAD_X2, 4.1f, 0, 0, 1)]
    [InlineData(Type.NONE, 50, 50, 0, 0)]
    public void It_is_dark_where_the_party_does_not_look(Type type, float x, float z, float length, float expected)
    {
        Spot.SetSpotType((int)type);
        float rate = 0, before = 0;
        bool isChanged = SpotView.Utility_UpdateCalcMaterialSpotColor(new Vector3(x, 0, z), length, true, ref rate, ref before);
        // If the rate is within 0.002 of the expected value, the expected value itself is
        // compared, so the tuples can be equal. Otherwise the true rate appears in the failure
        // message.
        Assert.Equal((expected, expected != 0), (MathF.Round(rate, 3) is var round && MathF.Abs(round - expected) < 0.002f ? expected : rate, isChanged));
        Assert.False(SpotView.Utility_UpdateCalcMaterialSpotColor(new Vector3(x, 0, z), length, true, ref rate, ref before));
        Spot.SetVisible(false);
        // Hiding the spot brings the rate back to 0, which is a change only if it was not 0
        // already.
        Assert.Equal(expected != 0, SpotView.Utility_UpdateCalcMaterialSpotColor(new Vector3(x, 0, z), length, true, ref rate, ref before));
        Assert.Equal(0, rate);
    }
}
