using Quorlane.GameCore.Data;
using Quorlane.Rules;
using static Quorlane.Records.FromNativeCommand;

namespace Quorlane.GameCore.Presentation;

/// <summary>Shows numbers, gauges and signs over the heads of figures.</summary>
sealed class OverheadSigns(CommandQueue commands)
{
    const int Damage = 0, DamageOfFoes = 1, Heal = 3, HealSp = 4, Miss = 5, LevelUp = 6, Critical = 9;
    /// <summary>The smallest gain of skill points that is shown as a number. Smaller gains are too frequent.</summary>
    public const int ManySp = 10;
    /// <summary>The client's number for <see cref="SeethePhase.Began"/>. The other phases have the same numbers in the client and in the rules.</summary>
    const int BeganEffect = 4;

    /// <param name="isTold">Whether the player has already seen the numbers in a cut-scene.</param>
    public void Show(Run run, Event happened, Figure figure, bool isTold)
    {
        switch (happened)
        {
            case Wounded e:
                Pop(e.Amount, figure.Side == Side.Party ? Damage : DamageOfFoes);
                if (e.Critical) Pop(0, Critical);
                if (figure.Side != Side.Party) ShowLife(e);
                break;
            case Missed: Pop(0, Miss); break;
            case Healed e: Pop(e.Amount, Heal); break;
            case SpChanged e when e.After - e.Before >= ManySp: Pop(e.After - e.Before, HealSp); break;
            case LevelChanged: Pop(0, LevelUp); break;
            case ExperienceGained { Amount: > 0 } e when run.Party.Find(e.Who) is { } being:
                float from = Being.ExperienceAt(being.Level), to = Being.ExperienceAt(being.Level + 1);
                POPUPEXPERIENCEGAUGE__ATTACH_SET.Write(commands.Next(), Share(e.Total - e.Amount), Share(e.Total), false, run.Dungeon.IsTower(), figure.Id);
                float Share(int experience) => Math.Clamp((experience - from) / (to - from), 0, 1);
                break;
            case StatusBegan e: figure.Mark(e.Status, true); break;
            case StatusEnded e: figure.Mark(e.Status, false); break;
            case CountedDown e: figure.Countdown = e.Turns; break;
            case Seethed e when run.Floor.Beings.Find(being => being.Id == e.Who) is { } boss:
                int before = Math.Max(figure.Heat, e.Gauge), effect = e.Phase == SeethePhase.Began ? BeganEffect : (int)e.Phase;
                POPUPOVERDRIVEDAMAGEGAUGE__ATTACH_SET.Write(commands.Next(), before, Seethe.GaugeOf(boss), before - e.Gauge, effect, e.Turns, figure.Id);
                figure.Heat = e.Gauge;
                break;
            case Fell when figure.IsBoss: POPUPBOSSDAMAGEGAUGE__CLOSE.Write(commands.Next(), figure.Id); break;
        }

        void Pop(int value, int kind)
        {
            if (!isTold) POPUPVALUE__ATTACH_SET.Write(commands.Next(), value, kind, figure.Id);
        }

        void ShowLife(Wounded e)
        {
            int before = Math.Min(e.Hp + e.Amount, figure.MaxHp);
            if (figure.IsBoss) POPUPBOSSDAMAGEGAUGE__ATTACH_SET.Write(commands.Next(), before, figure.MaxHp, before - e.Hp, figure.Pins, figure.Id);
            else POPUPDAMAGEGAUGE__ATTACH_SET.Write(commands.Next(), before, figure.MaxHp, before - e.Hp, figure.Id);
        }
    }
}
