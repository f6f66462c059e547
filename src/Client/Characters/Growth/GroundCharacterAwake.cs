using Quorlane.Client.Characters.Widgets;
using Quorlane.Client.Hub;
using Quorlane.Client.PlayerData;
using static Quorlane.Records.Const;
using static Quorlane.Records.MESSAGE_MD_COMMON;

namespace Quorlane.Client.Characters;

/// <summary>The screen where a character awakens. This costs materials and money.</summary>
public sealed class GroundCharacterAwake : GrowthFrame
{
    // What the awakening needs, and what it has changed.
    KorvoPartyAwakeResult need = new(), outcome = new();
    SkillExplanationSkillWindowUI window = null!;

    public CharacterSkillScroolUI Skills { get; set; } = null!;
    public SceneObject ExplanationPos { get; set; } = null!;

    private protected override Manner How { get; } =
        new(CHARCTER_DETAIL_AWAKENING__CAPTION, "talkhelp_strength_chara_awake", "VO_092_SHOP_07", "VO_092_SHOP_08", "VO_092_SHOP_09", GAME_MENU_MEMBER_AWAKE_CONF);

    private protected override string Scenes => "Kakusei";
    private protected override string Sound => "SE_SYS_CHARA_KAKUSEI";
    private protected override ResultCode Hindrance => (ResultCode)need.result;

    protected override void OnCreate()
    {
        window = SkillExplanationSkillWindowUI.CreateUI(ExplanationPos, "Explanation", chaseTocuhPointEnable: false)!;
        window.CloseButton.Click.Add(() => Skills.SetCursorActive(false));
    }

    public override void OnStartFrame(FrameOption opt)
    {
        base.OnStartFrame(opt);
        opt.Subcaption = new(Words.Of(CHARCTER_DETAIL_AWAKENING__TEXT_LEVEL, ("n0", need.needLevel)));
    }

    /// <summary>Opens the list of materials, where the player can make missing materials from others.</summary>
    public void OnOpenSozaiWindow() => GroundMain.SetFrame("menu/SozaiWindowList");

    private protected override void StatusUpdate()
    {
        need = Data.CheckPartyAwakeParam(GameData.AwakeningOf(UniqueId), true);
        NormalStatus.SetParameters(partyStatus_);
        Skills.SetSpecialSkill(partyStatus_, window);
        MaterialSet.ValueSet(need);
        // If it is too early for this character to awaken, enable the button anyway. A tap then says so, before the player gathers materials.
        MaterialSet.ExcuteButton.Interactable |= !Data.IsCharacterAwakeProssible(UniqueId);
    }

    private protected override ResultCode Execute()
    {
        outcome = Data.ExecutePartyAwake(GameData.AwakeningOf(UniqueId));
        return (ResultCode)outcome.result;
    }

    private protected override void SendLog(PartyStatus before, IReadOnlyList<PartyStatus> helpers, int moneyBefore) =>
        UiaData.Instance.SendLogCreateCharacterAwake(outcome, moneyBefore);

    private protected override async Routine Perform(Production show, PartyStatus before)
    {
        var old = await LoadFigure(before);
        var other = await LoadFigure(partyStatus_);
        var glance = await IconManager.GetLargeImage(Data.GetCharacterCutInThumbnailName(before.GetCreatureIndex()), Object);
        var change = show.Scene("production/Kakusei_A", Object, scene =>
        {
            scene.Part<Image>("CharaIllust_Dummy").Sprite = old;
            foreach (string name in new[] { "CharaIllust_Dummy_KAKUSEI", "CharaIllust_Dummy_KAKUSEI_01", "CharaIllust_Dummy_KAKUSEI_02" }) scene.Part<Image>(name).Sprite = other;
            scene.Part<Image>("Drama_Chara_KomaB_Dummy").Sprite = glance;
        });
        ShowWho();
        await change;
        await PlayLights(show, "B");
    }

    private protected override async Routine TellOutcome(PartyStatus before)
    {
        GroundMain.Back();
        await Wait.NextFrame;
    }

    Promise<Sprite?> LoadFigure(PartyStatus who) => IconManager.GetLargeImageCharacterDetailFull(who.OnePictureFileName, Object);
}
