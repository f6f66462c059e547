using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Hub;

// The colours and texts of the three difficulties, for all screens of the hub.
public sealed partial class GroundMapMain
{
    public sealed record DifficultyDisplayInfo(MESSAGE_MD_COMMON MessageId, Color TextColor, Color FlareColor, Color RoadColor, FrameBackgroundType BackgroundType);

    public static IReadOnlyList<DifficultyDisplayInfo> DifficultyDisplayInfos { get; } =
    [
        new(MAP_MAIN__TEXT_DIFFICULTY_NORMAL, new(0, 0.54f, 1), new(0, 0.31f, 0.5f, 0.5f), new(0, 1, 1), FrameBackgroundType.WorldmapNormal),
        new(MAP_MAIN__TEXT_DIFFICULTY_HARD, new(1, 0.03f, 0.35f), new(0.5f, 0, 0.21f), new(1, 0, 0), FrameBackgroundType.WorldmapHard),
        new(MAP_MAIN__TEXT_DIFFICULTY_VERYHARD, new(1, 0.03f, 0.35f), new(0.67f, 0.31f, 0.95f, 0.4f), new(1, 0, 0), FrameBackgroundType.WorldmapVeryhard),
    ];

    /// <param name="difficulty">0 for normal, 1 for hard, 2 for very hard.</param>
    public static DifficultyDisplayInfo GetDifficultyDisplayInfo(int difficulty) =>
        difficulty is >= 0 and < 3 ? DifficultyDisplayInfos[difficulty] : throw new ArgumentException($"invalid difficulty {difficulty}");

    public static DifficultyDisplayInfo GetDifficultyDisplayInfo(dg.dungeon.DifficultyMode mode) => DifficultyDisplayInfos[Math.Max((int)mode - 1, 0)];

    public static FrameParticleType GetParticleByDifficulty(int difficulty) => difficulty == 0 ? FrameParticleType.Ash : FrameParticleType.Fire;
}
