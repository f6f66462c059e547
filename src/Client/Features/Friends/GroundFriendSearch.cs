using System.Globalization;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Friends;

/// <summary>The screen where the player enters another player's ID and sends him a friend request.</summary>
public sealed class GroundFriendSearch : FrameBase
{
    const int LongestId = 10;

    public Label PlayerIdText { get; set; } = null!;
    public TextInput SearchInput { get; set; } = null!;
    public Label InfoText { get; set; } = null!;
    public Control SearchButton { get; set; } = null!;

    public override void OnStartFrame(FrameOption opt)
    {
        opt.Caption = new XString.ID(FRIEMD_SEARCH__CAPTION).Get();
        opt.InfoButtonEntry = "talkhelp_friend";
        opt.Particle = FrameParticleType.Ash;
        SearchInput.Text = "";
        SearchInput.CharacterLimit = LongestId;
        Redraw();
    }

    /// <summary>Called after each change of the text. Enables the search button while there is a text.</summary>
    public void OnSearchInputChanged() => Redraw();

    /// <summary>Called when the player presses Enter. Does the same as the search button.</summary>
    public void OnSearchInputEntered()
    {
        if (Pointers.Enabled && SearchInput.Text != "") OnSearchButtonClick();
    }

    public void OnSearchButtonClick()
    {
        string text = Words.ToHalfWidth(SearchInput.Text).Trim();
        if (!long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out long number))
            CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(GAME_MENU_FRIEND_SEARCH_DIALOG_INVALID_ID));
        else if (number == UiaData.Instance.Player.PlayerId) InfoText.Text = Words.Of(GAME_MENU_FRIEND_SEARCH_CANNOT_SELECT_SELF);
        // No player has the ID 0 or int.MaxValue, so the search finds no player if the number is too low or high.
        else Run(AskToBeFriends((int)Math.Clamp(number, 0, int.MaxValue)));
    }

    async Routine AskToBeFriends(int id)
    {
        var search = UiaData.Instance.GetPlayerData(id);
        await search.Settled();
        if (!search.IsResolved) return;
        var player = search.Value;
        // "HomeLevel" is the level of the player.
        string question = Words.Of(GAME_MENU_FRIEND_SEARCH_DIALOG_SENDING, ("rank", player.PublicData.HomeLevel), ("name", player.PublicData.Name));
        int friendsBefore = UiaData.Instance.Player.Friend.FriendCount;
        if (!await FriendRequest.Ask(player, question, bgVisible: false)) return;
        SearchInput.Text = "";
        Redraw();
        // The number of friends has grown if the other player had already sent a request himself.
        bool areFriendsNow = UiaData.Instance.Player.Friend.FriendCount > friendsBefore;
        InfoText.Text = Words.Of(areFriendsNow ? GAME_MENU_FRIEND_SEARCH_FRIENDS : GAME_MENU_FRIEND_SEARCH_SENT);
    }

    void Redraw()
    {
        PlayerIdText.Text = $"{UiaData.Instance.Player.PlayerId}";
        SearchButton.Interactable = SearchInput.Text != "";
        if (SearchInput.Text == "") InfoText.Text = Words.Of(GAME_MENU_FRIEND_SEARCH_SEARCH_BY_ID);
    }
}
