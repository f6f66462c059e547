using Quorlane.Client.Features.Missions;
using Quorlane.Client.Hub;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Books;

/// <summary>The shelf with all books: whom and what the player has met, and every story that can be read again.</summary>
public sealed class GroundPictureBookTop : FrameBase
{
    /// <summary>Those who have something to tell.</summary>
    PartyWarehouse tmpPartyWarehouse = [];

    // Marks for what is new.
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
        // The first episode of each decides.
        var told = episodes.DistinctBy(episode => episode.characterIndex).Where(IsTold).ToList();
        tmpPartyWarehouse = [.. told.Select(episode => SelfOf((dg.creature.Index)episode.characterIndex))];
        // Strangers tell nothing yet.
        NewEpisodes.Active = told.Exists(episode => episode.newIconFlag != 0 && OwnOf((dg.creature.Index)episode.characterIndex) != null);
    }

    public void OnClickGotoMemberBook() => GroundMain.SetFrame("menu/PictureBookMemberList");
    public void OnClickGotoMonsterBook() => GroundMain.SetFrame("menu/PictureBookMonsterList");
    public void OnClickGotoEpisode() => GroundMain.Instance?.OnOpenCharacterScenarioDetailMode(new() { Param = tmpPartyWarehouse });
    public void OnClickGotoDrama() => GroundMain.SetFrame("menu/CatalogStoryAreaList");

    static bool IsTold(KorvoMissionStateParameter episode) => episode.characterDungeon != 0 && Data.GetDungeonDataInfo((dg.dungeon.Index)episode.characterDungeon).IsCleared()
        && !((dg.creature.Flags)Data.ReadCreatureDataInfo((dg.creature.Index)episode.characterIndex).Flags).HasFlag(dg.creature.Flags.FLAGS_DUMMY);

    /// <summary>Of several the one who has come furthest.</summary>
    static PartyStatus? OwnOf(dg.creature.Index character) =>
        Data.GetPartyWarehouse().Where(own => own.DegenerateCreatureIndex == character).MaxBy(own => own.GetLevel());

    /// <summary>As the player has them, awakened and grown.</summary>
    static PartyStatus SelfOf(dg.creature.Index character)
    {
        var who = new PartyStatus();
        var own = OwnOf(character);
        who.ReadBaseParameter(own?.GetCreatureIndex() ?? character, own?.GetLevel() ?? 1);
        return who;
    }
}
