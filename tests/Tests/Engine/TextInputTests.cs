using Quorlane.Client.Features.Accounts;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests a text field. The test itself is the input device, and types the text.</summary>
public sealed class TextInputTests : EngineTest, IInputDevice
{
    readonly Queue<char> keys = new();
    readonly TextInput field;

    public TextInputTests()
    {
        Input.Device = this;
        var canvas = new SceneObject("Canvas");
        canvas.Add<Canvas>();
        var label = new SceneObject("Label", canvas).Add<Label>();
        field = (TextInput)new SceneObject("Field", canvas).Add(new TextInput { Label = label });
    }

    void IInputDevice.Read(InputFrame frame)
    {
        if (keys.TryDequeue(out char key)) frame.Strokes.Enqueue(key == '<' ? EditKey.Left : $"{key}");
    }

    [Fact]
    public void Nothing_ends_with_half_an_emoji()
    {
        field.CharacterLimit = 10;
        field.Text = "あいうえおかきくけ😀";
        field.Focus();
        keys.Enqueue('こ');
        Frames(2);
        Assert.Equal("あいうえおかきくけこ", field.Text);
    }

    [Fact]
    public void A_full_field_keeps_its_end()
    {
        field.CharacterLimit = 8;
        field.Text = "ABCDEFG";
        field.Focus();
        foreach (char key in "<<<xyz") keys.Enqueue(key);
        Frames(7);
        Assert.Equal("ABCDxEFG", field.Text);
    }

    /// <summary>A handler changes the line breaks while the player types. The typed letters must still appear in the right order.</summary>
    /// <param name="typed">The keys that are pressed. "&lt;" stands for the left arrow key.</param>
    [Theory]
    [InlineData(24, "xy", 24, "x\ny")]
    [InlineData(25, "<<<xy", 22, "xyあ\nああ")]
    [InlineData(75, "<<<xy", 74, "xyあ")]
    public void What_is_typed_keeps_its_order_when_the_lines_are_broken_anew(int before, string typed, int unchanged, string after)
    {
        field.Changed.Add<string>(text => field.Text = ProfileLines.Fit(text));
        field.Text = new('あ', before);
        field.Focus();
        foreach (char key in typed) keys.Enqueue(key);
        Frames(typed.Length + 1);
        Assert.Equal(after, field.Text[unchanged..]);
    }
}
