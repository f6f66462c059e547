using Quorlane.Client.Assets;

namespace Quorlane.Client.Hub;

/// <summary>The 3D home room, which only exists while a screen that shows it is open.</summary>
public sealed class SchoolTop3DController : HubStage<SchoolTop3DController>
{
    /// <summary>The layout of the room on days without special decoration.</summary>
    const string UsualRoom = "home_day";
    /// <summary>The layout of the room during the opening of the story, which takes place in the evening.</summary>
    const string FirstRoom = "home_evening";

    bool isReady;

    public override bool Ready => isReady;
    public GroundSchool3DbjectManager groundSchool3DObjectManager_ { get; private set; } = null!;

    /// <summary>Loads the selected party into the room. The caller must first remove the old party with <see cref="OnDestroyPartyModel"/>.</summary>
    public async Routine PartyModelUpdate()
    {
        if (isReady) await groundSchool3DObjectManager_.LoadPartyMemberModel(FindCharacters(updateStatus: true));
    }

    public void OnDestroyPartyModel()
    {
        if (isReady) groundSchool3DObjectManager_.DestroyPartyModel();
    }

    /// <summary>Moves the camera and the party to their usual places in the home room.</summary>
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
        // Wait until the game core's data is loaded.
        await GroundSchool3DbjectManager.CheckStart();
        var room = await LoadRoom(FindRoom()) ?? await LoadRoom(UsualRoom) ?? new SceneObject("NoRoom").Add<Ground3DObject>();
        room.Object.SetParent(groundSchool3DObjectManager_.Object, keepWorld: false);
        await groundSchool3DObjectManager_.Initialize(room, FindCharacters(updateStatus: false));
        groundSchool3DObjectManager_.DirectionLightSet(GroundSchool3DbjectManager.GroundDirectionLightType.MORNING_DIRECTION_LIGHT, force: true);
        isReady = true;
    }

    static string FindRoom()
    {
        if (GameOption.Instance.IsInOpening) return FirstRoom;
        var today = GameData.Instance.GetHomeArrangeEnableList().MinBy(row => row.Priority);
        return today == null ? UsualRoom : GameData.Instance.GetNameFromCurrentTime(today);
    }

    static async Routine<Ground3DObject?> LoadRoom(string name) => (await ResourceCache.Create<SceneObject>("menu/" + name))?.Get<Ground3DObject>();

    /// <summary>Returns the party or, while all its members are away, characters who belong to no party.</summary>
    static Ground3DObject.LoadAllParam FindCharacters(bool updateStatus)
    {
        var party = GameData.Instance.GetPartyUnit(GameData.Instance.currentPrisetNo)?.GetMemberPartyList(updateStatus) ?? [];
        bool isPartyAway = party.Exists(member => member.IsCharacterEnable()) && !party.Exists(Ground3DObject.IsAtHome);
        var guests = isPartyAway ? GameData.Instance.GetNotPartyEnrolledCharacterList(CanStandInRoom).Take(party.Count) : [];
        return new() { partyStatusList = party, guestIndexList_ = [.. guests] };
    }

    /// <summary>Returns whether a character can stand in the room. Those that only serve as material for others cannot.</summary>
    static bool CanStandInRoom(PartyStatus character) => !character.IsInHospital() && character.GetCompositType() == dg.creature.CompositType.COMPOSIT_TYPE_NORMAL;
}
