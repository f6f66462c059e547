namespace Quorlane.Tests;

/// <summary>Tests how small tables are read into records.</summary>
public sealed class TableReaderTests
{
    sealed record Body(string Code, string Movements, int Legs = 2);
    sealed record Flight(string Code, int Movements);
    sealed record Winged(string Code, int Wings);

    [Fact]
    public void A_row_fills_the_parts_of_a_record() =>
        Assert.Equal(new Body("slime", "body_blob"), TableReader.Read<Body>("bodies")[0]);

    [Fact]
    public void A_mistake_is_told_with_its_place()
    {
        Assert.Equal("bodies.tsv(3), movements: \"body_blob\" is not a number.",
            Assert.Throws<FormatException>(() => TableReader.Read<Flight>("bodies")).Message);
        Assert.Equal("bodies.tsv lacks the column \"Wings\".", Assert.Throws<FormatException>(() => TableReader.Read<Winged>("bodies")).Message);
    }
}
