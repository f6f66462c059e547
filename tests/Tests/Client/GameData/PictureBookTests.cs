/*
 * Checks the entries that PictureBookLib builds from the player's Books and from the master data.
 * The tests write to Books first and read the entries anew after each change. State tells how well
 * a creature is known, and IsNew whether it still has to be looked at.
 */
using Quorlane.Client;
using Quorlane.Client.Features.Books;
using Quorlane.GameCore;
using static Quorlane.Client.Features.Books.GroundPictureBookMonsterDetail;

namespace Quorlane.Tests;

/// <summary>Tests that the picture books show exactly what the player has achieved.</summary>
public sealed class PictureBookTests : GameDataTest
{
    static PlayerBooks Books => EntryPoints.Core.Player.Books;

    /// <summary>
    /// The count has four digits, with the leading zeros dim: 42 gives "00" and "42". It stops at
    /// 9999, so 12000 looks the same, and Complete starts there. With null the monster is not in
    /// the books, while 0 means met but not defeated.
    /// </summary>
    [Theory]
    [InlineData(null, Mode.Unkwnon, "", "0000")]
    [InlineData(0, Mode.Encount, "", "0000")]
    [InlineData(42, Mode.Defeat, "42", "00")]
    [InlineData(9998, Mode.Defeat, "9998", "")]
    [InlineData(9999, Mode.Complete, "9999", "")]
    [InlineData(12000, Mode.Complete, "9999", "")]
    public void Monsters_are_known_by_defeats(int? defeats, Mode state, string bright, string dim)
    {
        if (defeats is { } count)
        {
            Books.Monsters["slime"] = true;
            Books.Defeats["slime"] = count;
        }
        var slime = PictureBookLib.ReadMonsters()[0];
        Assert.Equal((1, state, defeats != null), (slime.Creature.SortId[0], slime.State, slime.IsNew));
        string text = GroundPictureBookMonsterListContent.TextOf(slime.DefeatCount);
        Assert.Equal($"<color=#718ca0ff>{dim}</color>" + (bright == "" ? "" : $"<color=#00aaf8ff>{bright}</color>"), text);
    }

    [Fact]
    public void Characters_are_known_by_having_had_them_and_new_until_looked_at()
    {
        // Removes the characters the player starts with, so that kuroe is the only known one.
        Books.Characters.Clear();
        Books.Characters["kuroe"] = true;
        Assert.Equal((10, true), PictureBookLib.ReadCharacters().Where(entry => entry.State != Mode.Unkwnon)
            .Select(entry => ((int)entry.Creature.SortId[0], entry.IsNew)).Single());
        // The entries are in the order of SortId from 1, so index 9 is kuroe with number 10.
        GameData.Instance.ClearPartyBookNewIconFlag(PictureBookLib.ReadCharacters()[9].Creature.CreatureIndex);
        Assert.DoesNotContain(PictureBookLib.ReadCharacters(), entry => entry.IsNew);
        Assert.Equal(Enumerable.Range(1, 44), PictureBookLib.ReadCharacters().Select(entry => (int)entry.Creature.SortId[0]));
    }

    [Fact]
    public void Monsters_are_sorted_as_their_names_are_read()
    {
        // The order follows the Japanese reading, not the characters: 青 is read "ao" and so comes
        // before "ka". Other monsters are filtered out after sorting.
        string[] names = ["青ちょうちん", "かっかぷる", "下水の王", "ちょうちん小僧", "配管ネズミ", "バルブ虫", "ぷるみず", "路地裏オオカミ"];
        Assert.Equal(names, PictureBookLib.ReadMonsters().OrderBy(entry => entry.Creature.SortIdForName).Select(entry => entry.Creature.Message).Where(names.Contains));
    }
}
