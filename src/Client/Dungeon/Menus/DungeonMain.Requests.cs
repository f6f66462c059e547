using Quorlane.Client.Graphics;

namespace Quorlane.Client.Dungeon;

// What the game core asks the screen to show or to do.
public sealed partial class DungeonMain
{
    string helpTargetScript = "";

    /// <summary>Zooms in on the map at the beginning of the first dungeon, because it is the first map that a new player sees.</summary>
    public void CheckTutorialDungeon()
    {
        bool isFirstMap = GameData.Instance.viewData_ is { floor: 1, dungeon: Const.DungeonIndex.D01050 };
        if (isFirstMap) AutoMap.Current?.Object.Get<AutoMapScaler>()?.SetScaleNoSilent(AutoMapScaler.LargestSmallSize);
    }

    public void UpdateCoordInfo(int sendTime) => SetArrowDirection(GameData.Instance.viewData_.direction[LeaderIndex]);

    public void AutoMapRefresh()
    {
        AutoMap.Current?.Object.Get<AutoMapScaler>()?.Refresh();
    }

    /// <summary>Shows a page of the help, unless another page is still waiting.</summary>
    public void SetHelpScript(string script)
    {
        if (helpTargetScript == "") helpTargetScript = script;
    }

    public void EffectPlusSP(int points) => statusMgr_.makePlusSPEffect(points);

    /// <summary>Does nothing, because no dungeon has a healer that the player could ask.</summary>
    public void OnOpenHealerAskMenu(KorvoHealerAskMenuParameter param) { }

    /// <summary>Describes what stands in front of the leader, or shows what the party has just got.</summary>
    public void ShowHintBalloon(KorvoHintBalloonViewParameter param)
    {
        if (param.mode == KorvoConst.HintBalloonMode.WaitView) ShowNewItem(param);
        else if (param.dirtyOnlySubButtonModeFlag == 0) hintBalloon_.Show(param);
    }

    public void HideHintBalloon() => hintBalloon_.Hide();

    void ShowNewItem(KorvoHintBalloonViewParameter param)
    {
        if (param.itemIndex == 0) return;
        var item = new Item();
        item.ReadBaseParameterByIndex((int)param.itemIndex);
        item.DungeonFlags = param.flag;
        item.Name = GameData.KorvoCharToString(param.viewString);
        item.Price = param.price;
        item.Count = param.count;
        itemGetWindow_.Show(item);
    }
}
