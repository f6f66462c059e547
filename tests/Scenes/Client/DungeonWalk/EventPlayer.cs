/*
 * Turns the events of a run into movement, sounds, messages and effects. Play goes through them in
 * order: it rests before a notable event, tells it, and lets Show change the views; Show passes on
 * to Stress what moves nobody. The fields walking and pause collect the time still owed, and Rest
 * pays it off. The run itself is already past all these events, so Refresh at the end brings the
 * views in line with its present state.
 */
using System.Numerics;
using Quorlane.Engine;
using Quorlane.Rules;
using Quorlane.GameCore.Runs;

namespace Quorlane.TestScenes;

/// <summary>Shows what happened in the order in which it did. All walk at the same time; whatever else one is to notice takes a moment of its own.</summary>
sealed class EventPlayer(Run run, FloorView floor, WalkPanel panel, Overhead overhead, Camera camera, SceneObject world)
{
    /// <summary>Seconds for a step, and for a blow until it lands.</summary>
    const float StepTime = 8f / 60, BlowTime = 0.13f, WoundTime = 0.12f, SlideTime = 0.2f;

    readonly SceneObject root = new("Beings", world);
    /// <summary>
    /// By the number of the being. One that falls or vanishes leaves at once, even while its figure
    /// is still shrinking.
    /// </summary>
    readonly Dictionary<int, BeingView> beings = [];
    readonly Narrator narrator = new(run);
    /// <summary>How long those who walk still take, and how long to look at what happened last.</summary>
    float walking, pause;

    /// <summary>Shows only how it comes out.</summary>
    public bool IsHurried { get; set; }

    public IReadOnlyDictionary<int, BeingView> Beings => beings;
    public BeingView? Leader => beings.GetValueOrDefault(run.Party.Leader.Id);

    public async Routine Play(IReadOnlyList<Event> events)
    {
        foreach (var happened in events)
        {
            // Asked before Show, which may remove or move the very being in question.
            bool isSeen = !IsHurried && IsSeen(happened);
            // Steps are not notable, so they overlap: three steps and then a blow cost one wait of
            // 8/60 seconds, not three.
            if (isSeen && IsNotable(happened)) await Rest(MathF.Max(walking, pause));
            // Also told when the event is unseen or play is hurried; only pictures and sounds are
            // skipped.
            if (narrator.Tell(happened) is { } line) panel.Tell(line);
            if (isSeen) WalkSounds.Play(happened, Subject(happened) is { } who && run.Party.Find(who) != null);
            // The longest look counts, not the sum, until the next Rest.
            pause = MathF.Max(pause, Show(happened, isSeen));
        }
        Refresh();
        // The last blow may still be felt while the next turn begins.
        if (!IsHurried) await Rest(walking);
    }

    async Routine Rest(float seconds)
    {
        (walking, pause) = (0, 0);
        if (seconds > 0) await Wait.Seconds(seconds);
        else await Wait.NextFrame;
    }

    /// <summary>Has to wait until everybody stands where it finds them, and until what came before has been seen.</summary>
    static bool IsNotable(Event happened) => happened is Acted or Missed or Wounded or Warped or Pushed or ItemThrown or TrapSprung or Fell;

    void Refresh()
    {
        floor.Refresh();
        panel.Refresh();
        foreach (var being in run.Floor.Beings)
            if (Of(being.Id) is { } shown)
            {
                // IsShown comes first, because it makes the figure without which Sleeps is
                // ignored.
                shown.IsShown = run.Sees(being);
                shown.Sleeps = being.Bans.HasFlag(Bans.Act);
            }
    }

    /// <summary>
    /// Goes by the cell where the view stands, which may lag behind the run while events are still
    /// being played.
    /// </summary>
    bool IsVisible(BeingView being) => being.Side == Side.Party || run.SensesMonsters || run.Sees(being.At);

    /// <summary>
    /// An event without a subject counts as seen. One whose subject has no view does not.
    /// </summary>
    bool IsSeen(Event happened) => Subject(happened) is not { } who || beings.TryGetValue(who, out var being) && IsVisible(being);

    /// <summary>
    /// Events not listed here, such as Turned or LevelChanged, have no subject and so count as
    /// seen.
    /// </summary>
    static int? Subject(Event happened) => happened switch
    {
        Moved e => e.Who, Acted e => e.Who, Wounded e => e.Who, Missed e => e.Who, Healed e => e.Who, Fell e => e.Who, Warped e => e.Who, Pushed e => e.Who,
        StatusBegan e => e.Who, Resisted e => e.Who, _ => null,
    };

