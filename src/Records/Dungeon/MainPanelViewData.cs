namespace Quorlane.Records;

/// <summary>Everything that the display of a run shows. There is only one object of it, which the game core updates in parts.</summary>
[Record(0x1ACC3036), CopiesTo(typeof(KorvoMainPanelViewDataPartGlobal), typeof(KorvoMainPanelViewDataPartLeader),
    typeof(KorvoMainPanelViewDataPartMode), typeof(KorvoMainPanelViewDataPartVellin), typeof(KorvoMainPanelViewDataPartTurnPanel),
    typeof(KorvoMainPanelViewDataPartDisableFlag), typeof(KorvoMainPanelViewDataPartCoord), typeof(KorvoMainPanelViewDataPartKeyAll))]
public sealed partial class KorvoMainPanelViewData
{
    public const int MP = 4, NL = 24, TPL = 80, BM = 5;

    public readonly int[] exp = new int[MP];
    public readonly int[] babelScoreParameter = new int[MP];
    public int vellin, eventPoint, babelScore, dungeon;
    /// <summary>The mascot's comment on the latest surprise, such as a trap; 0 for none. "Bazooka" stands for the mascot.</summary>
    public int interruptBazookaMode;
    public readonly uint[] XID = new uint[MP];
    public readonly uint[] index = new uint[MP];
    /// <summary>The boost items that work in this run.</summary>
    public readonly uint[] boostItemIndex = new uint[BM];
    public readonly uint[] turnPanelData = new uint[TPL];
    /// <summary>The member or monster to which each entry of the turn order belongs.</summary>
    public readonly uint[] turnPanelXID = new uint[TPL];
    public uint seed2, seed, focusXID;
    public readonly short[] sp = new short[MP];
    public readonly short[] belly = new short[MP];
    public readonly short[] key = new short[MP];
    public readonly short[] hp = new short[MP];
    public readonly short[] coordx = new short[MP];
    public readonly short[] coordy = new short[MP];
    public readonly short[] maxbelly = new short[MP];
    public readonly short[] level = new short[MP];
    public readonly short[] maxhp = new short[MP];
    /// <summary>If the party rescues another one, the floor where that party waits; otherwise 0.</summary>
    public short rescueFloor;
    public short itemBagUsefulSize, itemBagCount, floor, maxfloor, dungeonMapTotalRectX0, dungeonMapTotalRectY0, dungeonMapTotalRectX1;
    public readonly char[,] kana0 = new char[MP, NL];
    public short dungeonMapTotalRectY1;
    public readonly char[,] kana1 = new char[MP, NL];
    public readonly char[,] kana2 = new char[MP, NL];
    public readonly char[,] name0 = new char[MP, NL];
    public readonly char[,] name1 = new char[MP, NL];
    public readonly char[,] name2 = new char[MP, NL];
    /// <summary>The symbol of the dungeon. It identifies the run together with the two seeds.</summary>
    [Inline] public readonly char[] dungeonSymbol = new char[8];
    public readonly byte[] sukettoFlag = new byte[MP];
    public readonly byte[] skillShotFlag = new byte[MP];
    public readonly byte[] pinchFlag = new byte[MP];
    public readonly byte[] leaderMode = new byte[MP];
    public readonly byte[] direction = new byte[MP];
    public byte currentFaceIndex, turnInputLeaderFlag, eventPointEnableFlag, babelScoreEnableFlag, dungeonTrigger, warehouseCapsuleCount, disableFlag,
        bossFlag, bazookaMode;
    /// <summary>Whether the player can change the leader now, or why not. One of <see cref="KorvoConst.LeaderChangeEnableMode"/>.</summary>
    public byte leaderChangeEnableMode;
    /// <summary>
    /// Whether the player can now switch between orders to all members and orders to the leader alone, or why not. One of
    /// <see cref="KorvoConst.ScrambleMoveEnableMode"/>.
    /// </summary>
    public byte scrambleMoveEnableMode;
}

