namespace Quorlane.Tests;

/// <summary>Where values stand in the words, for each rule one record that shows it.</summary>
public class RecordsLayoutTests
{
    public static TheoryData<IKorvo, uint[]> Layouts => new()
    {
        { new KorvoRemotePanelParameter { timer = 150, mode = -1, screen_x = -2, screen_y = 3 }, [150, uint.MaxValue, 0x0003FFFE] },
        { new KorvoXStringTag("abc", "ab"), [0, 0x01127523, 0x00620061, 0, .. new uint[49]] },
        { new KorvoXStringTag("ABC", 5, 2), [5, 0x01127523, 0, .. new uint[49], 0x00020000] },
    };

    [Theory]
    [MemberData(nameof(Layouts))]
    public void Values_have_their_place_behind_the_magic(IKorvo record, uint[] words)
    {
        uint[] buffer = new uint[words.Length + 1];
        Assert.Equal(buffer.Length, record.ExportToKorvoV8Stream(buffer, 0));
        Assert.Equal([record.GetMagic(), .. words], buffer);
    }

    [Fact]
    public void Elements_of_an_inline_array_share_words_with_their_neighbours()
    {
        var balloon = new KorvoHintBalloonViewParameter { nowPoint0 = 6, count = -1 };
        balloon.odEdge[4] = 5;
        uint[] words = new uint[33];
        balloon.ExportToKorvoV8Stream(words, 0);
        Assert.Equal((0x00060005u, 0x0000FFFFu), (words[8], words[21]));
    }

    [Fact]
    public void A_row_has_a_word_for_each_value_and_keeps_only_its_width()
    {
        var row = new dg.xclass.DataInfo();
        uint[] words = new uint[22];
        (words[0], words[18], words[19], words[20], words[21]) = (0xED4B199F, 0x10000, uint.MaxValue, 0x18000, 0x1FF);
        Assert.Equal(22, row.ImportFromKorvoV8Stream(words, 0));
        Assert.Equal((2f, 131072f, short.MinValue, byte.MaxValue), (row.AttackRate, row.DefenseRate, row.SortIndex, row.AiType));
    }
}
