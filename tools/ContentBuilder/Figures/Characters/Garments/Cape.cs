using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// A cape that hangs behind the figure. Attributes in outfit files: "hem" is how far down it reaches, from 0 (waist) to 1 (ankles). "trim" is the colour of
/// its lining. "mantle" is "no" if no cloth covers the shoulders.
/// </summary>
sealed class Cape : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float end = HemY(worn), wide = float.Lerp(86, 128, worn.Number("hem", 0.7f));
        doll.AddShape(Depth.Behind, ClosedPath(Tip(-46, 330), (-wide * 0.78f, float.Lerp(340, end, 0.5f)), Tip(-wide, end - 6), (-wide * 0.66f, end + 8),
            (-wide * 0.33f, end - 4), (0, end + 9),
            (wide * 0.33f, end - 4), (wide * 0.7f, end + 9), Tip(wide * 1.05f, end - 2), (wide * 0.8f, float.Lerp(340, end, 0.5f)), Tip(46, 330)),
                worn.Trim.Dark, 12);
        if (worn.Text("mantle") == "no") return;
        doll.AddShape(Depth.Neck, ClosedPath((-20, 302), (-46, 316), (-76, 344), Tip(-84, 380), (-52, 386), (-22, 372), Tip(0, 352), (22, 372), (52, 386),
            Tip(84, 380), (76, 344), (46, 316), (20, 302), (0, 314)), worn.Color, 10);
        doll.AddShape(Depth.Neck, Oval(0, 348, 19, 19), worn.ColorOf("brass"), 5);
    }

    public override void Build(Mannequin body, Worn worn)
    {
        // Build the cape as a flat shell. It hangs from the shoulders and swings with the bone "Cape".
        float end = Mannequin.HeightOf(HemY(worn)), wide = 0.12f + 0.1f * worn.Number("hem", 0.7f);
        var shell = Solids.Stack(10, 0.5f, new Level(end, wide, 0.03f, -0.17f), new(float.Lerp(end, 0.62f, 0.5f), wide * 0.85f, 0.03f, -0.135f),
            new(0.62f, 0.1f, 0.03f, -0.085f));
        body.Add(shell.In(worn.Color.Base), "Cape");
        if (worn.Text("mantle") == "no") return;
        body.Add(Solids.Stack(12, new Level(0.53f, 0.185f, 0.125f), new(0.6f, 0.155f, 0.115f), new(0.65f, 0.08f, 0.08f)).In(worn.Color.Base), "Chest");
        body.Add(Solids.Ball(0.02f, 8, 5).At(0, 0.61f, 0.115f).In(worn.ColorOf("brass").Base), "Chest");
    }

    static float HemY(Worn worn) => float.Lerp(Measures.WaistY, Measures.AnkleY, worn.Number("hem", 0.7f));
}
