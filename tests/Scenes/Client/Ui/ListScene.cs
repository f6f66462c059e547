/*
 * Scrolls two lists of a thousand items each and checks that objects exist only for what is in
 * sight. ScrollListBehaviour asks its owner, the Warehouse beside it, for an object when an item
 * comes into view, and hands it back when the item leaves. Warehouse takes these objects from a
 * pool and fills in their texts. The same class serves rows and grid cells, because it writes only
 * to the labels that it finds.
 */
using Quorlane.Client.Ui.Lists;
using Quorlane.Client.Ui.Widgets;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>Scrolls a list with a thousand rows, and a grid with a thousand cells. Only the visible ones have objects.</summary>
sealed class ListScene : ClientScene
{
    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <image style="header"><text style="header-title" text="[M:IC45]倉庫"/></image>
              <image style="panel" anchor="fill" margin="16 112 16 448">
                <scroll name="Rows" anchor="fill" margin="12" content="Content" hasviewport="yes" hasverticalscrollbar="yes">
                  <component type="ScrollListBehaviour" owner="." scrollview="." itemheight="96" margin="8" margintop="4" marginbottom="8"/>
                  <component type="Warehouse" pool="Pool"/>
                  <node name="Content" anchor="top wide"/>
                  <node name="Pool" component="PoolBehaviour" poolobject="Row">
                    <button name="Row" style="row" width="632" animationtype_="Press_Button04">
                      <text name="Icon" size="60" anchor="left" width="80" height="80" at="16 2" align="center" hittarget="no"/>
                      <text name="Name" style="heading" anchor="top wide" height="40" margin="108 0 150 0" at="-21 -12" wrap="no" minsize="20" hittarget="no"/>
                      <text name="Note" style="caption" anchor="bottom wide" height="32" margin="108 0 150 0" at="-21 14" wrap="no" hittarget="no"/>
                      <text name="Count" style="number" anchor="right tall" width="140" at="-28 2" hittarget="no"/>
                    </button>
                  </node>
                </scroll>
              </image>
              <image style="panel" anchor="bottom wide" margin="16 0" height="416" at="0 16">
                <scroll name="Cells" anchor="fill" margin="12" content="Content" hasviewport="yes" hasverticalscrollbar="yes">
                  <component type="ScrollListBehaviour" owner="." scrollview="." itemheight="124" margin="8" margintop="4" marginbottom="8"
                    columnnum="5" itemwidth="120" columnmargin="8" marginleft="16"/>
                  <component type="Warehouse" pool="Pool"/>
                  <node name="Content" anchor="top wide"/>
                  <node name="Pool" component="PoolBehaviour" poolobject="Row">
                    <button name="Row" style="row" width="120" height="124" animationtype_="Press_Button04">
                      <text name="Icon" size="64" anchor="fill" margin="0 8 0 32" align="center" hittarget="no"/>
                      <text name="Count" style="caption" anchor="bottom wide" height="32" at="0 10" align="center" hittarget="no"/>
                    </button>
                  </node>
                </scroll>
              </image>
            </layout>
            """);
        // The numbers are boxed as objects here, and CreateItem casts them back to int, so the
        // items must stay integers.
        foreach (string list in new[] { "Rows", "Cells" }) List(list).SetItems(Enumerable.Range(1, 1000).Cast<object>());
    }

    public ListScene()
    {
        // A row is 96 high with a margin of 8, so twelve of them already cover about 1,250, more
        // than the panel needs.
        Check("a dozen objects serve a thousand rows", () => Rows.Count <= 12);
        Do("drag", () => Player.Drag(Canvas.Find("Rows")!, new(0, 300), frames: 30));
        // The flick moves 80 in a frame, against 10 in the slow drag before it, so the list still
        // has speed when the finger leaves.
        Do("flick", () => Player.Drag(Canvas.Find("Rows")!, new(0, 400), frames: 5));
        Wait(0.4f);
        Check("the list rolls on, and its bar shows", () => View("Rows") is { Velocity.Y: > 100, status_: AppScrollRect.Status.Shown });
        Do("hold it", () => Player.Press(Player.MiddleOf(Canvas.Find("Rows")!)));
        // The press alone must stop the list, without any movement of the finger.
        Check("it stops under the finger", () => View("Rows").Velocity.Y == 0);
        Do("let go", () => Player.Lift());
        // The scrollbar stays for a while after the list has come to rest, so the check has to
        // wait for it to fade.
        Wait(2.5f);
        Check("the bar goes", () => View("Rows").status_ == AppScrollRect.Status.None);
        foreach (string list in new[] { "Rows", "Cells" })
        {
            // The vertical position runs from 1 at the top to 0 at the bottom, so zero shows the
            // end of the list.
            Do("jump to the end", () => View(list).NormalizedPosition = new(0, 0));
            // The first item must have lost its object, which proves that rows are given back and
            // not just added.
            Check("the last item is in sight", () => List(list).Items[^1].Obj.IsAlive() && List(list).Items[0].Obj == null);
        }
    }

    /// <summary>
    /// Counts the children of the scrolled content, so objects resting in the pool are left out.
    /// </summary>
    IReadOnlyList<SceneObject> Rows => View("Rows").Content.Children;
    AppScrollRect View(string list) => Canvas.Find(list)!.Get<AppScrollRect>()!;
    ScrollListBehaviour List(string name) => Canvas.Find(name)!.Get<ScrollListBehaviour>()!;
}

/// <summary>Fills the rows of the list with items.</summary>
sealed class Warehouse : Component, ScrollListBehaviour.IScrollListOwner
{
    /// <summary>
    /// The seven entries repeat through the list, and only the number in the label Count tells
    /// equal ones apart.
    /// </summary>
    static readonly (string Icon, string Name, string Note)[] goods =
    [
        ("IC33", "回復薬", "[M:HP]を60回復する"),
        ("IC45", "真鍮のバルブ", "門番が高く買う"),
        ("IC34", "地図の巻物", "その階の地図がわかる"),
        ("IC35", "雷の杖", "前の敵に[M:SATK]の雷"),
        ("IC39", "干し肉", "[M:BELLY]を30満たす"),
        ("IC31", "見習いの外套", "[M:PDEF]が少し上がる"),
        ("IC32", "古い指輪", "鑑定するまでわからない"),
    ];

    /// <summary>
    /// Filled from the attribute pool in the layout, so it must be set there before the list asks
    /// for its first item.
    /// </summary>
    public PoolBehaviour Pool { get; set; } = null!;

    public SceneObject CreateItem(ScrollListBehaviour.ScrollItem item)
    {
        var row = Pool.Create(null, false);
        int number = (int)item.Data!;
        // The remainder picks the entry: number 1 gives the second one, 7 gives the first, and
        // 1000 leaves 6 and gives the last.
        var (icon, name, note) = goods[number % goods.Length];
        // A pooled row may still hold the texts of another item, so the labels are written anew
        // whenever it is taken out.
        Write("Icon", $"[M:{icon}]");
        Write("Name", name);
        Write("Note", note);
        Write("Count", $"×{number}");
        return row;

        void Write(string part, string text)
        {
            // The grid cells have no Name and no Note. These parts are skipped there, while rows
            // get all four texts.
            if (row.Find(part)?.Get<AppText>() is { } label) label.Text = text;
        }
    }

    /// <summary>
    /// Expects an item that has an object, and returns that object to the pool for CreateItem to
    /// use again.
    /// </summary>
    public void DeleteItem(ScrollListBehaviour.ScrollItem item) => Pool.Release(item.Obj!);
}
