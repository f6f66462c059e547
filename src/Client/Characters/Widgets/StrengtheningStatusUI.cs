namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the main data of a character before and after it is strengthened by using up other characters.</summary>
public sealed class StrengtheningStatusUI : StatusBaseUI
{
    PartyStatus? partyStatus_;

    public LevelResultUI resultLevelUI { get; set; } = null!;

    /// <param name="partyStatusNext">The character as it would be after the strengthening; null to show only its present data.</param>
    public void SetStrengtheningParameters(PartyStatus partyStatus, PartyStatus? partyStatusNext)
    {
        partyStatus_ = partyStatus;
        var shown = partyStatusNext ?? partyStatus;
        var (from, to) = ExperienceBoundsOf(partyStatus);
        ShowRarityTerrainAndClass(partyStatus, partyStatus.Terrain);
        resultLevelUI.SetLevels(partyStatus.GetLevel(), partyStatus.GetMaxLevel());
        resultLevelUI.SetNextLevelActive(partyStatusNext != null);
        if (partyStatusNext != null) resultLevelUI.SetNextLevel(partyStatus.GetLevel(), partyStatusNext.GetLevel());
        expUI_.SetExp(shown.GetExperience(), from, to, shown.GetLevel() >= partyStatus.GetMaxLevel());
        statusValueAllUI_.SetStrengtheningStatus(partyStatus, partyStatusNext);
    }

    /// <summary>Shows how much experience the character would have after the strengthening.</summary>
    public void SetExperienceData(KorvoSynthPartyResult? result)
    {
        if (result == null || partyStatus_ is not { } character) return;
        bool staysOnLevel = result.fromLevel == result.toLevel;
        if (staysOnLevel)
        {
            var (from, to) = ExperienceBoundsOf(character);
            expUI_.SetExp(character.GetExperience(), from, to, character.IsMaxLevel());
        }
        // CloseExUiImage hides the gauge for the present level. SetExpNext below shows the gauge for the new level.
        else expUI_.CloseExUiImage();
        bool reachesMaxLevel = result.toLevel >= character.GetMaxLevel();
        // experienceOnToLevel contains the experience at which the new level begins, and that at which it ends.
        expUI_.SetExpNext(result.toExp, result.experienceOnToLevel[0], result.experienceOnToLevel[1], reachesMaxLevel);
    }
}
