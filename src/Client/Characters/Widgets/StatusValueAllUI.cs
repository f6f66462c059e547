namespace Quorlane.Client.Characters.Widgets;

/// <summary>What a character can do, in six numbers and its rank. A character that it is to become can stand beside it.</summary>
public sealed class StatusValueAllUI : Component
{
    const int TopRank = 5, CounterStop = 999;

    /// <summary>A value with what equipment and effects have added, for each line.</summary>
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

    /// <param name="bCounterStop">It is a material, which does not fight: every value stands at its end.</param>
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

    /// <summary>Shows the values now and, when it learns from others, what they become.</summary>
    public void SetStrengtheningStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext)
    {
        for (int i = 0; i < values.Length; i++)
        {
            var (all, bonus) = values[i](partyStatus);
            // What it wears is in the forecast already.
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
