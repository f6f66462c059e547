using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Runs;

/// <summary>How the client knows what the rules name by codes: by the keys of its own tables.</summary>
static class Known
{
    public static uint Key(this Species species) => Key<dg.creature.Index>(species);
    public static uint Key(this ItemType type) => Key<dg.item.Index>(type);
    public static uint Key(this Skill skill) => Key<dg.skill.Index>(skill);
    public static uint Key(this CharacterClass calling) => Key<dg.xclass.Index>(calling);
    public static uint Key(this Status status) => Key<dg.status.Index>(status);
    public static uint Key(this Dungeon dungeon) => Key<dg.dungeon.Index>(dungeon);

    public static dg.item.DataInfo? Data(this ItemType type) => MasterTables.Shared.Row<dg.item.DataInfo>(type.Key());
    public static dg.dungeon.DataInfo? Data(this Dungeon dungeon) => MasterTables.Shared.Row<dg.dungeon.DataInfo>(dungeon.Key());

    /// <summary>What is done in the dungeons of the opening counts for those of the story.</summary>
    public static string StoryCode(this Dungeon dungeon) => Answers.DungeonOf((int)dungeon.Key()) ?? dungeon.Code;

    /// <summary>In the tower one climbs for the score, and sees it grow.</summary>
    public static bool IsTower(this Dungeon dungeon) => dungeon.Data()?.PlayType == (byte)dg.dungeon.PlayType.PLAY_TYPE_BABEL;

    /// <summary>The three parts of a name, and how to read each. Monsters have only one.</summary>
    public static string[] NamesOf(uint species)
    {
        var tables = MasterTables.Shared;
        if (tables.Row<xd.PartyExplanation.DataInfo>(species) is { } row && row.nameId[0] != 0)
            return [.. row.nameId.Concat(row.kanaId).Select(id => Text(KorvoConst.MessageChannel.DatabasePartyExplanationString, id, "!"))];
        if (tables.Row<dg.creature.DataInfo>(species) is not { } monster) return [];
        string name = Text(KorvoConst.MessageChannel.DatabaseCreatureName, monster.MessageId, "");
        return [name, "", "", name];

        string Text(int channel, uint id, string missing) => tables.Texts.GetValueOrDefault((channel, id), missing);
    }

    static uint Key<TIndex>(Row row) => MasterTables.Shared.Key(typeof(TIndex), row.Code) ?? 0;

    /// <summary>What the party knows of a thing, in bits of <see cref="KorvoConst.ItemFlag"/>.</summary>
    public static uint Flags(this Item item, Run run) => (uint)(
        (run.Guises.Knows(item.Type) ? KorvoConst.ItemFlag.NameIdentified : 0) | (item.IsGoods ? KorvoConst.ItemFlag.ShopGoods : 0)
        | (item.IsTainted ? KorvoConst.ItemFlag.Cursed : 0) | (item.IsBlessed ? KorvoConst.ItemFlag.Blessed : 0)
        | (item.IsKept ? KorvoConst.ItemFlag.NoUseAutoFlag : 0));

    public static short Short(int value) => (short)Math.Clamp(value, short.MinValue, short.MaxValue);

    public static void Fill(this IEnumerable<Skill> skills, uint[] keys)
    {
        int place = 0;
        foreach (var skill in skills.Take(keys.Length)) keys[place++] = skill.Key();
    }

    public static void Write(this string text, char[] to) => KorvoV8.SetStringToKorvoCharArray(text, to);
    public static void Write(this string text, char[,] to, int row) => KorvoV8.SetStringToKorvoCharArray(text, to, row);
}
