using Quorlane.Client.Assets;

namespace Quorlane.Client.Hub;

/// <summary>The home room as long as one of its screens is open: the one for today and for this hour, with the party of the player's choice in it.</summary>
public sealed class SchoolTop3DController : HubStage<SchoolTop3DController>
{
    /// <summary>The room of every day, for when there is no other.</summary>
    const string UsualRoom = "home_day";
    /// <summary>Newcomers come from below in the evening, whatever the hour.</summary>
    const string FirstRoom = "home_evening";

    bool isReady;

    public override bool Ready => isReady;
    public GroundSchool3DbjectManager groundSchool3DObjectManager_ { get; private set; } = null!;

    /// <summary>The party has changed: the one before leaves with <see cref="OnDestroyPartyModel"/>, and this brings the new one.</summary>
    public async Routine PartyModelUpdate()
    {
        if (isReady) await groundSchool3DObjectManager_.LoadPartyMemberModel(Request(updateStatus: true));
    }

    public void OnDestroyPartyModel()
    {
        if (isReady) groundSchool3DObjectManager_.DestroyPartyModel();
    }

    /// <summary>Everything is as if one had just come home.</summary>
    public void ResetModelAndCameraPosition()
    {
        if (!isReady) return;
        groundSchool3DObjectManager_.CameraMoveTo(MainCamera.Instance.GetMainCameraTransform(), GroundSchool3DbjectManager.GroundCameraType.MAIN_CAMERA, 0);
        groundSchool3DObjectManager_.PartyCharacterMoveTo(GroundSchool3DbjectManager.GroundCharacterMoveType.GOTO_BASE, 0);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        groundSchool3DObjectManager_ = new SceneObject("ground3DObjectManager", Object).Add<GroundSchool3DbjectManager>();
        Run(Build());
    }

    protected override void OnDestroy() => groundSchool3DObjectManager_.Destroy();

    async Routine Build()
    {
        await GroundSchool3DbjectManager.CheckStart();
        var room = await LoadRoom(FindRoom()) ?? await LoadRoom(UsualRoom) ?? new SceneObject("NoRoom").Add<Ground3DObject>();
        room.Object.SetParent(groundSchool3DObjectManager_.Object, keepWorld: false);
        await groundSchool3DObjectManager_.Initialize(room, Request(updateStatus: false));
        groundSchool3DObjectManager_.DirectionLightSet(GroundSchool3DbjectManager.GroundDirectionLightType.MORNING_DIRECTION_LIGHT, force: true);
        isReady = true;
    }

    static string FindRoom() => GameOption.Instance.IsInOpening ? FirstRoom
        : GameData.Instance.GetHomeArrangeEnableList().MinBy(row => row.Priority) is { } today ? GameData.Instance.GetNameFromCurrentTime(today) : UsualRoom;

    static async Routine<Ground3DObject?> LoadRoom(string name) => (await ResourceCache.Create<SceneObject>("menu/" + name))?.Get<Ground3DObject>();

    /// <summary>While the whole party is away, others are there who have time.</summary>
    static Ground3DObject.LoadAllParam Request(bool updateStatus)
    {
        var party = GameData.Instance.GetPartyUnit(GameData.Instance.currentPrisetNo)?.GetMemberPartyList(updateStatus) ?? [];
        bool isAway = party.Exists(member => member.IsCharacterEnable()) && !party.Exists(Ground3DObject.IsAtHome);
        return new() { partyStatusList = party, guestIndexList_ = isAway ? [.. GameData.Instance.GetNotPartyEnrolledCharacterList(HasTime).Take(party.Count)] : [] };
    }

    /// <summary>Materials have a kind too.</summary>
    static bool HasTime(PartyStatus who) => !who.IsInHospital() && who.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;
}
