namespace Quorlane.Rules;

/// <summary>What happened in a run, as far as its score, its conditions and missions ask for it.</summary>
public sealed class Tally
{
    public int Wounds { get; internal set; }
    public int BossWounds { get; internal set; }
    public int Falls { get; internal set; }
    public int Defeats { get; internal set; }
    public int Bosses { get; internal set; }
    public int Skills { get; internal set; }
    public int Specials { get; internal set; }
    /// <summary>By those whom the player commands.</summary>
    public int ItemsUsed { get; private set; }
    public int Items { get; internal set; }
    public int Money { get; internal set; }
    public int Traps { get; internal set; }
    public int Thefts { get; internal set; }
    public int Rescues { get; internal set; }
    public int Floors { get; internal set; }

    /// <summary>The monsters that the party fought, and how often it defeated each sort.</summary>
    public IReadOnlyDictionary<Species, int> Foes => foes;
    readonly Dictionary<Species, int> foes = [];

    /// <summary>What only missions count, and how often the party did it.</summary>
    public IReadOnlyDictionary<MissionDeed, int> Deeds => deeds;
    readonly Dictionary<MissionDeed, int> deeds = [];

    internal void Note(MissionDeed deed) => deeds[deed] = deeds.GetValueOrDefault(deed) + 1;

    internal void Serialize(Snapshot snapshot, GameTables tables)
    {
        var told = snapshot.List([.. foes], foe => KeyValuePair.Create(snapshot.Row(tables.Species, foe.Key), snapshot.Number(foe.Value)));
        foreach (var (species, defeats) in told) foes[species] = defeats;
        Wounds = snapshot.Number(Wounds);
        BossWounds = snapshot.Number(BossWounds);
        Falls = snapshot.Number(Falls);
        Defeats = snapshot.Number(Defeats);
        Bosses = snapshot.Number(Bosses);
        Skills = snapshot.Number(Skills);
        Specials = snapshot.Number(Specials);
        ItemsUsed = snapshot.Number(ItemsUsed);
        int meals = snapshot.Number(deeds.GetValueOrDefault(MissionDeed.Eat));
        Items = snapshot.Number(Items);
        Money = snapshot.Number(Money);
        Traps = snapshot.Number(Traps);
        Thefts = snapshot.Number(Thefts);
        Rescues = snapshot.Number(Rescues);
        Floors = snapshot.Number(Floors);
        var newer = snapshot.Since(4);
        foreach (var (deed, count) in newer.List([.. deeds], noted => KeyValuePair.Create(Enum.Parse<MissionDeed>(newer.Text($"{noted.Key}")), newer.Number(noted.Value))))
            deeds[deed] = count;
        // Older games tell of no deed but meals.
        if (meals > 0) deeds.TryAdd(MissionDeed.Eat, meals);
    }

    internal void CountDefeat(Being fallen)
    {
        Defeats++;
        foes[fallen.Species] = foes.GetValueOrDefault(fallen.Species) + 1;
    }

    /// <summary>What friends take out of the bag by themselves spoils no condition that the player keeps to.</summary>
    internal void CountUse(Run run, Being by) => ItemsUsed += run.Party.Commands(by) ? 1 : 0;

    /// <summary>Counts a wound of the party, and whom it fights with.</summary>
    internal void Count(Being wounded, Being? by)
    {
        foreach (var being in new[] { wounded, by })
            if (being?.Side == Side.Monsters) foes.TryAdd(being.Species, 0);
        if (wounded.Side != Side.Party) return;
        Wounds++;
        if (by?.Species.Boss == true) BossWounds++;
        if (!wounded.IsAlive) Falls++;
    }
}
