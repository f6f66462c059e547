using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The screen from which the player opens the picture books, the episodes and the story catalogue.</summary>
public sealed class GroundPictureBookTop : FrameBase
{
    /// <summary>The characters who appear in the list of episodes.</summary>
    PartyWarehouse charactersWithEpisodes = [];

    // Marks that tell that a book has new entries.
    public SceneObject NewMembers { get; set; } = null!;
    public SceneObject NewMonsters { get; set; } = null!;
    public SceneObject NewEpisodes { get; set; } = null!;

    static GameData Data => GameData.Instance;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(CATALOG_TOP__CAPTION).Get();
        opt.InfoButtonEntry = "LIST_PLAYER_INFO";
        opt.Particle = FrameParticleType.Fire;
    }

    public override async Routine OnLoadFrame(FrameOption opt)
    {
        if (!opt.IsBack) Data.UpdateBookState();
        NewMembers.Active = PictureBookLib.ReadCharacters().Exists(entry => entry.IsNew);
        NewMonsters.Active = PictureBookLib.ReadMonsters().Exists(entry => entry.IsNew);
        var episodes = new MissionList(MissionList.ListType.Episode);
        await episodes.Update().Settled();
        // Look only at the first episode of each character, because that episode decides whether the character is listed.
        var visibleEpisodes = episodes.DistinctBy(episode => episode.characterIndex).Where(IsVisible).ToList();
        charactersWithEpisodes = [.. visibleEpisodes.Select(episode => ReadCharacter((dg.creature.Index)episode.characterIndex))];
        // Only count new episodes of characters that the player owns, because the others cannot tell their episodes yet.
        NewEpisodes.Active = visibleEpisodes.Exists(episode => episode.newIconFlag != 0 && FindOwned((dg.creature.Index)episode.characterIndex) != null);
    }

    public void OnClickGotoMemberBook() => GroundMain.SetFrame("menu/PictureBookMemberList");
    public void OnClickGotoMonsterBook() => GroundMain.SetFrame("menu/PictureBookMonsterList");
    public void OnClickGotoEpisode() => GroundMain.Instance?.OnOpenCharacterScenarioDetailMode(new() { Param = charactersWithEpisodes });
    public void OnClickGotoDrama() => GroundMain.SetFrame("menu/CatalogStoryAreaList");

    /// <summary>Returns whether the player can see a character's episodes. He has to clear the character's dungeon first.</summary>
    static bool IsVisible(KorvoMissionStateParameter episode)
    {
        if (episode.characterDungeon == 0 || !Data.GetDungeonDataInfo((dg.dungeon.Index)episode.characterDungeon).IsCleared()) return false;
        var flags = (dg.creature.Flags)Data.ReadCreatureDataInfo((dg.creature.Index)episode.characterIndex).Flags;
        return !flags.HasFlag(dg.creature.Flags.FLAGS_DUMMY);
    }

    /// <summary>Returns the player's character of this species with the highest level, awakened or not; null if he has none.</summary>
    static PartyStatus? FindOwned(dg.creature.Index character) =>
        Data.GetPartyWarehouse().Where(owned => owned.DegenerateCreatureIndex == character).MaxBy(owned => owned.GetLevel());

    /// <summary>Returns a character with the awakening and level that the player has reached with it. A character that he does not own has level 1.</summary>
    static PartyStatus ReadCharacter(dg.creature.Index character)
    {
        var owned = FindOwned(character);
        var result = new PartyStatus();
        result.ReadBaseParameter(owned?.GetCreatureIndex() ?? character, owned?.GetLevel() ?? 1);
        return result;
    }
}
