namespace Quorlane.Rules;

/// <summary>Counts what happens in a run, for its score, its conditions and missions.</summary>
public sealed class Tally
{
    public int Wounds { get; internal set; }
    public int BossWounds { get; internal set; }
    public int Falls { get; internal set; }
    public int Defeats { get; internal set; }
    public int BossesDefeated { get; internal set; }
    public int SkillsUsed { get; internal set; }
    public int SpecialSkillsUsed { get; internal set; }
    /// <summary>The number of items that members used when the player commanded them to.</summary>
    public int ItemsUsed { get; private set; }
    public int ItemsFound { get; internal set; }
    public int MoneyFound { get; internal set; }
    public int TrapsSprung { get; internal set; }
    public int Thefts { get; internal set; }
    public int Rescues { get; internal set; }
    public int FloorsPassed { get; internal set; }

    /// <summary>The monsters that the party fought, and how many of each species were defeated.</summary>
    public IReadOnlyDictionary<Species, int> FoughtSpecies => foes;
    readonly Dictionary<Species, int> foes = [];

    /// <summary>How often the party has done each deed that is counted only for missions.</summary>
    public IReadOnlyDictionary<MissionDeed, int> Deeds => deeds;
    readonly Dictionary<MissionDeed, int> deeds = [];

    internal void CountDeed(MissionDeed deed) => deeds[deed] = deeds.GetValueOrDefault(deed) + 1;

    internal void Serialize(Snapshot snapshot, GameTables tables)
    {
        // This both saves and loads. To load, the methods of the snapshot ignore their argument, and return the saved value.
        SerializeFoes(snapshot, tables);
        Wounds = snapshot.Number(Wounds);
        BossWounds = snapshot.Number(BossWounds);
        Falls = snapshot.Number(Falls);
        Defeats = snapshot.Number(Defeats);
        BossesDefeated = snapshot.Number(BossesDefeated);
        SkillsUsed = snapshot.Number(SkillsUsed);
        SpecialSkillsUsed = snapshot.Number(SpecialSkillsUsed);
        ItemsUsed = snapshot.Number(ItemsUsed);
        int meals = snapshot.Number(deeds.GetValueOrDefault(MissionDeed.Eat));
        ItemsFound = snapshot.Number(ItemsFound);
        MoneyFound = snapshot.Number(MoneyFound);
        TrapsSprung = snapshot.Number(TrapsSprung);
        Thefts = snapshot.Number(Thefts);
        Rescues = snapshot.Number(Rescues);
        FloorsPassed = snapshot.Number(FloorsPassed);
        // Runs that were saved before format 4 do not contain the deeds. For them, Since returns an empty snapshot, which changes nothing.
        SerializeDeeds(snapshot.Since(4));
        // Runs that were saved before format 4 only contain the number of meals, so add it to the deeds.
        if (meals > 0) deeds.TryAdd(MissionDeed.Eat, meals);
    }

    /// <summary>Saves or loads how many monsters of each species were defeated.</summary>
    void SerializeFoes(Snapshot snapshot, GameTables tables)
    {
        var savedFoes = snapshot.List([.. foes], SaveOrLoad);
        foreach (var (species, defeats) in savedFoes) foes[species] = defeats;

        // To save, writes the argument and returns it. To load, ignores the argument and returns the saved entry.
        KeyValuePair<Species, int> SaveOrLoad(KeyValuePair<Species, int> foe)
        {
            var species = snapshot.Row(tables.Species, foe.Key);
            int defeats = snapshot.Number(foe.Value);
            return new(species, defeats);
        }
    }

    /// <summary>Saves or loads the counts of the deeds that are counted only for missions. Each count is stored with the name of its deed.</summary>
    void SerializeDeeds(Snapshot snapshot)
    {
        var savedDeeds = snapshot.List([.. deeds], SaveOrLoad);
        foreach (var (deed, count) in savedDeeds) deeds[deed] = count;

        KeyValuePair<MissionDeed, int> SaveOrLoad(KeyValuePair<MissionDeed, int> entry)
        {
            // To save, Text and Number return their argument. To load, they return the saved value.
            string nameOfDeed = snapshot.Text($"{entry.Key}");
            int count = snapshot.Number(entry.Value);
            return new(Enum.Parse<MissionDeed>(nameOfDeed), count);
        }
    }

    internal void CountDefeat(Being fallen)
    {
        Defeats++;
        foes[fallen.Species] = foes.GetValueOrDefault(fallen.Species) + 1;
    }

    /// <summary>Counts the use of an item. Only the player's own choices count, so that he can keep the condition "no items used".</summary>
    internal void CountUse(Run run, Being user)
    {
        if (run.Party.IsPlayerControlled(user)) ItemsUsed++;
    }

    /// <summary>Counts the wounds of members. Also remembers the species of every monster that wounds a being or is wounded.</summary>
    internal void CountWound(Being wounded, Being? by)
    {
        // Note which monsters the party has fought, even if it has defeated none of them yet.
        if (wounded.IsMonster) foes.TryAdd(wounded.Species, 0);
        if (by is { IsMonster: true }) foes.TryAdd(by.Species, 0);
        if (!wounded.IsMember) return;
        Wounds++;
        if (by?.Species.Boss == true) BossWounds++;
        if (!wounded.IsAlive) Falls++;
    }
}
