using Quorlane.Client;
using Quorlane.Client.Dungeon;
using Quorlane.Client.PlayerData;
using Quorlane.Engine;
using Quorlane.GameCore;
using Quorlane.GameCore.Runs;
using Quorlane.Rules;
using Quorlane.TestScenes;
using static Quorlane.PlayerTrial.Game;

namespace Quorlane.PlayerTrial;

/// <summary>Plays until somebody kills it. It tells what it found at the start, each step before and after its save, and each turn in a dungeon.</summary>
sealed class Victim(Game game)
{
    /// <summary>So that a whole life of turns stays short of what a party can eat.</summary>
    const int TurnTime = 20;

    static Play? Play => EntryPoints.Core.Runs.Play;

    /// <param name="setsOut">Spends its time in a dungeon.</param>
    public void Run(bool setsOut)
    {
        Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error) Say("error", text.ReplaceLineEndings(" "));
        };
        game.Start();
        FramesUntil(Newcomer.GoesOn);
        Say("found", $"{Game.Money} {Tokens} {Steps} {IsOut} {Play?.Run.Clock.Now ?? 0} {Materials}");
        if (setsOut) Explore();
        while (true) SaveStep();
    }

    static void SaveStep()
    {
        TakeStep();
        TakeApart();
        Say("asked", $"{Steps} {Materials}");
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => saved.IsSettled);
        Say(saved.IsResolved ? "kept" : "error", $"{Steps}");
    }

    /// <summary>Gets a weapon, of which only materials are left.</summary>
    static void TakeApart()
    {
        var weapon = GameData.Instance.GiftRewardByIndex((dg.reward.Index)Const.RewardIndex.TUTORIAL_DISASSEMBLE_WEAPON);
        var rest = new KorvoItemBreakResult();
        GameData.Instance.ExecuteItemBreak((uint)weapon.itemXID, rest);
        // Money counts the steps.
        GameData.Instance.AddMoney(-rest.vellinCount);
    }

    static void Explore()
    {
        Newcomer.KnowStory();
        if (!IsOut) DungeonEntering.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001, 0, null, -1, false, new());
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        while (true)
        {
            // Nobody should come home before the end.
            foreach (var member in Play!.Run.Party.Members) member.Heal(int.MaxValue / 2);
            Play.Do(new(Act.Wait));
            Say("turn", $"{Play.Run.Clock.Now}");
            var next = DateTime.Now.AddMilliseconds(TurnTime);
            FramesUntil(() => DateTime.Now > next);
        }
    }

    static void Say(string what, string text) => Console.Out.WriteLine($"{what} {text}");
}
