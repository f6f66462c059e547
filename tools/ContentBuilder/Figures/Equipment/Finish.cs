using Quorlane.ContentBuilder.Core;
using Quorlane.ContentBuilder.Figures.Drawing;
using SkiaSharp;

namespace Quorlane.ContentBuilder.Figures.Equipment;

/// <summary>The colours of a weapon: its blade or other working part, its grip, its metal fittings, and the parts that glow.</summary>
sealed record Finish(Tone Blade, Tone Grip, Tone Metal, SKColor Glow)
{
    public static Finish Of(TableRow row) => new(row["blade"], row["grip"], row["metal"], ((Tone)row["glow"]).Base);
}
