using Quorlane.Client.Graphics;
using Quorlane.Client.PlayerData;
using Quorlane.Client.Sound;
using static Quorlane.Client.Characters.CharacterOnePicture.ZOOM_MODE;

namespace Quorlane.Client.Characters;

/// <summary>Shows a large character, as a 3D figure or as a picture. Parts that a screen does not fill stay hidden.</summary>
public sealed class GroundCharacterCommonParam : Component, IDrag
{
    PartyStatus shownCharacter = new();

    public CharacterOnePicture OnePicture { get; set; } = null!;
    public TempRenderImage Character3DImage { get; set; } = null!;
    /// <summary>A header for windows that cover the usual header of the hub.</summary>
    public SceneObject CommonHeader { get; set; } = null!;

    /// <summary>The parent of the texts and buttons around the character. It is hidden while only the picture is shown.</summary>
    public SceneObject Marks { get; set; } = null!;
    public SceneObject FriendCaption { get; set; } = null!;
    public Label FriendText { get; set; } = null!;
    public Label CharaCount { get; set; } = null!;
    public SceneObject LockButton { get; set; } = null!;
    public Image LockGlyph { get; set; } = null!;

    /// <summary>Whether to show the picture even if the character has a 3D figure.</summary>
    public bool IsPictureOnly { get; set; }

    /// <summary>Whether the character is shown as a 3D figure. Characters that only serve as materials have no figure.</summary>
    bool HasFigure => !IsPictureOnly && shownCharacter.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;

    /// <summary>Shows the character as a 3D figure, or as a picture if it has no figure.</summary>
    public void SetCharacter(PartyStatus character)
    {
        Run(Load3dCharacter(character));
        OnePicture.SetOnePicture(shownCharacter);
        OnePicture.Object.Active = !HasFigure;
    }

    /// <summary>Shows the 3D figure of the character, without loading the picture.</summary>
    /// <returns>Ends when the figure is visible, or at once if the character has no figure.</returns>
    public async Routine Load3dCharacter(PartyStatus character)
    {
        shownCharacter = character;
        Character3DImage.Object.Active = HasFigure;
        if (!HasFigure) return;
        Character3DImage.SetAnimation(shownCharacter.IsDead ? "deadloop" : "wait00");
        Character3DImage.MyPartyStatus = shownCharacter;
        while (Character3DImage.IsLoading) await Wait.NextFrame;
    }

    /// <summary>Shows only the picture, which the player can then zoom, or the character with all texts and buttons.</summary>
    /// <param name="isAlone">Whether to show only the picture.</param>
    public void ShowPictureAlone(bool isAlone)
    {
        Marks.Active = !isAlone;
        Character3DImage.Object.Active = HasFigure && !isAlone;
        OnePicture.Object.Active = !HasFigure || isAlone;
        OnePicture.IsPinchable = isAlone;
        OnePicture.ChangeMode(isAlone ? TYPE_FULL : TYPE_NORMAL);
    }

    public void OnDrag(PointerEvent e) => Character3DImage.Turn(e.Delta.X);

    public void SetFriendText(string text)
    {
        FriendCaption.Active = text != "";
        FriendText.Text = text;
    }

    /// <summary>Shows the place of the character in the list, such as "3/8". Shows nothing if the list has no other characters.</summary>
    public void SetCharaCount(int uniqueId, List<int>? uniqueIds) =>
        CharaCount.Text = uniqueIds is { Count: > 1 } ? $"{uniqueIds.IndexOf(uniqueId) + 1}/{uniqueIds.Count}" : "";

    /// <summary>Shows or hides the button that locks a character. The player cannot give locked characters away by mistake.</summary>
    public void SetLockVisible(bool isVisible)
    {
        LockButton.Active = isVisible;
        ShowLock();
    }

    public void OnLockClick()
    {
        SoundSystem.Instance.PlaySe(shownCharacter.Lock ? "SE_SYS_ITEM_LOCK_OFF" : "SE_SYS_ITEM_LOCK_ON");
        GameData.Instance.SetCharacterLockStatus((uint)shownCharacter.GetUniqueId(), !shownCharacter.Lock);
        UiaData.Instance.SaveGameDataJSONtoServer();
        shownCharacter.readStatusByUniqueIdOfBase(shownCharacter.GetUniqueId());
        ShowLock();
    }

    void ShowLock()
    {
        LockGlyph.Sprite = IconManager.GetUiICon(shownCharacter.Lock ? "Glyph_Lock" : "Glyph_Unlock");
        LockGlyph.Color = Theme.Color(shownCharacter.Lock ? "bad" : "ink");
    }
}
