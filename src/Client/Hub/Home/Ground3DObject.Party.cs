using Quorlane.Client.Graphics;
using Quorlane.Client.Sound;

namespace Quorlane.Client.Hub;

// Places the models of the party in the room. Members who are away have no model.
public sealed partial class Ground3DObject
{
    /// <summary>A member of the party who is at home, and the member's model.</summary>
    public sealed record Resident(int UniqueId, CharacterModel Model);

    /// <summary>The members of the party who are at home, in the order of the party.</summary>
    public List<Resident> CharacterModelList { get; } = [];

    /// <summary>The characters that stand in the room while the whole party is away.</summary>
    public List<CharacterModel> GuestModelList { get; } = [];

    /// <summary>
    /// Loads the models of another party and places them in the room. The caller must first remove the old models with <see cref="CharacterModelDestroy"/>.
    /// </summary>
    public async Routine LoadPartyModel(LoadAllParam loadParam)
    {
        await LoadBundles(BundlesOf(loadParam));
        PlaceParty(loadParam, homeMode: true);
    }

    /// <summary>Lets members stand up who have left hospital since the last update.</summary>
    public void SetParatyAnimation(LoadAllParam loadParam)
    {
        var patients = loadParam.partyStatusOldList.Where(status => status.IsInHospital()).Select(status => status.GetUniqueId()).ToHashSet();
        foreach (var status in loadParam.partyStatusList)
        {
            bool hasRecovered = !status.IsInHospital() && patients.Contains(status.GetUniqueId());
            var resident = CharacterModelList.Find(resident => resident.UniqueId == status.GetUniqueId());
            if (hasRecovered && resident != null) Play(resident.Model, "wait00", blend: 0.5f);
        }
    }

    public void PlayGuestMotion(dg.creature.Index index, string motionString)
    {
        foreach (var guest in GuestModelList.Where(guest => guest.CreatureIndex == index)) PlayOnce(guest, motionString);
    }

    public static void PlayOnce(CharacterModel model, string key)
    {
        model.SetCurrentAnimation("bd", key, false, 0.25f);
        model.SetNextAnimation("bd", "wait00", true, 0.25f);
        model.PlayAnimation("bd");
    }

    public void CharacterModelDestroy()
    {
        foreach (var resident in CharacterModelList) lunet.Frame.Destroy(resident.Model);
        CharacterModelList.Clear();
        foreach (var guest in GuestModelList) lunet.Frame.Destroy(guest);
        GuestModelList.Clear();
    }

    public static void Play(CharacterModel model, string key, float blend = 0)
    {
        model.SetCurrentAnimation("bd", key, true, blend);
        model.PlayAnimation("bd");
    }

    public static bool IsAtHome(PartyStatus status) => status.IsCharacterEnable() && status.GetPlayingStatus() == Const.PartyUnitPlayingStatus.OnGround;

    static IEnumerable<string> BundlesOf(LoadAllParam loadParam)
    {
        var characters = loadParam.partyStatusList.Select(status => status.GetCreatureIndex()).Concat(loadParam.guestIndexList_);
        return characters.Where(index => index != dg.creature.Index.NONE).Select(index => CharacterModel.FileOf(CharacterModel.LookOf(index)));
    }

    void PlaceParty(LoadAllParam loadParam, bool homeMode)
    {
        GameData.Instance.SchoolTopLeadStatus = null;
        foreach (var (status, place) in loadParam.partyStatusList.Where(IsAtHome).Zip(Places<CharacterPlace>())) PlaceMember(status, place, homeMode);
        // There are only guests while the whole party is away, so they stand at the party's places.
        foreach (var (index, place) in loadParam.guestIndexList_.Zip(Places<CharacterPlace>())) PlaceGuest(index, place);
    }

    void PlaceMember(PartyStatus status, CharacterPlace place, bool homeMode)
    {
        var model = CharacterModel.CreateFromCreatureIndexForGround(status.GetCreatureIndex());
        Put(model, place);
        // The first member who is at home leads the party in this room.
        GameData.Instance.SchoolTopLeadStatus ??= status;
        if (homeMode) ShowEquipment(model, status);
        bool isLying = homeMode && status.IsInHospital();
        Play(model, isLying ? "deadloop" : "wait00");
        CharacterModelList.Add(new(status.GetUniqueId(), model));
        bool isLeader = CharacterModelList.Count == 1;
        if (isLeader) SoundSystem.Current?.RequestLoadBankForCharacterVoice(status.GetCreatureIndex());
    }

    void PlaceGuest(dg.creature.Index index, CharacterPlace place)
    {
        var model = CharacterModel.CreateFromCreatureIndexForGround(index);
        Put(model, place);
        Play(model, "wait00");
        GuestModelList.Add(model);
    }

    /// <summary>Shows the equipped weapon in a character's hands, and the shield if one belongs to the weapon.</summary>
    static void ShowEquipment(CharacterModel model, PartyStatus status)
    {
        var weapon = (dg.item.Index)GameData.Instance.GetItemEquipArray(status.GetUniqueId())[0].index;
        if (weapon == 0) return;
        var item = GameData.Instance.ReadItemDataInfo(weapon);
        foreach (uint symbol in (ReadOnlySpan<uint>)[item.GfxEquipSymbol, item.GfxShieldSymbol])
            if (symbol != 0) model.SetEquip(symbol);
    }
}
