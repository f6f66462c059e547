using System.Numerics;
using Quorlane.Client.Assets;
using Quorlane.Client.Features.Tutorial;
using Quorlane.Client.PlayerData;

namespace Quorlane.Client.Shell;

/// <summary>
/// The settings. Each row shows one option and changes it with a tap, which counts at once; closing only saves. The layout says which rows there are
/// and what their buttons do.
/// </summary>
public sealed partial class GameConfig : Component, ScreenLocker.IModalEventHandler
{
    public enum Mode { MODE_GAME, MODE_PARTY, MODE_DRAMA }

    const string PATH_CONTENT = "Scroll View/Content/";

    static readonly string[] layouts = ["System/GameConfig", "System/PartyConfig", "System/DramaConfig"];

    static SceneObject? m_directParent;

    readonly Promise<int> m_deferredClose = new();
    bool isClosing;

    /// <summary>Marks the page of party options that counts.</summary>
    public SceneObject? PartyPresetCursor { get; set; }

    /// <summary>Resolves with the number of the button that closed it.</summary>
    /// <param name="direct_parent">Something that shows the settings as a part of itself; none for a dialog of their own.</param>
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

    /// <summary>Some options cannot change within a run, and voices only once they are there.</summary>
    void LockRows()
    {
        if (GameData.Instance.dungeon != null)
        {
            if (GameData.Instance.viewData_.bossFlag != 0) LockRow("Camera");
            LockRow("FavoriteItem");
        }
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
        UiaData.Instance.KeepInRun();
        return PromiseFactory.StartNew();
    }

    void Finish(int buttonId)
    {
        // Somebody may have dropped all modals meanwhile.
        if (!IsAlive) return;
        m_deferredClose.Resolve(buttonId);
        if (m_directParent.IsAlive()) CheckGuideMask();
        else ScreenLocker.Close(this);
        Object.Destroy();
    }

    /// <summary>The tutorial waits for what the player does here.</summary>
    static void CheckGuideMask() => m_directParent!.Parent?.Parent?.Find("UIGuideMask")?.Get<UIGuideMaskManager>()?.Check();

    void updatePartyPresetStatus()
    {
        int page = GameData.Instance.ReadGameOptionPage();
        if (PartyPresetCursor == null || Object.FindPath($"{PATH_CONTENT}PresetButton{page}") is not { } button) return;
        PartyPresetCursor.SetParent(button, keepWorld: false);
        PartyPresetCursor.MoveToBack();
    }
}
