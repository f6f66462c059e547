using System.Numerics;
using Quorlane.Client.Graphics;
using Quorlane.Client.lunet.graphics;
using Quorlane.Client.Native;
using Quorlane.Client.Script;

namespace Quorlane.Client.Dungeon;

// What the game core asks of the screen while its commands are carried out.
public sealed partial class DungeonMain
{
    public void CheckTutorial(int dungeonIndex) { }
    public void CheckTutorialDungeon() { }
    public void UpdateCoordInfo(int sendTime) { }
    public void AutoMapRefresh()
    {
        if (AutoMap.IsValid) AutoMap.Instance.Object.Get<AutoMapScaler>()?.Refresh();
    }

    /// <summary>Shows a page of the help.</summary>
    public void SetHelpScript(string script) => ScenarioScriptManager.ExecuteSimpleScene(script);
    public void EffectPlusSP(int points) { }

    /// <summary>Tells a test what the game does by itself.</summary>
    public void SetAgingInfo(string text, int sendTime) { }

    // Menus.
    public void OnOpenPartyTargetSelectMenu(KorvoSelectPartyTargetMenuParameter param, uint itemXID) { }
    public void OnOpenPartyTargetSelectSkillMenu(KorvoSelectPartyTargetMenuParameter param, uint skillIndex) { }
    public void OnOpenHealerAskMenu(KorvoHealerAskMenuParameter param) { }
    public void ShowHintBalloon(KorvoHintBalloonViewParameter param) { }
    public void HideHintBalloon() { }

    /// <summary>The party takes the stairs as soon as the floor's name has been shown. Until that shows, at once.</summary>
    public void SetNextFloorWait() => Bind.KorvoCall_EdiAPI_V8(KorvoConst.MsgV8.WriteYesNoMenuResult, new(194),
        new KorvoYesNoMenuResult { status = KorvoConst.YesNoMenuResultCode.Yes });
    public bool CheckNextFloorAnimation() => false;

    // Short films over the floor. The game core waits for both, so they end at once until there are some.
    public void PeloadDungeonAnim(Const.DungeonAnim anim) => ToNativeController.Instance.MakeCommand_DungeonAnimPreloadFinished(anim);
    public void PlayDungeonAnim(Const.DungeonAnim anim) => ToNativeController.Instance.MakeCommand_DungeonAnimPlayFinished(anim);
    public void DisposeDungeonAnim(Const.DungeonAnim anim) { }

    // Gauges on models. Places are pixels of the screen.
    public void CreatePopupHPGauge(float from, float to, Vector3 position, ModelBase model) { }
    public void ClearPopupHPGauge() { }
    public void ShowBossHPGauge(int controlId, int hp, int maxHp, int damage, int effect, Vector3 position, ModelBase model, int[] pins) { }
    public void HideBossHPGauge(int controlId) { }
    public void ShowBossOverDriveGauge(int controlId, int hp, int maxHp, int damage, int effect, int restTurn, Vector3 position, ModelBase model) { }
    public void CreatePopupExperienceGauge(float from, float to, bool stay, Vector3 position, int type, ModelBase model) { }
    public void ClearPopupExperienceGauge(ModelBase? model) { }
    public void HideTurnMarker() { }
}
