using static Quorlane.Records.dg.creature.CompositType;

namespace Quorlane.Client.Characters.Widgets;

/// <summary>Shows the main data of a character: rarity, terrain, class, level, experience and values.</summary>
public class StatusBaseUI : Component
{
    public RarityUI rarityUI_ { get; set; } = null!;
    public AttributeUI attributeUI_ { get; set; } = null!;
    public ClassUI classUI_ { get; set; } = null!;
    public LevelUI levelUI { get; set; } = null!;
    public BaseExpUI expUI_ { get; set; } = null!;
    public StatusValueAllUI statusValueAllUI_ { get; set; } = null!;

    public void SetTerrainUIVisible(bool isActive) => attributeUI_.SetTerrainVisible(isActive);

    /// <param name="next">The character as it would be after a limit break; null to show only its present data.</param>
    public void SetParameters(PartyStatus now, PartyStatus? next = null)
    {
        // Characters of these types only serve as materials. They do not fight, so no terrain is shown for them.
        bool isMaterial = now.GetCompositType() is COMPOSIT_TYPE_LUCK or COMPOSIT_TYPE_EXPERIENCE or COMPOSIT_TYPE_BREAKTHROUGH;
        var (from, to) = ExperienceBoundsOf(now);
        var latest = next ?? now;
        levelUI.SetLevels(now.GetLevel(), latest.GetMaxLevel());
        ShowRarityTerrainAndClass(latest, isMaterial ? dg.terrain.Index.NONE : now.Terrain);
        expUI_.SetExp(now.GetExperience(), from, to, now.IsMaxLevel());
        statusValueAllUI_.SetStatus(now, next, isMaterial);
    }

    protected void ShowRarityTerrainAndClass(PartyStatus character, dg.terrain.Index terrain)
    {
        rarityUI_.SetRarity(character.GetRarity(), character.RarityOffset);
        attributeUI_.SetAttribute(terrain);
        classUI_.SetClass(character.GetClassNameId());
    }

    /// <summary>Returns the experience at which the present level began, and the experience at which the next level begins.</summary>
    protected static (int From, int To) ExperienceBoundsOf(PartyStatus character)
    {
        int id = character.GetUniqueId();
        bool isOwned = id > 0 && !character.Guest;
        if (!isOwned) return (character.GetBaseExp(), character.GetNextExp());
        var data = GameData.Instance;
        bool isAtHome = data.IsGround() || data.dungeon == null;
        // The game core has one record for characters at home, and another one for characters in a dungeon.
        var bounds = isAtHome
            ? data.GetCreatureAttrParameterOnGround(id).experienceOnCurrentLevel
            : data.GetCreatureAttrParameterInDungeon(id).experienceOnCurrentLevel;
        return ((int)bounds[0], (int)bounds[1]);
    }
}
