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

/// <summary>
/// Plays the game until its process is killed. Prints what the game has found at its start, each step before and after it is saved, and each turn in a
/// dungeon.
/// </summary>
sealed class Victim(Game game)
{
    /// <summary>Milliseconds for each turn. With faster turns, the party would run out of food before the last kill.</summary>
    const int TurnTime = 20;

    static Play? Play => EntryPoints.Core.Runs.Play;

    /// <param name="setsOut">Whether to spend the time in a dungeon.</param>
    public void Run(bool setsOut)
    {
        Log.Written += (level, text) =>
        {
            if (level == LogLevel.Error) Print("error", text.ReplaceLineEndings(" "));
        };
        game.Start();
        FramesUntil(Newcomer.TryEnterGame);
        Print("found", $"{Game.Money} {Tokens} {Steps} {IsOut} {Play?.Run.Clock.Now ?? 0} {Materials}");
        if (setsOut) PlayInDungeon();
        while (true) SaveStep();
    }

    static void SaveStep()
    {
        TakeStep();
        TakeWeaponApart();
        Print("asked", $"{Steps} {Materials}");
        var saved = UiaData.Instance.SaveGameDataJSONtoServer();
        FramesUntil(() => saved.IsSettled);
        Print(saved.IsResolved ? "kept" : "error", $"{Steps}");
    }

    /// <summary>Gets a weapon and takes it apart, so that only its materials remain.</summary>
    static void TakeWeaponApart()
    {
        var weapon = GameData.Instance.GiftRewardByIndex((dg.reward.Index)Const.RewardIndex.TUTORIAL_DISASSEMBLE_WEAPON);
        var rest = new KorvoItemBreakResult();
        GameData.Instance.ExecuteItemBreak((uint)weapon.itemXID, rest);
        // Give back the money from this, because money counts the steps.
        GameData.Instance.AddMoney(-rest.vellinCount);
    }

    static void PlayInDungeon()
    {
        Newcomer.KnowStory();
        if (!IsOut) DungeonEntering.EnterDungeon((dg.dungeon.Index)Const.DungeonIndex.D11001, 0, null, -1, false, new());
        FramesUntil(() => GameData.Instance.dungeon is { IsInputEnable: true });
        while (true)
        {
            // Heal the party, so that the run does not end early.
            foreach (var member in Play!.Run.Party.Members) member.Heal(int.MaxValue / 2);
            Play.Do(new(Act.Wait));
            Print("turn", $"{Play.Run.Clock.Now}");
            var next = DateTime.Now.AddMilliseconds(TurnTime);
            FramesUntil(() => DateTime.Now > next);
        }
    }

    static void Print(string what, string text) => Console.Out.WriteLine($"{what} {text}");
}
