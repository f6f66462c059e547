namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>The 3D figure of a character: bare body, head and all it wears.</summary>
static class BodyModel
{
    public static Shapes.Sculpture Build(Look look, Shapes.Skeleton skeleton)
    {
        var figure = new Shapes.Sculpture(skeleton);
        var body = new Mannequin(figure, look.Measures);
        body.Torso(Measures.NeckY, Measures.CrotchY + 2, look.Skin);
        body.Both(side =>
        {
            body.Arm(side, 0, 1, look.Skin);
            body.Hand(side, look.Skin);
            body.Leg(side, 0, 1, look.Skin);
        });
        HeadModel.Build(body, look);
        look.Wear((garment, worn) =>
        {
            body.Layers++;
            garment.Build(body, worn);
        });
        return figure;
    }
}
