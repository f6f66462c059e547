using Quorlane.Client.Features.Dispatch;
using Quorlane.Client.Features.Friends;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Features.Accounts;

/// <summary>The screen with the player's profile, as other players see it, and with the player's money, points and other totals.</summary>
public sealed class PlayerInformation : FrameBase
{
    const int Ring = 2, Title = 3;

    PartyStatus? lentCharacter;

    public Label playerIdNumber_ { get; set; } = null!;
    public TextInput profileEdit_ { get; set; } = null!;
    public Label VestrelTotal { get; set; } = null!;
    /// <summary>Two amounts of the premium currency: how much the player got for free, and how much was bought.</summary>
    public Label VestrelParts { get; set; } = null!;
    public Label kozeniNumber_ { get; set; } = null!;
    public Label ShienNumber_ { get; set; } = null!;
    public Label StaminaNumber_ { get; set; } = null!;
    public Label totalLoginNumber_ { get; set; } = null!;
    public Label itemBugNumber_ { get; set; } = null!;
    /// <summary>The list row that shows the character that other players can borrow. It looks the same as on their screens.</summary>
    public FriendListItem2 friendListItem_ { get; set; } = null!;

    static GameData Data => GameData.Instance;
    static UiaPlayer Player => UiaData.Instance.Player;

    public override void OnStartFrameFadeoutAfter(FrameOption opt)
    {
        // If the player has just chosen a character on another screen, let other players borrow this character.
        if (opt.BackResult is int chosenCharacter) Lend(chosenCharacter);
        opt.HeaderType = GroundMainHeader.HeaderType.PlayerInfo;
        opt.Background = FrameBackgroundType.Normal;
        opt.Particle = FrameParticleType.Ash;
        opt.Caption = new(new XString.ID(PLAYER_INFOMATION__CAPTION), []);
        opt.InfoButtonEntry = "LIST_PLAYER_INFO";
        ShowValues();
        ShowLentCharacter();
    }

    public override async Routine AfterActivate(FrameOption opt) => await HintManager.Instance.CheckAndExecuteDialogFromTrigger("PLAYER_INFORMATION_START");

    /// <summary>Called when the player goes back. Ends the editing of the profile, which saves the text.</summary>
    public override Routine? OnBackKeyPushed(FrameOption opt)
    {
        profileEdit_.Leave();
        return null;
    }

    public void OnOpenHomeItemWindow() => GroundMain.SetFrame("menu/GroundItemList?mode=homeitem");
    public void OnOpenBookWindow() => GroundMain.SetFrame("menu/PictureBookTop");
    public void OnOpenSupportLevel() => GroundMain.SetFrame("menu/SupportLevelInfomationBase");
    public void OnChooseCharacter() => GroundMain.Instance?.OnOpenCharacterUserInfomationMode();
    public void OnVestrelInfo(SceneObject button) => TipsDialog.Open(Words.Of(PLAYER_INFOMATION__TEXT_VESTREL_INFO), button, screenLock: false);
    public void OnItemBagInfo(SceneObject button) => TipsDialog.Open(Words.Of(PLAYER_INFOMATION__TEXT_ITEM_BAG_INFO), button, screenLock: false);

    public void OnClickPlayerIdCopy()
    {
        Clipboard.Text = $"{Player.PlayerId}";
        CommonDialog.Open(CommonDialog.Option.NOTICE_CLOSE, Words.Of(MESSAGE_MD_BOOTSTRAP.TITLE_PLAYER_ID_COPY_MESSAGE));
    }

    protected override void OnCreate() => profileEdit_.Filter += newText => newText.Split('\n').All(Data.TestString) ? newText : profileEdit_.Text;

    public void OnChangeProfileValue(string text) => profileEdit_.Text = ProfileLines.Fit(text);

