using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Client.Characters.CharacterOnePicture.ZOOM_MODE;

namespace Quorlane.Client.Characters;

/// <summary>
/// Somebody large, as a figure that a finger turns and as a picture, with what belongs to them: whose they are, their place in a list, and their lock.
/// Screens place the layout "menu/CharcterDetail_Common" and fill what they need; the rest stays away.
/// </summary>
public sealed class GroundCharacterCommonParam : Component, IDrag
{
    PartyStatus who = new();

    public CharacterOnePicture OnePicture { get; set; } = null!;
    public TempRenderImage Character3DImage { get; set; } = null!;
    /// <summary>For screens that the hub's own header does not reach.</summary>
    public SceneObject CommonHeader { get; set; } = null!;

    /// <summary>Holds all that follows.</summary>
    public SceneObject Marks { get; set; } = null!;
    public SceneObject FriendCaption { get; set; } = null!;
    public Label FriendText { get; set; } = null!;
    public Label CharaCount { get; set; } = null!;
    public SceneObject LockButton { get; set; } = null!;
    public Image LockGlyph { get; set; } = null!;

    /// <summary>For screens where the picture says all, and stands in full light.</summary>
    public bool IsPictureOnly { get; set; }

    /// <summary>Only those who fight have a figure.</summary>
    bool HasFigure => !IsPictureOnly && who.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;

    /// <summary>Shows the figure, or the picture of those who have none.</summary>
    public void SetCharacter(PartyStatus character)
    {
        Run(Load3dCharacter(character));
        OnePicture.SetOnePicture(who);
        OnePicture.Object.Active = !HasFigure;
    }

    /// <summary>Shows the figure, without loading the picture.</summary>
    /// <returns>Ends when it is there, at once for those who have none.</returns>
    public async Routine Load3dCharacter(PartyStatus character)
    {
        who = character;
        Character3DImage.Object.Active = HasFigure;
        if (!HasFigure) return;
        Character3DImage.SetAnimation(who.IsDead ? "deadloop" : "wait00");
        Character3DImage.MyPartyStatus = who;
        while (Character3DImage.IsLoading) await Wait.NextFrame;
    }

    /// <summary>Leaves the place to the picture, which two fingers can draw nearer, or goes back to how it was before.</summary>
    public void ShowPictureAlone(bool isAlone)
    {
        Marks.Active = !isAlone;
        Character3DImage.Object.Active = HasFigure && !isAlone;
        OnePicture.Object.Active = !HasFigure || isAlone;
        OnePicture.IsPinchable = isAlone;
        OnePicture.ChangeMode(isAlone ? TYPE_FULL : TYPE_NORMAL);
    }

    public void OnDrag(PointerEvent e) => Character3DImage.Turn(e.Delta.X);

    public void SetFriendText(string words)
    {
        FriendCaption.Active = words != "";
        FriendText.Text = words;
    }

    /// <summary>Who is alone in the list has no place to tell.</summary>
    public void SetCharaCount(int uniqueId, List<int>? uniqueIds) =>
        CharaCount.Text = uniqueIds is { Count: > 1 } ? $"{uniqueIds.IndexOf(uniqueId) + 1}/{uniqueIds.Count}" : "";

    /// <summary>The player's own characters can be locked, so that nobody gives them away by mistake.</summary>
    public void SetLockVisible(bool isVisible)
    {
        LockButton.Active = isVisible;
        ShowLock();
    }

    public void OnLockClick()
    {
        SoundSystem.Instance.PlaySe(who.Lock ? "SE_SYS_ITEM_LOCK_OFF" : "SE_SYS_ITEM_LOCK_ON");
        GameData.Instance.SetCharacterLockStatus((uint)who.GetUniqueId(), !who.Lock);
        UiaData.Instance.SaveGameDataJSONtoServer();
        who.readStatusByUniqueIdOfBase(who.GetUniqueId());
        ShowLock();
    }

    void ShowLock()
    {
        LockGlyph.Sprite = IconManager.GetUiICon(who.Lock ? "Glyph_Lock" : "Glyph_Unlock");
        LockGlyph.Color = Theme.Color(who.Lock ? "bad" : "ink");
    }
}
