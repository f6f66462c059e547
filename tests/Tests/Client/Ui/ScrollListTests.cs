/*
 * Tests a scrolling list that keeps objects only for the rows in sight, the pool behind those
 * objects, and the scrolling of a story log. xUnit makes a new instance for each case, so the
 * constructor builds a fresh 300 by 500 view every time. The list asks Owner to create and delete
 * rows; Owner uses the pool and notes each call in Log. Tests change the items or the offset, call
 * Update, and then look at the list or the log.
 */
using Quorlane.Client.Ui;
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class ScrollListTests
{
    sealed class Owner : Component, ScrollListBehaviour.IScrollListOwner
    {
        public PoolBehaviour Pool { get; set; } = null!;
        public string Log = "";

        public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
        {
            // The log holds a sign and the item's data, so "-0+3" means that row 0 was given back
            // before row 3 was made.
            Log += $"+{item.Data}";
            var row = Pool.Create(null, true);
            row.Name = $"{item.Data}";
            return row;
        }

        public void DeleteItem(ScrollListBehaviour.ScrollItem item)
        {
            Log += $"-{item.Data}";
            Pool.Release(item.Obj!);
        }
    }

    readonly ScrollView view;
    readonly ScrollListBehaviour list;
    readonly Owner owner;

    public ScrollListTests()
    {
        GameLoop.Reset();
        UiSetup.Prepare();
        var root = LayoutReader.Read("""
            <layout width="300" height="500">
              <scroll name="View" anchor="fill" content="Content"><node name="Content" anchor="top wide"/></scroll>
              <node name="Pool"><node name="Row" width="100" height="100"/></node>
              <node name="Empty" active="no"/>
            </layout>
            """, "Test", "test", problem => Assert.Fail(problem.ToString())).Copy();
        view = root.Find("View")!.Get<ScrollView>()!;
        owner = new Owner { Pool = new PoolBehaviour { PoolObject = root.Find("Row") } };
        root.Find("Pool")!.Add(owner.Pool);
        root.Add(owner);
        list = new() { Owner = root, ScrollView = view, EmptyText = root.Find("Empty") };
        root.Add(list);
    }

    /// <summary>
    /// The cases fit rows 200 high in a view of 500. At offset 150 the view spans 150 to 650 and
    /// touches rows 0 to 3. At 200 row 0 ends exactly at the edge and is left out, but an extent of
    /// 10 brings it back.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 1, "0 1 2")]
    [InlineData(150, 0, 1, "0 1 2 3")]
    [InlineData(200, 0, 1, "1 2 3")]
    [InlineData(200, 10, 1, "0 1 2 3")]
    [InlineData(-50, 0, 1, "0 1 2")]
    [InlineData(1500, 0, 1, "7 8 9")]
    [InlineData(0, 0, 4, "0 1 2 3 4 5 6 7 8 9")]
    [InlineData(200, 0, 4, "4 5 6 7 8 9")]
    public void Only_rows_in_sight_are_live(float scrolled, int extent, int columns, string live)
    {
        list.ItemExtent = extent;
        list.ColumnNum = columns;
        view.Limit = ScrollLimit.Free;
        Fill(10);
        view.Offset = new(0, scrolled);
        list.Update();
        Assert.Equal(live, string.Join(' ', list.Items.Where(i => i.Obj != null).Select(i => i.Data)));
    }

    /// <summary>
    /// Index 2 in one column gives y = -(5 + 2 * (200 + 10) + 200 / 2) = -525. Height 201 is halved
    /// to 100, as whole numbers. With 3 columns, index 5 is column 2 of row 1, so x is 2 * 100 + 50
    /// = 250.
    /// </summary>
    [Theory]
    [InlineData(1, 201, 10, 5, 0, 0, -105)]
    [InlineData(1, 200, 10, 5, 2, 0, -525)]
    [InlineData(3, 200, 10, 0, 5, 250, -310)]
    public void Rows_have_their_places(int columns, int height, int margin, int marginTop, int index, float x, float y)
    {
        list.ColumnNum = columns;
        list.ItemHeight = height;
        list.Margin = margin;
        list.MarginTop = marginTop;
        list.ItemWidth = 100;
        Assert.Equal(new(x, y), list.GetItemPosition(index));
    }

    [Fact]
    public void Scrolling_touches_only_rows_that_come_and_go()
    {
        Fill(10);
        Assert.Equal("+0+1+2", TakeLog());
        var first = list.Items[0].Obj;
        view.Offset = new(0, 200);
        list.Update();
        list.Update();
        Assert.Equal("-0+3", TakeLog());
        Assert.Same(first, list.Items[3].Obj);
        list.RedrawAll();
        Assert.Equal("-1-2-3+1+2+3", TakeLog());
    }

    [Fact]
    public void An_empty_list_says_so()
    {
        // Until items have been set, the list must not claim to be empty. AwaitItems later brings
        // this state back.
        list.Update();
        Assert.False(list.EmptyText!.Active);
        Fill(3);
        Fill(0);
        Assert.Equal("+0+1+2-0-1-2", TakeLog());
        Assert.True(list.EmptyText!.Active);
        Assert.Equal(500, view.Content.Rect!.Size.Y);
        list.AwaitItems();
        list.Update();
        Assert.False(list.EmptyText.Active);
    }

    [Fact]
    public void A_pool_gives_nothing_twice()
    {
        var pool = owner.Pool;
        var both = new[] { pool.Create(owner.Object, true), pool.Create(owner.Object, true) };
        pool.Release(both[0]);
        // This releases the first object again. If the pool then held it twice, two calls would
        // return the same object and the sets would differ.
        pool.ReleaseAll();
        Assert.Equal(both.ToHashSet(), [pool.Create(owner.Object, true), pool.Create(owner.Object, true)]);
        Assert.DoesNotContain(pool.Create(owner.Object, true), both);
        pool.ClearAll();
        GameLoop.RemoveDestroyedObjects();
        Assert.All(both, copy => Assert.False(copy.IsAlive));
    }

    /// <summary>
    /// One frame of 1/60 second at speed 500 adds 8.33, so 40 becomes 48 in the back log, while the
    /// forward mode ignores the speed. There, a move to -40 ends at 0 and counts as a swipe.
    /// </summary>
    [Theory]
    [InlineData(ScrollRect2.ScrollMode.ForwardDramaScrollMode, 40, 40, false)]
    [InlineData(ScrollRect2.ScrollMode.ForwardDramaScrollMode, -40, 0, true)]
    [InlineData(ScrollRect2.ScrollMode.BackLogDramaScrollMode, 40, 48, false)]
    public void A_running_story_log_neither_rolls_nor_lies_below_its_start(ScrollRect2.ScrollMode mode, float moved, float expected, bool swiped)
    {
        var log = new SceneObject("Log", owner.Object).Add<UINoop>().Add<ScrollRect2>();
        log.Content = new SceneObject("Content", log.Object);
        GameLoop.Update(1 / 60f);
        log.SetScrollMode(mode);
        log.AddLocation(0, moved);
        log.Velocity = new(0, 500);
        log.Update();
        // Reading isDownSwipe resets it. The tuple is evaluated from left to right, so the second
        // read gives false.
        Assert.Equal((expected, swiped, false), (MathF.Round(log.Content.Position.Y), log.isDownSwipe, log.isDownSwipe));
    }

    void Fill(int count)
    {
        list.SetItems(Enumerable.Range(0, count).Cast<object>());
        list.Update();
    }

    string TakeLog()
    {
        string log = owner.Log;
        owner.Log = "";
        return log;
    }
}
