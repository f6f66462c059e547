namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the six values and the rank of a character. It can also show how they would change.</summary>
public sealed class StatusValueAllUI : Component
{
    const int TopRank = 5, CounterStop = 999;

    /// <summary>For each line, returns the whole value, and the part of it that equipment and effects have added.</summary>
    static readonly Func<PartyStatus, (int All, int Bonus)>[] values =
    [
        who => (who.GetMaxHp(), who.GetAddHpValue()),
        who => (who.GetAllPhysicalAttack(), who.GetAddPhysicalAttack()),
        who => (who.GetAllSkillAttack(), who.GetAddSkillAttack()),
        who => (who.GetAllPhysicalDefence(), who.GetAddPhysicalDefence()),
        who => (who.GetAllSkillDefence(), who.GetAddSkillDefence()),
        who => (who.GetAllSpeed(), who.GetAddSpeed()),
    ];

    public Label[] Values { get; set; } = [];
    public Label[] SubValues { get; set; } = [];
    public Label rankText_ { get; set; } = null!;
    public Label rankNextText_ { get; set; } = null!;

    /// <param name="bCounterStop">Whether the character only serves as a material. It does not fight, so each line shows 999.</param>
    public void SetStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext, bool bCounterStop)
    {
        for (int i = 0; i < values.Length; i++)
        {
            var (all, bonus) = bCounterStop ? (CounterStop, 0) : values[i](partyStatus);
            Values[i].Text = $"{all}";
            SubValues[i].Text = $"{bonus:+0;-0}";
            SubValues[i].Color = Theme.Color(bonus < 0 ? "bad" : bonus > 0 ? "good" : "muted");
        }
        ShowRank(partyStatus.Rank, partyStatusNext?.Rank ?? partyStatus.Rank);
    }

    /// <summary>Shows the present values and, if they are given, the values after the character has learnt from others.</summary>
    public void SetStrengtheningStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext)
    {
        for (int i = 0; i < values.Length; i++)
        {
            var (all, bonus) = values[i](partyStatus);
            // Leave out the bonus. The new base value already includes the equipment.
            int next = partyStatusNext == null ? 0 : values[i](partyStatusNext).All - values[i](partyStatusNext).Bonus;
            Values[i].Text = $"{(partyStatusNext == null ? all - bonus : all)}";
            SubValues[i].Text = partyStatusNext == null ? "" : $"→{next}";
            SubValues[i].Color = Theme.Color(next > all ? "good" : next < all ? "bad" : "muted");
        }
        ShowRank(partyStatus.Rank, partyStatusNext?.Rank ?? partyStatus.Rank);
    }

    void ShowRank(int rank, int next)
    {
        rankText_.Text = $"{(next > rank ? rank : next)}";
        rankText_.Color = Theme.Color(next >= TopRank ? "good" : next < rank ? "bad" : "ink");
        rankNextText_.Text = next > rank ? $"→ {next}" : "";
    }
}
