using Quorlane.Client.PlayerData;
using Quorlane.Client.Ui.Thumbnails;

namespace Quorlane.Client.Features.Friends;

/// <summary>A small row about another player, with the character that he lends and its equipment.</summary>
public sealed class FriendListItem2 : Component
{
    const string RingLock = "ItemIcon_lock_Accessories";

    UiaOtherPlayer? user_;
    PartyStatus party_ = new();

    string Profile => (user_?.PublicData ?? UiaData.Instance.Player.PublicData).ProfileText;

    public CharacterThumbnail CharacterThumbnail { get; set; } = null!;
    public Label UserNameText { get; set; } = null!;
    public Label? TimeText { get; set; }
    public SceneObject? TimeTextPanel { get; set; }
    public SceneObject FriendMark { get; set; } = null!;
    public SceneObject GuildMark { get; set; } = null!;
    /// <summary>The object beside which a balloon with the player's profile opens.</summary>
    public SceneObject TipsPlaceholder { get; set; } = null!;
    /// <summary>The icons of the character's weapon, armour and ring.</summary>
    public ItemThumbnail[] ItemThumbnails { get; set; } = [];
    public ItemThumbnail? TitleThumbnail { get; set; }

    public IEnumerable<Thumbnail> Icons => [CharacterThumbnail, .. ItemThumbnails, .. TitleThumbnail != null ? [TitleThumbnail] : Array.Empty<Thumbnail>()];

    public void SetUser(UiaOtherPlayer user)
    {
        user_ = user;
        party_ = user.PartyStatus;
        OtherPlayerRow.SetObjectName(Object, user);
        if (TimeTextPanel != null) TimeTextPanel.Active = !user.IsNPC;
        UserNameText.Text = user.PublicData.Name;
        ShowCharacter();
        HighlightIfTerrainFitsDungeon();
        // The player cannot change another player's character, so do nothing after he closes its details.
        CharacterThumbnail.SetFinishAction(null);
        ShowLastAccess(user);
        FriendMark.Active = user.IsFriend;
        GuildMark.Active = user.IsSameGuild;
        // Show the character's equipment, with a lock on the icon for the ring if the character cannot wear rings.
        LockAccessoriesIcon();
        DrawItem();
        // An XTitle is a title that a player has earned and shows to others.
        DrawXTitle(user);
    }

    /// <summary>Shows one of the player's own characters. If he changes it on the screen with its details, the row is updated.</summary>
    public void SetParty(PartyStatus party)
    {
        user_ = null;
        party_ = party;
        ShowCharacter();
        // Update the row when the player closes the details of the character, because he can change the character there.
        CharacterThumbnail.SetFinishAction(UpdateParty);
        if (TimeText != null) TimeText.Object.Active = false;
        FriendMark.Active = false;
        GuildMark.Active = false;
        UpdateParty();
    }

    public void UpdateParty()
    {
        LockAccessoriesIcon();
        DrawItem();
        DrawXTitle(null);
    }

    public void LockAccessoriesIcon()
    {
        if (Object.Find(RingLock) is { } mark) mark.Active = !party_.IsEnableEquipAccessoryFlag;
    }

    public void DrawItem()
    {
        // Do nothing in a layout that has no icons for the equipment.
        if (ItemThumbnails.Length < Const.GameData.ItemEquipMax) return;
        foreach (var (item, thumbnail) in party_.GetItemObjectArray().Zip(ItemThumbnails))
        {
            // Hide the icon of an empty slot. Such a slot has no item, or one with the ID 0.
            thumbnail.Object.Active = item is { XId: not 0 };
            if (thumbnail.Object.Active) thumbnail.Item = item;
        }
    }

    /// <param name="user">The other player whose title is shown. Null for the player's own title, which he can change here.</param>
    public void DrawXTitle(UiaOtherPlayer? user)
    {
        if (TitleThumbnail == null) return;
        // If user is null, show the player's own title. He can tap it to change it.
        uint title = user != null ? (uint)user.PublicData.TitleIndex : (uint)GameData.Instance.GetCurrentXTitleIndex();
        TitleThumbnail.Object.Active = title != 0;
        if (title == 0) return;
        var item = new Item();
        item.ReadBaseParameterByXTitleIndex(title, 0);
        TitleThumbnail.enableXTitleSetting_ = user == null;
        TitleThumbnail.ShowNumber = false;
        TitleThumbnail.ShowRarity = false;
        TitleThumbnail.Item = item;
    }

    public void OnFriendInfoButtonClick() => TipsDialog.Open(Profile, TipsPlaceholder, screenLock: false);
    public void OnFriendInfoButtonClickScreenLockLocker() => TipsDialog.Open(Profile, null, screenLock: true);

    void ShowCharacter()
    {
        CharacterThumbnail.Mode = CharacterThumbnail.ViewMode.Normal;
        CharacterThumbnail.ShowLock = false;
        CharacterThumbnail.PartyStatus = party_;
    }

    /// <summary>Lets the terrain icon glow if the character fits the terrain of the chosen dungeon.</summary>
    void HighlightIfTerrainFitsDungeon()
    {
        bool hasTerrainOfDungeon = party_.IsBestMatchDungeon;
        CharacterThumbnail.ShowTerrainMatchEffect_ = hasTerrainOfDungeon;
        CharacterThumbnail.ShowTerrainMatchEffectDetailFriend_ = hasTerrainOfDungeon;
    }

    void ShowLastAccess(UiaOtherPlayer user)
    {
        if (TimeText == null) return;
        TimeText.Object.Active = true;
        TimeText.Text = OtherPlayerRow.LastAccessOf(user);
    }
}
