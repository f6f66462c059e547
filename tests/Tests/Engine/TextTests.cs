using System.Numerics;
using Quorlane.Engine;

namespace Quorlane.Tests;

public class TextTests : EngineTest
{
    static readonly Font font = LoadFont();

    static Font LoadFont()
    {
        Layouts.Prepare();
        return Font.Find("medium")!;
    }

    static TextLayout Set(string text, float width, bool rich = true, bool wrap = true)
    {
        var layout = new TextLayout();
        layout.Set(text, new(font, 10, Color.White) { Rich = rich, Wrap = wrap }, width);
        return layout;
    }

    static string Lines(string text, TextLayout layout) => string.Join('|', layout.Lines.Select(l => text[l.Start..l.End]));

    /// <summary>Breaks a text into lines that are as wide as the second text.</summary>
    [Theory]
    [InlineData("地下への門", "地下へ", "地下へ|の門")]
    [InlineData("静かに光る。門", "静かに光る", "静かに|光る。門")]
    [InlineData("友だちに、手紙を送りますか？", "友だちに、手紙を送ります", "友だちに、手紙を|送りますか？")]
    [InlineData("倒れたところから、もう一度立ちあがりますか？", "倒れたところから、もう一度", "倒れたところから、|もう一度立ちあがりますか？")]
    [InlineData("ポイントになります。ためたポイントで、装備をきたえましょう。", "ポイントになります。ためた", "ポイントになります。|ためたポイントで、|装備をきたえましょう。")]
    [InlineData("このパーティはほかのところへ行けません。", "このパーティはほかのところ", "このパーティはほかの|ところへ行けません。")]
    [InlineData("倒れた仲間は立ちあがりますか？", "倒れた仲間は立ちあが", "倒れた仲間は|立ちあがりますか？")]
    [InlineData("素材を組み合わせます。", "素材を組み", "素材を|組み合わせ|ます。", "素材を|組み合わ|せます。")]
    [InlineData("学園が大きくなるまでお待ちください", "学園が大きくなるまでお", "学園が大きくなるまで|お待ちください")]
    [InlineData("行き先はもう決まっています。", "行き先はもう決まっていま", "行き先はもう|決まっています。")]
    [InlineData("ロッカーは、空にしました。ありがとうございました。", "ロッカーは、空にしました。ありがとうございま", "ロッカーは、空にしました。|ありがとうございました。")]
    [InlineData("ほかのところへも", "ほかのと", "ほかのと|ころへも")]
    [InlineData("蒸気ピストル", "蒸気ピスト", "蒸気ピス|トル")]
    [InlineData("武具", "武", "武|具")]
    [InlineData("ハルカ・スズハラ", "ハルカ・ス", "ハルカ・|スズハラ")]
    [InlineData("見た「門」と", "見た「門", "見た「門|」と", "見た|「門」と")]
    [InlineData("one two three", "one two", "one two |three")]
    [InlineData("one two  three", "one two ", "one two  |three")]
    [InlineData("門のgateへ", "門のga", "門の|gate|へ", "門の|gateへ")]
    [InlineData("unbreakable", "unbr", "unbr|eak|able", "unbr|eaka|ble")]
    [InlineData("上\n\n下", "上上上", "上||下")]
    [InlineData("下\n", "上上上", "下|")]
    [InlineData("", "上", "")]
    [InlineData("<color=#FF0000>赤い</color>針だ", "赤い針", "<color=#FF0000>赤い|</color>針だ")]
    public void Lines_break_where_they_may(string text, string room, params string[] allowed)
    {
        var layout = Set(text, Set(room, 0).Extent.X);
        Assert.Contains(Lines(text, layout), allowed);
        Assert.Equal(text, Lines(text, Set(text, 5, wrap: false)).Replace('|', '\n'));
        Assert.Equal(layout.Lines.Count * 13, layout.Extent.Y, 0.01f);
    }

    /// <summary>The expected colours, with one letter for each UTF-16 unit of the text. A dash stands for a unit that is not visible.</summary>
    [Theory]
    [InlineData("ab", true, "w w")]
    [InlineData("a<color=#ff0000>b</color>c", true, "w - - - - - - - - - - - - - - - r - - - - - - - - w")]
    [InlineData("<color=#ff0000>a", false, "w w w w w w w w w w w w w w w w")]
    [InlineData("<b>", true, "w w w")]
    [InlineData("</color>a", true, "- - - - - - - - w")]
    [InlineData("𠮷a", true, "w - w")]
    [InlineData("a\nb", true, "w - w")]
    public void Every_unit_has_a_quad(string text, bool rich, string expected)
    {
        var quads = new List<QuadVertex>();
        Set(text, 0, rich).AddQuads(quads, Vector2.Zero, new(100, 100), 1);
        Assert.Equal(4 * (text.Length + 1), quads.Count);
        var colors = quads.Where((_, i) => i % 4 == 0).SkipLast(1).Select(q => q.Color switch { 0 => "-", 0xFF0000FF => "r", _ => "w" });
        Assert.Equal(expected, string.Join(' ', colors));
    }

    [Theory]
    [InlineData(TextAlign.Left, TextPlace.Top, 0, 100)]
    [InlineData(TextAlign.Center, TextPlace.Middle, 45, 56.5f)]
    [InlineData(TextAlign.Right, TextPlace.Bottom, 90, 13)]
    public void A_text_stands_where_it_is_told(TextAlign align, TextPlace place, float left, float top)
    {
        var layout = new TextLayout();
        layout.Set("門", new(font, 10, Color.White) { Align = align, Place = place }, 100);
        var before = layout.CaretAt(0, Vector2.Zero, new(100, 100));
        var after = layout.CaretAt(1, Vector2.Zero, new(100, 100));
        Assert.InRange(Vector2.Distance(new(left, top - 6.5f), before), 0, 0.2f);
        Assert.InRange(Vector2.Distance(new(left + 10, top - 6.5f), after), 0, 0.2f);
    }

    sealed class BuiltLabel : Label
    {
        public void Build() => Generate();
    }

    [Theory]
    [InlineData(400, 30)]
    [InlineData(160, 20)]
    [InlineData(10, 12)]
    public void A_text_that_does_not_fit_is_set_smaller(float width, float expected)
    {
        var label = new SceneObject("label").Add<BuiltLabel>();
        label.Text = "地下への門を開く";
        label.Font = font;
        label.Size = 30;
        label.MinSize = 12;
        label.Wrap = false;
        label.Rect.Size = new(width, 60);
        label.Build();
        Assert.Equal(expected, label.ShownSize);
    }
}
