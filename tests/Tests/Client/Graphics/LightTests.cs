/*
 * Checks two ways in which colour is applied: the main directional light, which an alarm changes
 * for a while, and the tint that gives each corner of a quad its own colour. The light belongs to
 * a singleton, so its test deletes and creates that instance before it sets a colour.
 */
using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public sealed class LightTests : EngineTest
{
    static readonly Color day = new(0.6f, 0.5f, 0.4f);

    [Fact]
    public void An_alarm_turns_the_light_red_for_a_while()
    {
        GlobalDirectionalLight.DeleteInstance(destroy: true);
        GlobalDirectionalLight.CreateInstance(true);
        var lights = GlobalDirectionalLight.Instance;
        var sun = GlobalDirectionalLight.Instance.MainDirectionalLight;
        lights.SetLight(Vector3.Zero, day);
        Assert.Equal((day, false), (sun.GetColor(), sun.IsMoveColor));
        lights.Alarm();
        Frames(3, 0.1f);
        Assert.True(sun.GetColor().G < 0.3f);
        // Thirty frames of 0.1 make three seconds, enough for the alarm to end and the colour to
        // stop moving.
        Frames(30, 0.1f);
        Assert.Equal((day, false), (sun.GetColor(), sun.IsMoveColor));
        // If the party leaves the floor during an alarm, the light must stay off.
        lights.Alarm();
        Frames(1, 0.1f);
        lights.TurnOff();
        Frames(30, 0.1f);
        Assert.Equal(Color.Black, sun.GetColor());
    }

    [Fact]
    public void Corners_of_an_image_have_colours_of_their_own()
    {
        var tint = new QuadrangleColorArrange { m_colorLeftTop = new(1, 0, 0), m_colorRightBottom = new(1, 1, 1, 0.5f) };
        var mesh = new UiMesh();
        mesh.AddQuad(Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.One, 0xFFFFFFFF);
        tint.ModifyMesh(mesh);
        // Red is the lowest byte and opacity the highest. Colours are multiplied by their opacity,
        // so white at 0.5 becomes 0x80 in all four bytes. Corners without a colour stay white.
        Assert.Equal([0xFF0000FF, 0xFFFFFFFF, 0x80808080, 0xFFFFFFFF], mesh.Vertices.ToArray().Select(vertex => vertex.Color));
    }
}
