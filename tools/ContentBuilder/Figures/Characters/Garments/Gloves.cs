namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>Gloves. Attributes in outfit files: "from" is where they begin, from 0 (shoulder) to 1 (wrist). "wide" is how far they stand off there.</summary>
sealed class Gloves : Garment
{
    public override void Draw(Doll doll, Worn worn) => doll.ForBothSides(side =>
    {
        doll.AddDrawing(doll.ArmDepth(side), () => BodyDrawing.DrawHand(doll, side, worn.Color));
        doll.AddShape(doll.ArmDepth(side), doll.Arm(side, worn.Number("from", 0.85f), 1.02f, worn.Number("wide", 4), 1), worn.Color, 5);
    });

    public override void Build(Mannequin body, Worn worn) => body.ForBothSides(side =>
    {
        body.Hand(side, worn.Color, 1.1f);
        body.Arm(side, worn.Number("from", 0.85f), 1, worn.Color, worn.Number("wide", 4) + 1, 1);
    });
}
