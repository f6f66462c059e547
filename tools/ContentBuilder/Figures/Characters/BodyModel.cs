namespace Quorlane.ContentBuilder.Figures.Characters;

/// <summary>Builds the 3D figure of a character: the body, the head and all clothes.</summary>
static class BodyModel
{
    public static Shapes.Sculpture Build(Look look, Shapes.Skeleton skeleton)
    {
        var figure = new Shapes.Sculpture(skeleton);
        var body = new Mannequin(figure, look.Measures);
        HeadModel.Build(body, look);
        look.ForEachGarment((garment, worn) =>
        {
            body.Layers++;
            garment.Build(body, worn);
        });
        body.AddSkin(look.Skin);
        return figure;
    }
}
