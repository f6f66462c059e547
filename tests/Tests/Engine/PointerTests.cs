/*
 * Checks which component gets a touch, when a press becomes a click or a drag, and how a scroll
 * view moves under fingers, wheel and momentum. The test registers itself as the input device:
 * Touch changes the held fingers and runs a frame for each step, and the engine fetches them
 * through Read. Places are in canvas units around the middle, where Box puts its squares, so a
 * button of size 100 covers heights from -50 to 50. Targets write their events to the notes, which
 * the tests compare with the expected order.
 */
using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

/// <summary>Tests touches on buttons in a scroll view. The test itself is the input device.</summary>
public class PointerTests : EngineTest, IInputDevice
{
    /// <summary>A component that reports the pointer events that it receives.</summary>
    sealed class Target(string name, Action<string> tell) : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public void OnPointerDown(PointerEvent e) => tell($"{name}-down");
        public void OnPointerUp(PointerEvent e) => tell($"{name}-up");
        public void OnPointerClick(PointerEvent e) => tell($"{name}-click");
    }

    sealed class DragTarget(string name, Action<string> tell) : Component, IDragBegin, IDrag, IDragEnd
    {
        public void OnDragBegin(PointerEvent e) => tell($"{name}-begin");
        public void OnDrag(PointerEvent e) => tell($"{name}-by{e.Delta.Y:0}");
        public void OnDragEnd(PointerEvent e) => tell($"{name}-end");
    }

    /// <summary>
    /// Makes room by switching itself off, so the touch that asked it to give way can reach what
    /// lies below.
    /// </summary>
    sealed class Curtain : Component, IGivesWay
    {
        public void GiveWay() => Object.Active = false;
    }

    /// <summary>
    /// Fingers that are down, with their places on the canvas. An entry stays until Touch lifts the
    /// finger, so it is reported again in each frame.
    /// </summary>
    readonly Dictionary<int, Vector2> held = [];
    readonly SceneObject canvas;
    float wheel;

    public PointerTests()
    {
        Input.Device = this;
        canvas = new("Canvas");
        canvas.Add<Canvas>();
    }

    void IInputDevice.Read(InputFrame frame)
    {
        foreach (var (finger, at) in held) frame.Held[finger] = Screen.FromCanvas(at);
        // Without finger 0 the pointer rests at the canvas middle, which lets the wheel reach the
        // view there.
        frame.Pointer = Screen.FromCanvas(held.GetValueOrDefault(0));
        frame.Wheel = wheel;
    }

    /// <summary>Creates a square picture in the middle of the canvas, or in the middle of its parent.</summary>
    SceneObject Box(string name, float size, SceneObject? parent = null)
    {
        var box = new SceneObject(name, parent ?? canvas);
        box.Add<Image>().Rect.Size = new(size);
        return box;
    }

    /// <summary>
    /// Moves fingers as a text describes, with one step per frame. "0:5 1:80 0" puts finger 0 at height 5, then finger 1 at height 80, and then lifts
    /// finger 0.
    /// </summary>
    void Touch(string script)
    {
        foreach (string step in script.Split(' '))
        {
            // The finger is a single digit and the height starts after the colon, so "1:80" gives
            // finger 1 and 80. A step of one character has no height and means a lift.
            int finger = step[0] - '0';
            if (step.Length > 1) held[finger] = new(0, float.Parse(step[2..]));
            else held.Remove(finger);
            Frames();
        }
    }

    /// <summary>
    /// A finger may move a little and still click, even if it slips off the button: 45 to 54 is a
    /// move of 9. A move of 20 starts a drag, and the button gets its up without a click before the
    /// list begins. In the last row, finger 1 moves only 10 on the list, which starts no drag.
    /// </summary>
    [Theory]
    [InlineData("tapped", "0:0 0", "button-down button-up button-click")]
    [InlineData("held without moving far", "0:0 0:8 0:0 0", "button-down button-up button-click")]
    [InlineData("left by a finger that only slips", "0:45 0:54 0", "button-down button-up button-click")]
    [InlineData("dragged: the list takes over", "0:0 0:20 0:30 0", "button-down button-up list-begin list-by20 list-by10 list-end")]
    [InlineData("beside the button", "0:80 0", "")]
    [InlineData("two fingers", "0:0 1:80 1:90 0 1", "button-down button-up button-click")]
    public void A_button_in_a_list_is(string how, string script, string expected)
    {
        var list = Box("list", 300);
        list.Add(new DragTarget("list", AddNote));
        Box("button", 100, list).Add(new Target("button", AddNote));
        Touch(script);
        Assert.Equal((how, expected), (how, TakeNotes()));
    }

    [Fact]
    public void A_press_that_leaves_a_button_does_not_click_it()
    {
        Box("button", 100).Add(new Target("button", AddNote));
        // There is nothing to drag here, so only the place of the lift forbids the click: 80 is
        // outside the button, which ends at 50.
        Touch("0:0 0:80 0");
        Assert.Equal("button-down button-up", TakeNotes());
        // A press belongs to what lay under it when it began, so sliding onto the button later
        // gives it no events.
        Touch("0:80 0:0 0");
        Assert.Equal("", TakeNotes());
    }

    /// <summary>
    /// The cover is made after the button and so lies on top of it; each row changes one thing
    /// about that. The round cover reaches from -10 to 190 on both axes, so its square contains the
    /// touch at 0, but its centre is about 127 away and its radius is only 100.
    /// </summary>
    public static TheoryData<string, Action<SceneObject, SceneObject>, string> Covers => new()
    {
        { "a cover above takes the touch", (_, _) => { }, "" },
        { "a cover that takes no touches lets it through", (_, cover) => cover.Get<Image>()!.HitTarget = false, "tap" },
        { "so does a group that takes none", (_, cover) => cover.Add<AlphaGroup>().TakesHits = false, "tap" },
        { "so does a text", (_, cover) => { new SceneObject("text", cover.Parent).Add<Label>().Rect.Size = new(200); cover.Active = false; }, "tap" },
        { "a round cover has no corners", (_, cover) => { cover.Get<Image>()!.IsRound = true; cover.Position = new(90, 90, 0); }, "tap" },
        { "an inactive cover is not there", (_, cover) => cover.Active = false, "tap" },
        { "a destroyed cover is not there", (_, cover) => cover.Destroy(), "tap" },
        { "a cover that gives way lets it through", (_, cover) => cover.Add(new Curtain()), "tap" },
        { "a flattened cover is not there", (_, cover) => cover.Scale = new(0, 1, 1), "tap" },
        { "what is moved to the front is on top", (button, _) => button.MoveToFront(), "tap" },
        { "a canvas of higher order is on top", (button, _) => button.Add<Canvas>().Order = 2000, "tap" },
        { "what a clip cuts off is not there", (_, cover) =>
            {
                var frame = new SceneObject("frame", cover.Parent);
                frame.Add<ClipMask>();
                frame.Rect!.Size = new(10);
                frame.Position = new(0, 300, 0);
                // The new parent keeps the cover's world place, so it still lies over the button.
                // Only the clip, which shows heights from 295 to 305, takes it away from the
                // touch.
                cover.SetParent(frame);
            }, "tap" },
    };

    [Theory, MemberData(nameof(Covers))]
    public void The_top_graphic_is_touched(string rule, Action<SceneObject, SceneObject> arrange, string expected)
    {
        var button = Box("button", 100);
        button.Add<Button>().Click.Add(() => AddNote("tap"));
        arrange(button, Box("cover", 200));
        Touch("0:0 0");
        Assert.Equal((rule, expected), (rule, TakeNotes()));
    }

    [Fact]
    public void Switching_input_off_lets_go_of_everything_without_a_click()
    {
        var list = Box("list", 300);
        list.Add(new DragTarget("list", AddNote));
        Box("button", 100, list).Add(new Target("button", AddNote));
        // Finger 1 starts at 100, on the list but beside the button, so one finger presses while
        // the other drags.
        Touch("0:0 1:100 1:140");
        Pointers.Enabled = false;
        // The ends must come from the assignment itself, since no frame has run. The button gets
        // its up but no click.
        Assert.Equal("button-down list-begin list-by40 button-up list-end", TakeNotes());
        // Finger 1 stays down through the switch back on. Moving and lifting it afterwards must do
        // nothing, because only a new press starts a touch.
        Touch("1:180 0 0:0 0");
        Pointers.Enabled = true;
        Touch("1:190 1");
        Assert.Equal("", TakeNotes());
        Touch("0:0 0");
        Assert.Equal("button-down button-up button-click", TakeNotes());
    }

    [Fact]
    public void Who_is_let_go_of_may_switch_input_off_again()
    {
        // Lifting finger 0 ends its drag, and the handler switches input off, which ends the drag
        // of finger 1 and calls the handler again from within. Each drag must still end exactly
        // once.
        Box("list", 300).Add(new DragTarget("list", what => { AddNote(what); if (what == "list-end") Pointers.Enabled = false; }));
        Touch("0:0 0:40 1:0 1:40 0");
        Assert.Equal("list-begin list-by40 list-begin list-by40 list-end list-end", TakeNotes());
    }

    [Fact]
    public void A_handler_that_switches_input_off_gets_no_more_of_the_same_touch()
    {
        var button = Box("button", 100);
        // The click would follow the up for the same lift, so the switch inside the up handler
        // must be noticed between the two.
        button.Add(new Target("button", what => { AddNote(what); if (what == "button-up") Pointers.Enabled = false; }));
        Touch("0:0 0");
        Assert.Equal("button-down button-up", TakeNotes());
    }

    /// <summary>Creates a list of the given length, scrolled to its top.</summary>
    (ScrollView, UiRect Content) List(float length)
    {
        var view = Box("view", 400);
        var content = Box("content", 400, view);
        var rect = content.Rect!;
        // With pivot and anchor at the top, AnchoredPosition.Y is the distance scrolled: 0 at the
        // top and the length minus 400 at the end.
        rect.Pivot = new(0.5f, 1);
        rect.AnchorTo(new(0.5f, 1));
        rect.Size = new(400, length);
        var scroll = view.Add<ScrollView>();
        scroll.Content = content;
        Frames();
        return (scroll, rect);
    }

    /// <summary>
    /// While a list scrolls fast, a touch only stops it, because players cannot aim at moving rows. When the list has almost stopped, a touch is a
    /// tap on a row.
    /// </summary>
    [Theory]
    [InlineData(1000, 0.2f, "")]
    [InlineData(1000, 0.9f, "tap")]
    [InlineData(3000, 1.5f, "tap")]
    public void A_touch_on_a_rolling_list_only_stops_it(float speed, float after, string expected)
    {
        // The content is long enough that even 3000 per second for 1.5 seconds, 4500 at most,
        // stays away from its end, so no spring disturbs the result.
        var (scroll, content) = List(10000);
        scroll.Content.Add<Button>().Click.Add(() => AddNote("tap"));
        scroll.Velocity = new(0, speed);
        Frames((int)(after * 60));
        float rolled = content.AnchoredPosition.Y;
        Touch("0:0 0");
        Frames(60);
        // The position must be exactly the one before the touch, also when the touch was a tap: no
        // momentum is left after it.
        Assert.Equal((expected, rolled), (TakeNotes(), content.AnchoredPosition.Y));
    }

    [Fact]
    public void A_list_follows_the_finger_and_springs_back_at_its_ends()
    {
        var (scroll, content) = List(1000);
        var view = scroll.Object;
        Assert.Equal(1, scroll.NormalizedPosition.Y, 0.001f);

        scroll.NormalizedPosition = new(0, 0.5f);
        // A length of 1000 in a view of 400 leaves 600 to scroll, and half of that is 300.
        Assert.Equal(300, content.AnchoredPosition.Y, 0.1f);
        // The finger rests at 60 for several frames before the lift, so only a short glide of at
        // most 60 may follow.
        Touch("0:0 0:60 0:60 0:60 0:60 0:60 0:60 0:60 0:60");
        Assert.Equal(360, content.AnchoredPosition.Y, 0.1f);
        Touch("0");
        Frames(60);
        float rested = content.AnchoredPosition.Y;
        Assert.InRange(rested, 360, 420);

        // Normalized 0 is the end of the list, at 600. Dragging on goes past it, and the list must
        // then spring back to 600.
        scroll.NormalizedPosition = Vector2.Zero;
        Touch("0:0 0:150 0");
        Assert.InRange(content.AnchoredPosition.Y, 610, 760);
        Frames(120);
        Assert.Equal(600, content.AnchoredPosition.Y, 0.6f);

        wheel = 20;
        Frames();
        // Read reports the wheel in each frame, so it has to be set back or the list would be
        // scrolled on.
        wheel = 0;
        Frames(30);
        Assert.Equal(0, content.AnchoredPosition.Y, 0.6f);
        // Only the finger that began the drag moves the list: finger 0 makes 120 in total, and the
        // 60 of finger 1 is not added.
        Touch("0:0 0:60 1:0 1:60 1 0:120");
        Assert.Equal(120, content.AnchoredPosition.Y, 0.6f);
        Assert.True(scroll.IsDragging);
        // Hiding the view must end the drag at once, although the finger is still down.
        view.Active = false;
        Assert.False(scroll.IsDragging);
    }
}
