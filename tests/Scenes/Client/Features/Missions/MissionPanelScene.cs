using Quorlane.Client;
using Quorlane.Client.Features.Missions;
using Quorlane.Client.Native;
using Quorlane.Engine;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.TestScenes;

/// <summary>Shows the panel of a mission in each state: in progress, achieved, with its reward received, and as a reward for the whole guild.</summary>
sealed class MissionPanelScene : PlayerScene
{
    protected override void Open()
    {
        base.Open();
        Show("""
            <layout anchor="fill">
              <use layout="ground/Backdrop"/>
              <column name="Column" anchor="top" width="680" fit="height" at="0 -40" spacing="20"/>
            </layout>
            """);
        var daily = new KorvoMissionStateParameter[Const.GameData.MissionIndexMax];
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionState, new(2323), daily, ReadMissionStateMode.Normal, GameData.GetNowQelTime());
        daily[0].nowPoint = 0;
        daily[0].newIconFlag = 1;
        daily[1].hitDateTime = 1;
        daily[2].hitDateTime = 1;
        daily[2].closedFlag = 1;
        daily[3].groupCategory = (byte)MissionConst.GroupCategory.GuildReward;
        foreach (var mission in daily[..4]) Layouts.Create("menu/Mission/Panel", Canvas.Find("Column")!)!.Get<MissionImageWindowParam>()!.Setup(mission);
    }
}
