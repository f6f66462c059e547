using System.Text.RegularExpressions;
using static Quorlane.Records.KorvoConst;

namespace Quorlane.Client.Native;

/// <summary>Creates the data of a new player in the game core.</summary>
/// <param name="fixedPlayerDataNo">The index of the prepared data with which the player begins; null for a normal new player.</param>
public sealed class NaInitializeGameData(int? fixedPlayerDataNo = null) : NaAccessBase
{
    const int NewPlayer = 1, FirstPreparedData = 3070592;

    protected override int Exchange() =>
        Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, new(210), fixedPlayerDataNo == null ? NewPlayer : FirstPreparedData + fixedPlayerDataNo.Value);
}

/// <summary>Replaces all data in the game core with data from the server.</summary>
public sealed class NaWriteGameDataJSONString(string dataJson) : NaAccessBase
{
    protected override int Exchange() => Bind.KorvoCall_EdiAPI_JSON(MsgJSON.WriteGameDataJSONString, new(213), dataJson);
}

/// <summary>Reads the sections of the player's data that have changed since the server saved them.</summary>
public sealed partial class NaReadGameDataJSONStringEx : NaAccessBase
{
    const int MaxSections = 500;

    /// <summary>The sections as JSON text. The keys are their names, and each text also begins with the name, such as "hint":{…}.</summary>
    public Dictionary<string, string> Sections { get; } = [];

    protected override int Exchange()
    {
        var sectionNumbers = new int[MaxSections];
        // This fixed number tells the game core which part of the client sends the messages.
        KorvoFootPrint sender = new(2324);
        // Let the game core write the numbers of the changed sections into the array. It returns how many they are.
        int changedCount = Bind.KorvoCall_EdiAPI_JSON(MsgJSON.ReadJSONRootObjectToSaveToServer, sender, sectionNumbers);
        foreach (int sectionNumber in sectionNumbers[..changedCount])
        {
            // The text of a section begins with its name, such as "hint":{…}.
            string section = Bind.ReadJSON(MsgJSON.ReadGameDataJSONStringEx, sender, sectionNumber);
            var name = SectionNamePattern().Match(section);
            if (!name.Success) throw new InvalidDataException("native data error.");
            Sections[name.Groups[1].Value] = section;
        }
        const int success = 0;
        return success;
    }

    [GeneratedRegex("\"(.+?)\":{.+}")]
    private static partial Regex SectionNamePattern();
}

/// <summary>Tells the game core that the server has saved the data that the last <see cref="NaReadGameDataJSONStringEx"/> has read.</summary>
public sealed class NaMarkSuccessGameDataJSON : NaAccessBase
{
    protected override int Exchange() => Bind.KorvoCall_EdiAPI_V8(MsgV8.MarkSuccessGameDataJSON, new(212));
}

/// <summary>Reads all data of the player.</summary>
public sealed class NaReadGameDataJSONString : NaAccessBase
{
    public string Json { get; private set; } = "";

    protected override int Exchange()
    {
        Json = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, new(209));
        return 0;
    }
}

/// <summary>Creates the data of a new player in the game core, and reads this data.</summary>
public sealed class NaReadInitializeGameDataJSONString : NaAccessBase
{
    public string Json { get; private set; } = "";
    protected override bool RunsOnAnotherThread => true;

    protected override int Exchange()
    {
        const int newPlayer = 1;
        int result = Bind.KorvoCall_EdiAPI_V8(MsgV8.InitializeGameData, new(210), newPlayer);
        if (result == 0) Json = Bind.ReadJSON(MsgJSON.ReadGameDataJSONString, new(211));
        return result;
    }
}

/// <summary>Updates the state of all missions, which depends on the current time.</summary>
public sealed class NaUpdateMissionState : NaAccessBase
{
    protected override int Exchange() =>
        Bind.KorvoCall_EdiAPI_V8(MsgV8.UpdateMissionState, new(2324), new KorvoMissionDateParameter { datetime = GameData.GetNowQelTime() });
}

/// <param name="mode">A value of <see cref="ReadMissionStateMode"/>.</param>
public sealed class NaReadMissionState(int mode) : NaAccessBase
{
    public List<KorvoMissionStateParameter> Missions { get; private set; } = [];

    protected override int Exchange()
    {
        var missions = new KorvoMissionStateParameter[Const.GameData.MissionIndexMax];
        int count = Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionState, new(2323), missions, mode, GameData.GetNowQelTime());
        Missions = [.. missions[..count]];
        return 0;
    }
}

/// <summary>Counts the rewards that the player can collect now.</summary>
public sealed class NaReadMissionStateAttentionNumber : NaAccessBase
{
    readonly KorvoMissionAttentionNumberResult result = new();

    /// <summary>Two counts: rewards for missions, and rewards on bingo cards.</summary>
    public int[] Numbers => [result.missionCount, result.bingoCount];

    protected override int Exchange()
    {
        Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionStateAttentionNumber, new(2332), result, GameData.GetNowQelTime());
        return 0;
    }
}

public sealed class NaReadMissionStateLite(int mode) : NaAccessBase
{
    public KorvoMissionStateLite State { get; } = new();
    protected override bool RunsOnAnotherThread => true;

    protected override int Exchange() => Bind.KorvoCall_EdiAPI_V8(MsgV8.ReadMissionStateLite, new(2331), State, mode);
}

/// <summary>Tells the game core that the call for rescue of this defeated party was sent.</summary>
public sealed class NaWriteDungeonSaveNoopMark(int partyUnitIndex) : NaAccessBase
{
    protected override int Exchange() => Bind.KorvoCall_EdiAPI_V8(MsgV8.WriteDungeonSaveNoopMark, new(219), partyUnitIndex);
}
