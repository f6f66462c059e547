namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the six values and the rank of a character. It can also show how they would change.</summary>
public sealed class StatusValueAllUI : Component
{
    const int TopRank = 5, PlaceholderValue = 999;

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

    /// <param name="partyStatusNext">The character as it would be after a planned change. Only its rank is shown. Null if no change is planned.</param>
    /// <param name="isMaterial">Whether the character can only be used up, and never fights.</param>
    public void SetStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext, bool isMaterial)
    {
        for (int i = 0; i < valueReaders.Length; i++)
        {
            // A material never fights, so it has no values of its own. Show a placeholder in each line.
            var (all, bonus) = isMaterial ? (PlaceholderValue, 0) : valueReaders[i](partyStatus);
            Values[i].Text = $"{all}";
            SubValues[i].Text = $"{bonus:+0;-0}";
            SubValues[i].Color = ColorOfChange(bonus);
        }
        ShowRank(partyStatus.Rank, partyStatusNext?.Rank ?? partyStatus.Rank);
    }

    /// <summary>Shows the character's present values and, if partyStatusNext is not null, the values after the strengthening.</summary>
    public void SetStrengtheningStatus(PartyStatus partyStatus, PartyStatus? partyStatusNext)
    {
        for (int i = 0; i < valueReaders.Length; i++)
        {
            if (partyStatusNext == null)
            {
                // Only show the present value without equipment, because there is no strengthened character to compare with.
                Values[i].Text = $"{BaseValueOf(partyStatus, i)}";
                SubValues[i].Text = "";
                continue;
            }
            // Compare the totals, which include the equipment.
            int presentTotal = valueReaders[i](partyStatus).All;
            // The base values of partyStatusNext already include the equipment.
            int nextTotal = BaseValueOf(partyStatusNext, i);
            Values[i].Text = $"{presentTotal}";
            SubValues[i].Text = $"→{nextTotal}";
            SubValues[i].Color = ColorOfChange(nextTotal - presentTotal);
        }
        ShowRank(partyStatus.Rank, partyStatusNext?.Rank ?? partyStatus.Rank);
    }

    /// <summary>Returns the value in this line without the bonus from equipment and effects.</summary>
    static int BaseValueOf(PartyStatus character, int line)
    {
        var (all, bonus) = valueReaders[line](character);
        return all - bonus;
    }

    static Color ColorOfChange(int change)
    {
        if (change > 0) return Theme.Color("good");
        return Theme.Color(change < 0 ? "bad" : "muted");
    }

    /// <summary>Shows a rank, and the next one after an arrow if it is higher. If it is lower, only the next one is shown.</summary>
    void ShowRank(int rank, int nextRank)
    {
        bool isHigher = nextRank > rank, isLower = nextRank < rank;
        string color = "ink";
        if (nextRank >= TopRank) color = "good";
        else if (isLower) color = "bad";
        // A higher rank appears behind the present one, as in "3 → 4". A lower rank replaces the present one.
        int firstNumber = isLower ? nextRank : rank;
        rankText_.Text = $"{firstNumber}";
        rankText_.Color = Theme.Color(color);
        rankNextText_.Text = isHigher ? $"→ {nextRank}" : "";
    }
}
