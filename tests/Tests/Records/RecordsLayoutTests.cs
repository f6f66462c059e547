namespace Quorlane.Tests;

/// <summary>Where values stand in the words: for each rule a record that shows it.</summary>
public class RecordsLayoutTests
{
    /// <summary>Besides the magic, only these words are not 0.</summary>
    public static TheoryData<IKorvo, Dictionary<int, uint>> Layouts => new()
    {
        // Values of 16 or 8 bits share a word with their like, and only with them.
        { new KorvoRemotePanelParameter { timer = 150, screen_x = -2, screen_y = 3 }, new() { [1] = 150, [3] = 0x0003FFFE } },
        { new KorvoGiftRewardResult { itemFirstTimeFlag = 1, nothingGift = 2, itemLostFlag = 255 }, new() { [66] = 0xFF020001 } },
        { new KorvoBoostItemSet { index = 7, count = 65535, usefulFlag = 1 }, new() { [2] = 7, [3] = 0xFFFF, [4] = 1 } },
        { new KorvoRewardParameter { creatureLevel = 50, warehouseCount = 10, itemCount = -1 }, new() { [7] = 0x000A0032, [20] = 0xFFFF } },
        // 64 bits: the low word first.
        { new KorvoClockParameter { value = -0x1_0000_0002 }, new() { [1] = 0xFFFFFFFE, [2] = 0xFFFFFFFE } },
        // Reals stay within what a word can tell.
        { new KorvoSpicaDungeonTestParameter { mapViewOffsX = 1.5f, mapViewOffsY = -1, mapViewOffsZ = 1e9f }, new() { [8] = 0xC000, [10] = uint.MaxValue } },
        // Arrays among single values.
        { With(new KorvoHintBalloonViewParameter { nowPoint0 = 6 }, balloon => balloon.odEdge[4] = 5), new() { [8] = 0x00060005 } },
        { With(new KorvoCreatureDataInfoLite(), row => { row.terrain[0] = 1; row.type[1] = 4; }), new() { [22] = 0x04000001 } },
        // Arrays of rows.
        { With(new KorvoDungeonBonusParameter(), bonus => { bonus.param[1, 2] = 9; bonus.str[2, 0] = 'a'; }), new() { [6] = 9, [216] = 'a' } },
        { With(new KorvoDungeonResultViewParameter(), result => result.partiesLevel[3, 1] = 8), new() { [960] = 0x00080000 } },
        // Texts and numbers for a text.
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