    /// <summary>Answers how long to look at it before going on.</summary>
    float Show(Event happened, bool isSeen)
    {
        switch (happened)
        {
            // The views of the old floor go at once; those of the new one come with their Appeared
            // events.
            case FloorEntered:
                foreach (var being in beings.Values) being.Object.Destroy();
                beings.Clear();
                return 0;
            case Appeared e:
                // A second appearance under the same number replaces the view, so no stray object
                // stays behind.
                if (beings.Remove(e.Who, out var old)) old.Object.Destroy();
                beings[e.Who] = BeingView.Create(root, e);
                beings[e.Who].IsShown = IsVisible(beings[e.Who]);
                return 0;
            case Vanished e: return Remove(e.Who, isSeen);
            case Fell e: return Remove(e.Who, isSeen);
            // Must stand before the plain Moved case, which would otherwise catch seen steps too
            // and make them jump.
            case Moved e when isSeen:
                // Returns 0 and notes the time in walking instead, so that the next one may set
                // off at once.
                Of(e.Who)?.Step(e.To, walking = StepTime);
                if (e.Who == run.Party.Leader.Id) floor.Refresh();
                return 0;
            case Moved e: return Put(e.Who, e.To);
            case Warped e: return Put(e.Who, e.To);
            case Pushed e when isSeen:
                Of(e.Who)?.Slide(e.To, SlideTime);
                return SlideTime;
            case Pushed e: return Put(e.Who, e.To);
            case Turned e:
                Of(e.Who)?.Face(e.Facing);
                return 0;
            default: return isSeen ? Stress(happened) : 0;
        }
    }

    /// <summary>What changes nobody's place, but ought to be noticed.</summary>
    float Stress(Event happened)
    {
        switch (happened)
        {
            case Acted e:
                Of(e.Who)?.Face(e.Facing);
                Of(e.Who)?.Play("bd_attack");
                // The wound that follows is notable, so it waits this long and shows as the blow
                // lands.
                return BlowTime;
            case Missed e:
                Of(e.Who)?.Play("bd_avoid");
                Say(e.Who, "ミス", "light-muted");
                return WoundTime;
            case Wounded e:
                Of(e.Who)?.Play("bd_damage");
                Burst(e.Who, "Hit");
                Say(e.Who, $"{e.Amount}", run.Party.Find(e.Who) != null ? "coral" : "paper", e.Critical);
                ShowLife(e.Who, e.Hp);
                return WoundTime;
            case Healed e:
                Burst(e.Who, "Heal");
                Say(e.Who, $"+{e.Amount}", "hp");
                ShowLife(e.Who, e.Hp);
                return 0;
            case ItemThrown e:
                floor.Throw(run.Tables.Items[e.Type], e.From, e.To, SlideTime);
                return SlideTime;
            // Other sorts of status fall through to the default and show nothing here.
            case StatusBegan e when run.Tables.Statuses[e.Status] is { Sort: StatusSort.Bad or StatusSort.Weak } status:
                Say(e.Who, status.Name, "violet");
                return 0;
            case LevelChanged e:
                Burst(e.Who, "Heal");
                Say(e.Who, "レベルアップ！", "amber", true);
                return 0;
            case TrapSprung or HouseWoke or GroundShook or BossMet:
                camera.Object.Shake(0.12f, 0.12f, 0.35f);
                return 0.3f;
            default: return 0;
        }
    }

    BeingView? Of(int who) => beings.GetValueOrDefault(who);

    void Say(int who, string text, string color, bool isLarge = false)
    {
        if (Of(who) is { } being) overhead.Say(being, text, color, isLarge);
    }

    /// <summary>The party's life is told by the panel.</summary>
    void ShowLife(int who, int hp)
    {
        // For others it is a share of the full life: 5 of 20 gives 0.25. The cast keeps the
        // division from cutting that to 0.
        if (run.Party.Find(who) != null) panel.Refresh();
        else if (Of(who) is { } being) overhead.ShowLife(being, (float)hp / being.MostHp);
    }

    void Burst(int who, string effect)
    {
        if (Of(who) is not { } being) return;
        var burst = Bundles.Find<SceneObject>("effect/" + effect)!.Copy(root);
        burst.Position = being.Object.Position + new Vector3(0, effect == "Hit" ? 0.5f : 0, 0);
        // The tween changes nothing and serves as a clock: the copied effect is destroyed after
        // 1.5 seconds.
        burst.Tween(0, 1, 1.5f, _ => { }).AtEnd(burst.Destroy);
    }

    float Put(int who, Cell cell)
    {
        Of(who)?.Put(cell);
        return 0;
    }

    float Remove(int who, bool isSeen)
    {
        if (!beings.Remove(who, out var being)) return 0;
        if (isSeen) being.Leave(0.3f);
        else being.Object.Destroy();
        // Shorter than the 0.3 seconds of leaving, so the next event may begin while the figure
        // still shrinks.
        return isSeen ? 0.1f : 0;
    }
}
