namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the six values and the rank of a character. It can also show how they would change.</summary>
public sealed class StatusValueAllUI : Component
{
    const int TopRank = 5, ValueOfMaterials = 999;

    /// <summary>For each line, returns the whole value, and the part of it that equipment and effects have added.</summary>
    static readonly Func<PartyStatus, (int All, int Bonus)>[] valueReaders =
    [
        character => (character.GetMaxHp(), character.GetAddHpValue()),
        character => (character.GetAllPhysicalAttack(), character.GetAddPhysicalAttack()),
        character => (character.GetAllSkillAttack(), character.GetAddSkillAttack()),
        character => (character.GetAllPhysicalDefence(), character.GetAddPhysicalDefence()),
        character => (character.GetAllSkillDefence(), character.GetAddSkillDefence()),
        character => (character.GetAllSpeed(), character.GetAddSpeed()),
    ];

    public Label[] Values { get; set; } = [];
    public Label[] SubValues { get; set; } = [];
    public Label rankText_ { get; set; } = null!;
    public Label rankNextText_ { get; set; } = null!;

    /// <param name="isMaterial">Whether the character only serves as a material. It does not fight, so each line shows 999.</param>
    public void SetStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext, bool isMaterial)
    {
        for (int i = 0; i < valueReaders.Length; i++)
        {
            var (all, bonus) = isMaterial ? (ValueOfMaterials, 0) : valueReaders[i](partyStatus);
            Values[i].Text = $"{all}";
            SubValues[i].Text = $"{bonus:+0;-0}";
            SubValues[i].Color = ColorOfChange(bonus);
        }
        ShowRank(partyStatus.Rank, partyStatusNext?.Rank ?? partyStatus.Rank);
    }

    /// <summary>Shows the present values and, if they are given, the values after the character has learnt from others.</summary>
    public void SetStrengtheningStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext)
    {
        for (int i = 0; i < valueReaders.Length; i++)
        {
            if (partyStatusNext == null)
            {
                Values[i].Text = $"{ValueWithoutBonus(partyStatus, i)}";
                SubValues[i].Text = "";
                continue;
            }
            // Compare the values with equipment. In a forecast, the value without the bonus already includes the equipment.
            int present = valueReaders[i](partyStatus).All;
            int next = ValueWithoutBonus(partyStatusNext, i);
            Values[i].Text = $"{present}";
            SubValues[i].Text = $"→{next}";
            SubValues[i].Color = ColorOfChange(next - present);
        }
        ShowRank(partyStatus.Rank, partyStatusNext?.Rank ?? partyStatus.Rank);
    }

    /// <summary>Returns the base value, without the bonus. In a forecast of the game core, the base value already includes the equipment.</summary>
    static int ValueWithoutBonus(PartyStatus character, int line)
    {
        var (all, bonus) = valueReaders[line](character);
        return all - bonus;
    }

    static Color ColorOfChange(int change)
    {
        if (change > 0) return Theme.Color("good");
        return Theme.Color(change < 0 ? "bad" : "muted");
    }

    /// <summary>Shows a rank. If the next rank is higher, it follows after an arrow. If it is lower, only the next rank is shown, in red.</summary>
    void ShowRank(int rank, int nextRank)
    {
        string color = "ink";
        if (nextRank >= TopRank) color = "good";
        else if (nextRank < rank) color = "bad";
        // If the rank would fall, only show the lower one.
        rankText_.Text = $"{Math.Min(rank, nextRank)}";
        rankText_.Color = Theme.Color(color);
        rankNextText_.Text = nextRank > rank ? $"→ {nextRank}" : "";
    }
}
