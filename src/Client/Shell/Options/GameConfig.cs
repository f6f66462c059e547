using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Shell;

/// <summary>The settings. A tap on a row changes its option at once, and all changes are saved when the settings close.</summary>
public sealed partial class GameConfig : Component, ScreenLocker.IModalEventHandler
{
    public enum Mode { MODE_GAME, MODE_PARTY, MODE_DRAMA }

    const string PATH_CONTENT = "Scroll View/Content/";

    static readonly string[] layouts = ["System/GameConfig", "System/PartyConfig", "System/DramaConfig"];

    /// <summary>The object on another screen in which the settings are embedded; null if they are shown as a dialog.</summary>
    static SceneObject? m_directParent;

    readonly Promise<int> m_deferredClose = new();
    bool isClosing;

    /// <summary>The mark on the selected set of party options; null in layouts without such sets.</summary>
    public SceneObject? PartyPresetCursor { get; set; }

    /// <summary>Opens the settings. The promise resolves with the number of the button that closes them.</summary>
    /// <param name="direct_parent">The object in which the settings are embedded; null to show them as a dialog.</param>
    public static Promise<int> Open(Mode mode, SceneObject? direct_parent)
    {
        m_directParent = direct_parent;
        return ResourceCache.CreateAsComponent<GameConfig>(layouts[(int)mode]).Then(config => config.DoOpen(mode));
    }

    public void OnButtonClick(int buttonId) => Close(buttonId);

    public void Close(int buttonId)
    {
        if (isClosing) return;
        isClosing = true;
        KeyValueStore.Shared.Save();
        Save().Finally(() => Finish(buttonId));
    }

    void ScreenLocker.IModalEventHandler.OnModalBackKeyPushed() => Close(1);

    Promise<int> DoOpen(Mode mode)
    {
        // With a parent, the settings are a part of another screen. Without one, they are a dialog.
        if (m_directParent.IsAlive())
        {
            Object.SetParent(m_directParent, keepWorld: false);
            Object.Position = Vector3.Zero;
            Object.Scale = Vector3.One;
        }
        else ScreenLocker.Modal(Object, ScreenLocker.Option.FULL_MODAL).Catch(m_deferredClose.Reject);
        GameOption.Instance.Refresh();
        UpdateRows();
        if (mode == Mode.MODE_PARTY) updatePartyPresetStatus();
        if (mode == Mode.MODE_GAME) LockRows();
        return m_deferredClose;
    }

    /// <summary>Disables the rows of options that cannot change now.</summary>
    void LockRows()
    {
        if (GameData.Instance.dungeon != null)
        {
            // In a boss fight, the camera always stands in the middle.
            if (GameData.Instance.viewData_.bossFlag != 0) LockRow("Camera");
            LockRow("FavoriteItem");
        }
        // The volume of the voices can only change if the voices have been downloaded.
        if (!UiaData.IsVoiceDownload) LockRow("VOICE");
    }

    void LockRow(string row)
    {
        if (FindButton(row)?.Get<Button>() is { } button) button.Interactable = false;
    }

    SceneObject? FindButton(string row) => Object.FindPath($"{PATH_CONTENT}Setting({row})/StatusButton1");

    static Promise Save()
    {
        if (GameData.Instance.dungeon is not { } dungeon) return UiaData.Instance.SaveGameDataJSONtoServer();
        dungeon.UpdatePartyPresetNo();
        dungeon.UpdateGridDisp();
        UiaData.Instance.SaveDuringRun();
        return PromiseFactory.StartNew();
    }

    void Finish(int buttonId)
    {
        // All dialogs may have been closed while the data was being saved.
        if (!IsAlive) return;
        m_deferredClose.Resolve(buttonId);
        bool isPartOfScreen = m_directParent.IsAlive();
        // A lesson of the tutorial may be waiting for a change in these settings.
        if (isPartOfScreen) CheckGuideMask();
        else ScreenLocker.Close(this);
        Object.Destroy();
    }

    /// <summary>Tells the tutorial that the player has changed something here, because a lesson may be waiting for that.</summary>
    static void CheckGuideMask() => m_directParent!.Parent?.Parent?.Find("UIGuideMask")?.Get<UIGuideMaskManager>()?.Check();

    void updatePartyPresetStatus()
    {
        int page = GameData.Instance.ReadGameOptionPage();
        if (PartyPresetCursor == null || Object.FindPath($"{PATH_CONTENT}PresetButton{page}") is not { } button) return;
        PartyPresetCursor.SetParent(button, keepWorld: false);
        PartyPresetCursor.MoveToBack();
    }
}
