/*
 * Fills a grid with small icons, one for each mark or state to be seen, and later replaces it with
 * a grid of large cards. Open builds the icons through Add, and the constructor's steps then tap
 * one, walk from its details to the next character, go back and call ShowCards. Both grids draw on
 * the two party members that Open keeps in fields, and on characters made up by Creature,
 * MakeStrong and Matching.
 */
using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;
using Quorlane.GameCore.Data;
using static Quorlane.Client.Ui.Thumbnails.CharacterThumbnail;
using Stat = Quorlane.Client.Ui.Thumbnails.CharacterThumbnail.Stat;

namespace Quorlane.TestScenes;

/// <summary>Shows characters as icons with all marks and as cards. A tap on an icon opens the character's details.</summary>
sealed class CharacterThumbnailScene : PlayerScene
{
    /// <summary>
    /// Set in Open. The check on the next character's name and ShowCards read them later, so Open
    /// has to run first.
    /// </summary>
    PartyStatus minato = null!, akari = null!;

    protected override void Open()
    {
        base.Open();
        ShowGrid("仲間");
        minato = GameData.Instance.GetPartyWarehouse()[0];
        akari = GameData.Instance.GetPartyWarehouse()[1];
        // The list gives the order for paging in the details: akari follows minato, so the tap on
        // "After" must lead to akari's name.
        Add("Minato", minato, icon => { icon.ShowDetailOnClick = true; icon.UniqueIdList = [minato.GetUniqueId(), akari.GetUniqueId()]; });
        Add("Akari", akari);
        Add("Grown", MakeStrong(minato));
        Add("Awakened", Creature("akari_awake", 50));
        Add("New", Creature("ririka", 12), icon => icon.IsNew = true);
        Add("Cursor", akari, icon => icon.Active = true);
        Add("Checked", akari, icon => icon.Checked = true);
        Add("Counted", Creature("sen", 1), icon => { icon.ShowNumber = true; icon.ShowNumberYellow = true; icon.Count = 12; });
        Add("Named", Creature("haruka", 1), icon => icon.ShowOnName = true);
        Add("Match", Matching(Creature("margo", 8)), icon => icon.ShowTerrainMatchEffect_ = true);
        Add("Guest", Creature("polka", 31), icon => { icon.Mode = ViewMode.Max; icon.Status = Stat.Guest | Stat.Public; });
        Add("RankUp", akari, icon => icon.OverlayState = OverlayStateType.Rankupable);
        Add("NoRankUp", akari, icon => icon.OverlayState = OverlayStateType.Unrankupable);
        Add("InParty", minato, icon => icon.ShowNotSelectFrame = true);
        Add("Unknown", akari, icon => icon.DisableState = DisableStateType.Unknown);
        // Enum.GetValues sorts by number, so the range leaves out the three lowest values and
        // makes one icon for each of the others, named after its reason.
        foreach (var reason in Enum.GetValues<DisableStateType>()[3..]) Add($"{reason}", akari, icon => icon.DisableState = reason);
        Add("Nobody", new());
    }

    public CharacterThumbnailScene()
    {
        Look("icons");
        Tap("Minato");
        // The details can exist before pointers are enabled again, and a tap in that time could be
        // lost, so both are awaited.
        Until("the detail can be touched", () => Detail != null && Pointers.Enabled);
        Tap("After");
        Check("it leads on to the next one", () => Detail!.Title.name_.Text == akari.Name);
        Wait(0.2f);
        Look("detail");
        Tap("BackButton");
        Do("show cards", ShowCards);
        Wait(0.3f);
        // The card has more than one sign to show in the same spot. Friend is expected after 0.3
        // seconds, and the guild sign after 2 more.
        Check("the signs take turns", () => SignOf("Signs") == "Ui_Icon_StatImage_friend");
        Wait(2);
        Check("and the next one comes", () => SignOf("Signs") == "Ui_Icon_StatImage_guild");
    }

    static GroundCharacterDetailBase? Detail => Scenes.FindComponent<GroundCharacterDetailBase>();

    string SignOf(string name) => Canvas.Find(name)!.Find("OrganizationIcon")!.Get<Image>()!.Sprite!.Name;

    void ShowCards()
    {
        // The icons go before the cards come. From here on Add needs "Cards" as its parent,
        // because its default, "Grid", is no longer there to be found.
        Canvas.Find("Grid")!.Destroy();
        Show("""<layout anchor="fill"><grid name="Cards" anchor="top wide" fit="height" padding="24 130 0 0" cell="216 272" spacing="12 20"/></layout>""");
        AddCard("Card", minato);
        AddCard("GrownCard", MakeStrong(akari), icon => icon.Status = Stat.Team2);
        AddCard("AwakenedCard", Creature("haruka_awake", 60));
        AddCard("Signs", Matching(Creature("margo", 8)), icon => { icon.Status = Stat.Friend | Stat.Guide; icon.ShowTerrainMatchEffect_ = true; });
        AddCard("PickedUp", Creature("ririka", 1), icon => { icon.ShowPicjupLevelBg = true; icon.EnableLevel = false; icon.EnableTerrain = false; });
        AddCard("CheckedCard", Creature("sen", 5), icon => { icon.Checked = true; icon.Active = true; });
        AddCard("CountedCard", Creature("polka", 9), icon => { icon.ShowNumber = true; icon.Count = 3; });
        AddCard("AwayCard", akari, icon => icon.DisableState = DisableStateType.Search);
        AddCard("EmptyCard", new());
    }

    /// <summary>
    /// Large mode is set before the caller's change runs, so a change may still override it.
    /// </summary>
    void AddCard(string name, PartyStatus who, Action<CharacterThumbnail>? change = null) => Add(name, who, icon =>
    {
        icon.Mode = ViewMode.Large;
        change?.Invoke(icon);
    }, "Cards");

    /// <summary>
    /// The options are set first and the character last, so the icon already has its mode and marks
    /// when it receives the character.
    /// </summary>
    void Add(string name, PartyStatus who, Action<CharacterThumbnail>? change = null, string into = "Grid")
    {
        var icon = new SceneObject(name, Canvas.Find(into)!).Add<CharacterThumbnail>();
        change?.Invoke(icon);
        icon.PartyStatus = who;
    }

    static PartyStatus Creature(string code, int level)
    {
        var who = new PartyStatus();
        who.ReadBaseParameter((dg.creature.Index)MasterTables.Shared.Key<dg.creature.Index>(code), level);
        return who;
    }

    static PartyStatus MakeStrong(PartyStatus who)
    {
        // The changes are made to the result of Copy, because the plain icons and cards still show
        // the party member that was passed in.
        var grown = who.Copy();
        grown.SetDebugStatus(level: 42, locked: true, limit_break: true, rank: 5);
        return grown;
    }

    static PartyStatus Matching(PartyStatus who)
    {
        // Setting the dungeon to the character's own terrain makes the two match whatever that
        // terrain is. This changes the argument itself, so callers pass a newly made character.
        who.SetMatchDungeon(who.Terrain);
        return who;
    }
}
