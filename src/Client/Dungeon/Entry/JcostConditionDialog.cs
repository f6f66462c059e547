using Quorlane.Client.Ui.Lists;

namespace Quorlane.Client.Dungeon;

/// <summary>The dialog that lists the conditions of a dungeon, with a tick at each condition that the party meets.</summary>
public sealed class JcostConditionDialog : DialogContent<JcostConditionDialog.Param>
{
    static readonly Color Met = Color.Parse("#45F8FF");

    public sealed class Param
    {
        public required dg.dungeon.DataInfo Dungeon { get; init; }

        /// <summary>Whether the party has just tried to enter the dungeon, but may not. False if the player only reads the conditions.</summary>
        public bool EnteringDungeon { get; init; }

        /// <summary>The index of the party; below 0 for the selected party.</summary>
        public int PartyNo { get; init; } = -1;
        public bool HasGuest { get; init; }

        /// <summary>Despite its name, says whether to list the conditions without checking the party.</summary>
        public bool IgnoreGuest { get; init; }
        public bool Unlock { get; init; }

        /// <summary>Whether to show the data of all members that the check uses. Only for developers.</summary>
        public bool DebugView { get; init; }
    }

    public SceneObject ItemList { get; set; } = null!;
    public PoolBehaviour CheckItemPool { get; set; } = null!;
    public SceneObject ErrorMessage { get; set; } = null!;
    public Label DebugView { get; set; } = null!;

    public static Promise Open(Param param)
    {
        var option = CommonDialog.Option.NOTICE_CLOSE;
        option.Unlock = param.Unlock;
        return Open("menu/JcostConditionDialog", param, Words.Of(MESSAGE_MD_COMMON.JCOST_CONDITION__DIALOG), option).Then(_ => { });
    }

    protected override void Fill(Param param)
    {
        var data = GameData.Instance;
        var dungeon = param.Dungeon.DungeonIndex;
        // Without a number, check the party that the player has chosen (currentPrisetNo).
        int party = param.PartyNo < 0 ? data.currentPrisetNo : param.PartyNo;
        // "JCost" stands for the conditions that a party must meet to enter the dungeon.
        var verdict = data.IsEnterDungeonByJCost(dungeon, party, param.HasGuest);
        // Despite its name, IgnoreGuest says that the list shows the conditions without checking the party.
        bool onlyListsConditions = param.IgnoreGuest;
        var conditions = new JCostResultView(data.ReadDungeonJCostDataInfo(dungeon), verdict, ignoreCheck: onlyListsConditions).Result;
        foreach (var (isMet, text) in conditions) AddCondition(text, isMet);
        bool isRefused = verdict.resultCode != 0;
        ErrorMessage.Active = param.EnteringDungeon && isRefused;
        DebugView.Object.Active = param.DebugView;
        if (param.DebugView) DebugView.Text = Describe(param.Dungeon, party);
    }

    void AddCondition(string text, bool isMet)
    {
        var row = CheckItemPool.Create(ItemList, true);
        var label = row.FindPath("Text")!.Get<Label>()!;
        label.Text = text;
        label.Color = isMet ? Met : Color.White;
        row.FindPath("Box/Check")!.Active = isMet;
    }

    static string Describe(dg.dungeon.DataInfo dungeon, int party)
    {
        var members = GameData.Instance.GetPartyUnit(party)!.GetMemberPartyList(updateStatus: true).Where(member => member.IsCharacterEnable());
        var lines = members.Select(member => $"{member.Name} Lv={member.GetLevel()} Tz={member.Terrain} Awake={(member.Awaked ? 'O' : 'X')} R={member.GetRarity()}\n");
        return $"{dungeon.Index} {dungeon.Name}\n" + string.Concat(lines);
    }
}
