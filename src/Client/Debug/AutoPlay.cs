namespace Quorlane.Client.Debug;

/// <summary>Settings for tests in which the game plays by itself. The game then skips some questions to the player.</summary>
public static class AutoPlay
{
    public enum AutoPlayType { None, DungeonOnly, DungeonAndGround, Repeat, Balance }

    public sealed record AutoPlayParam(AutoPlayType Type = AutoPlayType.None)
    {
        public bool InitWithMaxParty { get; init; }
        public bool LevelUpOnDie { get; init; }
        public bool PreferEventDungeon { get; init; }
        public bool EnableHiddenEvent { get; init; }
        public bool UseFixedData { get; init; }
    }

    public static AutoPlayParam Param { get; set; } = new();
    public static bool Running => Param.Type != AutoPlayType.None;
}
