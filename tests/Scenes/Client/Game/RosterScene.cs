using Quorlane.Client;
using Quorlane.Client.Characters;
using Quorlane.Client.Ui.Sorting;
using Quorlane.Client.Ui.Thumbnails;
using Quorlane.Engine;

namespace Quorlane.TestScenes;

/// <summary>The player's characters as icons with all their marks, and the detail that a tap opens.</summary>
sealed class RosterScene : PlayerScene
{
    protected override void Open()
    {
        base.Open();
        ShowGrid("仲間");
        var roster = GameData.Instance.GetPartyWarehouse();
        foreach (var who in Sorting.SortAndFilterCharacter(roster, SortOption.GetSortOptionByMode(SortOption.Mode.CharacterSelect), roster))
            Add($"Owned{who.GetUniqueId()}", who, icon => icon.ShowDetailOnClick = true);
        var grown = roster[0].Copy();
        grown.SetDebugStatus(level: 42, locked: true, limit_break: true, rank: 5);
        Add("Grown", grown);
        Add("New", roster[0], icon => icon.IsNew = true);
        Add("Cursor", roster[0], icon => icon.Active = true);
        Add("Checked", roster[0], icon => icon.Checked = true);
        Add("Counted", roster[0], icon => (icon.ShowNumber, icon.Count) = (true, 3));
        Add("Named", roster[0], icon => icon.ShowOnName = true);
        Add("InParty", roster[0], icon => icon.ShowNotSelectFrame = true);
        foreach (var reason in Enum.GetValues<CharacterThumbnail.DisableStateType>()[3..])
            Add($"{reason}", roster[0], icon => icon.DisableState = reason);
        Add("Nobody", new());
    }

    public RosterScene()
    {
        Look("icons");
        Do("open the first", () => Player.Tap(Canvas.Find("Grid")!.Children[0]));
        Until("its detail is open", () => Scenes.FindComponent<GroundCharacterDetailBase>() != null);
        Wait(0.2f);
    }

    void Add(string name, PartyStatus who, Action<CharacterThumbnail>? change = null)
    {
        var icon = new SceneObject(name, Canvas.Find("Grid")!).Add<CharacterThumbnail>();
        change?.Invoke(icon);
        icon.PartyStatus = who;
    }
}
