using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Graphics;
using Quorlane.Client.Ui.Dialogs;
using Quorlane.Engine;

namespace Quorlane.Client.Characters;

/// <summary>Everything about one character. Its figure, its equipment and its lock are still to come.</summary>
[Pending]
public sealed class GroundCharacterDetailBase : Modal
{
    const string Template = "menu/CharcterDetailBase";

    /// <summary>What the detail is opened with besides the character.</summary>
    public sealed record View
    {
        /// <summary>The characters of the player's through which it leads on.</summary>
        public List<int>? UniqueIds { get; init; }
        /// <summary>The player may lock the character here.</summary>
        public bool ShowsLock { get; init; } = true;
        /// <summary>Its terrain glows if it is that of the chosen dungeon.</summary>
        public bool ShowsTerrain { get; init; }
        /// <summary>It is shown as it can become.</summary>
        public bool IsLevelMax { get; init; }
        public bool IsGuest { get; init; }
        /// <summary>Behind it the world stands still.</summary>
        public bool StopsWorld { get; init; }
    }

    static GroundCharacterDetailBase? shown;

    View view = new();
    int place = -1;

    public Label Title { get; set; } = null!;
    public StatusBaseUI Status { get; set; } = null!;
    public DetailSkillIconAllUI[] Skills { get; set; } = [];
    /// <summary>Lead to the characters before and after this one.</summary>
    public SceneObject[] Ways { get; set; } = [];

    public static bool IsOpen => shown.IsAlive();

    /// <returns>Settles when the detail is closed.</returns>
    public static Promise<ScreenLocker.ModalInfo> Open(PartyStatus who, View? view = null) => Open<GroundCharacterDetailBase>(Template, detail =>
    {
        detail.view = view ?? new();
        detail.place = detail.view.UniqueIds?.IndexOf(who.GetUniqueId()) ?? -1;
        detail.Fill(who);
        foreach (var way in detail.Ways) way.Active = detail.place >= 0 && detail.view.UniqueIds!.Count > 1;
        if (detail.view.StopsWorld) detail.Object.Add<Object3dStopScreen>();
        shown = detail;
    });

    public void OnButtonBack() => Close();

    /// <summary>Goes on to a neighbour in the list, and from its end to its beginning.</summary>
    public void ShowNext(int dir)
    {
        if (view.UniqueIds is not { Count: > 1 } ids || place < 0) return;
        place = (place + dir + ids.Count) % ids.Count;
        if (GameData.Instance.GetPartyStatusFromUniqueId(ids[place]) is { } who) Fill(who);
    }

    void Fill(PartyStatus who)
    {
        Title.Text = who.Name;
        Status.SetParameters(who);
        Status.SetTerrainUIVisible(view.ShowsTerrain && who.IsBestMatchDungeon);
        for (int i = 0; i < Skills.Length; i++) Skills[i].SetSkill(who.GetSkillIndex(i), dg.skill.Index.NONE);
    }
}
