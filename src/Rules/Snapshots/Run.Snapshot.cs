namespace Quorlane.Rules;

public partial class Run
{
    /// <summary>Returns the state of the run as bytes. Events that the caller has not fetched with TakeEvents yet are not saved.</summary>
    public byte[] Save() => Snapshot.Write(Save);

    /// <summary>Writes the run into a snapshot, which can also contain other data.</summary>
    public void Save(Snapshot snapshot)
    {
        Setup.Serialize(snapshot, Tables);
        Serialize(snapshot);
    }

    /// <summary>Loads a saved run. It continues exactly where it was saved.</summary>
    public static Run Load(GameTables tables, byte[] saved) => Snapshot.Read(saved, snapshot => Load(tables, snapshot));

    /// <summary>Reads a run from a snapshot, which can also contain other data.</summary>
    public static Run Load(GameTables tables, Snapshot snapshot)
    {
        var run = new Run(tables, new Setup(tables.Dungeons[0], 0).Serialize(snapshot, tables));
        run.Serialize(snapshot);
        run.events.Clear();
        return run;
    }

    void Serialize(Snapshot snapshot)
    {
        // While writing, each call returns the value that it gets. While reading, it returns the saved one.
        lastId = snapshot.Number(lastId);
        Dice = new(snapshot.LongNumber(Dice.State));
        Clock.Serialize(snapshot);
        Guises.Serialize(snapshot, Tables);
        Orders.Serialize(snapshot);
        Tally.Serialize(snapshot, Tables);
        Bag.Serialize(snapshot, Tables);
        FloorNumber = snapshot.Number(FloorNumber);
        Stage = snapshot.Row(Tables.Stages, Stage);
        SensesMonsters = snapshot.Flag(SensesMonsters);
        Party.Serialize(snapshot);
        Floor = Floor.Serialize(snapshot, run: this, current: Floor);
        // While reading, "create" makes an object with any values, and "serialize" then reads the saved values.
        Shop = snapshot.Maybe(Shop, serialize: shop => shop.Serialize(snapshot, this), create: () => new(Floor.Ground.Rooms[0], Floor.Beings[0], default));
        Actor = SerializeReference(snapshot, Actor);
        Question = snapshot.Maybe(Question, serialize: question => question.Serialize(snapshot), create: () => new(default, Who: 0, default, Choices: []));
        Ending = snapshot.MaybeChoice(Ending);
    }

    /// <summary>Writes or reads a reference to a being by its ID. The being itself must have been read before.</summary>
    internal Being SerializeReference(Snapshot snapshot, Being being)
    {
        int id = snapshot.Number(being?.Id ?? 0);
        return Party.Find(id) ?? Floor.Beings.First(other => other.Id == id);
    }
}

public partial record Setup
{
    internal Setup Serialize(Snapshot snapshot, GameTables tables) => new(snapshot.Row(tables.Dungeons, Dungeon), snapshot.LongNumber(Seed))
    {
        FirstFloor = snapshot.Number(FirstFloor),
        BagSize = snapshot.Number(BagSize),
        Money = snapshot.Number(Money),
        WasCleared = snapshot.Flag(WasCleared),
        StarsBefore = snapshot.Number(StarsBefore),
        ExperienceRate = snapshot.Number(ExperienceRate),
        MoneyRate = snapshot.Number(MoneyRate),
        BossDropRate = snapshot.Number(BossDropRate),
        RescueFloor = snapshot.Number(RescueFloor),
        IsOtherWaiting = snapshot.Flag(IsOtherWaiting),
        Bag = snapshot.List(Bag, item => Provision.Serialize(snapshot, tables, item)),
        Party = snapshot.List(Party, member => Serialize(snapshot, tables, member)),
        RescueLeader = snapshot.Since(5).Maybe(RescueLeader, leader => snapshot.Row(tables.Species, leader), () => tables.FallenParty),
    };

    /// <summary>Writes or reads a member of the party.</summary>
    /// <param name="member">The member to write; null while reading.</param>
    static Member Serialize(Snapshot snapshot, GameTables tables, Member? member) => new(snapshot.Number(member?.Id ?? 0),
        snapshot.Row(tables.Species, member?.Species), snapshot.Number(member?.Level ?? 0))
    {
        Experience = snapshot.Number(member?.Experience ?? 0),
        HelperAndBreaks = snapshot.Number(member?.HelperAndBreaks ?? 0),
        MaxLevel = snapshot.Number(member?.MaxLevel ?? 0),
        Learnt = snapshot.List(member?.Learnt ?? [], skill => snapshot.Row(tables.Skills, skill)),
        Gear = snapshot.List(member?.Gear ?? [], item => Provision.Serialize(snapshot, tables, item)),
    };
}

public partial record Provision
{
    /// <summary>Writes or reads an item that the party takes along.</summary>
    /// <param name="item">The item to write; null while reading.</param>
    internal static Provision Serialize(Snapshot snapshot, GameTables tables, Provision? item) => new(snapshot.Number(item?.Id ?? 0),
        snapshot.Row(tables.Items, item?.Type), snapshot.Number(item?.Count ?? 0), snapshot.Number(item?.Level ?? 0), snapshot.Flag(item?.IsKept ?? false));
}

public partial record Question
{
    internal Question Serialize(Snapshot snapshot) =>
        new(snapshot.Choice(Ask), snapshot.Number(Who), Command.Serialize(snapshot, Command), snapshot.List(Choices, snapshot.Number),
        snapshot.Number(Number));
}