    /// <summary>Called when the player has finished editing the profile. Saves the new text. An empty profile gets a default text.</summary>
    public void OnProfileEditButton()
    {
        if (string.IsNullOrWhiteSpace(profileEdit_.Text)) profileEdit_.Text = Words.Of(PLAYER_INFOMATION__PLOFILE_EDIT_DEFAULT);
        if (profileEdit_.Text != Player.PublicData.ProfileText) UiaData.Instance.SetProfileText(profileEdit_.Text).Finally(ShowProfile);
    }

    /// <param name="icon">The icon that was tapped: 0 for the weapon, 1 for the armour, 2 for the ring, 3 for the title.</param>
    public void OnClickItemIcon(int icon)
    {
        if (icon == Title)
        {
            // Open the list of the player's titles. In the paths of screens, "?" separates parameters just like "&".
            GroundMain.SetFrame("menu/GroundItemList?mode=homeitem?tab=xtitle");
            return;
        }
        // The player can only change the equipment of a character who is at home.
        var whereabouts = lentCharacter?.GetPlayingStatus();
        bool isAtHome = whereabouts == Const.PartyUnitPlayingStatus.OnGround;
        if (lentCharacter == null || !isAtHome) GroundDispatchUtil.TellAbsence(whereabouts, MEMBER_DETAILS__TEXT_CAUTION_USING);
        else if (icon == Ring && !lentCharacter.IsEnableEquipAccessoryFlag) Warn(TEAM_EDIT__DIALOG_WARNING_ACCESSORIES);
        else GroundMain.SetFrame($"menu/GroundItemList?mode=equip&target={icon}?uniqueid={lentCharacter.GetUniqueId()}");
    }

    /// <summary>Lets other players borrow a character. Does nothing if the player has no character with this ID.</summary>
    static void Lend(int characterId)
    {
        bool isRefused = Data.WriteTransferSuketto(characterId) != 0;
        if (isRefused) return;
        Data.MissionProgressGuestApply();
        UiaData.Instance.SaveGameDataJSONtoServer();
    }

    void Warn(MESSAGE_MD_COMMON text)
    {
        var option = CommonDialog.Option.CAUTION;
        option.Location = new(friendListItem_.Object.Position.X, friendListItem_.Object.Position.Y);
        CommonDialog.Open(option, Words.Of(text));
    }

    void ShowProfile()
    {
        if (profileEdit_.IsAlive) profileEdit_.Text = Player.PublicData.ProfileText;
    }

    void ShowValues()
    {
        ShowProfile();
        // "Vestrel" are the jewels, "kozeni" is the money, and "Shien" are the support points.
        var vestrel = Player.GetVestrel();
        playerIdNumber_.Text = $"{Player.PlayerId}";
        VestrelTotal.Text = $"{vestrel?.Total ?? 0:#,0}";
        VestrelParts.Text = Words.Of(PLAYER_INFOMATION__TEXT_VESTREL_PARTS, ("n0", vestrel?.Free ?? 0), ("n1", vestrel?.Paid ?? 0));
        kozeniNumber_.Text = $"{Data.GetMoney():#,0}";
        ShienNumber_.Text = $"{Data.GetRestructurePoint():#,0}";
        StaminaNumber_.Text = $"{Data.GetStamina()}";
        totalLoginNumber_.Text = $"{Data.ReadLoginCounter()}";
        // Show how many items fit into the bag. "Bug" is a misspelled "bag".
        itemBugNumber_.Text = $"{Data.GetUserLevelParameter().itemBagUsefulSize}";
    }

    void ShowLentCharacter()
    {
        // "Suketto" is the character that other players can borrow. 0 means that the player lends none.
        int characterId = Data.ReadTransferSuketto();
        lentCharacter = null;
        if (characterId == 0) return;
        lentCharacter = new();
        lentCharacter.readStatusByUniqueIdOfBase(characterId);
        friendListItem_.SetParty(lentCharacter);
        friendListItem_.UserNameText.Text = Player.Name;
        friendListItem_.GuildMark.Active = Player.Guild.IsMember;
    }
}
