using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Shows numbers, gauges and signs over the heads of figures.</summary>
sealed class OverheadSigns(CommandQueue commands)
{
    /// <summary>The client's values for the kinds of numbers and words over heads.</summary>
    const int PartyDamage = 0, FoeDamage = 1, Heal = 3, SpGain = 4, Miss = 5, LevelUp = 6, Critical = 9;
    /// <summary>The smallest gain of skill points that is shown as a number. Smaller gains are too frequent.</summary>
    public const int ManySp = 10;
    /// <summary>The client's value for <see cref="BossRagePhase.Began"/>. The other phases have the same values in the client and in the rules.</summary>
    const int BeganEffect = 4;

    /// <summary>Shows an event over the head of the figure to which it happens.</summary>
    /// <param name="wasShownInCutscene">Whether a cut-scene has already shown this event, with its numbers and words.</param>
    public void Show(Run run, Event gameEvent, Figure figure, bool wasShownInCutscene)
    {
        bool isInParty = figure.Side == Side.Party;
        switch (gameEvent)
        {
            case Wounded e:
                ShowNumber(e.Amount, isInParty ? PartyDamage : FoeDamage);
                if (e.Critical) ShowWord(Critical);
                if (!isInParty) ShowLife(e, figure);
                break;
            case Missed: ShowWord(Miss); break;
            case Healed e: ShowNumber(e.Amount, Heal); break;
            case SpChanged e when e.After - e.Before >= ManySp: ShowNumber(e.After - e.Before, SpGain); break;
            case LevelChanged: ShowWord(LevelUp); break;
            case ExperienceGained { Amount: > 0 } e when run.Party.Find(e.Who) is { } member: ShowExperience(run, e, member, figure); break;
            case StatusBegan e: figure.ShowSign(e.Status, isShown: true); break;
            case StatusEnded e: figure.ShowSign(e.Status, isShown: false); break;
            case CountedDown e: figure.Countdown = e.Turns; break;
            case Seethed e when run.Floor.Beings.Find(being => being.Id == e.Who) is { } boss: ShowBossRage(e, boss, figure); break;
            case Fell when figure.IsBoss: POPUPBOSSDAMAGEGAUGE__CLOSE.Write(commands.Next(), figure.Id); break;
        }

        void ShowNumber(int number, int kind)
        {
            if (!wasShownInCutscene) POPUPVALUE__ATTACH_SET.Write(commands.Next(), number, kind, figure.Id);
        }

        // For kinds such as Miss, the client shows a word and ignores the number.
        void ShowWord(int kind) => ShowNumber(0, kind);
    }

    /// <summary>Shows a gauge in which a foe's life falls to the current value. Bosses have a gauge of their own.</summary>
    void ShowLife(Wounded wound, Figure figure)
    {
        int lifeBefore = Math.Min(wound.Hp + wound.Amount, figure.MaxHp);
        int loss = lifeBefore - wound.Hp;
        if (figure.IsBoss) POPUPBOSSDAMAGEGAUGE__ATTACH_SET.Write(commands.Next(), lifeBefore, figure.MaxHp, loss, figure.Pins, figure.Id);
        else POPUPDAMAGEGAUGE__ATTACH_SET.Write(commands.Next(), lifeBefore, figure.MaxHp, loss, figure.Id);
    }

    /// <summary>Shows how the gauge for the member's next level grows.</summary>
    void ShowExperience(Run run, ExperienceGained gain, Being member, Figure figure)
    {
        float levelStart = Being.ExperienceAt(member.Level);
        float levelEnd = Being.ExperienceAt(member.Level + 1);
        float before = PartOfLevel(gain.Total - gain.Amount);
        float after = PartOfLevel(gain.Total);
        const bool StaysOnScreen = false;
        // In the tower, the gauge has another look.
        POPUPEXPERIENCEGAUGE__ATTACH_SET.Write(commands.Next(), before, after, StaysOnScreen, run.Dungeon.IsTower(), figure.Id);

        float PartOfLevel(int experience) => Math.Clamp((experience - levelStart) / (levelEnd - levelStart), 0, 1);
    }

    /// <summary>Shows the gauge with the damage that is still needed to end the rage of a boss.</summary>
    void ShowBossRage(Seethed rage, Being boss, Figure figure)
    {
        int before = Math.Max(figure.ShownRageGauge, rage.Gauge);
        int effect = rage.Phase == BossRagePhase.Began ? BeganEffect : (int)rage.Phase;
        POPUPOVERDRIVEDAMAGEGAUGE__ATTACH_SET.Write(commands.Next(), before, BossRage.FullGaugeOf(boss), before - rage.Gauge, effect, rage.Turns, figure.Id);
        figure.ShownRageGauge = rage.Gauge;
    }
}
