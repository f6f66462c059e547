/*
 * Makes a hard hat with a lamp in front, and leaves out standing hair. Draw layers the shell, a
 * ridge, the brim and the lamp. Build makes the shell and brim from one stack, and the lamp from
 * two short cylinders.
 */
using Quorlane.ContentBuilder.Figures.Drawing;
using Quorlane.ContentBuilder.Figures.Shapes;
using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments.Hats;

/// <summary>A miner's hard hat with a lamp.</summary>
sealed class MinerHat : Hat
{
    public override bool CoversHair => true;

    protected override void Draw(Sketch sketch, Worn worn)
    {
        DrawShape(sketch, ClosedPath(Tip(-112, -64), (-112, -112), (-66, -156), (0, -168), (66, -156), (112, -112), Tip(112, -64), (0, -84)), worn.Color, 13);
        DrawShape(sketch, ClosedPath(Tip(-16, -168), Tip(16, -168), Tip(20, -88), Tip(-20, -88)), worn.Color, 5);
        DrawShape(sketch, ClosedPath((-126, -56), (-106, -76), (0, -94), (106, -76), (126, -56), (90, -58), (0, -74), (-90, -58)), worn.Color, 6);
        DrawShape(sketch, Oval(0, -112, 52, 52), worn.ColorOf("brass"), 7);
        DrawShape(sketch, Oval(0, -112, 32, 32), "#FFF0B8", 0);
    }

    protected override Solid Build(Worn worn)
    {
        // The step from 128 to 116 makes the brim, which stands out 12 units.
        var shell = Solids.Stack(14, Level(-64, 128, 4), Level(-70, 128, 4), Level(-74, 116, 4), Level(-112, 110, 4), Level(-146, 74, 4), Level(-162, 0, 4));
        Solid Lamp(float radius, float from, float to) => Solids.Stack(10, new Level(from, radius), new(to, radius)).Turned(78, 0, 0)
            .At(0, HeadModel.HeightOf(-108), 0.2f);
        // The glass ends 0.005 in front of the brass. Its colour is the same as in Draw, so change
        // both together.
        return shell.In(worn.Color.Base) + Lamp(0.05f, 0, 0.045f).In(worn.ColorOf("brass").Base) + Lamp(0.034f, 0.04f, 0.05f)
            .In(new SkiaSharp.SKColor(0xFFFFF0B8));
    }
}
