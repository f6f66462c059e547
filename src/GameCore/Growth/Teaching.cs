using Quorlane.GameCore.Data;
using Quorlane.Rules;

namespace Quorlane.GameCore.Growth;

/// <summary>Characters leave for good, and one grows by it.</summary>
abstract class Teaching(Player player, int learner, IEnumerable<uint> teachers) : Change(player)
{
    protected int[] TeacherIds { get; } = [.. teachers.Where(id => id != 0).Select(id => (int)id)];

    /// <summary>The learner as it is; none when there is no such character.</summary>
    public OwnedCharacter? Before { get; } = player.Characters.Find(learner);

    protected OwnedCharacter[] Teachers => field ??= [.. TeacherIds.Select(Player.Characters.Find).OfType<OwnedCharacter>()];

    protected bool AreTeachersKnown => Teachers.Length == TeacherIds.Length && !TeacherIds.Contains(learner);

    /// <summary>What the teachers wore has to find room.</summary>
    protected bool IsGearTooMuch =>
        Teachers.Sum(teacher => teacher.Gear.Count(item => item != 0)) is var worn and > 0 && worn > Player.FreeRoomForItems;

    protected static int RarityOf(OwnedCharacter character) => GameTables.Shared.Species[character.Code].Rarity + character.Breaks;

    protected static dg.creature.CompositType TypeOf(OwnedCharacter character) => (dg.creature.CompositType)RowOf(character).CompositType;

    static dg.creature.DataInfo RowOf(OwnedCharacter character) =>
        MasterTables.Shared.Row<dg.creature.DataInfo>(character.Code);

    protected static int BestRank => Tuning.Find(dg.probability.Index.MAX_SYNTH_RANK);

    /// <summary>Only somebody alike can teach a rank, and passes on the own ones.</summary>
    protected int RankAfter => Before!.Rank + Teachers.Where(IsAlike).Sum(teacher => 1 + teacher.Rank);

    /// <summary>Those who have awakened are still who they were.</summary>
    protected bool IsAlike(OwnedCharacter teacher) => RowOf(teacher).RetrogressIndex == RowOf(Before!).RetrogressIndex;

    protected void Finish(OwnedCharacter grown)
    {
        foreach (var teacher in Teachers) Player.Characters.Remove(teacher);
        Player.Characters.Replace(grown);
    }
}
