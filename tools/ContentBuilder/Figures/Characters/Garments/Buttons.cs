using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>
/// Buttons on the chest. Attributes in outfit files: "rows" is the number of columns, 1 or 2. "count" is the number of buttons in each column.
/// </summary>
sealed class Buttons : Garment
{
    public override void Draw(Doll doll, Worn worn) => ForEachButton(worn, (x, y) => doll.AddShape(Depth.Body, Oval(x + doll.MiddleX(y), y, 11, 11), worn.Color, 3));

    public override void Build(Mannequin body, Worn worn) => ForEachButton(worn, (x, y) =>
        body.Add(Solids.Ball(0.011f, 0.011f, 0.007f, 6, 3)
            .At(-x * Mannequin.Unit, Mannequin.HeightOf(y), body.FrontOfCloth(y, 6)).In(worn.Color.Base),
            "Chest"));

    static void ForEachButton(Worn worn, Action<float, float> at)
    {
        int count = (int)worn.Number("count", 3), rows = (int)worn.Number("rows", 1);
        for (int i = 0; i < count * rows; i++) at(rows == 1 ? 0 : i % 2 == 0 ? -15 : 15, 352 + i / rows * 62f / count);
    }
}
