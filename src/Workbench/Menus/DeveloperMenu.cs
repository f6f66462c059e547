using Quorlane.Client.Boot;
using Quorlane.Client.Debug;
using static Quorlane.Client.Debug.AutoPlay;
using Item = Quorlane.Workbench.DebugMenu.Item;

namespace Quorlane.Workbench;

/// <summary>The menu with everything that developers can look at or change while the game runs.</summary>
public static class DeveloperMenu
{
    /// <summary>The modes in which the game plays by itself.</summary>
    static readonly (string Name, AutoPlayParam Param)[] plays =
    [
        ("しない", new()),
        ("ダンジョンだけ", new(AutoPlayType.DungeonOnly)),
        ("学校も", new(AutoPlayType.DungeonAndGround) { InitWithMaxParty = true }),
        ("催しを先に", new(AutoPlayType.DungeonAndGround) { InitWithMaxParty = true, PreferEventDungeon = true, EnableHiddenEvent = true }),
        ("決まった記録で", new(AutoPlayType.DungeonAndGround) { UseFixedData = true }),
    ];

    public static Promise Open()
    {
        var book = GameData.Instance.ReadCreatureIndexList(0);
        string[] names = [.. book.Select(who => GameData.Instance.ReadCreatureDataInfo(who).Message)];
        return DebugMenu.Open("開発メニュー",
        [
            Item.Separator("画面の表示"),
            Item.ValueBox("コマ数と記憶", Displays.IsShown ? 1 : 0, 0, 1, item => Displays.Show(item.Value == 1)),
            Item.Separator("遊びかた"),
            Item.SelectBox("自動で遊ぶ", plays[0].Name, [.. plays.Select(play => play.Name)], item => Param = plays[item.Value].Param),
            Item.Separator("調べる"),
            Item.SelectBox("人物の紹介", "", names, item => MyStoryWindowDialog.Open(book[item.Value])),
            Item.Button("パーティの居場所", _ => LongDialog.Open($"パーティの居場所\n{WhereAllAre()}"), keepOpen: true),
            Item.Button("この版の変更", _ => OpenHistory(), keepOpen: true),
        ], 3);
    }

    static string WhereAllAre() => string.Join('\n', GameData.Instance.ReadPartyUnitAll()
        .Select(unit => $"Unit#{unit.unitIndex}:{(Const.PartyUnitPlayingStatus)unit.status}").Prepend($"GlobalPlayingState:{GameData.ReadGlobalPlayingState()}"));

    static void OpenHistory() => DebugMenu.OpenTree($"Version {BuildVersion.VERSION_STRING}",
        [.. Bootstrap.RevInfo.Items.Select(item =>
            $"{(item.Message.Contains('●') ? "●" : item.Message.Contains('■') ? "■" : "ほか")}/{item.Revision}：{item.Message.Replace('/', '／')}")], _ => { });
}
