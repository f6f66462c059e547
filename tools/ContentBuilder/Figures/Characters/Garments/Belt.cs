using static Quorlane.ContentBuilder.Figures.Drawing.Outline;

namespace Quorlane.ContentBuilder.Figures.Characters.Garments;

/// <summary>A belt with a buckle. "at": its height, 0 the waist, 1 the hips.</summary>
sealed class Belt : Garment
{
    public override void Draw(Doll doll, Worn worn)
    {
        float y = Doll.WaistY + worn.Number("at", 0.1f) * (Doll.HipY - Doll.WaistY), x = doll.Middle(y);
        doll.Lay(Depth.Over, doll.Torso(y - 8, y + 4, 4), worn.Color, 4);
        doll.Lay(Depth.Over, Closed(Tip(x - 12, y - 7), Tip(x + 12, y - 7), Tip(x + 12, y + 13), Tip(x - 12, y + 13)), worn.Trim, 4);
    }
}
