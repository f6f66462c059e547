namespace Quorlane.Tests;

public class RecordsCodecTests
{
    const uint Untouched = 0xEEEEEEEE;

    delegate int Packer(uint[] buffer, int pt);

    public static TheoryData<string, uint[]> Arrays => new()
    {
        { "bytes", [0x04030201, 0x00000005] },
        { "signed bytes", [0x028001FF, 0x0000FE03] },
        { "signed bytes in rows", [0x028001FF, 0x0000FE03] },
        { "shorts", [0x0002FFFE, 0xFFFF8003] },
        { "unsigned shorts", [0x0002FFFE, 0x00008003] },
        { "shorts in rows", [0x0002FFFE, 0x00048003, 0x0007FFFF, 0x00090008, 0x0000000A] },
        { "a text that fills its room", [0x00420041, 0x00000043] },
        { "a text up to the word of its end", [0x00420041, 0x00580000, Untouched] },
        { "a text that ends in an odd last place", [0x00420041, 0x00000000] },
        { "texts in rows", [0x00420041, 0x00440043, 0x00460045] },
        { "nothing", [] },
    };

    [Theory]
    [MemberData(nameof(Arrays))]
    public void Arrays_fill_as_few_words_as_hold_them(string name, uint[] words)
    {
        Packer write = name switch
        {
            "bytes" => (buffer, pt) => KorvoV8.ByteWriterA(buffer, pt, [1, 2, 3, 4, 5], 5),
            "signed bytes" => (buffer, pt) => KorvoV8.SByteWriterA(buffer, pt, [-1, 1, -128, 2, 3, -2], 6),
            "signed bytes in rows" => (buffer, pt) => KorvoV8.SByteWriterAA(buffer, pt, new sbyte[,] { { -1, 1, -128 }, { 2, 3, -2 } }, 2, 3),
            "shorts" => (buffer, pt) => KorvoV8.ShortWriterA(buffer, pt, [-2, 2, -32765], 3),
            "unsigned shorts" => (buffer, pt) => KorvoV8.UShortWriterA(buffer, pt, [0xFFFE, 2, 0x8003], 3),
            "shorts in rows" => (buffer, pt) => KorvoV8.ShortWriterAA(buffer, pt, new short[,] { { -2, 2, -32765 }, { 4, -1, 7 }, { 8, 9, 10 } }, 3, 3),
            "a text that fills its room" => (buffer, pt) => KorvoV8.CharWriterA(buffer, pt, ['A', 'B', 'C'], 3),
            "a text up to the word of its end" => (buffer, pt) => KorvoV8.CharWriterA(buffer, pt, ['A', 'B', '\0', 'X', 'Y', 'Z'], 6),
            "a text that ends in an odd last place" => (buffer, pt) => KorvoV8.CharWriterA(buffer, pt, ['A', 'B', '\0'], 3),
            "texts in rows" => (buffer, pt) => KorvoV8.CharWriterAA(buffer, pt, new[,] { { 'A', 'B', 'C' }, { 'D', 'E', 'F' } }, 2, 3),
            _ => (buffer, pt) => KorvoV8.ShortWriterA(buffer, pt, [], 0),
        };
        uint[] buffer = Enumerable.Repeat(Untouched, 9).ToArray();
        Assert.Equal(1 + words.Length, write(buffer, 1));
        Assert.Equal([Untouched, .. words, .. Enumerable.Repeat(Untouched, 8 - words.Length)], buffer);
    }

    [Fact]
    public void A_text_is_read_with_its_end_and_leaves_the_rest()
    {
        char[] text = "1234567".ToCharArray();
        Assert.Equal(5, KorvoV8.CharReaderA([0, 0x00420041, 0x00000043, 0x00580058, 0x58], 1, text, 7));
        Assert.Equal("ABC\0" + "567", new string(text));
    }

    [Fact]
    public void Signed_values_come_back_from_their_part_of_a_word()
    {
        var bytes = new sbyte[5];
        var shorts = new short[3];
        KorvoV8.SByteReaderA([0x028001FF, 0xFFFFFF80], 0, bytes, 5);
        KorvoV8.ShortReaderA([0x0002FFFE, 0x00018003], 0, shorts, 3);
        Assert.Equal([-1, 1, -128, 2, -128], bytes);
        Assert.Equal([-2, 2, -32765], shorts);
    }

    [Fact]
    public void A_list_has_no_gaps_and_reuses_what_is_there()
    {
        uint[] buffer = new uint[20];
        var sent = new KorvoRemotePanelParameter?[] { new() { timer = 1 }, null, new() { timer = 3 } };
        Assert.Equal(9, KorvoV8.ExportToKorvoV8StreamLoop(buffer, sent, 0));

        var kept = new KorvoRemotePanelParameter { mode = 7 };
        var received = new KorvoRemotePanelParameter?[] { kept, null, null };
        Assert.Equal(2, KorvoV8.ImportFromKorvoV8StreamLoop(buffer, received));
        Assert.Same(kept, received[0]);
        Assert.Equal([(1, 0), (3, 0), null], received.Select(record => record == null ? default((int, int)?) : (record.timer, record.mode)));

        Assert.Throws<IndexOutOfRangeException>(() => KorvoV8.ImportFromKorvoV8StreamLoop(buffer, new KorvoRemotePanelParameter?[1]));
        buffer[0] = uint.MaxValue;
        Assert.Equal(-1, KorvoV8.ImportFromKorvoV8StreamLoop(buffer, received));
    }

    [Fact]
    public void Reading_into_kept_records_allocates_nothing()
    {
        uint[] buffer = new uint[0x20000];
        var roster = ABS_UTIL.NewArray<KorvoPartySelectMarker>(700);
        KorvoV8.ExportToKorvoV8StreamLoop(buffer, roster, 0);
        KorvoV8.ImportFromKorvoV8StreamLoop(buffer, roster);
        long before = GC.GetAllocatedBytesForCurrentThread();
        KorvoV8.ImportFromKorvoV8StreamLoop(buffer, roster);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Theory]
    [InlineData("Ann", "@", "Lee", "Ann Lee")]
    [InlineData("Ann", "!", "Lee", "AnnLee")]
    [InlineData("Ann\0x", "", "@@", "Ann@@")]
    public void A_name_joins_three_parts(string a, string b, string c, string name) =>
        Assert.Equal(name, KorvoV8.GetStringByKorvoNameArray(a.ToCharArray(), b.ToCharArray(), c.ToCharArray()));

    [Fact]
    public void Texts_end_at_zero_or_with_their_room()
    {
        char[,] rows = { { 'a', 'b', 'c' }, { 'd', '\0', 'e' } };
        Assert.Equal(["abc", "d"], [KorvoV8.GetStringByKorvoCharArray(rows, 0), KorvoV8.GetStringByKorvoCharArray(rows, 1)]);
        Assert.Equal("A\uFFFF", KorvoV8.GetStringByKorvoByteArray([(sbyte)0x41, -1, 0, 1]));
        Assert.Equal("A\u00FF", KorvoV8.GetStringByKorvoByteArray([9, 0x41, 0xFF, 0], 1));

        uint[] buffer = new uint[9];
        Assert.Equal(8, KorvoV8.ExportStringToKorvoV8Stream(buffer, 5, "abc"));
        Assert.Equal([3, 0x00620061, 0x00000063], buffer[5..8]);
    }
}
