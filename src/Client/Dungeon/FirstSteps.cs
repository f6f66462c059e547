using static Quorlane.Records.MESSAGE_MD_DUNGEON;

namespace Quorlane.Client.Dungeon;

/// <summary>Tells whoever is in the first dungeon of the story how to go about, one hint after the other. The mascot says it, in nobody's way.</summary>
public sealed class FirstSteps : Component
{
    const float TimeToRead = 7, Pause = 2;

    static readonly MESSAGE_MD_DUNGEON[] hints = [FIRST_STEPS__WALK, FIRST_STEPS__AUTO, FIRST_STEPS__LONG_PRESS, FIRST_STEPS__HELP];

    public DungeonMascot Mascot { get; set; } = null!;

    static bool IsNewcomer => GameData.Instance.GetSenarilDungeonIndexList() is [var first, ..]
        && GameData.Instance.ReadDungeonDataInfo(first).DungeonCondition == Const.DungeonCondition.StatusScenario;

    protected override void OnStart()
    {
        if (IsNewcomer) Run(Tell());
    }

    async Routine Tell()
    {
        foreach (var hint in hints)
        {
            await Wait.For(() => GameData.IsValid && GameData.Instance.dungeon is { IsInputEnable: true } && !ScreenLocker.IsModaled);
            await Mascot.Tell(Words.Of(hint), TimeToRead);
            await Wait.Seconds(Pause);
        }
    }
}
