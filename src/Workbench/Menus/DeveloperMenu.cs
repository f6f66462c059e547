using Quorlane.Client.Boot;
using Quorlane.Client.Debug;
using static Quorlane.Client.Debug.AutoPlay;
using Item = Quorlane.Workbench.DebugMenu.Item;

namespace Quorlane.Workbench;

/// <summary>The menu with everything that developers can look at or change while the game runs.</summary>
public static class DeveloperMenu
{
    /// <summary>The choices for automatic play. The first one switches it off.</summary>
    static readonly (string Name, AutoPlayParam Param)[] playModes =
    [
        ("しない", new()),
        ("ダンジョンだけ", new(AutoPlayType.DungeonOnly)),
        ("学校も", new(AutoPlayType.DungeonAndGround) { InitWithMaxParty = true }),
        ("催しを先に", new(AutoPlayType.DungeonAndGround) { InitWithMaxParty = true, PreferEventDungeon = true, EnableHiddenEvent = true }),
        ("決まった記録で", new(AutoPlayType.DungeonAndGround) { UseFixedData = true }),
    ];

    public static Promise Open()
    {
        const int MonstersAndCharacters = 0;
        var characters = GameData.Instance.ReadCreatureIndexList(MonstersAndCharacters);
        // "Message" is the name of the character.
        string[] names = [.. characters.Select(character => GameData.Instance.ReadCreatureDataInfo(character).Message)];
        return DebugMenu.Open("開発メニュー",
        [
            Item.Separator("画面の表示"),
            // Shows the frame rate and the memory in use, or hides them.
            Item.ValueBox("コマ数と記憶", Displays.IsShown ? 1 : 0, min: 0, max: 1, item => Displays.Show(item.Value == 1)),
            Item.Separator("遊びかた"),
            // Lets the game play by itself.
            Item.SelectBox("自動で遊ぶ", playModes[0].Name, [.. playModes.Select(mode => mode.Name)], item => AutoPlay.Param = playModes[item.Value].Param),
            Item.Separator("調べる"),
            // Introduces a character.
            Item.SelectBox("人物の紹介", "", names, item => MyStoryWindowDialog.Open(characters[item.Value])),
            // Tells where each party is.
            Item.Button("パーティの居場所", _ => LongDialog.Open($"パーティの居場所\n{DescribePartyStates()}"), keepOpen: true),
            // Shows what has changed in this version.
            Item.Button("この版の変更", _ => OpenChanges(), keepOpen: true),
        ], historyCount: 3);
    }

    static string DescribePartyStates()
    {
        var parties = GameData.Instance.ReadPartyUnitAll().Select(unit => $"Unit#{unit.unitIndex}:{(Const.PartyUnitPlayingStatus)unit.status}");
        return string.Join('\n', parties.Prepend($"GlobalPlayingState:{GameData.ReadGlobalPlayingState()}"));
    }

    static void OpenChanges()
    {
        var paths = Bootstrap.RevInfo.Items.Select(item => $"{GroupOf(item.Message)}/{item.Revision}：{item.Message.Replace('/', '／')}");
        DebugMenu.OpenTree($"Version {BuildVersion.VERSION_STRING}", [.. paths], _ => { });
    }

    /// <summary>Returns the group of a change in the menu: the symbol ● or ■ from the description of the change, or "ほか" (others) if it has neither.</summary>
    static string GroupOf(string message)
    {
        if (message.Contains('●')) return "●";
        return message.Contains('■') ? "■" : "ほか";
    }
}
