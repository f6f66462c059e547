using Quorlane.Client.Graphics;
using Quorlane.Client.Items;
using Quorlane.Client.Native;
using Quorlane.Client.Script;

namespace Quorlane.Client.Dungeon;

// What the game core asks of the screen while its commands are carried out.
public sealed partial class DungeonMain
{
    public void CheckTutorial(int dungeonIndex) { }
    public void CheckTutorialDungeon() { }
    public void UpdateCoordInfo(int sendTime) { }
    public void AutoMapRefresh() => AutoMap.Current?.Object.Get<AutoMapScaler>()?.Refresh();

    /// <summary>Shows a page of the help.</summary>
    public void SetHelpScript(string script) => ScenarioScriptManager.ExecuteSimpleScene(script);
    public void EffectPlusSP(int points) => statusMgr_.makePlusSPEffect(points);

    // Menus.
    public void OnOpenHealerAskMenu(KorvoHealerAskMenuParameter param) { }

    /// <summary>Says what stands in front of the leader, or what the party has just got.</summary>
    public void ShowHintBalloon(KorvoHintBalloonViewParameter param)
    {
        if (param.mode == KorvoConst.HintBalloonMode.WaitView) ShowFind(param);
        else if (param.dirtyOnlySubButtonModeFlag == 0 && !IsCompanion(param)) hintBalloon_.Show(param);
        else HideHintBalloon();
    }

    public void HideHintBalloon() => hintBalloon_.Hide();

    /// <summary>The party knows its own people.</summary>
    static bool IsCompanion(KorvoHintBalloonViewParameter param) =>
        param.creatureIndex != 0 && GameData.Instance.ReadCreatureDataInfo((dg.creature.Index)param.creatureIndex).Xclass != 0;

    void ShowFind(KorvoHintBalloonViewParameter param)
    {
        if (param.itemIndex == 0) return;
        var item = new Item();
        item.ReadBaseParameterByIndex((int)param.itemIndex);
        item.DungeonFlags = param.flag;
        (item.Name, item.Price, item.Count) = (GameData.KorvoCharToString(param.viewString), param.price, param.count);
        itemGetWindow_.Show(item);
    }

    /// <summary>The party takes the stairs as soon as the floor's name has been shown. Until that shows, at once.</summary>
    public void SetNextFloorWait() => GameData.AnswerYesNo(true, 194);
    public bool CheckNextFloorAnimation() => false;

    // Short films over the floor. The game core waits for both, so they end at once until there are some.
    public void PeloadDungeonAnim(Const.DungeonAnim anim) => ToNativeController.Instance.MakeCommand_DungeonAnimPreloadFinished(anim);
    public void PlayDungeonAnim(Const.DungeonAnim anim) => ToNativeController.Instance.MakeCommand_DungeonAnimPlayFinished(anim);
    public void DisposeDungeonAnim(Const.DungeonAnim anim) { }
}
