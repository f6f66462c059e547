using static Quorlane.Client.Features.Books.GroundPictureBookMonsterDetail;

namespace Quorlane.Client.Features.Books;

/// <summary>An entry of a picture book: a character or monster, and what the player has achieved with it.</summary>
public sealed class PictureBookEntry(dg.creature.DataInfo creature, uint flags)
{
    const uint DEFEAT_COUNT_MASK = 0xFFFFFF, UNLOCK_ENCOUNT = 0x01000000, UNLOCK_DEFEAT = 0x02000000;
    public const int DEFEAT_LIMIT = 9999;

    public dg.creature.DataInfo Creature => creature;
    public bool IsNew { get; private set; } = (flags & GameData.NEW_BALLOON_MASK) != 0;
    public int DefeatCount => (int)(flags & DEFEAT_COUNT_MASK);

    /// <summary>How well the player knows the monster. For a character, Defeat means that the player has had this character.</summary>
    public Mode State => (flags & GameData.UNLOCK_MASK) switch
    {
        UNLOCK_ENCOUNT => Mode.Encount,
        UNLOCK_DEFEAT => DefeatCount >= DEFEAT_LIMIT ? Mode.Complete : Mode.Defeat,
        _ => Mode.Unkwnon,
    };

    /// <summary>The character at level 0, for lists that do not show its level.</summary>
    public PartyStatus Character => field ??= ReadAt(0);

    public PartyStatus ReadAt(int level)
    {
        var character = new PartyStatus();
        character.ReadBaseParameter(creature.CreatureIndex, level);
        return character;
    }

    public void MarkAsSeen() => IsNew = false;
}

/// <summary>Reads the entries of the picture books from the game core, sorted by their numbers.</summary>
public static class PictureBookLib
{
    const int Monster = 1, Character = 2;

    static GameData Data => GameData.Instance;

    public static List<PictureBookEntry> ReadCharacters() => Read(Character, Data.ReadPartyBookState);
    public static List<PictureBookEntry> ReadMonsters() => Read(Monster, Data.ReadCreatureBookState);

    static List<PictureBookEntry> Read(int kind, Func<dg.creature.Index[], uint[]> readFlags)
    {
        var allCreatures = Array.ConvertAll(Data.ReadCreatureIndexList(kind), Data.ReadCreatureDataInfo);
        var creatures = Array.FindAll(allCreatures, creature => ((dg.creature.Flags)creature.Flags).HasFlag(dg.creature.Flags.FLAGS_BOOK));
        uint[] flags = readFlags(Array.ConvertAll(creatures, creature => creature.CreatureIndex));
        var entries = creatures.Zip(flags, (creature, flagsOfCreature) => new PictureBookEntry(creature, flagsOfCreature));
        return [.. entries
            .OrderBy(entry => entry.Creature.SortId[0]).ThenBy(entry => entry.Creature.SortId[1])
            .ThenBy(entry => entry.Creature.SortId[2]).ThenBy(entry => entry.Creature.SortId[3])];
    }
}
