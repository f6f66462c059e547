using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Growth;

/// <summary>The base class of changes in which one character grows and others, its teachers, leave for good.</summary>
abstract class Teaching(Player player, int learner, IEnumerable<uint> teachers) : Change(player)
{
    protected int[] TeacherIds { get; } = [.. teachers.Where(id => id != 0).Select(id => (int)id)];

    /// <summary>The character before it grows; null if the player has no character with this id.</summary>
    public OwnedCharacter? Before { get; } = player.Characters.Find(learner);

    protected OwnedCharacter[] Teachers => field ??= [.. TeacherIds.Select(Player.Characters.Find).OfType<OwnedCharacter>()];

    protected bool AreTeachersKnown => Teachers.Length == TeacherIds.Length && !TeacherIds.Contains(learner);

    /// <summary>Whether the warehouse has too little room for the equipment of the teachers, which stays with the player when they leave.</summary>
    protected bool IsGearTooMuch
    {
        get
        {
            int wornItems = Teachers.Sum(teacher => teacher.Gear.Count(item => item != 0));
            return wornItems > 0 && wornItems > Player.FreeRoomForItems;
        }
    }

    protected static int RarityOf(OwnedCharacter character) => GameTables.Shared.Species[character.Code].Rarity + character.Breaks;

    protected static dg.creature.CompositType TypeOf(OwnedCharacter character) => (dg.creature.CompositType)RowOf(character).CompositType;

    static dg.creature.DataInfo RowOf(OwnedCharacter character) => MasterTables.Shared.Row<dg.creature.DataInfo>(character.Code);

    protected static int BestRank => Tuning.IntOf(dg.probability.Index.MAX_SYNTH_RANK);

    /// <summary>The new rank without an upper limit. Each teacher that is a copy of the character adds 1 and its own rank.</summary>
    protected int RankAfter => Before!.Rank + Teachers.Where(IsSameCharacter).Sum(teacher => 1 + teacher.Rank);

    /// <summary>Returns whether a teacher is the same character as the one that grows. Awakened forms count as the same.</summary>
    protected bool IsSameCharacter(OwnedCharacter teacher) => RowOf(teacher).RetrogressIndex == RowOf(Before!).RetrogressIndex;

    protected void Finish(OwnedCharacter grown)
    {
        foreach (var teacher in Teachers) Player.Characters.Remove(teacher);
        Player.Characters.Replace(grown);
    }
}
