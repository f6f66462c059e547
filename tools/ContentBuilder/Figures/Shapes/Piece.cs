namespace Quorlane.ContentBuilder.Figures.Shapes;

/// <summary>An object that can have three surfaces: one that is lit, one that glows, and one of water.</summary>
readonly record struct Piece(Solid Lit, Solid? Glow = null, Solid? Water = null)
{
    public static implicit operator Piece(Solid lit) => new(lit);
    public static Piece operator +(Piece a, Piece b) => new(a.Lit + b.Lit, Join(a.Glow, b.Glow), Join(a.Water, b.Water));

    public Piece At(float x, float y, float z) => Each(s => s.At(x, y, z));
    public Piece Turned(float x, float y, float z) => Each(s => s.Turned(x, y, z));
    public Piece Sized(float rate) => Each(s => s.Sized(rate));

    Piece Each(Func<Solid, Solid> change) => new(change(Lit), Glow == null ? null : change(Glow), Water == null ? null : change(Water));
    static Solid? Join(Solid? a, Solid? b) => a == null ? b : b == null ? a : a + b;
}
