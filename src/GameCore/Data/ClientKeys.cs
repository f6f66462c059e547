using Quorlane.Rules;

namespace Quorlane.GameCore.Data;

/// <summary>Translates between the codes by which the dungeon rules name rows, and the numeric keys of the client's tables.</summary>
static class ClientKeys
{
    public static uint Key(this Species species) => Key<dg.creature.Index>(species);
    public static uint Key(this ItemType type) => Key<dg.item.Index>(type);
    public static uint Key(this Skill skill) => Key<dg.skill.Index>(skill);
    public static uint Key(this CharacterClass characterClass) => Key<dg.xclass.Index>(characterClass);
    public static uint Key(this Status status) => Key<dg.status.Index>(status);
    public static uint Key(this Dungeon dungeon) => Key<dg.dungeon.Index>(dungeon);

    public static dg.item.DataInfo? Data(this ItemType type) => MasterTables.Shared.Row<dg.item.DataInfo>(type.Key());
    public static dg.dungeon.DataInfo? Data(this Dungeon dungeon) => MasterTables.Shared.Row<dg.dungeon.DataInfo>(dungeon.Key());

    public static Dungeon? DungeonOf(uint key) =>
        MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf(key) is { } code ? GameTables.Shared.Dungeons.Find(code) : null;

    public static Species? SpeciesOf(uint key) =>
        MasterTables.Shared.Of<dg.creature.DataInfo>().CodeOf(key) is { } code ? GameTables.Shared.Species.Find(code) : null;

    /// <summary>Returns the code under which progress in a dungeon is saved; null if there is no such dungeon. A copy of a dungeon has the same code.</summary>
    public static string? StoryCodeOf(int key) =>
        MasterTables.Shared.Of<dg.dungeon.DataInfo>().CodeOf((uint)dg.dungeon.DataInfo.NormalizeDungeonIndex((dg.dungeon.Index)key));

    public static string StoryCode(this Dungeon dungeon) => StoryCodeOf((int)dungeon.Key()) ?? dungeon.Code;

    /// <summary>Returns whether the dungeon belongs to the tower, where the party climbs for a high score.</summary>
    public static bool IsTower(this Dungeon dungeon) => dungeon.Data()?.PlayType == (byte)dg.dungeon.PlayType.PLAY_TYPE_BABEL;

    /// <summary>Returns the three parts of a character's name and their readings in kana; for a monster, only its name.</summary>
    public static string[] NamesOf(uint species)
    {
        var tables = MasterTables.Shared;
        // Characters have a name in three parts, and a reading in kana for each part. Monsters have only one name.
        if (tables.Row<xd.PartyExplanation.DataInfo>(species) is { } character && character.nameId[0] != 0)
            return [.. character.nameId.Concat(character.kanaId).Select(PartOfName)];
        if (tables.Row<dg.creature.DataInfo>(species) is not { } monster) return [];
        return [tables.Texts.GetValueOrDefault((KorvoConst.MessageChannel.DatabaseCreatureName, monster.MessageId), "")];

        string PartOfName(uint id)
        {
            const string missingPart = "!";
            return tables.Texts.GetValueOrDefault((KorvoConst.MessageChannel.DatabasePartyExplanationString, id), missingPart);
        }
    }

    static uint Key<TIndex>(Row row) => MasterTables.Shared.Key<TIndex>(row.Code);
}
