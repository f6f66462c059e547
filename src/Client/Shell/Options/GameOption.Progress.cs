using Quorlane.Client.Hub;

namespace Quorlane.Client.Shell;

public sealed partial class GameOption
{
    /// <summary>
    /// Features that the player unlocks in the course of the game. Each value is the index of the feature's bit in <see cref="UiUnlockFlag"/>.
    /// </summary>
    public enum UiUnlock
    {
        None, Strengthing, Shop, ItemBag, MemberStrength, MemberClass, Guild, Haken, EquipmentStrengthing, DungeonDifficulty, Rescue, DungeonEvent,
        Mission, Bingo, Gacha, TeamEdit, WorldMap, MemberList = 18, PlayerInfo, WorldMapBanner, MemberLimitBreak, LoginBonus, MemberAwake, EquipmentAwake,
        EquipmentSkill, EquipmentLimitBreak, CraftArms, CraftArmor, CraftOther, CraftRing, DungeonBabel = 33,
    }

    /// <summary>The value of <see cref="OpeningState"/> after the player has begun the opening of the story.</summary>
    public const uint OpeningHasBegun = 1;

    /// <summary>The value of <see cref="OpeningState"/> for players who skip the opening of the story.</summary>
    public const uint OpeningIsSkipped = 2;

    /// <summary>The value of <see cref="OpeningState"/> after the player has cleared the first dungeon.</summary>
    public const uint FirstDungeonIsCleared = 8;

    /// <summary>The value of <see cref="OpeningState"/> after the opening has ended.</summary>
    public const uint OpeningIsOver = 9;

    public enum Film { None, IsDue, IsSeen }

    /// <summary>The indexes of these values among the extra options of the game core. The 64 unlock bits need two of them.</summary>
    const int LowUnlocks = 0, Opening = 1, OpeningMovie = 2, HighUnlocks = 3, Review = 4;

    /// <summary>How far the player has come in the opening of the story; 9 when it is over.</summary>
    public uint OpeningState { get => readEx(Opening); set => writeEx(Opening, value); }
    public bool IsInOpening => OpeningState < OpeningIsOver;

    /// <summary>Whether the opening movie must still be played, or was already seen.</summary>
    public Film OpeningFilm { get => (Film)readEx(OpeningMovie); set => writeEx(OpeningMovie, (uint)value); }

    /// <summary>Whether the player has answered the request to write a review.</summary>
    public bool ReviewRequestFinished { get => GetReview(0); set => SetReview(0, value); }
    public bool ReviewRequestStar5 { get => GetReview(1); set => SetReview(1, value); }

    /// <summary>All unlocked features, with one bit for each. The hub shows a change at once.</summary>
    public ulong UiUnlockFlag
    {
        get => (ulong)readEx(HighUnlocks) << 32 | readEx(LowUnlocks);
        set
        {
            writeEx(LowUnlocks, (uint)value);
            writeEx(HighUnlocks, (uint)(value >> 32));
            GroundMain.Instance?.MaskController.Refresh();
        }
    }

    public bool GetUiUnlock(UiUnlock unlock) => (UiUnlockFlag & BitOf(unlock)) != 0;
    public void SetUiUnlock(UiUnlock unlock, bool val) => UiUnlockFlag = val ? UiUnlockFlag | BitOf(unlock) : UiUnlockFlag & ~BitOf(unlock);

    static ulong BitOf(UiUnlock unlock) => 1UL << ((int)unlock & 63);

    bool GetReview(int bit) => (readEx(Review) >> bit & 1) != 0;
    void SetReview(int bit, bool value) => writeEx(Review, value ? readEx(Review) | 1u << bit : readEx(Review) & ~(1u << bit));

    static uint readEx(int idx) => (uint)GameData.Instance.ReadExOptionData(idx);
    static void writeEx(int idx, uint val) => GameData.Instance.WriteExOptionData(idx, (int)val);
}