/// <summary>The positions and directions of the party members, as a part of <see cref="KorvoMainPanelViewData"/> that is sent separately.</summary>
[Record(0x6240E75F), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartCoord
{
    public const int MP = 4;

    public int sendTime;
    public readonly short[] coordy = new short[MP];
    public readonly short[] coordx = new short[MP];
    public readonly byte[] direction = new byte[MP];
}

/// <summary>Tells which party members can be the leader. A part of <see cref="KorvoMainPanelViewData"/> that is sent separately.</summary>
[Record(0x220ED1F0), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartLeader
{
    public const int MP = 4;

    public readonly byte[] leaderMode = new byte[MP];
}

[Record(0x356A459E), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartMode
{
    public int sendTime, interruptBazookaMode;
    public short itemBagCount;
    public byte bazookaMode, warehouseCapsuleCount, leaderChangeEnableMode, scrambleMoveEnableMode, currentFaceIndex, turnInputLeaderFlag;
}

/// <summary>All values of one party member. A part of <see cref="KorvoMainPanelViewData"/> that is sent separately.</summary>
[Record(0x5971CA20), CopiesTo(typeof(KorvoMainPanelViewData), typeof(KorvoMainPanelViewDataPartKeySmall))]
public sealed partial class KorvoMainPanelViewDataPartKeyAll
{
    public const int NL = 24;

    public int sendTime, exp;
    public uint XID, index;
    public short belly, maxbelly, level, hp, maxhp, sp;
    public readonly char[] name0 = new char[NL];
    public short key;
    public readonly char[] name1 = new char[NL];
    public readonly char[] name2 = new char[NL];
    public readonly char[] kana0 = new char[NL];
    public readonly char[] kana1 = new char[NL];
    public readonly char[] kana2 = new char[NL];
    public byte leaderMode, skillShotFlag, pinchFlag, sukettoFlag;
    /// <summary>The index of the member in the party.</summary>
    public byte sendkey;
}

/// <summary>
/// The values of one party member that change often, such as his hit points. A part of <see cref="KorvoMainPanelViewData"/> that is sent separately.
/// </summary>
[Record(0x66414882), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartKeySmall
{
    public int sendTime;
    public short hp, belly, sp;
    public byte sukettoFlag;
    /// <summary>The index of the member in the party.</summary>
    public byte sendkey;
    public byte pinchFlag;
    [StaysBehind] public byte skillShotFlag;
}

/// <summary>The values for the floor and for the whole run. A part of <see cref="KorvoMainPanelViewData"/> that is sent separately.</summary>
[Record(0x3D29AD10), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartGlobal
{
    public const int BM = 5;

    public int sendTime, dungeon;
    public readonly uint[] boostItemIndex = new uint[BM];
    public uint seed2, focusXID, seed;
    [StaysBehind] public short maxfloor;
    public short rescueFloor, itemBagUsefulSize, floor, dungeonMapTotalRectX0, dungeonMapTotalRectY0, dungeonMapTotalRectX1, dungeonMapTotalRectY1;
    [Inline] public readonly char[] dungeonSymbol = new char[8];
    /// <summary>One of <see cref="KorvoConst.MainPanel_AutoPilotTouchMethod"/>.</summary>
    public byte autoPilotTouchMethod;
    public byte bossFlag, dungeonTrigger;
}

/// <summary>The money and the points of the run. A part of <see cref="KorvoMainPanelViewData"/> that is sent separately.</summary>
[Record(0x4C8E4A3F), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartVellin
{
    public readonly int[] babelScoreParameter = new int[4];
    public int eventPoint, sendTime, babelScore, vellin;
    public byte eventPointEnableFlag, babelScoreEnableFlag;
}

[Record(0x66830773), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartTurnPanel
{
    public const int TPL = 80;

    public int sendTime;
    public readonly uint[] turnPanelData = new uint[TPL];
    public readonly uint[] turnPanelXID = new uint[TPL];
}

[Record(0x23700E45), CopiesTo(typeof(KorvoMainPanelViewData))]
public sealed partial class KorvoMainPanelViewDataPartDisableFlag
{
    public int sendTime;
    public byte disableFlag;
}
