/*
 * Chooses music and sounds for the events of a run. Play starts the boss music when a boss is met
 * and then plays whatever sound NameOf gives for the event.
 */
using Quorlane.Client.Sound;
using Quorlane.Rules;

namespace Quorlane.TestScenes;

/// <summary>What happenings sound like.</summary>
static class WalkSounds
{
    public static void Begin() => SoundSystem.Instance.PlayBgm("BGM_DUNGEON_01", 0, 1);

    public static void Play(Event happened, bool isOurs)
    {
        if (happened is BossMet) SoundSystem.Instance.PlayBgm("BGM_BOSS", 0, 0.5f);
        if (NameOf(happened, isOurs) is { } name) SoundSystem.Instance.PlaySe(name);
    }

    /// <summary>
    /// Null means silence, as for any event not listed. The first floor is entered without the
    /// sound of stairs.
    /// </summary>
    static string? NameOf(Event happened, bool isOurs) => happened switch
    {
        Wounded => isOurs ? "SE_DMG_NORMAL_PLAYER" : "SE_DMG_NORMAL_ENEMY",
        Missed => "SE_DMG_MISS",
        Healed => "SE_ST_HEAL_HARA",
        ItemTaken or ItemSentHome => "SE_MO_ITEM_GET_BAG",
        MoneyChanged => "SE_MO_MONEY",
        FloorEntered { Number: > 1 } => "SE_MO_STAIR",
        LevelChanged or Opened => "SE_SYS_REWARD",
        TrapSprung or HouseWoke or TheftNoticed => "SE_SYS_NG",
        _ => null,
    };
}
