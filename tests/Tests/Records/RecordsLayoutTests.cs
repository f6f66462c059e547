namespace Quorlane.Tests;

/// <summary>Tests where the values of a record stand in its sequence of 32-bit words, with an example for each rule.</summary>
public class RecordsLayoutTests
{
    /// <summary>
    /// Records, and the words that are expected for them by position. Apart from the first word, which identifies the record, all other words are 0.
    /// </summary>
    public static TheoryData<IKorvo, Dictionary<int, uint>> Layouts => new()
    {
        // Values of 16 bits share a word with other values of 16 bits, and values of 8 bits with other values of 8 bits.
        { new KorvoRemotePanelParameter { timer = 150, screen_x = -2, screen_y = 3 }, new() { [1] = 150, [3] = 0x0003FFFE } },
        { new KorvoGiftRewardResult { itemFirstTimeFlag = 1, nothingGift = 2, itemLostFlag = 255 }, new() { [66] = 0xFF020001 } },
        { new KorvoBoostItemSet { index = 7, count = 65535, usefulFlag = 1 }, new() { [2] = 7, [3] = 0xFFFF, [4] = 1 } },
        { new KorvoRewardParameter { creatureLevel = 50, warehouseCount = 10, itemCount = -1 }, new() { [7] = 0x000A0032, [20] = 0xFFFF } },
        // A value of 64 bits begins with its low word.
        { new KorvoClockParameter { value = -0x1_0000_0002 }, new() { [1] = 0xFFFFFFFE, [2] = 0xFFFFFFFE } },
        // Numbers with a fraction are limited to the range that fits into a word.
        { new KorvoSpicaDungeonTestParameter { mapViewOffsX = 1.5f, mapViewOffsY = -1, mapViewOffsZ = 1e9f }, new() { [8] = 0xC000, [10] = uint.MaxValue } },
        // Arrays between single values.
        { With(new KorvoHintBalloonViewParameter { nowPoint0 = 6 }, balloon => balloon.odEdge[4] = 5), new() { [8] = 0x00060005 } },
        { With(new KorvoCreatureDataInfoLite(), row => { row.terrain[0] = 1; row.type[1] = 4; }), new() { [22] = 0x04000001 } },
        // Arrays with two dimensions.
        { With(new KorvoDungeonBonusParameter(), bonus => { bonus.param[1, 2] = 9; bonus.str[2, 0] = 'a'; }), new() { [6] = 9, [216] = 'a' } },
        { With(new KorvoDungeonResultViewParameter(), result => result.partiesLevel[3, 1] = 8), new() { [960] = 0x00080000 } },
        // Tags that insert a text or a number into another text.
        { new KorvoXStringTag("abc", "ab"), new() { [2] = 0x01127523, [3] = 0x00620061 } },
        { new KorvoXStringTag("ABC", 5, 2), new() { [1] = 5, [2] = 0x01127523, [53] = 0x00020000 } },
    };

    [Theory]
    [MemberData(nameof(Layouts))]
    public void Values_have_their_place(IKorvo record, Dictionary<int, uint> words)
    {
        uint[] buffer = new uint[6000];
        int length = record.ExportToKorvoV8Stream(buffer, 0);
        words[0] = record.GetMagic();
        Assert.Equal(words.OrderBy(word => word.Key), Enumerable.Range(0, length).Where(i => buffer[i] != 0).Select(i => KeyValuePair.Create(i, buffer[i])));
    }

    static T With<T>(T record, Action<T> change)
    {
        change(record);
        return record;
    }
}
