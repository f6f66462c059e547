using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.Records;
using Quorlane.Rules;

namespace Quorlane.Bench;

static class DungeonMeasures
{
    const int Crowd = 30, Turns = 100, Floors = 10;

    static readonly GameTables tables = new(name => ReadTable(name) + name switch
    {
        "dungeons" => "\nCROWD\tcrowd\tcity\t1\t1\nEMPTY\tempty\tcity\t1\t1\n",
        "floors" => $"\ncrowd\tCROWD\t1\t4\t4\t1\tslime 10; wolf 10; bat 10\t{Crowd}\nempty\tEMPTY\t1\t4\t4\t1\tslime 10\t0\n",
        _ => "",
    });

    static string ReadTable(string name) =>
        File.ReadAllText(Directory.GetFiles(Path.Combine(Repository.Folder!, "content", "tables"), name + ".tsv", SearchOption.AllDirectories)[0]);

    static Run Begin(string dungeon, ulong seed) => Run.Begin(tables, new(tables.Dungeons[dungeon], seed)
    {
        Party = [.. new[] { "minato", "akari", "haruka" }.Select((code, at) => new Member(at + 1, tables.Species[code], 3))],
    });

    /// <summary>Plays a hundred turns automatically among many monsters, compared with a hundred turns on an empty floor.</summary>
    public static (Action, Action) Crowded() => (Play("CROWD"), Play("EMPTY"));

    /// <summary>Creates ten floors with many monsters, compared with ten floors without monsters.</summary>
    public static (Action, Action) Building()
    {
        ulong seed = 0;
        return (() =>
        {
            for (int i = 0; i < Floors; i++) Begin("CROWD", ++seed);
        }, () =>
        {
            for (int i = 0; i < Floors; i++) Begin("EMPTY", ++seed);
        });
    }

    /// <summary>Plays a hundred turns and writes all commands that show them in the client, compared with a hundred turns on an empty floor.</summary>
    public static (Action, Action) Telling()
    {
        var core = new Core();
        var buffer = new uint[0x10000];
        ulong seed = 0;
        return (() =>
        {
            int turns = 0;
            Measure.Until(() => turns >= Turns, () =>
            {
                // Begin a new run when the old one is over, or when a menu asks whether the fallen party wants rescue. No player is here to answer.
                if (core.Runs.IsOver || core.Runs.Play!.OpenMenu != null) Enter();
                int turn = core.Runs.Play!.Turn;
                core.Commands.Lend(buffer);
                // Report that stories and hints have ended, because no client is here to show them.
                core.RunScreen.Director.Replies.Hear(ToNativeCommand.DRAMA__FINISHED);
                core.RunScreen.Director.Replies.Hear(ToNativeCommand.HINT__FINISHED_DIALOG);
                core.RunScreen.AdvanceTime(10, 10);
                core.RunScreen.Update();
                core.Commands.Deliver();
                if (core.Runs.Play.Turn != turn) turns++;
            });
        }, Play("EMPTY"));

        void Enter()
        {
            var dungeon = GameTables.Shared.Dungeons["D11003"];
            core.Runs.Begin(new(0), Run.Begin(GameTables.Shared, new(dungeon, ++seed)
            {
                Party = [new(1, GameTables.Shared.Species["minato"], 15), new(2, GameTables.Shared.Species["akari"], 15)],
            }));
            core.Options.Value.Write(Const.GameOptionIndex.AutoWalkStairYesnoFlag, 1);
            core.Options.Value.Write(Const.GameOptionIndex.AutoWalkCancelFlag, 0);
            core.RunScreen.Open();
            core.Runs.Play!.Controls.AutoButton = 2;
        }
    }

    static Action Play(string dungeon)
    {
        ulong seed = 0;
        var run = Begin(dungeon, ++seed);
        var pilot = new Pilot(run);
        return () =>
        {
            for (int i = 0; i < Turns; i++)
            {
                bool lacksMonsters = dungeon == "CROWD" && run.Floor.Beings.Count < Crowd;
                if (run.Ending != null || lacksMonsters)
                {
                    seed++;
                    run = Begin(dungeon, seed);
                    pilot = new(run);
                }
                run.Do(pilot.ChooseCommand());
                run.TakeEvents();
            }
        };
    }
}
