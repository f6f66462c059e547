using Quorlane.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>The client knows what the rules name by codes by the keys of its own tables.</summary>
static class ClientKeys
{
    public static uint Key(this Species species) => Key<dg.creature.Index>(species);
    public static uint Key(this ItemType type) => Key<dg.item.Index>(type);
    public static uint Key(this Skill skill) => Key<dg.skill.Index>(skill);
    public static uint Key(this CharacterClass calling) => Key<dg.xclass.Index>(calling);
    public static uint Key(this Status status) => Key<dg.status.Index>(status);
    public static uint Key(this Dungeon dungeon) => Key<dg.dungeon.Index>(dungeon);

    public static dg.item.DataInfo? Data(this ItemType type) => MasterTables.Shared.Row<dg.item.DataInfo>(type.Key());
    public static dg.dungeon.DataInfo? Data(this Dungeon dungeon) => MasterTables.Shared.Row<dg.dungeon.DataInfo>(dungeon.Key());

    public static Dungeon? DungeonOf(uint key) =>
        MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf(key) is { } code ? GameTables.Shared.Dungeons.Find(code) : null;

    public static Species? SpeciesOf(uint key) =>
        MasterTables.Shared.Of<dg.creature.DataInfo>().CodeOf(key) is { } code ? GameTables.Shared.Species.Find(code) : null;

    /// <summary>What is done in the dungeons of the opening counts for those of the story.</summary>
    public static string? StoryCodeOf(int key) =>
        MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf((uint)dg.dungeon.DataInfo.NormalizeDungeonIndex((dg.dungeon.Index)key));

    public static string StoryCode(this Dungeon dungeon) => StoryCodeOf((int)dungeon.Key()) ?? dungeon.Code;

    /// <summary>In the tower one climbs for the score, and sees it grow.</summary>
    public static bool IsTower(this Dungeon dungeon) => dungeon.Data()?.PlayType == (byte)dg.dungeon.PlayType.PLAY_TYPE_BABEL;

    /// <summary>The three parts of a name, and how to read each. Monsters have only one part, and nothing tells how to read it.</summary>
    public static string[] NamesOf(uint species)
    {
        var tables = MasterTables.Shared;
        if (tables.Row<xd.PartyExplanation.DataInfo>(species) is { } row && row.nameId[0] != 0)
            return [.. row.nameId.Concat(row.kanaId).Select(id => Text(KorvoConst.MessageChannel.DatabasePartyExplanationString, id, "!"))];
        return tables.Row<dg.creature.DataInfo>(species) is { } monster ? [Text(KorvoConst.MessageChannel.DatabaseCreatureName, monster.MessageId, "")] : [];

        string Text(int channel, uint id, string missing) => tables.Texts.GetValueOrDefault((channel, id), missing);
    }

    static uint Key<TIndex>(Row row) => MasterTables.Shared.Key<TIndex>(row.Code);
}
