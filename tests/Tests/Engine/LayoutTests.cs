/*
 * Tests how LayoutReader turns XML into scene objects, and how mistakes in layouts and themes are
 * reported. The static constructor must first prepare the layouts and register this assembly's
 * components, or names such as Panel would be unknown. Read then parses a text and fails the test
 * on any problem, unless the test passes its own receiver. Tests that change or measure objects
 * take a Copy of the result. The mistake tests expect exactly one problem with its message, line
 * and file.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class LayoutTests : EngineTest
{
    /// <summary>
    /// Has one member for each kind of value a layout can set: a component found by path, a list of
    /// objects, a number and a private field. Its methods are the targets of click and changed.
    /// </summary>
    public sealed class Panel : Component
    {
        public Label? Title { get; set; }
        public SceneObject[] Rows { get; set; } = [];
        public int Count { get; set; }
        /// <summary>
        /// The attribute lets the layout set this field although it is private.
        /// </summary>
        [Authored] float speed = 1;
        public float Speed => speed;
        public Action<string> Tell = _ => { };

        /// <summary>
        /// The text in brackets in the layout is converted to the type of the parameter, so
        /// Choose(7) arrives as the number 7.
        /// </summary>
        public void Choose(int row) => Tell($"row{row}");
        /// <summary>
        /// The toggle passes its new state, so the layout names the method without brackets.
        /// </summary>
        public void Change(bool on) => Tell($"on={on}");
        public void Close() => Tell("close");
    }

    /// <summary>A component that needs a picture in its layout. The hint is optional.</summary>
    public sealed class Card : Component
    {
        public Image Picture { get; set; } = null!;
        public Label? Hint { get; set; }
        /// <summary>
        /// Not nullable, like Picture, but the attribute exempts it. A Card without a picture is
        /// therefore reported for Picture alone.
        /// </summary>
        [NotAuthored] public Label Found { get; set; } = null!;
    }

    /// <summary>
    /// Adds nothing to TextInput. It exists so that a layout can ask for a derived type in place of
    /// the base.
    /// </summary>
    public sealed class OwnField : TextInput;

    static LayoutTests()
    {
        Layouts.Prepare();
        LayoutVocabulary.AddComponents(typeof(Panel).Assembly);
    }

    /// <summary>
    /// A test that expects no problems leaves out the receiver, and the first problem then fails it
    /// with its text.
    /// </summary>
    static SceneObject Read(string text, Action<LayoutProblem>? report = null) =>
        LayoutReader.Read(text, "Test", "Test.xml", report ?? (problem => Assert.Fail(problem.ToString())));

    [Fact]
    public void A_layout_becomes_what_it_says()
    {
        // The title and rows paths on the root name objects that are written further down, so
        // references have to be resolved after the children exist. In a use element, set changes
        // an object of the inner layout, while other elements are added to it. The last set gives
        // X a new click, which replaces Choose(8).
        var root = Read("""
            <layout size="400 300" component="Panel" title="Head/Title" rows="Rows/A, Rows/B" count="2" speed="0.5">
              <image name="Head" style="header" margin="10 20" anchor="top wide" height="60"><text name="Title">門</text></image>
              <column name="Rows"><button name="A" click="Choose(7)"/><toggle name="B" changed="Panel.Change"/></column>
              <use layout="system/Note" name="Card"><set name="Body/Title" text="新しい"/><text name="More" text="追加"/></use>
              <button name="X" click="Choose(8)"/><set name="X" click="Close"/>
            </layout>
            """).Copy();
        var panel = root.Get<Panel>()!;
        // The reports go through the copy's own panel, so the buttons of the copy must call that
        // one.
        panel.Tell = AddNote;
        Assert.Equal(("門", 2, 0.5f), (panel.Title?.Text, panel.Count, panel.Speed));
        Assert.Equal(["A", "B"], panel.Rows.Select(r => r.Name));
        // "top wide" stretches Head over the width of 400 less the side margins: 400 - 2 × 10 =
        // 380. The height stays as written.
        Assert.Equal(new Vector2(380, 60), root.Find("Head")!.Rect!.Size);
        Assert.Equal(("新しい", "追加"), (root.FindPath("Card/Body/Title")!.Get<Label>()!.Text, root.FindPath("Card/More")!.Get<Label>()!.Text));
        root.Find("A")!.Get<Button>()!.Click.Invoke();
        root.Find("B")!.Get<Toggle>()!.IsOn = true;
        root.Find("X")!.Get<Button>()!.Click.Invoke();
        // X reports just "close". If the later click were added to the first, "row8" would be here
        // too.
        Assert.Equal("row7 on=True close", TakeNotes());
    }

    [Fact]
    public void A_component_takes_the_place_of_the_one_it_derives_from()
    {
        var copy = Read("<layout><use name='Name' layout='system/InputField' component='OwnField'/></layout>").Find("Name")!;
        // Exactly one input may remain: the derived one, found by IsType because it demands the
        // exact type.
        var field = Assert.IsType<OwnField>(Assert.Single(copy.Components.OfType<TextInput>()));
        // The links that the inner layout set on the replaced component must pass to the new one.
        Assert.Same(copy.Find("Written")!.Get<Label>(), field.Label);
    }

    /// <summary>The attributes of a rectangle give the same result in any order.</summary>
    [Theory]
    [InlineData("anchor='fill' margin='10 20 30 40'", "360 240 10 40")]
    [InlineData("margin='10 20 30 40' anchor='fill'", "360 240 10 40")]
    [InlineData("margin='10 0 30 0' at='0 -24' height='50' anchor='top wide'", "360 50 10 226")]
    [InlineData("size='50' anchor='bottom right' at='-8 4'", "50 50 342 4")]
    [InlineData("width='100' anchor='tall left'", "100 300 0 0")]
    [InlineData("size='100 50'", "100 50 150 125")]
    public void A_rectangle_lies_where_its_attributes_put_it(string attributes, string expected)
    {
        // Margins go left, top, right, bottom. For "fill" this gives 400 - 10 - 30 = 360 by 300 -
        // 20 - 40 = 240. With "top wide", a height of 50 and an offset of -24, the lower edge lies
        // at 300 - 24 - 50 = 226. A single size counts for both directions, and without an anchor
        // the box is centred: (400 - 100) / 2 = 150.
        var root = Read($"<layout size='400 300'><image name='Box' {attributes}/></layout>").Copy();
        var box = root.Find("Box")!.Rect!;
        // The lower left corner of the box, measured from that of the layout. Min is relative to
        // the object's own position, so the position is added.
        var corner = new Vector2(box.Min.X, box.Min.Y) + new Vector2(root.Find("Box")!.Position.X, root.Find("Box")!.Position.Y) - root.Rect!.Min;
        Assert.Equal(expected, $"{box.Size.X:0} {box.Size.Y:0} {corner.X:0} {corner.Y:0}");
    }

    [Theory]
    [InlineData("<image", "Name cannot begin")]
    [InlineData("<picture/>", "There is no element <picture>")]
    [InlineData("<image sprit='Card'/>", "Nothing on \"image\" has a member \"sprit\"")]
    [InlineData("<image component='Panle'/>", "There is no component Panle")]
    [InlineData("<image><component type='Panle'/></image>", "There is no component Panle")]
    [InlineData("<image style='crad'/>", "The theme has no style \"crad\"")]
    [InlineData("<image color='#FF0000'/>", "Colours come from the theme")]
    [InlineData("<image color='pink'/>", "The theme has no colour \"pink\"")]
    [InlineData("<image sprite='NoSuch'/>", "There is no Sprite \"ui/NoSuch\"")]
    [InlineData("<text font='italic'/>", "The theme has no font \"italic\"")]
    [InlineData("<image anchor='upper'/>", "\"upper\" is none of left, right, top")]
    [InlineData("<image size='1 2 3'/>", "\"1 2 3\" should be 2 numbers")]
    [InlineData("<image height='tall'/>", "\"tall\" is not a number")]
    [InlineData("<image margin='1 2 3'/>", "should be 1 number for all edges, 2")]
    [InlineData("<image active='maybe'/>", "neither yes nor no")]
    [InlineData("<text align='middle'/>", "none of Left, Center, Right")]
    [InlineData("<node component='Panel' count='1.5'/>", "\"1.5\" is not a number of the right kind")]
    [InlineData("<node component='Panel' title='Head'/>", "There is no \"Head\" below \"node\"")]
    [InlineData("<node component='Panel' title='.'/>", "\".\" has no Label")]
    [InlineData("<node component='Panel' rows='A, B'/>", "There is no \"A\" below \"node\"")]
    [InlineData("<node component='Card'/>", "Card needs a Picture.")]
    [InlineData("<button click='Open'/>", "Nothing at or above \"button\" has a method Open")]
    [InlineData("<button component='Panel' click='Choose(first)'/>", "\"first\" is not a number")]
    [InlineData("<button component='Panel' click='Close(1)'/>", "Close takes no argument")]
    [InlineData("<use layout='system/NoSuch'/>", "There is no layout \"system/NoSuch\"")]
    [InlineData("<use layout='system/Note'><set name='Body/Titel' text='x'/></use>", "There is no \"Body/Titel\" below \"Note\"")]
    public void A_mistake_is_told_with_its_line(string mistake, string message)
    {
        var problems = new List<LayoutProblem>();
        Read($"<layout>\n  <text text='a'/>\n  {mistake}\n</layout>", problems.Add);
        // One mistake must give one problem, with no follow-up reports from the same element.
        var problem = Assert.Single(problems);
        Assert.Contains(message, problem.Message);
        Assert.InRange(problem.Line, 3, 4);
        Assert.Equal("Test.xml", problem.File);
    }

    /// <summary>
    /// The receiver ignores the problem here, to see what remains in the layout. An element without
    /// a name is called after its tag, which is why Find("image") works.
    /// </summary>
    [Fact]
    public void A_missing_picture_shows_a_placeholder() =>
        Assert.Same(Sprite.Missing, Read("<layout><image sprite='NoSuch'/></layout>", _ => { }).Find("image")!.Get<Image>()!.Sprite);

    [Theory]
    [InlineData("<color name='x' value='red'/>", "\"x\" is no colour")]
    [InlineData("<style name='x' like='y'/>", "There is no style \"y\" before this one")]
    [InlineData("<colour name='x'/>", "A theme holds color, font and style, not colour")]
    public void A_mistake_in_the_theme_is_told_with_its_line(string mistake, string message)
    {
        var problems = new List<LayoutProblem>();
        Theme.Read($"<theme>\n{mistake}\n</theme>", "theme.xml", problems.Add);
        var problem = Assert.Single(problems);
        Assert.Equal(2, problem.Line);
        Assert.Contains(message, problem.Message);
    }
}
